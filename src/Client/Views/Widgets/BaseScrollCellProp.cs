using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A cell of a recycling list. The list tells it which entry it shows.</summary>
public abstract class BaseScrollCellProp : Component, IDynamicScrollViewItem
{
    public void OnUpdateItem(int index) => ScrollCellIndex(index);

    public virtual void ScrollCellIndex(int idx) => Owner.Name = $"cellProp{idx}";

    public virtual void ApplyInfo(object content) { }
}
