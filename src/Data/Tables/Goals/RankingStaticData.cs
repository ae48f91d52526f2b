namespace Knockabout.Data.Tables;

/// <summary>The leaderboards.</summary>
public sealed class RankingStaticData : BaseStaticData<RankingStaticData, Ranking>
{
    public override string TableName => "Ranking";

    public static Ranking? GetRankingByID(int id) => Instance.ById(id);

    public static Ranking? GetRankingByAreaCode(int code) => Instance.Data.FirstOrDefault(row => row.rankingSubtype == code);

    /// <summary>Leaderboards of a region; the others have one of four numbers in place of its code.</summary>
    public static List<Ranking> GetAreaRankingList() => [.. Instance.Data.Where(row => row.rankingSubtype is not (-1 or 1 or 2 or 3))];
}

public sealed class Ranking : IRow
{
    public int ID { get; init; }
    public string rankingList = "";
    [TextKey] public string rankingName = "";
    public int rankingType;
    public int refreshCycle;
    public int rankingCapacity;
    public int rankingSubtype;
}
