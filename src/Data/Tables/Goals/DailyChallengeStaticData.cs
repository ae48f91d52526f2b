using Knockabout.Data.Helpers;
namespace Knockabout.Data.Tables;

/// <summary>What there is to do on each day of the week.</summary>
public sealed class DailyChallengeStaticData : BaseStaticData<DailyChallengeStaticData, DailyChallenge>
{
    public override string TableName => "DailyChallenge";

    public static DailyChallenge? GetDailyChallenge(int id) => Instance.ById(id);

    /// <summary>The first digit of a challenge is its weekday, from 1 for Monday to 7 for Sunday.</summary>
    public static int DayNumber(int id) => $"{id}"[0] - '0';

    public static List<DailyChallenge> GetDailyChallengeByDayOfWeek(DayOfWeek day) => [.. Instance.Data.Where(row => DayNumber(row.ID) == Util.DayNumber(day))];

    /// <summary>The challenge that follows this one.</summary>
    public static DailyChallenge? GetFatherDailyChallenge(int id) => id == -1 ? null : Instance.Data.FirstOrDefault(row => row.preTask == id);
}

public sealed class DailyChallenge : GiftRow, IRow
{
    public int ID { get; init; }
    [TextKey] public string title = "";
    public int jumpUI;
    [RowOf("DailyChallenge")] public int preTask;
    public string taskType = "";
    public string taskParameter = "";
    public int taskTarget;
    [TextKey] public string taskTxt = "";
    public string giftType2 = "";
    [RowOfKind(nameof(giftType2))] public int giftID2;
    public int giftNum2;
}
