/*
 * Fills a confirmation box with an item's icon, how many the player holds and how many are needed,
 * under the name of what the sewing yields. The answer goes to the caller through mCallBack.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Asks before patches are sewn together.</summary>
public sealed class UIMessageBoxCombineItem : UIMessageBox
{
    public UISpecialIcon icon = null!;
    public UIText itemName = null!;
    public UIText ownerCount = null!;
    public UIText needCountText = null!;

    /// <param name="name">What comes of them, as a key.</param>
    public static UIMessageBoxCombineItem? Show(int itemID, string name, int needCount, Action<DialogResult> mCallBack)
    {
        var box = Show<UIMessageBoxCombineItem>(null, null, null, mCallBack, MessageBoxButtons.ConfirmClose);
        // With no row for itemID the box still opens and is returned, but its button text, icon
        // and numbers stay untouched.
        if (box is null || ItemStaticData.GetItem(itemID) is not { } row) return box;
        box.rightButtonText!.Text = UITexts.Say("Offer_Sew");
        box.icon.SetIcon(row.quality, row.itemIcon, isPiece: false);
        (box.itemName.Text, box.ownerCount.Text, box.needCountText.Text) = (UITexts.Say(name), $"{UIPlayerData.BagData.GetItemCount(itemID)}", $"{needCount}");
        return box;
    }
}
