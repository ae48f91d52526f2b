/*
 * Runs the season pass screen, where two toggles choose between a reward page and a challenge
 * page. Show builds a page from its template the first time it is chosen, keeps it in pages, and
 * from then on only switches it on or off. OnShow brings up the reward page and works out the two
 * markers; while the screen is enabled, the manager's season and task events have them worked out
 * again. OnEnable and OnDisable must name the same handlers, or a disabled screen would still be
 * called.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The season pass: its levels with their gifts, and the challenges that lift it.</summary>
public sealed class UIBattlePass : UIView
{
    public enum ViewNames { None, Reward, Challenge }

    public UIRoleTop topView = null!;
    public ButtonToggle rewardToggle = null!;
    public ButtonToggle challengeToggle = null!;
    public SceneObject giftNode = null!;
    public SceneObject redNode = null!;
    public SceneObject subViewParent = null!;

    readonly Dictionary<ViewNames, SceneObject> pages = [];

    public override void OnShow()
    {
        topView.Open(() => FlowScreens.Switch(UINames.UIBattlePass, UINames.UIMain));
        // A toggle that is already on has no change to report, so its page is shown directly;
        // otherwise switching it on leads to OnRewardToggleChanged.
        if (rewardToggle.isOn) Show(ViewNames.Reward);
        else rewardToggle.isOn = true;
        NewbieGuideManager.Instance.CheckAndStart(NewbieGuideStep.BattlePass);
        RefreshNode();
    }

    protected override void OnEnable()
    {
        var manager = BattlePassManager.Instance;
        manager.RefreshSeasonInfoDelegate += RefreshNode;
        manager.RefreshDailyTaskDelegate += OnRefreshChallenge;
        manager.RefreshWeeklyTaskDelegate += OnRefreshChallenge;
        manager.RefreshVipTaskDelegate += OnRefreshChallenge;
    }

    protected override void OnDisable()
    {
        var manager = BattlePassManager.Instance;
        manager.RefreshSeasonInfoDelegate -= RefreshNode;
        manager.RefreshDailyTaskDelegate -= OnRefreshChallenge;
        manager.RefreshWeeklyTaskDelegate -= OnRefreshChallenge;
        manager.RefreshVipTaskDelegate -= OnRefreshChallenge;
    }

    void RefreshNode() =>
        (giftNode.Active, redNode.Active) = (UIPlayerData.BattlePassData.CanRequestClassLevelRewards(), UIPlayerData.BattlePassData.CanRequestTaskRewards());

    void OnRefreshChallenge(int taskID) => RefreshNode();

    void OnRewardToggleChanged(bool isOn)
    {
        if (isOn) Show(ViewNames.Reward);
    }

    void OnChanllengeToggleChanged(bool isOn)
    {
        if (isOn) Show(ViewNames.Challenge);
    }

    void Show(ViewNames view)
    {
        // The name of the enum member is also the name of the template, so renaming one means
        // renaming the other.
        if (!pages.ContainsKey(view)) pages[view] = UITemplates.Create($"{view}", subViewParent)!;
        foreach (var (name, page) in pages) page.Active = name == view;
    }
}
