/*
 * Prices badges by level: BadgePrice gives its level as the row's ID, so GetBadgePriceByLevel can
 * hand a level straight to ById.
 */
namespace Knockabout.Data.Tables;

/// <summary>What badges of a level cost and bring.</summary>
public sealed class BadgePriceStaticData : BaseStaticData<BadgePriceStaticData, BadgePrice>
{
    public override string TableName => "BadgePrice";

    public static IReadOnlyList<BadgePrice> BadgePriceList => Instance.Data;

    public static BadgePrice? GetBadgePriceByLevel(int level) => Instance.ById(level);
}

public sealed class BadgePrice : IRow
{
    /// <summary>
    /// Seen only through IRow; code that holds a BadgePrice reads level.
    /// </summary>
    int IRow.ID => level;
    public int level;
    [RowOf("Item")] public int buyID;
    public int buyNum1;
    public int buyNum2;
    public int buyNum3;
    [RowOf("Item")] public int sellID;
    public int sellNum;
}
