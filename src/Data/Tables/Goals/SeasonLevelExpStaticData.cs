namespace Knockabout.Data.Tables;

/// <summary>Bonus levels of a season, reached by playing alone.</summary>
public sealed class SeasonLevelExpStaticData : BaseStaticData<SeasonLevelExpStaticData, SeasonLevelExp>
{
    public override string TableName => "SeasonLevelExp";

    public static int maxSeasonLevel => Instance.Data.Select(row => row.level).DefaultIfEmpty(-1).Max();

    public static List<SeasonLevelExp> GiftList => [.. Instance.Data.Where(row => row.giftType1 != "")];

    /// <summary>Beyond the last level, the last.</summary>
    public static SeasonLevelExp? GetSeasonLevelExp(int level) => Instance.ById(Math.Min(level, maxSeasonLevel));

    /// <summary>What follows this level. Not the last row: it only ends the table, and nobody reaches it.</summary>
    public static SeasonLevelExp? GetNextGoal(int level) => level + 1 < maxSeasonLevel ? Instance.ById(level + 1) : null;

    /// <summary>The level that so much experience reaches, and how much is left towards the next.</summary>
    public static int GetSeasonLevel(int exp, out int currentLevelExp) =>
        Levels.Reached(Instance.Data.Select(row => (row.level, row.exp)), exp, out currentLevelExp);

    public static int GetCurrentSeasonLevelExp(int level) => Instance.Data.Where(row => row.level <= level).Sum(row => row.exp);
}

public sealed class SeasonLevelExp : GiftRow, IRow
{
    int IRow.ID => level;
    public int level;
    public int exp;
}
