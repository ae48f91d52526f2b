/*
 * Looks up cabinet levels, with the level itself as the row's key, and finds those that carry
 * gifts.
 */
namespace Knockabout.Data.Tables;

/// <summary>Levels of the trophy cabinet: what each costs and gives.</summary>
public sealed class AchieveExpStaticData : BaseStaticData<AchieveExpStaticData, AchieveExp>
{
    public override string TableName => "AchieveExp";

    public static IReadOnlyList<AchieveExp> AchieveExpList => Instance.Data;

    public static AchieveExp? GetAchieveExpByLevel(int level) => Instance.ById(level);

    /// <summary>The next level with a gift.</summary>
    public static AchieveExp? GetAchieveExpWhichContainGift(int latestLevel) => GetAchieveExpGiftList().Find(row => row.level > latestLevel);

    /// <summary>
    /// Only giftType1 decides. The order of Data stays, and the search for the next gift takes the
    /// first higher level, so it needs rows in ascending order.
    /// </summary>
    public static List<AchieveExp> GetAchieveExpGiftList() => [.. Instance.Data.Where(row => row.giftType1 != "")];
}

public sealed class AchieveExp : ThreeGiftsRow, IRow
{
    int IRow.ID => level;
    public int level;
    public int exp;
    [Picture] public string icon = "";
}
