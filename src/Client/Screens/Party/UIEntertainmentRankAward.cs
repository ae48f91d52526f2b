/*
 * Shows last week's award once: OnShow takes it out of the store and fills in place, amount and
 * icon, and the button destroys the view.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What last week's place in the party ranking has brought.</summary>
public sealed class UIEntertainmentRankAward : UIView
{
    public UIText _rank = null!;
    public UIImage _icon = null!;
    public UIText _count = null!;

    public override void OnShow()
    {
        if (UIEntertainmentData.LastWeekAward is not { } award) return;
        // Cleared as soon as it is taken, so another OnShow returns early.
        UIEntertainmentData.LastWeekAward = null;
        _rank.Text = UIUtilities.Say("第{0}名", award.MyRank);
        _count.Text = $"×{award.Reward?.Count ?? 0}";
        _icon.Sprite = PartyPrize.IconOf(award.Reward?.RewardId ?? 0);
    }

    void OnButtonClicked() => UIViewManager.Instance.DestroyUI(UINames.UIEntertainmentRankAward);
}
