/*
 * Shows an item as a visit: Show hands the item over as the box's data, and SetData turns it into
 * picture, name and text.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A puppet comes to visit.</summary>
public sealed class UIMessageBoxFreeCard : UIMessageBox
{
    public UIImage icon = null!;
    public UIText itemName = null!;
    public UIText expressTime = null!;

    public static UIMessageBoxFreeCard? Show(Item item, Action<DialogResult>? mCallBack) => Show<UIMessageBoxFreeCard>(null, null, item, mCallBack, MessageBoxButtons.ConfirmClose);

    public override void SetData(object? data)
    {
        if (data is not Item row) return;
        // An item without a visitor, or with one the role table lacks, falls back to its own icon
        // and name.
        var role = row.Visitor is { } puppet ? RoleStaticData.GetRoleByID(puppet) : null;
        (icon.Sprite, itemName.Text) = (role?.roleBodyIcon ?? row.itemIcon, UITexts.Say(role?.roleName ?? row.itemName));
        expressTime.Text = UITexts.Say(row.itemText);
    }
}
