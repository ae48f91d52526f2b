/*
 * Shows a prop's icon and count as a cell of UIMessageBoxProp, which fills it through Show and
 * marks it through IsSelected. A press hands the cell's prop back to the box's Select.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A prop that could go into the pocket, with how many of it the player has.</summary>
public sealed class UIMessageBoxPropItem : Component
{
    public UISpecialIcon icon = null!;
    public UIImage isOn = null!;
    public UIText itemCountText = null!;

    /// <summary>
    /// Null until the first Show; the box compares it with its own selection to find the cell to
    /// mark.
    /// </summary>
    public UIPlayerProp Prop { get; private set; } = null!;

    public bool IsSelected { set => isOn.Enabled = value; }

    public void Show(Prop row)
    {
        Prop = UIPlayerData.PropData.GetUIPlayerPropByIndex(row.ID);
        icon.SetPropIcon(row.quality, UISpecialIcon.PropIcon(row.propIcon));
        itemCountText.Text = $"{Prop.count}";
    }

    void OnClick() => Owner.GetInParents<UIMessageBoxProp>()?.Select(Prop);
}
