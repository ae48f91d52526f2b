/*
 * Picks goods for the shop's window by sellingType, which must match exactly; a Selling row holds
 * no price, only an icon and the goodsID of its Shop row.
 */
namespace Knockabout.Data.Tables;

/// <summary>What the shop puts in its window.</summary>
public sealed class SellStaticData : BaseStaticData<SellStaticData, Selling>
{
    public override string TableName => "Selling";

    public static Selling? GetSelling(int sellingID) => Instance.ById(sellingID);

    public static List<Selling> GetSellingList(string sellingType) => [.. Instance.Data.Where(row => row.sellingType == sellingType)];
}

public sealed class Selling : IRow
{
    public int ID { get; init; }
    public string sellingType = "";
    [RowOf("Shop")] public int goodsID;
    [Picture] public string icon = "";
}
