/*
 * Checks that things can be got, that prices and odds make sense, and that hints about where to
 * find an item are true. CheckThings first adds chest pieces and boxed props to the shared set
 * given, because CheckUnlock asks it whether anybody hands a thing out. Wardrobe, shop and chests
 * are checked after that. CheckNamed notes in the shared set sources which table gives which item,
 * and CheckWays compares that with each item's gainMethods, so it has to come last.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Data.Check;

/// <summary>Everything that a player can own can be had, for a price that they can earn.</summary>
public sealed partial class TableCheck
{
    // What an evening of ten matches brings, and how many evenings a thing may cost.
    static readonly Dictionary<int, double> evening = new() { [10001] = 1050, [10003] = 12, [10005] = 1.5 };
    /// <summary>
    /// Multiplied by the evening's income this is the highest price allowed: 63000 for currency
    /// 10001, 720 for 10003 and 90 for 10005.
    /// </summary>
    const int MostEvenings = 60;

    void CheckThings()
    {
        // Both lines must stay above the CheckUnlock calls, or pieces and props that come only
        // from here would be reported as given by nobody.
        foreach (var piece in ChestSkinStaticData.Instance.Data) given.Add(("Item", piece.pieceID));
        foreach (var box in PropGroupStaticData.Instance.Data) given.UnionWith(Numbers(box.PropList).Select(id => ("Prop", id)));

        foreach (var row in RoleStaticData.RoleList) CheckUnlock("Role", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in RoleSkinStaticData.RoleSkinList) CheckUnlock("RoleSkin", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in PropStaticData.PropList) CheckUnlock("Prop", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in EmoticonStaticData.EmoticonList) CheckUnlock("Emoticon", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in PersonalAnimationStaticData.AnimList) CheckUnlock("PersonalAnimation", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in PortraitStaticData.Instance.Data) CheckUnlock("Portrait", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in PortraitFrameStaticData.Instance.Data) CheckUnlock("PortraitFrame", row.ID, row.unlockType, row.unlockParameter);
        foreach (var row in VIPChallengeStaticData.Instance.Data) CheckUnlock("VIPChallenge", row.ID, row.unlockType, row.unlockParameter);

        CheckWardrobe();
        CheckShop();
        CheckChests();
        CheckWays();
    }

    /// <summary>Is there a way to get it, and does that way lead to this very row?</summary>
    void CheckUnlock(string table, int id, string type, string parameter)
    {
        int[] ids = [.. Numbers(parameter)];
        // The shop row must lead back to this very thing: its goodsType, read without regard to
        // case, must belong to the same table, and its itemID must be this ID.
        bool Sells(int shop) => ShopStaticData.GetShop(shop) is { } goods && Enum.TryParse(goods.goodsType, true, out GiftTypes kind) && TableOf(kind) == table && goods.itemID == id;
        // Null means that the way is fine; anything else becomes the end of the message. "Item"
        // needs exactly two numbers, a patch that somebody gives and a count above 0, and
        // "Inherit" exactly one. "Text" needs both the text and somebody who gives the thing away.
        var wrong = type switch
        {
            "" or "Default" or "Locked" or "FollowRole" => null,
            "Shop" => ids.All(Sells) ? null : "isn't sold there",
            "Item" => ids is [var piece, > 0] && given.Contains(("Item", piece)) ? null : "nobody gives these patches",
            "Inherit" => ids is [var parent] && Has(table, parent) ? null : "no such row",
            "Text" => !HasText(parameter) ? "no such text" : given.Contains((table, id)) ? null : "nobody gives it away",
            _ => "no such way",
        };
        if (wrong is not null) Fault(table, id, "unlockParameter", $"{type} {parameter}: {wrong}");
    }

    void CheckWardrobe()
    {
        foreach (var role in RoleStaticData.RoleList)
        {
            // Only the last part of the model's path names the picture.
            if (!HasPicture("bodies/" + role.roleModel.Split('/')[^1])) Fault("Role", role.ID, "roleModel", $"no puppet {role.roleModel}");
            // The order matters as well as the four kinds. A skin that doesn't exist gives null in
            // its place, so the comparison fails for it too.
            if (!Numbers(role.originalSkinList).Select(id => RoleSkinStaticData.GetRoleSkinByID(id)?.skinSubtype).SequenceEqual(["body1", "body2", "costume1", "costume2"]))
                Fault("Role", role.ID, "originalSkinList", "needs head, fur, top and bottom");
        }

        // For matchRole, one puppet or none passes, and so does a list as long as the roles: with
        // 12 roles, a list of 11 is a fault and 1 or 12 is not.
        foreach (var skin in RoleSkinStaticData.RoleSkinList)
        {
            // A list that lacks one puppet makes the game believe that the skin is special.
            if (Numbers(skin.matchRole).Count() is > 1 and var count && count < RoleStaticData.GetTotalRoleCount) Fault("RoleSkin", skin.ID, "matchRole", "one puppet, or all");
            // One role without an offset for a decoration is enough for a fault, which names the
            // skin and not the role.
            if (RoleSkinStaticData.IsDecorate(skin) && RoleStaticData.RoleList.Any(role => SkinModelData.GetOffsetInfo(role.ID, skin.ID) is null))
                Fault("SkinModelData", skin.ID, "", "needs a place on each puppet");
        }
    }

    void CheckShop()
    {
        // Goods of type "iap" are left out, since their prices aren't measured in what an evening
        // brings.
        foreach (var goods in ShopStaticData.Instance.Data.Where(goods => goods.goodsType != "iap"))
        {
            // A currency that isn't in evening counts as 0 a night, so any price in it is
            // reported.
            if (goods.price <= 0 || goods.price > evening.GetValueOrDefault(goods.priceType) * MostEvenings) Fault("Shop", goods.ID, "price", $"{goods.price}: nobody can earn that");
            if (goods.discountPrice >= goods.price) Fault("Shop", goods.ID, "discountPrice", "is no discount");
            // Compared with what is really paid, the discount price if there is one. At 100,
            // reduced to 80, goods that bring 80 are already a fault, because equal is enough for
            // an endless round.
            if (ProceedsOf(goods) >= (goods.discountPrice > 0 ? goods.discountPrice : goods.price)) Fault("Shop", goods.ID, "price", "who sells or swaps it at once gets as much or more: lower the item's packagePrice or the swap's gift");
            if (goods.limitType is not ("" or "daily" or "weeky" or "once")) Fault("Shop", goods.ID, "limitType", "no such limit");
            // Left out, these would mean sold out, and a discount of 0 %.
            if (goods is { discountPrice: 0 } or { discount: 0 } or { discountTime: 0 } or { limitNumber: 0 }) Fault("Shop", goods.ID, "discount limitNumber", "write -1 for none");
        }
    }

    /// <summary>The most that the bag's dealer or a swap gives for it in the money that it costs.</summary>
    static double ProceedsOf(Shop goods)
    {
        // Goods of another type, or an item without a row, bring nothing back.
        if (goods.goodsType != "item" || ItemStaticData.GetItem(goods.itemID) is not { } item) return 0;
        // The dealer counts only if he pays in the currency that the goods cost; sellType holds
        // its ID as text.
        int atTheDealer = item.sellType == $"{goods.priceType}" ? item.packagePrice : 0;
        // The better of the two ways is taken for each piece, then multiplied: 5 pieces at 10 from
        // the dealer or 12 from a swap make 60.
        return Math.Max(atTheDealer, BestSwap(item.ID, goods.priceType)) * goods.itemNum;
    }

    /// <summary>
    /// Only swaps that ask for this one item count, as the worth of a mixed price couldn't be
    /// shared out. A swap of 2 items for 3 coins gives 1.5 each; the cast to double keeps the half.
    /// DefaultIfEmpty makes it 0 where there is no swap, since Max would throw on an empty list.
    /// </summary>
    static double BestSwap(int item, int currency) => ActivityStaticData.ActivityList
        .Where(row => row.IsSwap && row.Price.Count() == 1 && row.Price.First().ItemID == item)
        .Select(row => row.Gifts.Where(gift => gift.Kind == "item" && gift.ID == currency).Sum(gift => gift.Count) / (double)row.Price.First().Count)
        .DefaultIfEmpty().Max();

    void CheckChests()
    {
        foreach (var gift in RewardListStaticData.AllRewardList.Where(row => row.probability is <= 0 or > 1)) Fault("RewardList", gift.ID, "probability", "is no chance from 0 to 1");
        // For randomType 2 the chances within one group of a list must make a whole. The tolerance
        // allows for rounding: three times 0.3333 is 0.9999 and passes.
        foreach (var odds in RewardListStaticData.AllRewardList.Where(row => row.randomType == 2).GroupBy(row => (row.rewardListName, row.rewardGroup)))
            if (Math.Abs(odds.Sum(row => row.probability) - 1) > 0.001) Fault("RewardList", odds.First().ID, "probability", $"the odds of {odds.Key} don't add up to 1");
        foreach (var chest in RewardStaticData.Instance.Data)
        {
            // The odds here are whole percentages, so their sum is compared exactly. The least
            // numbers of all ranks together must fit into the chest's total.
            var ranks = ChestRankStaticData.GetChestRankListByTreasureID(chest.treasure);
            if (ranks.Sum(rank => rank.prob) != 100) Fault("Reward", chest.ID, "treasure", "its odds in ChestRank don't add up to 100");
            if (ranks.Sum(rank => rank.minNum) > chest.totalNum) Fault("Reward", chest.ID, "totalNum", "fewer than ChestRank promises");
        }
        foreach (var item in ItemStaticData.Instance.Data)
        {
            if (item.typeParameter.Split(',') is ["treasure", var list] && RewardListStaticData.GetRewardListByName(list).Count == 0) Fault("Item", item.ID, "typeParameter", "no such reward list");
            CheckNamed("Item", item, "typeParameter", item.typeParameter);
        }
        foreach (var game in EntertainmentStaticData.Instance.Data)
        {
            CheckNamed("Entertainment", game, "gameRewardList", game.gameRewardList);
            // The lookup gives one game for a type, so a second row with the same type gets the
            // other one back and is reported.
            if (EntertainmentStaticData.GetEntertainmentByType(game.type) != game) Fault("Entertainment", game.ID, "type", "another game has it, and only that one's days and gifts count");
            if (!Enum.IsDefined((Protocol.WarType)game.type)) Fault("Entertainment", game.ID, "type", "no WarType in baseProtocol.proto");
        }
        foreach (var gift in EntertainmentWinRewardStaticData.Instance.Data) CheckNamed("EntertainmentWinReward", gift, "gameRewardList", gift.gameRewardList);
    }

    /// <summary>Some cells name a row with its kind, as in "role,10008,3".</summary>
    void CheckNamed(string table, IRow row, string column, string cell)
    {
        // Cells of another form or kind are passed over without a fault. Roles are looked up in
        // Role; items and buffs both have their rows in Item.
        if (cell.Split(',') is not [("item" or "buff" or "role") and var kind, var id, ..]) return;
        CheckRow(table, row, column, kind == "role" ? "Role" : "Item", Number(id));
        // Only items are noted, as CheckWays asks about nothing else.
        if (kind == "item") sources.Add((table, Number(id)));
    }

    /// <summary>Whoever reads where more of something comes from looks for it there.</summary>
    void CheckWays()
    {
        // These sources stand in columns of their own and not in a cell with a kind, so CheckNamed
        // doesn't see them and they are added here.
        sources.UnionWith(ChestSkinStaticData.Instance.Data.Select(row => ("RewardList", row.pieceID)));
        sources.UnionWith(EntertainmentStaticData.Instance.Data.Select(game => ("EntertainmentWinReward", game.firstWinID)));
        sources.UnionWith([("RewardList", ItemStaticData.LuckyValueID), ("Shop", ItemStaticData.SuperChestID)]); // of each chest, and on a page of its own
        foreach (var item in ItemStaticData.Instance.Data)
        {
            // Any other way gives an empty list and isn't checked.
            string[] tables = item.gainMethods switch
            {
                "Way_Shop" => ["Shop"],
                "Way_Chest" => ["RewardList"],
                "Way_Challenge" => ["DailyChallenge", "WeeklyChallenge"],
                "Way_Party" => ["EntertainmentWinReward"],
                _ => [],
            };
            // One table of several is enough: an item with "Way_Challenge" may come from the daily
            // or the weekly challenges.
            if (tables.Length > 0 && !tables.Any(table => sources.Contains((table, item.ID)))) Fault("Item", item.ID, "gainMethods", $"{item.gainMethods}: nobody gives it there");
        }
    }
}
