using Knockabout.Game.App;

namespace Knockabout.Game.Core;

/// <summary>The seasons.</summary>
public sealed class SeasonInfoStaticData : BaseStaticData<SeasonInfoStaticData, SeasonInfo>
{
    public override string TableName => "SeasonInfo";

    /// <summary>The season that runs today.</summary>
    public static SeasonInfo Current => At(UICommonData.GetCurrentDateTime);

    static int PerYear => Instance.Data[^1].ID;

    /// <summary>The table has the seasons of one year; they come back each year under new numbers. Before that year these are below 1.</summary>
    public static SeasonInfo? GetSeasonInfo(int id)
    {
        int year = (int)Math.Floor((id - 1.0) / PerYear);
        return Instance.ById(id - year * PerYear) is { } season ? InYear(season, year) : null;
    }

    /// <summary>Where the table lacks one, the one before it lasts on.</summary>
    public static SeasonInfo At(DateTime date)
    {
        var season = Instance.Data.LastOrDefault(season => TableDays.Move(season.startTime, TableDays.Year(date)) <= TableDays.Number(date));
        return InYear(season ?? Instance.Data[0], TableDays.Year(date));
    }

    static SeasonInfo InYear(SeasonInfo season, int year) => new()
    {
        ID = season.ID + year * PerYear,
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
