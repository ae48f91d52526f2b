/*
 * Shows the achievements of one tab together with the player's achievement level and its gifts.
 * Setting currentType redraws everything through Refresh, which also runs when one of three events
 * reports a change and when a request for a reward ends. Refresh reads the player's data and the
 * tables afresh each time; of the state shown, the view itself remembers only the tab. Requests
 * therefore change nothing here directly.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The trophy cabinet: the next step of each series, and the levels that all steps together reach.</summary>
public sealed class UIAchieve : UIView
{
    public enum AchieveType { None, Sum, Game, Social, Egg }

    public UIRoleTop topView = null!;

    /// <summary>By <see cref="AchieveType"/>; their red dots begin at 0.</summary>
    public ButtonToggle?[] leftToggles = [];
    public SceneObject[] nodeObjects = [];

    public UIScroll scrollView = null!;
    public UIAchieveItem orginalItem = null!;
    public UIText currentLevelText = null!;
    public UIText currentExpText = null!;
    public UISlider currentIcon = null!;
    public UIText rewardText = null!;
    public UIGift[] gifts = [];
    public UIButton rewardButton = null!;
    public UIText rewardButtonText = null!;

    UIRows<UIAchieveItem>? itemList;
    AchieveType _currentType;

    static UIPlayerBaseData Player => UIPlayerData.BaseData;

    /// <summary>
    /// Setting the same tab again still redraws and scrolls to the top, which OnShow relies on;
    /// Turn filters out repeats. Refresh alone leaves the scroll position, so a change that arrives
    /// meanwhile doesn't throw the player back.
    /// </summary>
    public AchieveType currentType
    {
        get => _currentType;
        set
        {
            _currentType = value;
            Refresh();
            scrollView.NormalizedPosition = System.Numerics.Vector2.UnitY;
        }
    }

    public override void OnShow()
    {
        topView.Open(OnClickBackBtn);
        leftToggles[(int)AchieveType.Sum]!.isOn = true;
        // The toggle may still be on from the last visit and then has no change to report, so the
        // tab is set here as well.
        currentType = AchieveType.Sum;
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>
    /// Both calls must hook the same method to the same three events, or some would stay connected
    /// after the view is disabled.
    /// </summary>
    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnAchievementChanged, OnChanged, isOn);
        HubExtensions.Hook(ref UIEvents.OnAchievementExpChanged, OnChanged, isOn);
        HubExtensions.Hook(ref UIEvents.OnLatAchievementLevelChanged, OnChanged, isOn);
    }

    /// <summary>
    /// The number isn't needed, as everything is redrawn. Before OnShow has chosen a tab there is
    /// nothing to draw.
    /// </summary>
    void OnChanged(int changed)
    {
        if (_currentType != AchieveType.None) Refresh();
    }

    void Refresh()
    {
        // The dots have none for None, hence i + 1: dot 0 is Sum and dot 3 is Egg.
        for (int i = 0; i < nodeObjects.Length; i++) nodeObjects[i].Active = UIPlayerData.AchieveData.GetDoneAchieveByType(i + 1) > 0;
        // Gifts that can be taken come first, then steps in progress, then finished ones, each
        // group by ID. If 2 is in progress, 3 is finished and 5 has a gift waiting, the order is
        // 5, 2, 3.
        var steps = AchieveEventStaticData.GetAchieveEventsDicByType((int)_currentType).Values.Select(NextStep).OrderBy(step => step.CanGetRewards ? 0 : step.isDone ? 2 : 1).ThenBy(step => step.ID).ToList();
        (itemList ??= new(orginalItem)).Fill(steps, (row, step) => row.Open(step, OnGetAchievementRewardsRequest));
        ShowAchieveExp();
    }

    /// <summary>The first whose gift wasn't taken; the last when all were.</summary>
    static UIPlayerAchievement NextStep(IEnumerable<AchieveEvent> series)
    {
        // The order of IDs is the order of the steps. With the first two gifts taken, the third
        // step is shown. A series needs at least one row, since steps[^1] fails on an empty list.
        var steps = series.OrderBy(row => row.ID).Select(row => UIPlayerData.AchieveData.GetUIPlayerAchievementByID(row.ID)).ToList();
        return steps.Find(step => !step.isGetRewards) ?? steps[^1];
    }

    void ShowAchieveExp()
    {
        // Null at the highest level: the points then stand without a goal and the bar is at 0.
        var next = AchieveExpStaticData.GetAchieveExpByLevel(Player.AchevementLevel + 1);
        currentLevelText.Text = UIUtilities.Say("Achieve_004", Player.AchevementLevel);
        currentExpText.Text = $"<color=#FD7E1CFF>{Player.AchevementExp}</color>" + (next is null ? "" : $"/{next.exp}");
        // The cast keeps the fraction: 30 of 120 points give 0.25. Points beyond the goal stop at
        // 1.
        currentIcon.SetSilently(next is { exp: > 0 } ? Math.Min(1, (float)Player.AchevementExp / next.exp) : 0);

        var due = AchieveExpStaticData.GetAchieveExpWhichContainGift(Player.LatestAchievementLevel);
        var shown = due ?? AchieveExpStaticData.GetAchieveExpByLevel(Player.LatestAchievementLevel); // whoever has them all sees the last
        rewardText.Text = shown is null ? "" : UIUtilities.Say("Achieve_005", shown.level);
        // The label depends only on whether a level with a gift was found. Whether the button can
        // be pressed is decided separately below, so it may say "Achieve_Get" and still be
        // disabled.
        rewardButtonText.Text = UITexts.Say(due is null ? "Pass_Done" : "Achieve_Get");
        rewardButton.Interactable = UIPlayerData.AchieveData.IsSatisfiedToGetAchieveLevelReward;
        UIGift.Fill(gifts, shown);
    }

    void OnGetAchievementRewardsRequest(int achieveID) => Lobby.Ask<GetAchievementRewardsResponse>(this, new GetAchievementRewardsRequest { AchievementId = achieveID }, onEnd: Refresh);

    void OnClickGetRewardsBtn()
    {
        // Keeps a second press from asking again while the request runs. Refresh then sets the
        // button from the player's data.
        rewardButton.Interactable = false;
        Lobby.Ask<GetAchievementLevelRewardsResponse>(this, new GetAchievementLevelRewardsRequest(), onEnd: Refresh);
    }

    void OnClickCheckRewardsBtn() => UIMessageBoxAchieve.Show();

    void OnClickSumBtn(bool isOn) => Turn(isOn, AchieveType.Sum);

    void OnClickGameBtn(bool isOn) => Turn(isOn, AchieveType.Game);

    void OnClickSocialBtn(bool isOn) => Turn(isOn, AchieveType.Social);

    void OnClickEggBtn(bool isOn) => Turn(isOn, AchieveType.Egg);

    void Turn(bool isOn, AchieveType type)
    {
        // Only the toggle that turns on matters; the one that turns off reports too and is
        // ignored.
        if (isOn && type != _currentType) currentType = type;
    }

    static void OnClickBackBtn() => FlowScreens.Switch(UINames.UIAchieve, UINames.UIMain);
}
