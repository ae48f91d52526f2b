using Knockabout.Game.App;

namespace Knockabout.Game.Core;

/// <summary>Events with gifts and tasks. The rows of one event share the first five digits of their id.</summary>
public sealed class ActivityStaticData : BaseStaticData<ActivityStaticData, Activity>
{
    public override string TableName => "Activity";

    public const int NewcomersCheckin = 1000001;
    public const int MonthlyCheckin = 1000002;

    public static IReadOnlyList<Activity> ActivityList => Instance.Data;

    /// <summary>What runs now; of the check-ins only the one that the player is in.</summary>
    public static List<Activity> ActiveActivityList
    {
        get
        {
            var now = UICommonData.GetCurrentDateTime;
            int checkin = UIPlayerData.ActivitiesData.GetActivityCheckinID;
            return [.. Instance.Data.Where(row => TableDays.IsBetween(now, row.startTime, row.endTime) && (row.type != 1 || row.ID == checkin))];
        }
    }

    /// <summary>The first task of each event that runs now.</summary>
    public static List<Activity> GetAllTaskList => [.. ActiveActivityList.DistinctBy(row => Event(row.ID))];

    /// <summary>Those that open by themselves, in their order.</summary>
    public static List<Activity> NeedPopActivityList => [.. ActiveActivityList.Where(row => row.autoDisplaySeq != 0).OrderBy(row => row.autoDisplaySeq)];

    public static Activity? GetActivityByID(int activityID) => Instance.ById(activityID);

    public static bool IsActivityInDate(int id) =>
        GetActivityByID(id) is { } row && TableDays.IsBetween(UICommonData.GetCurrentDateTime, row.startTime, row.endTime);

    /// <summary>All tasks of the event that this one belongs to.</summary>
    public static List<Activity> GetTasksByStartWords(int activityID) => [.. Instance.Data.Where(row => Event(row.ID) == Event(activityID))];

    public static List<Activity> GetActiveTasksByStartWords(int activityID) => [.. ActiveActivityList.Where(row => Event(row.ID) == Event(activityID))];

    public static List<Activity> GetActiveNeedAutoShowActivities(int type) => [.. NeedPopActivityList.Where(row => row.type == type && row.autoDisplaySeq > 0)];

    static int Event(int id) => id / 100;
}

public sealed class Activity : ThreeGiftsRow, IRow
{
    public int ID { get; init; }
    public int type;
    [TextKey] public string title = "";
    public int autoDisplaySeq;
    [Day] public int startTime;
    [Day] public int endTime;
    public string img = "";
    [TextKey] public string taskIntro = "";
    public int jumpUI;
    public string url = "";
    public string taskType = "";
    public string taskParameter = "";
    public int taskTarget;
    [TextKey] public string taskTxt = "";
    public string exchangeReq = "";
    public int exchangeTimes;
    public int seq;
    public int refresh;
}
