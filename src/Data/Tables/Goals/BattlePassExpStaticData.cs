namespace Knockabout.Data.Tables;

/// <summary>Levels of the season pass: the stars that each takes, and its gifts.</summary>
public sealed class BattlePassExpStaticData : BaseStaticData<BattlePassExpStaticData, BattlePassExp>
{
    public override string TableName => "BattlePassExp";

    public static int maxSeasonClassLevel => Instance.Data.Select(row => row.level).DefaultIfEmpty(-1).Max();

    /// <summary>Beyond the last level, the last.</summary>
    public static BattlePassExp? GetBattlePassExpData(int level) => Instance.ById(Math.Min(level, maxSeasonClassLevel));

    /// <summary>All stars that it takes to get there.</summary>
    public static int GetCurrentBattlePassExp(int level) => Instance.Data.Where(row => row.level <= level).Sum(row => row.star);

    /// <summary>The one that brings a series of challenges to owners of the pass.</summary>
    public static int LevelOfSeries(int head) => Instance.Data.FirstOrDefault(row => (row.payGiftType1, row.payGiftID1) == ("vipchallenge", head))?.level ?? maxSeasonClassLevel;

    /// <summary>The level that so many stars reach, and how many are left towards the next.</summary>
    public static int GetClassLevel(int stars, out int currentClassLevelStars) =>
        Levels.Reached(Instance.Data.OrderBy(row => row.level).Select(row => (row.level, row.star)), stars, out currentClassLevelStars);
}

public sealed class BattlePassExp : IRow
{
    int IRow.ID => level;
    public int level;
    public int star;
    public string freeGiftType1 = "";
    [RowOfKind(nameof(freeGiftType1))] public int freeGiftID1;
    public int freeGiftNum1;
    public string payGiftType1 = "";
    [RowOfKind(nameof(payGiftType1))] public int payGiftID1;
    public int payGiftNum1;
    public string payGiftType2 = "";
    [RowOfKind(nameof(payGiftType2))] public int payGiftID2;
    public int payGiftNum2;
    public string payGiftType3 = "";
    [RowOfKind(nameof(payGiftType3))] public int payGiftID3;
    public int payGiftNum3;
    public string payGiftType4 = "";
    [RowOfKind(nameof(payGiftType4))] public int payGiftID4;
    public int payGiftNum4;
}
