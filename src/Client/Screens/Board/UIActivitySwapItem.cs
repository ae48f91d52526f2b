using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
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
        int left = offer.exchangeTimes - (int.TryParse(UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(id)?.progress, out int done) ? done : 0);
        nameText.Text = UITexts.Say(offer.taskTxt);
        timesText.Text = UIUtilities.Say("Swap_Left", left);
        gift.Open(offer.giftType1, offer.giftID1, $"{offer.giftNum1}", null);

        var price = offer.exchangeReq.Split(';').Select(part => Util.ToNumbers(part).ToArray()).Where(part => part.Length == 2).ToArray();
        for (int i = 0; i < needs.Length; i++)
        {
            if (i < price.Length) needs[i].Open("item", price[i][0], $"{UIPlayerData.BagData.GetItemCount(price[i][0])}/{price[i][1]}", null);
            else needs[i].Close();
        }
        swapButton.Interactable = left > 0 && price.All(part => UIPlayerData.BagData.GetItemCount(part[0]) >= part[1]);
    }

    void OnClickSwap() => swap?.Invoke(id);
}
