using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A badge in the tin or on the market. A press sells or buys it, after a question.</summary>
public sealed class UIBadgeCell : Component
{
    public UIImage icon = null!;
    public UIText badgeName = null!;
    public UIText badgeText = null!;
    public UIItemPrice price = null!;

    Badge? badge;
    bool isForSale;

    static int PriceOf(Badge badge, BadgePrice row) => badge.badgeType switch { "attack" => row.buyNum1, "defense" => row.buyNum2, _ => row.buyNum3 };

    public void Open(Badge badge, bool isForSale)
    {
        (this.badge, this.isForSale) = (badge, isForSale);
        int owned = UIPlayerData.BagData.GetItemCount(badge.ID), worn = BadgeManager.WornCount(badge.ID);
        icon.Sprite = ItemStaticData.GetItem(badge.ID)?.itemIcon ?? "";
        badgeName.Text = UITexts.Say(badge.badgeName);
        badgeText.Text = isForSale ? owned > 0 ? $"×{owned}" : "" : worn > 0 ? UIUtilities.Say("Badge_Worn", worn, owned) : $"×{owned}";
        price.Owner.Active = isForSale;
        if (isForSale && BadgePriceStaticData.GetBadgePriceByLevel(badge.badgeLevel) is { } row) price.SetPrice(PriceOf(badge, row), row.buyID);
    }

    void OnClick()
    {
        if (badge is null) return;
        if (isForSale) Buy(badge);
        else if (UIPlayerData.BagData.GetItemByID(badge.ID) is not { } owned) return;
        else if (owned.Count > BadgeManager.WornCount(badge.ID)) UIMessageBoxSell.Show(owned, null);
        else UIMessageBoxToast.Show("Badge_InUse");
    }

    void Buy(Badge badge)
    {
        if (BadgePriceStaticData.GetBadgePriceByLevel(badge.badgeLevel) is not { } row) return;
        var text = UITexts.Say(ItemStaticData.GetItem(badge.ID)?.itemText ?? "") + "\n" + UIBadgePageDetail.Tell(badge) + "\n" + UIItemPrice.Say("Badge_AskBuy", PriceOf(badge, row), row.buyID);
        var question = UIMessageBox.Show(text, badge.badgeName, null, answer =>
        {
            if (answer == DialogResult.Confirm) Lobby.Ask<BuyBadgeResponse>(this, new BuyBadgeRequest { BadgeId = badge.ID });
        }, MessageBoxButtons.ConfirmCancel);
        UIFocus.BeginAt(question?.rightButton); // what costs something is seen before a key presses it
    }
}
