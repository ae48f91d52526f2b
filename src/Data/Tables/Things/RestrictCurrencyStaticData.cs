namespace Knockabout.Data.Tables;

/// <summary>How much of a currency one can earn in a while.</summary>
public sealed class RestrictCurrencyStaticData : BaseStaticData<RestrictCurrencyStaticData, RestrictCurrency>
{
    public override string TableName => "RestrictCurrency";

    public static RestrictCurrency? GetRestrictCurrency(int id) => Instance.ById(id);
}

public sealed class RestrictCurrency : IRow
{
    public int ID { get; init; }
    public int restrictCycle;
    [TextKey] public string text = "";
    [RowOf("Item")] public int restrictItem;
    public int restrictNum;
}
