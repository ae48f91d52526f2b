using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>The seasons.</summary>
public sealed class SeasonInfoStaticData : BaseStaticData<SeasonInfoStaticData, SeasonInfo>
{
    public override string TableName => "SeasonInfo";

    /// <summary>The season that runs today.</summary>
    public static SeasonInfo Current => At(LobbyTime.Now);

    /// <summary>Another lobby may count its seasons in another way.</summary>
    const int MostYears = 1000;

    static int PerYear => Instance.Data[^1].ID;

    /// <summary>The table has the seasons of one year; they come back each year under new numbers. Before that year these are below 1.</summary>
    public static SeasonInfo? GetSeasonInfo(int id)
    {
        int year = (int)Math.Floor((id - 1.0) / PerYear);
        return Math.Abs(year) < MostYears && Instance.ById(id - year * PerYear) is { } season ? InYear(season, year) : null;
    }

    /// <summary>Where the table lacks one, the one before it lasts on; the first one runs from the year's first day.</summary>
    public static SeasonInfo At(DateTime date)
    {
        var seasons = Instance.Data.Select(season => InYear(season, TableDays.Year(date))).ToList();
        return seasons.FindLast(season => season.startTime <= TableDays.Number(date)) ?? seasons[0];
    }

    static SeasonInfo InYear(SeasonInfo season, int year)
    {
        int fromNow = year - TableDays.Year(LobbyTime.Now);
        return new()
        {
            ID = season.ID + year * PerYear,
            Name = season.Name,
            startTime = TableDays.Move(season.startTime, fromNow),
            finishTime = TableDays.Move(season.finishTime, fromNow),
        };
    }
}

public sealed class SeasonInfo : IRow
{
    public int ID { get; init; }
    [TextKey] public string Name = "";
    [Day] public int startTime;
    [Day] public int finishTime;
}
