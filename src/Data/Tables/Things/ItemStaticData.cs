namespace Knockabout.Data.Tables;

/// <summary>Coins, tickets, chests, patches: everything that lies in the bag.</summary>
public sealed class ItemStaticData : BaseStaticData<ItemStaticData, Item>
{
    public override string TableName => "Item";

    public const int GameCoinID = 10001, ShopCoinID = 10003, SeasonExpID = 10004, ExchangeCoinID = 10005, TrumpetID = 10009, RenameCardID = 10010, LuckyValueID = 10013,
        SurpriseBoxID = 10016, SuperChestID = 10018, FirstParcelID = 10023, StrengthID = 10025, StarID = 10026;

    public static Item? GetItem(int itemID) => Instance.ById(itemID);
}

public sealed class Item : IRow
{
    public int ID { get; init; }
    [TextKey] public string itemName = "";
    [TextKey] public string itemText = "";
    public int quality;
    [TextKey] public string gainMethods = "";
    [Picture] public string itemIcon = "";
    public bool stackState;
    public int maxStackNumber;
    public int quantityLimit;
    public string itemType = "";
    public string typeParameter = "";
    public string sellType = "";
    public int packagePrice;
    public bool visible;
    public bool deleteWhileEmpty;

    /// <summary>What a card makes more of for a while; null for other things.</summary>
    public string? Buff => typeParameter.Split(',') is ["buff", var kind, ..] ? kind : null;

    /// <summary>The puppet that a card brings for some days; null for other things.</summary>
    public int? Visitor => typeParameter.Split(',') is ["role", var role, ..] && int.TryParse(role, out int id) ? id : null;
}
