/*
 * Keeps the season's tasks in three lists, for days, weeks and the pass, and answers which are
 * done and whose gifts can be taken. Updates go through PlayerTask.Change, which gets the list,
 * the new states and a way to make a task of the right type. The checks for gifts rest on
 * CanGetRewards; where the pass matters they also ask IsVip, and so depend on the season.
 */
namespace Knockabout.Client.Stores;

public sealed partial class UIPlayerBattlePassData
{
    /// <summary>
    /// Init clears and refills these same three lists, so a reference to one stays good, but a task
    /// taken from it doesn't.
    /// </summary>
    public List<UIPlayerBattlePassTaskDaily> dayTasks { get; } = [];
    public List<UIPlayerBattlePassTaskWeekly> weekTasks { get; } = [];
    public List<UIPlayerBattlePassTaskVIP> vipTasks { get; } = [];

    public void ChangeDataDailyTask(IEnumerable<KeyValuePair<int, RoleTaskView>> tasks) =>
        PlayerTask.Change(dayTasks, tasks, id => new UIPlayerBattlePassTaskDaily(id));

    public void ChangeDataWeeklyTask(IEnumerable<KeyValuePair<int, RoleTaskView>> tasks) =>
        PlayerTask.Change(weekTasks, tasks, id => new UIPlayerBattlePassTaskWeekly(id));

    public void ChangeDataVipTask(IEnumerable<KeyValuePair<int, RoleTaskView>> tasks) =>
        PlayerTask.Change(vipTasks, tasks, id => new UIPlayerBattlePassTaskVIP(id));

    public UIPlayerBattlePassTaskDaily? GetPlayerDayTask(int id) => dayTasks.Find(task => task.ID == id);

    public UIPlayerBattlePassTaskWeekly? GetPlayerWeekTask(int id) => weekTasks.Find(task => task.ID == id);

    public UIPlayerBattlePassTaskVIP? GetPlayerVipTask(int id) => vipTasks.Find(task => task.ID == id);

    /// <summary>
    /// An id that isn't in the list counts as not done.
    /// </summary>
    public bool CheckPlayerDayTask(int id) => GetPlayerDayTask(id) is { isDone: true };

    public bool CheckPlayerWeekTask(int id) => GetPlayerWeekTask(id) is { isDone: true };

    public bool CheckPlayerVipTask(int id) => GetPlayerVipTask(id) is { isDone: true };

    public bool CheckPlayerDayTaskDonwAndGetReward(int id) => GetPlayerDayTask(id) is { isDone: true, isGetRewards: true };

    public bool CheckPlayerWeekTaskDoneAndGetReward(int id) => GetPlayerWeekTask(id) is { isDone: true, isGetRewards: true };

    public bool CheckPlayerVipTaskDoneAndGetReward(int id) => GetPlayerVipTask(id) is { isDone: true, isGetRewards: true };

    public bool CanRequestTaskRewards() => CanRequestDailyTaskRewards() || CanRequestWeeklyTaskRewards() || CanRequestVipTaskRewards();

    public bool CanRequestDailyTaskRewards() => dayTasks.Exists(task => task.CanGetRewards);

    /// <summary>
    /// On a Tuesday, a gift left from Monday's task gives false here, but true in
    /// CanRequestDailyTaskRewards.
    /// </summary>
    public bool CanRequestTodayDailyTaskRewards() => dayTasks.Exists(task => task.dayOfWeek == UICommonData.GetCurrentDateTime.DayOfWeek && task.CanGetRewards);

    /// <summary>
    /// A weekly task without a table row needs no pass, since CanTake asks for it only where ifVIP
    /// is true.
    /// </summary>
    public bool CanRequestWeeklyTaskRewards() => weekTasks.Exists(CanTake);

    /// <param name="weekNum">The day on which the week begins, as the table names it.</param>
    public bool CanRequestWeekWeeklyTaskRewards(int weekNum) => weekTasks.Exists(task => task.weekNum == weekNum && CanTake(task));

    /// <summary>
    /// False before the season is known, because IsVip is false then.
    /// </summary>
    public bool CanRequestVipTaskRewards() => IsVip() && vipTasks.Exists(task => task.CanGetRewards);

    /// <summary>Some gifts are only for who has the pass; for others their red dot would never go out.</summary>
    bool CanTake(UIPlayerBattlePassTaskWeekly task) => task.CanGetRewards && (task.staticData is not { ifVIP: true } || IsVip());
}
