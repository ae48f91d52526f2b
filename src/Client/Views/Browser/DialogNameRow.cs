using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A template's name in the browser of screens.</summary>
public sealed class DialogNameRow : Component, IDynamicScrollViewItem
{
    public UIText nameText = null!;

    DialogScene Browser => Owner.GetInParents<DialogScene>()!;

    public void OnUpdateItem(int index)
    {
        nameText.Text = Browser.Names[index];
        Get<ButtonToggle>()!.isOn = Browser.Chosen == nameText.Text;
    }

    void OnChosen(bool isOn)
    {
        if (isOn) Browser.Choose(nameText.Text);
    }
}
