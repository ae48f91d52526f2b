using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Gifts that come in while the player is on the way into a match.</summary>
public sealed class RewardQueueTests : FlowGame
{
    const int Plop = 10009;

    /// <summary>They lay over the choice of puppets, and whoever had moved in stepped before the curtain, which then never opened: the fight went on without the player.</summary>
    [Theory]
    [InlineData(UINames.UIMatchCountdown, 2)]
    [InlineData(UINames.UIMatchConfirm, 1)]
    [InlineData(UINames.UISelectRole, 0)]
    public void Gifts_and_who_comes_with_them_wait_until_the_match_is_over(string moment, int gifts)
    {
        Press("quickStartObject");
        Play.Until(() => IsOpen(moment), what: moment);
        UIPlayerData.NewRoleQueue.Enqueue(Plop);
        for (int i = 0; i < gifts; i++) UIEvents.OnShowRewards?.Invoke(new RewardSummary { ["item"] = new() { [ItemStaticData.GameCoinID] = 10 } });
        if (gifts == 0) UIEvents.OnShowNewPuppets?.Invoke(); // sewn just before
        if (gifts > 0)
        {
            Await(UINames.UIMatchConfirm, "_okButton");
            Loop.Tick();
            Assert.True(UIFocus.CanReach(Find("_okButton")!));
        }
        TakePuppet();
        EndFight();
        LeaveResults();
        if (gifts > 0)
        {
            Play.Until(() => IsOpen(UINames.UIMessageBoxReward), what: "the last gift");
            UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxReward);
        }
        Play.Until(() => IsOpen(UINames.UIGetNewRole), what: "Plop");
        Play.For(1.1);
        Press("_bg");
        AwaitLobby();
    }

    [Fact]
    public void Whoever_logs_in_anew_has_no_old_gifts_over_the_title()
    {
        Press("quickStartObject");
        TakePuppet();
        AwaitFight();
        UIEvents.OnShowRewards?.Invoke(new RewardSummary { ["item"] = new() { [ItemStaticData.GameCoinID] = 10 } });
        SceneMgr.Instance.ReturnToAccount();
        Play.Until(() => IsOpen(UINames.UILogin), what: "the title");
        Play.For(0.1);
        Assert.False(IsOpen(UINames.UIMessageBoxReward));
    }
}
