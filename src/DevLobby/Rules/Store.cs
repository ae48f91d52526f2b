/*
 * Sells goods from the price list and redeems gift codes. Buy looks up the whole cart, then checks
 * ownership, limits, prices and purse for all of it before the first delivery, so a refusal by
 * these checks leaves nothing half sold. After that each line is delivered, paid and remembered in
 * turn. Adverts branch off early and bring stamina without a price. Purchases of limited goods are
 * kept as JSON in the player's GoodsMap, where the next check of the limit reads them.
 */
using System.Text.Json;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Gift codes that were redeemed.</summary>
    public HashSet<string> UsedCodes { get; init; } = [];
}

/// <summary>Sells what the price list says, at its price of today, and only to those who can pay everything.</summary>
sealed class Store
{
    /// <summary>A new page for badges, which <see cref="Badges"/> sells.</summary>
    public const int BadgePageGoods = 10029;

    const int StaminaGoods = 10012;
    const int SeasonPass = 10027;
    const int PassWithStars = 10028;
    const int MostAtOnce = 999;
    /// <summary>
    /// Both the most that one advert brings and the stamina from which on no advert is accepted.
    /// </summary>
    const int AdvertStamina = 5;

    /// <summary>
    /// The keys must be in capitals, because what the player types is trimmed and put into capitals
    /// before the lookup. The gifts are separated by semicolons, each as kind, ID and count.
    /// </summary>
    static readonly Dictionary<string, string> giftCodes = new() { ["KNOCKABOUT"] = "item,10003,50;item,10015,1", ["BEEHIVE"] = "prop,10600,5" };

    /// <summary>What a player has bought of goods with a limit.</summary>
    sealed record Purchase(int goodsId, string lastBuyTime, int num);

    public Store(LobbyRules lobby)
    {
        lobby.Answer<BuyGoodsRequest, BuyGoodsResponse>(Buy);
        lobby.Answer<UseCdkRequest, UseCdkResponse>((player, request) =>
        {
            var code = request.Cdk.Trim().ToUpperInvariant();
            if (!giftCodes.TryGetValue(code, out var gifts)) throw new Refusal(Codes.UnknownGiftCode);
            // Add tests and marks in one step: it returns false for a code that is already in the
            // set.
            if (!player.UsedCodes.Add(code)) throw new Refusal(Codes.UsedGiftCode);
            player.Give(gifts);
            return new() { ChangedData = player.TakeChanges() };
        });
    }

    static BuyGoodsResponse Buy(Player player, BuyGoodsRequest request)
    {
        var cart = request.GoodsMap.Select(entry => (Goods: ShopStaticData.GetShop(entry.Key) ?? throw new Refusal(Codes.NotForSale), Count: entry.Value)).ToList();
        // The lower bound matters for the purse as well: a negative count would turn a price into
        // a credit.
        if (cart.Count == 0 || cart.Any(line => line.Count is < 1 or > MostAtOnce)) throw new Refusal(Codes.NotForSale);
        if (request.IsLookAD) return TakeAdvert(player, cart);
        Seasons.Renew(player); // a pass bought in the first moment of a season is for that season
        foreach (var (goods, count) in cart) Check(player, goods, count);
        // Check sees one line at a time and cannot notice a pair. Grouping goes by what is sold,
        // not by the goods' ID, so two entries of the price list that sell the same skin are
        // refused together.
        if (cart.Where(line => IsUnique(line.Goods)).GroupBy(line => (line.Goods.goodsType, line.Goods.itemID)).Any(same => same.Sum(line => line.Count) > 1))
            throw new Refusal(Codes.OwnedAlready);

        // Only a rise is refused. Who read 100 when the price is 80 pays 80; who read 80 when it
        // is 100 is turned down. Goods without an entry in PriceMap are not compared.
        if (cart.Any(line => request.PriceMap.TryGetValue(line.Goods.ID, out int read) && ShopStaticData.GetRealPrice(line.Goods) > read)) throw new Refusal(Codes.CostsMore);
        CheckPurse(player, cart);
        foreach (var (goods, count) in cart)
        {
            Deliver(player, goods, count);
            player.Spend(goods.priceType, ShopStaticData.GetRealPrice(goods) * count); // not before it is there: a pack may sell what nobody has
            Remember(player, goods, count);
        }
        return new() { ChangedData = player.TakeChanges() };
    }

    /// <summary>Nobody needs two of them.</summary>
    static bool IsUnique(Shop goods) => goods.goodsType is "role" or "roleskin" or "emoticon" or "personalAnimation" or "pass";

    static void Check(Player player, Shop goods, int count)
    {
        if (goods.goodsType == "iap" || goods.price <= 0 || goods.ID == BadgePageGoods || !Exists(goods)) throw new Refusal(Codes.NotForSale);
        bool isOwned = goods.goodsType switch
        {
            "role" => player.Owns(goods.itemID),
            "roleskin" => player.OwnsSkin(goods.itemID),
            "emoticon" => player.OwnsSticker(goods.itemID),
            "personalAnimation" => player.OwnsMove(goods.itemID),
            "pass" => player.Season.IsVip,
            "item" => player.IsSpareVisit(goods.itemID),
            _ => false,
        };
        if (isOwned) throw new Refusal(Codes.OwnedAlready);
        bool bringsStars = goods.ID == PassWithStars || goods is { goodsType: "item", itemID: ItemStaticData.StarID };
        // Stars beyond the last level would be of no use. A pack of 10 taken 3 times brings 30 and
        // is refused when 25 are missing. The product is a long so that it cannot overflow, and an
        // itemNum of 0 counts as 1, as it does in Deliver.
        if (bringsStars && (long)Math.Max(1, goods.itemNum) * count > player.StarsToTop) throw new Refusal(Codes.SoldOut);
        // A limit of 0 or less means none. With a limit of 5 and 3 bought, 2 more pass and 3 are
        // refused.
        if (goods.limitNumber > 0 && Bought(player, goods) + count > goods.limitNumber) throw new Refusal(Codes.SoldOut);
    }

    /// <summary>A pack may sell what went with another one.</summary>
    static bool Exists(Shop goods) => goods.goodsType switch
    {
        "item" => ItemStaticData.GetItem(goods.itemID) is not null,
        "prop" => PropStaticData.GetProp(goods.itemID) is not null,
        "role" => RoleStaticData.GetRoleByID(goods.itemID) is not null,
        "roleskin" => RoleSkinStaticData.GetRoleSkinByID(goods.itemID) is not null,
        "emoticon" => EmoticonStaticData.GetEmoticon(goods.itemID) is not null,
        "personalAnimation" => PersonalAnimationStaticData.GetPersonalAnimationData(goods.itemID) is not null,
        _ => true,
    };

    /// <summary>An advert pays for a little stamina, and only for who has run out of it.</summary>
    static BuyGoodsResponse TakeAdvert(Player player, List<(Shop Goods, int Count)> cart)
    {
        // The cart must be exactly one line of the stamina goods with at most 5; Buy has already
        // seen to it that the count is at least 1. A player with 4 left may still take 5.
        if (cart is not [({ ID: StaminaGoods }, <= AdvertStamina and var count)] || player.CatchBreath() >= AdvertStamina) throw new Refusal(Codes.NotForSale);
        player.Gain(ItemStaticData.StrengthID, count);
        return new() { ChangedData = player.TakeChanges() };
    }

    static void CheckPurse(Player player, List<(Shop Goods, int Count)> cart)
    {
        // Summed by currency, because lines that are affordable one by one may not be so together:
        // two at 60 fail with 100 in the purse.
        var sums = cart.GroupBy(line => line.Goods.priceType)
            .Select(line => (Currency: line.Key, Sum: line.Sum(l => (long)ShopStaticData.GetRealPrice(l.Goods) * l.Count))).ToList();
        if (sums.Any(sum => sum.Sum < 0 || player.Count(sum.Currency) < sum.Sum)) throw new Refusal(Codes.TooExpensive);
    }

    static void Deliver(Player player, Shop goods, int count)
    {
        // Passes are told by their ID and do not go through Give. The stars come from the row's
        // itemNum, and count plays no part.
        if (goods.ID is SeasonPass or PassWithStars)
        {
            player.BuyPass();
            if (goods.ID == PassWithStars) player.GainStars(goods.itemNum);
            return;
        }
        player.Give(goods.goodsType, goods.itemID, Math.Max(1, goods.itemNum) * count);
    }

    /// <summary>
    /// A purchase from an earlier period counts as 0, so limits start anew without anybody clearing
    /// the map.
    /// </summary>
    static int Bought(Player player, Shop goods) =>
        Read(player, goods) is { } purchase && IsSamePeriod(goods.limitType, Stamp.Read(purchase.lastBuyTime)) ? purchase.num : 0;

    static void Remember(Player player, Shop goods, int count)
    {
        if (goods.limitNumber <= 0) return;
        // Bought still reads the old record here, so the new number continues within a period and
        // starts from count in a new one.
        player.Role.GoodsMap[$"{goods.ID}"] = JsonSerializer.Serialize(new Purchase(goods.ID, Stamp.Now, Bought(player, goods) + count));
        player.Set(RoleProperty.Goods, JsonSerializer.Serialize(player.Role.GoodsMap));
    }

    static Purchase? Read(Player player, Shop goods) =>
        player.Role.GoodsMap.TryGetValue($"{goods.ID}", out var text) ? JsonSerializer.Deserialize<Purchase>(text) : null;

    /// <summary>
    /// A limit type other than the two named here has no period: what was bought counts for good. A
    /// time that cannot be read counts as another period.
    /// </summary>
    static bool IsSamePeriod(string limit, DateTime? last) => last is { } time && limit switch
    {
        "daily" => time.Date == Clock.Now.Date,
        "weeky" => Util.IsSameWeek(time, Clock.Now),
        _ => true,
    };
}
