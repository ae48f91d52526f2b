/*
 * Finds goods by ID or type and works out what they cost now. GetRealPrice asks GetDisconuntDays,
 * which measures startTime and discountTime against LobbyTime.Now, so the same goods can change
 * their price between two calls.
 */
using System.Globalization;
using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>Everything that is for sale.</summary>
public sealed class ShopStaticData : BaseStaticData<ShopStaticData, Shop>
{
    public override string TableName => "Shop";

    public static Shop? GetShop(int shopID) => Instance.ById(shopID);

    /// <summary>
    /// An empty subType lets any subtype through; goodsType must match in either case.
    /// </summary>
    public static List<Shop> GetShopList(string goodsType, string subType) =>
        [.. Instance.Data.Where(row => row.goodsType == goodsType && (subType == "" || row.goodsSubtype == subType))];

    /// <summary>For how many more days the goods are cheaper, today included; 0 or less when they aren't, or not yet.</summary>
    public static int GetDisconuntDays(Shop goods)
    {
        // A start that is empty or can't be read counts as no discount, as does one still to come.
        if (goods.discountTime < 0 || !DateTime.TryParse(goods.startTime, CultureInfo.InvariantCulture, out var start) || start > LobbyTime.Now) return 0;
        // Now.Date drops the hour, so the count holds all day. Goods that start on 3 July for 3
        // days end on 6 July: asked on 4 July they give 6 - 4 = 2, and on 6 July 0, when the full
        // price is back.
        return (int)(start.AddDays(goods.discountTime) - LobbyTime.Now.Date).TotalDays;
    }

    public static int GetRealPrice(Shop goods) => GetDisconuntDays(goods) > 0 ? goods.discountPrice : goods.price;

    /// <summary>The goods' name in the platform's own store.</summary>
    public static string GetStoreGoodsID(Shop? goods)
    {
        if (goods is null) return "";
        // Without an "android" entry the word itself is the answer.
        return Util.ToObject<Dictionary<string, string>>(goods.iapID)?.GetValueOrDefault("android") ?? "android";
    }
}

public sealed class Shop : IRow
{
    public int ID { get; init; }
    [TextKey] public string goodsName = "";
    [TextKey] public string goodsText = "";
    public string goodsType = "";
    public string goodsSubtype = "";
    public string thirdType = "";
    [RowOfKind(nameof(goodsType))] public int itemID;
    public int itemNum;
    public string iapID = "";
    [Picture] public string goodsIcon = "";
    [RowOf("Item")] public int priceType;
    public int price;
    public int discountPrice;
    public int discount;
    [Day] public string startTime = "";
    public int discountTime;
    public string limitType = "";
    public int limitNumber;
    public bool newGoods;
    public bool sellingGoods;
}
