using Knockabout.Game.App;

namespace Knockabout.Game.Core;

/// <summary>The seasons.</summary>
public sealed class SeasonInfoStaticData : BaseStaticData<SeasonInfoStaticData, SeasonInfo>
{
    public override string TableName => "SeasonInfo";

    /// <summary>The season that runs today.</summary>
    public static SeasonInfo Current => At(UICommonData.GetCurrentDateTime);

    /// <summary>The table has the seasons of one year; they come back each year under new numbers.</summary>
    public static SeasonInfo? GetSeasonInfo(int id)
    {
        int count = Instance.Data.Count;
        return id < 1 || count == 0 ? null : InYear(Instance.Data[(id - 1) % count], (id - 1) / count);
    }

    public static SeasonInfo At(DateTime date)
    {
        int day = TableDays.Number(date);
        return Instance.Data.Select(season => InYear(season, TableDays.Year(date))).First(season => season.startTime <= day && day < season.finishTime);
    }

    static SeasonInfo InYear(SeasonInfo season, int year) => new()
    {
        ID = season.ID + year * Instance.Data.Count,
        Name = season.Name,
        startTime = TableDays.Move(season.startTime, year),
        finishTime = TableDays.Move(season.finishTime, year),
    };
}

public sealed class SeasonInfo : IRow
{
    public int ID { get; init; }
    [TextKey] public string Name = "";
    public int startTime;
    public int finishTime;
}
