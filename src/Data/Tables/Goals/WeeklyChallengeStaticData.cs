namespace Knockabout.Data.Tables;

/// <summary>What there is to do in each week of the season. A week is named by the day it starts.</summary>
public sealed class WeeklyChallengeStaticData : BaseStaticData<WeeklyChallengeStaticData, WeeklyChallenge>
{
    public override string TableName => "WeeklyChallenge";

    public static WeeklyChallenge? GetWeeklyChallenge(int id) => Instance.ById(id);

    /// <summary>A season that is shorter than the table goes without the last, whose gifts may still wait from the season before.</summary>
    public static List<int> HowManyWeeks() => [.. Instance.Data.Select(row => row.startTime).Distinct().Where(week => week < SeasonInfoStaticData.Current.finishTime)];

    public static List<WeeklyChallenge> GetWeeklyChallengeByWeekNum(int weekNum) => [.. Instance.Data.Where(row => row.startTime == weekNum)];

    /// <summary>The challenge that follows this one.</summary>
    public static WeeklyChallenge? GetFatherWeeklyChallenge(int id) => id == -1 ? null : Instance.Data.FirstOrDefault(row => row.preTask == id);

    /// <summary>The table has the weeks of the longest season. They move to the running one.</summary>
    protected override bool Take(WeeklyChallenge row)
    {
        var season = SeasonInfoStaticData.Current;
        var week = TableDays.Date(row.startTime);
        row.startTime = TableDays.Number(TableDays.Date(season.startTime) + (week - TableDays.Date(SeasonInfoStaticData.At(week).startTime)));
        if (row.taskType == "Week") row.taskParameter = $"{row.startTime}";
        return true;
    }
}

public sealed class WeeklyChallenge : GiftRow, IRow
{
    public int ID { get; init; }
    [TextKey] public string title = "";
    [Day] public int startTime;
    public int jumpUI;
    public bool ifFatherTask;
    public bool ifVIP;
    [RowOf("WeeklyChallenge")] public int preTask;
    public string taskType = "";
    public string taskParameter = "";
    public int taskTarget;
    [TextKey] public string taskTxt = "";
}
