using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>Events with gifts and tasks. The rows of one event share the first five digits of their id.</summary>
public sealed class ActivityStaticData : BaseStaticData<ActivityStaticData, Activity>
{
    public override string TableName => "Activity";

    public const int NewcomersCheckin = 1000001;
    public const int MonthlyCheckin = 1000002;

    public static IReadOnlyList<Activity> ActivityList => Instance.Data;

    public static Activity? GetActivityByID(int activityID) => Instance.ById(activityID);

    public static bool IsActivityInDate(int id) =>
        GetActivityByID(id) is { } row && TableDays.IsBetween(LobbyTime.Now, row.startTime, row.endTime);

    /// <summary>All tasks of the event that this one belongs to.</summary>
    public static List<Activity> GetTasksByStartWords(int activityID) => [.. Instance.Data.Where(row => Event(row.ID) == Event(activityID))];

    /// <summary>What the tasks of one event have in common.</summary>
    public static int Event(int id) => id / 100;
}

public sealed class Activity : ThreeGiftsRow, IRow
{
    const int Swap = 3, AsOftenAsOneLikes = -1;

    public int ID { get; init; }
    public int type;
    [TextKey] public string title = "";
    public int autoDisplaySeq;
    [Day] public int startTime;
    [Day] public int endTime;
    [Picture] public string img = "";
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

    /// <summary>Days after which it begins anew, counted from the Monday before it first ran; 0 for never.</summary>
    public int refresh;

    public bool IsSwap => type == Swap;

    public bool IsUnlimited => IsSwap && exchangeTimes == AsOftenAsOneLikes;

    public bool HasBegunAnew(DateTime since, DateTime now) => refresh > 0 && Round(since) != Round(now);

    /// <summary>What a swap costs.</summary>
    public IEnumerable<(int ItemID, int Count)> Price =>
        exchangeReq.Split(';').Select(need => Util.ToNumbers(need).ToArray()).Where(need => need.Length == 2).Select(need => (need[0], need[1]));

    public bool CanSwap(int timesDone, Func<int, int> owned) => (IsUnlimited || timesDone < exchangeTimes) && Price.All(need => owned(need.ItemID) >= need.Count);

    int Round(DateTime time) => (int)Math.Floor((time - Util.Monday(TableDays.Date(startTime))).TotalDays / refresh);
}
