using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>How far the player is with the tasks of each event.</summary>
public sealed class UIPlayerActivitiesData
{
    public List<UIPlayerActivity> AcitivitiesList { get; } = [];

    /// <summary>The check-in that the player is in: that of newcomers, or that of a month.</summary>
    public int GetActivityCheckinID => CheckinStaticData.GetCheckinByID(UIPlayerData.BaseData.TodayCheckinID)?.loginType switch
    {
        1 => ActivityStaticData.NewcomersCheckin,
        2 => ActivityStaticData.MonthlyCheckin,
        _ => 0,
    };

    /// <summary>What runs now; of the check-ins only the one that the player is in.</summary>
    public List<Activity> ActiveActivityList =>
        [.. ActivityStaticData.ActivityList.Where(row => ActivityStaticData.IsActivityInDate(row.ID) && (row.type != 1 || row.ID == GetActivityCheckinID))];

    /// <summary>The first task of each event that runs now.</summary>
    public List<Activity> GetAllTaskList => [.. ActiveActivityList.DistinctBy(row => ActivityStaticData.Event(row.ID))];

    /// <summary>Those that open by themselves, in their order.</summary>
    public List<Activity> NeedPopActivityList => [.. ActiveActivityList.Where(row => row.autoDisplaySeq != 0).OrderBy(row => row.autoDisplaySeq)];

    /// <summary>A gift of an event that runs now waits.</summary>
    public bool AvailableToGetActivityReward =>
        ActiveActivityList.Exists(row => GetUIPlayerActivityByID(row.ID) is { CanGetRewards: true });

    public void Init(IEnumerable<KeyValuePair<int, RoleActivity>> activities)
    {
        AcitivitiesList.Clear();
        ChangeData(activities);
    }

    public void ChangeData(IEnumerable<KeyValuePair<int, RoleActivity>> activities)
    {
        foreach (var (id, view) in activities) Get(id).ChangeData(view.Progress, view.RewardsFlag);
        UIEvents.OnUserActivityChanged?.Invoke();
    }

    /// <summary>Also for a task that the player hasn't begun; nothing for one that no table knows.</summary>
    public UIPlayerActivity? GetUIPlayerActivityByID(int id) => ActivityStaticData.GetActivityByID(id) is null ? null : Get(id);

    public List<Activity> GetActiveTasksByStartWords(int activityID) =>
        [.. ActiveActivityList.Where(row => ActivityStaticData.Event(row.ID) == ActivityStaticData.Event(activityID))];

    public List<Activity> GetActiveNeedAutoShowActivities(int type) => [.. NeedPopActivityList.Where(row => row.type == type && row.autoDisplaySeq > 0)];

    UIPlayerActivity Get(int id)
    {
        var activity = AcitivitiesList.Find(kept => kept.ID == id);
        if (activity is null) AcitivitiesList.Add(activity = new UIPlayerActivity(id));
        return activity;
    }
}

/// <summary>A task of an event. A swap is done when it was made as often as it may be.</summary>
public sealed class UIPlayerActivity(int id)
    : PlayerTask<Activity>(id, ActivityStaticData.GetActivityByID(id), row => row.type == Swap ? row.exchangeTimes : row.taskTarget)
{
    const int Swap = 3;
}
