namespace Knockabout.Engine.Ui;

/// <summary>An item view of a recycling list: fills itself from the entry that it is bound to.</summary>
public interface IDynamicScrollViewItem
{
    void OnUpdateItem(int index);
}
