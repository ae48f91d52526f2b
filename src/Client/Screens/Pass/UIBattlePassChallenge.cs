/*
 * Shows the challenges of the pass under three toggles, with a row of tabs above and the tasks of
 * the lit tab below. A toggle goes through Turn, which sets the type and calls Refresh; that
 * updates the red markers and lets ShowDays, ShowWeeks or ShowSeries fill the tabs and the task
 * rows. The three share the same tab and row objects, so each fills both anew. Events from the
 * manager also end in Refresh, which keeps the player's choice as long as it is still valid.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Challenges of the day, of the weeks, and the series of the pass.</summary>
public sealed class UIBattlePassChallenge : Component
{
    public enum ChallengeType { None, Daily, Weekly, VIP }

    public ButtonToggle dailyToggle = null!;
    public ButtonToggle weeklyToggle = null!;
    public ButtonToggle vipToggle = null!;
    public SceneObject dailyRedNode = null!;
    public SceneObject weeklyRedNode = null!;
    public SceneObject vipRedNode = null!;
    public UIBattlePassChallengeItem challengeItem = null!;
    public UIScroll bottomScrollRect = null!;
    public UIBattlePassTaskRow orginalChallenge = null!;
    public SceneObject seriesLocked = null!;

    UIRows<UIBattlePassChallengeItem>? tabs;
    UIRows<UIBattlePassTaskRow>? rows;
    ChallengeType currentChallengeType;
    /// <summary>
    /// Zero stands for no choice. Turn clears the week, so that a fitting one is looked for again,
    /// but leaves the series as it was.
    /// </summary>
    int chosenWeek, chosenSeries;

    static UIPlayerBattlePassData Season => UIPlayerData.BattlePassData;

    protected override void OnEnable()
    {
        var manager = BattlePassManager.Instance;
        manager.RefreshSeasonInfoDelegate += Refresh;
        manager.RefreshDailyTaskDelegate += OnRefresh;
        manager.RefreshWeeklyTaskDelegate += OnRefresh;
        manager.RefreshVipTaskDelegate += OnRefresh;
        dailyToggle.isOn = true;
        // Called directly as well, so that the page is filled even if the toggle was on before and
        // reports no change.
        Turn(true, ChallengeType.Daily);
    }

    protected override void OnDisable()
    {
        var manager = BattlePassManager.Instance;
        manager.RefreshSeasonInfoDelegate -= Refresh;
        manager.RefreshDailyTaskDelegate -= OnRefresh;
        manager.RefreshWeeklyTaskDelegate -= OnRefresh;
        manager.RefreshVipTaskDelegate -= OnRefresh;
    }

    void OnRefresh(int taskID) => Refresh();

    void OnDailyToggleChanged(bool isOn) => Turn(isOn, ChallengeType.Daily);

    void OnWeeklyToggleChanged(bool isOn) => Turn(isOn, ChallengeType.Weekly);

    void OnVIPToggleChanged(bool isOn) => Turn(isOn, ChallengeType.VIP);

    void Turn(bool isOn, ChallengeType type)
    {
        if (!isOn) return;
        (currentChallengeType, chosenWeek) = (type, 0);
        Refresh();
        // Has to follow Refresh, which creates the tabs on first use and decides which of them is
        // lit.
        tabs!.Reveal(tab => tab.IsLit);
        bottomScrollRect.NormalizedPosition = System.Numerics.Vector2.UnitY;
    }

    void Refresh()
    {
        (dailyRedNode.Active, weeklyRedNode.Active, vipRedNode.Active) = (Season.CanRequestDailyTaskRewards(), Season.CanRequestWeeklyTaskRewards(), Season.CanRequestVipTaskRewards());
        switch (currentChallengeType)
        {
            case ChallengeType.Daily: ShowDays(); break;
            case ChallengeType.Weekly: ShowWeeks(); break;
            case ChallengeType.VIP: ShowSeries(); break;
        }
        // Read after the switch, because ShowSeries may just have changed chosenSeries.
        seriesLocked.Active = currentChallengeType == ChallengeType.VIP && chosenSeries == 0;
    }

    /// <summary>From Monday on; only today's can be done.</summary>
    void ShowDays()
    {
        var today = BattlePassManager.Instance.todayOfWeek;
        // DayOfWeek itself begins with Sunday, so the days are put in order by their number in the
        // week.
        DayOfWeek[] days = [.. Enum.GetValues<DayOfWeek>().OrderBy(Util.DayNumber)];
        (tabs ??= new(challengeItem)).Fill(days, (tab, day) => tab.Open(UITexts.Say($"Challenge_Daily_Name_{Util.DayNumber(day)}"), PassTask.Of(day), day == today, Util.DayNumber(day) > Util.DayNumber(today),
            () => UIMessageBoxToast.Show(Util.DayNumber(day) > Util.DayNumber(today) ? "Toast_NotYetOpen" : day == today ? "Toast_Today" : "Toast_OutOfDate")));
        // Whichever tab is clicked, the list holds today's tasks; a click on a day only brings up
        // a message.
        Fill(PassTask.Of(today));
    }

    /// <summary>First comes a week with gifts that wait: it may lie outside the picture.</summary>
    void ShowWeeks()
    {
        var weeks = WeeklyChallengeStaticData.HowManyWeeks();
        // A week is named by its starting day and is open once no time is left until then.
        bool IsOpen(int week) => BattlePassManager.Until(week) <= TimeSpan.Zero;
        // A week already chosen is kept, so collecting a gift doesn't throw the player into
        // another one. Otherwise Find takes the first open week with a gift, or gives 0 if there
        // is none.
        if (!weeks.Contains(chosenWeek)) chosenWeek = weeks.Find(week => IsOpen(week) && PassTask.Of(week).Exists(task => task.HasGift));
        // Nothing waits to be collected, so the last open week in the list is taken. With weeks
        // one to three open and a gift only in the first, the line above has already picked the
        // first; without that gift it is the third.
        if (chosenWeek == 0) chosenWeek = weeks.LastOrDefault(IsOpen);
        (tabs ??= new(challengeItem)).Fill(weeks, (tab, week) => tab.Open(UITexts.Say(WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(week)[0].title), PassTask.Of(week), week == chosenWeek, !IsOpen(week), () =>
        {
            if (!IsOpen(week)) UIMessageBoxToast.Show("Toast_ChallengeNotOpen");
            else Choose(ref chosenWeek, week);
        }));
        Fill(PassTask.Of(chosenWeek));
    }

    void ShowSeries()
    {
        var heads = VIPChallengeStaticData.GetFatherVIPChallenges();
        // A series counts as open as soon as the player has a task record for its head.
        bool IsOpen(VIPChallenge head) => Season.GetPlayerVipTask(head.ID) is not null;
        // Keeps the chosen series while it is open, else takes the first open one. If none is open
        // the result is 0, the task list stays empty and seriesLocked appears.
        if (!heads.Exists(head => head.ID == chosenSeries && IsOpen(head))) chosenSeries = heads.Find(IsOpen)?.ID ?? 0;
        (tabs ??= new(challengeItem)).Fill(heads, (tab, head) => tab.Open(UITexts.Say(head.title), PassTask.Of(head), head.ID == chosenSeries, !IsOpen(head), () =>
        {
            if (!IsOpen(head)) UIMessageBoxToast.Show($"Pass_SeriesAt|{BattlePassExpStaticData.LevelOfSeries(head.ID)}");
            else Choose(ref chosenSeries, head.ID);
        }, BattlePassExpStaticData.LevelOfSeries(head.ID)));
        Fill(heads.Find(head => head.ID == chosenSeries) is { } series ? PassTask.Of(series) : []);
    }

    /// <summary>
    /// Takes the field by reference because Refresh reads it again: the new value must be stored
    /// before the tabs are drawn.
    /// </summary>
    void Choose(ref int place, int value)
    {
        place = value;
        Refresh();
        bottomScrollRect.NormalizedPosition = System.Numerics.Vector2.UnitY;
    }

    void Fill(List<PassTask> tasks) => (rows ??= new(orginalChallenge)).Fill(tasks.FindAll(task => task.IsDue), (row, task) => row.Open(task));
}
