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
    int id;

    public void Open(Activity offer, Action<int> swap)
    {
        (id, this.swap) = (offer.ID, swap);
        var swaps = UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(id);
        nameText.Text = UITexts.Say(offer.taskTxt);
        timesText.Text = offer.IsUnlimited ? UITexts.Say("Swap_Always") : UIUtilities.Say("Swap_Left", offer.exchangeTimes - (swaps?.TimesDone ?? 0));
        gift.Open(offer.giftType1, offer.giftID1, $"{offer.giftNum1}", null);

        var price = offer.Price.ToArray();
        for (int i = 0; i < needs.Length; i++)
        {
            if (i < price.Length) needs[i].Open("item", price[i].ItemID, $"{UIPlayerData.BagData.GetItemCount(price[i].ItemID)}/{price[i].Count}", null);
            else needs[i].Close();
        }
        swapButton.Interactable = swaps is { CanSwap: true };
    }

    void OnClickSwap() => swap?.Invoke(id);
}
