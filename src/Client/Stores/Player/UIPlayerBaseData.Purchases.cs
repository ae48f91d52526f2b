using Knockabout.Data.Tables;
using Knockabout.Data.Helpers;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

public sealed partial class UIPlayerBaseData
{
    /// <summary>What was bought of goods that one can't buy without end.</summary>
    public List<BuyData> BuyDataList { get; private set; } = [];

    /// <summary>Within the day or week that the goods' limit counts.</summary>
    public int GetBuyTimes(int goodsID) => BuyTimes(goodsID, ShopStaticData.GetShop(goodsID)?.limitType ?? "");

    /// <summary>Whether so many more would be too many for the day, the week, or for good. A limit below 0 is none.</summary>
    public bool CheckBuyLimit(int goodsID, int maxCount, string limitType, int buyCount) => maxCount >= 0 && BuyTimes(goodsID, limitType) + buyCount > maxCount;

    int BuyTimes(int goodsID, string limitType) =>
        BuyDataList.Find(record => record.goodsId == goodsID) is { } bought && IsInPeriod(bought, limitType) ? bought.num : 0;

    void ChangeBuyDataList(IEnumerable<KeyValuePair<string, string>> goods)
    {
        BuyDataList = [.. goods.Select(record => Util.ToObject<BuyData>(record.Value)).OfType<BuyData>()];
        UIEvents.OnBuyDataListChanged.RaiseAll();
    }

    static bool IsInPeriod(BuyData bought, string limitType)
    {
        if (bought.lastBuyTime == "") return false;
        if (Expiry.Parse(bought.lastBuyTime) is not { } last) return true;
        return limitType switch
        {
            "daily" => Util.IsSameDay(last, UICommonData.GetCurrentDateTime),
            "weeky" => Util.IsSameWeek(last, UICommonData.GetCurrentDateTime),
            _ => true,
        };
    }

    /// <param name="num">How many in the running period.</param>
    public sealed record BuyData(int goodsId, string lastBuyTime, int num);
}
