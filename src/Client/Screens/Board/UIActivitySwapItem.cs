/*
 * Shows an offer with its price, its gift and the number of swaps left, and passes its ID on when
 * the player can pay. Open compares the price with the bag for display; the press compares again.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An offer of the swap stall.</summary>
public sealed class UIActivitySwapItem : Component
{
    public UIText nameText = null!;
    public UIText timesText = null!;
    public UIGift[] needs = [];
    public UIGift gift = null!;
    public UIButton swapButton = null!;

    Action<int>? swap;
    Activity? offer;

    public void Open(Activity offer, Action<int> swap)
    {
        (this.offer, this.swap) = (offer, swap);
        // An offer allowed 5 times and done twice leaves 3; no progress counts as none done.
        int left = offer.exchangeTimes - (UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(offer.ID)?.TimesDone ?? 0);
        nameText.Text = UITexts.Say(offer.taskTxt);
        timesText.Text = offer.IsUnlimited ? UITexts.Say("Swap_Always") : UIUtilities.Say("Swap_Left", left);
        gift.Open(offer.giftType1, offer.giftID1, $"{offer.giftNum1}", null);

        var price = offer.Price.ToArray();
        for (int i = 0; i < needs.Length; i++)
        {
            if (i < price.Length) ShowNeed(needs[i], price[i].ItemID, price[i].Count);
            else needs[i].Close();
        }
        // Depends on the swaps left alone, so a player who lacks something can still press and be
        // told what.
        swapButton.Interactable = offer.IsUnlimited || left > 0;
    }

    static void ShowNeed(UIGift cell, int item, int count)
    {
        int held = UIPlayerData.BagData.GetItemCount(item);
        cell.Open("item", item, $"{held}/{count}", null);
        // Null takes the tone away again, since a cell is reused for other offers.
        cell.Get<UIImage>()!["tone"] = held < count ? "coral" : null;
    }

    void OnClickSwap()
    {
        if (offer is null) return;
        (int, int)[] missing = [.. offer.Price.Where(need => UIPlayerData.BagData.GetItemCount(need.ItemID) < need.Count)];
        // Anything short stops the swap and is listed for the player instead.
        if (missing.Length > 0) UIUtilities.ShowTooFew(missing);
        else swap?.Invoke(offer.ID);
    }
}
