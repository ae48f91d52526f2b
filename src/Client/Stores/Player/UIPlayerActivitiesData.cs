using Knockabout.Data.Tables;
using Knockabout.Match.Events;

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

    /// <summary>A gift of an event that runs now waits, or that of the day. Swaps give theirs at once.</summary>
    public bool AvailableToGetActivityReward => ActiveActivityList.Exists(row => !row.IsSwap && Get(row.ID).IsOffering);

    /// <summary>How many gifts can be collected now, and swaps made.</summary>
    public int ActiveActivities => ActiveActivityList.Count(row => Get(row.ID).IsOffering);

    public void Init(IEnumerable<KeyValuePair<int, RoleActivity>> activities)
    {
        AcitivitiesList.Clear();
        ChangeData(activities);
    }

    public void ChangeData(IEnumerable<KeyValuePair<int, RoleActivity>> activities)
    {
        foreach (var (id, view) in activities)
        {
            Get(id).ChangeData(view.Progress, view.RewardsFlag);
            ActivitiesManager.RefreshView(id);
        }
        UIEvents.OnUserActivityChanged.RaiseAll();
    }

    /// <summary>Also for a task that the player hasn't begun; nothing for one that no table knows.</summary>
    public UIPlayerActivity? GetUIPlayerActivityByID(int id) => ActivityStaticData.GetActivityByID(id) is null ? null : Get(id);

    public List<Activity> GetActiveTasksByStartWords(int activityID) =>
        [.. ActiveActivityList.Where(row => ActivityStaticData.Event(row.ID) == ActivityStaticData.Event(activityID))];

    /// <summary>Nothing is left to do in the event that this task belongs to.</summary>
    public bool CheckSubTypeTaskAllFinished(int type, int activityID) =>
        GetActiveTasksByStartWords(activityID).TrueForAll(row => row.type != type || Get(row.ID).IsFinished);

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
    : PlayerTask<Activity>(id, ActivityStaticData.GetActivityByID(id), row => row.IsSwap ? row.exchangeTimes : row.taskTarget)
{
    public int TimesDone => int.TryParse(progress, out int times) ? times : 0;

    public bool CanSwap => staticData is { IsSwap: true } && staticData.CanSwap(TimesDone, UIPlayerData.BagData.GetItemCount);

    /// <summary>A gift waits, or the bag holds what a swap costs. The check-in keeps a calendar of its own.</summary>
    public bool IsOffering => staticData switch
    {
        { type: 1 } => UIPlayerData.BaseData.needCheckin,
        { IsSwap: true } => CanSwap,
        _ => CanGetRewards,
    };

    public bool IsFinished => staticData is { IsSwap: true } ? isDone && !staticData.IsUnlimited : isGetRewards;
}
