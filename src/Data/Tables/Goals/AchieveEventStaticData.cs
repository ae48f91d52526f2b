namespace Knockabout.Data.Tables;

/// <summary>The trophies, a row for each of their steps.</summary>
public sealed class AchieveEventStaticData : BaseStaticData<AchieveEventStaticData, AchieveEvent>
{
    public override string TableName => "AchieveEvent";

    public static IReadOnlyList<AchieveEvent> AchieveEventList => Instance.Data;

    public static AchieveEvent? GetAchieveEventByID(int id) => Instance.ById(id);

    /// <summary>The trophies of a tab by what they count; each list holds a trophy's steps.</summary>
    public static Dictionary<string, List<AchieveEvent>> GetAchieveEventsDicByType(int type) =>
        Instance.Data.Where(e => e.type == type).GroupBy(e => e.eventType + e.eventParameter).ToDictionary(steps => steps.Key, steps => steps.ToList());
}

public sealed class AchieveEvent : ThreeGiftsRow, IRow
{
    public int ID { get; init; }
    public int type;
    [Picture] public string icon = "";
    [TextKey] public string eventTxt = "";
    public string eventType = "";
    public string eventParameter = "";
    public int eventTarget;
    public int eventExp;
}
