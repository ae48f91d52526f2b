/*
 * Checks how a RoleChangedData message, or a whole RoleInitView, ends up in the player's stores
 * and which events and red dots follow. Most tests build a message with StoreTest's helpers, pass
 * it to Apply and then read UIPlayerData; listeners put on UIEvents record what was visible at the
 * moment they were called. Counts and levels in these messages are new totals, so growth comes
 * from comparing them with what the stores held before. Several tests make one listener or one
 * part fail and expect the remainder to arrive.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class PlayerChangeTests : StoreTest
{
    [Fact]
    public void A_new_puppet_is_introduced_at_once_or_after_the_gifts_that_came_with_it()
    {
        int introductions = 0, held = 0;
        RewardSummary? shown = null;
        UIEvents.OnShowNewPuppets += () => introductions++;
        // Copies the coin count while the event runs, which proves that the bag was filled before
        // the gifts were announced.
        UIEvents.OnShowRewards += gifts => (shown, held) = (gifts, UIPlayerData.BagData.GetItemCount(10001));

        Apply(new RoleChangedData { Puppets = { [1] = new PuppetView { TemplateId = 10004 } } });
        // A puppet that comes alone is announced directly, and no summary of gifts is shown.
        Assert.Equal((1, null), (introductions, shown));
        Assert.True(UIPlayerData.PuppetData.CheckIsNewPuppet(10004));

        var both = Items(Item(1, 10001, 50));
        both.Puppets[2] = new PuppetView { TemplateId = 10005 };
        Apply(both);
        // Still one: with gifts in the same message, the puppet only joins NewRoleQueue and waits
        // until they have been seen.
        Assert.Equal(1, introductions);
        Assert.Equal((50, 50), (shown!["item"][10001], held));                // what it tells of is in the bag
        // Nothing has taken 10004 out of the queue, so both wait there in the order they came.
        Assert.Equal([10004, 10005], UIPlayerData.NewRoleQueue);

        Apply(both);                                                          // told again: neither new nor a gift
        Assert.Equal(2, UIPlayerData.NewRoleQueue.Count);
        Assert.Equal(2, UIPlayerData.PuppetData.PuppetList.Count);
    }

    /// <summary>Its machine lost power just after the first gift, and the calendar said "Till tomorrow!" all day.</summary>
    [Fact]
    public void A_gift_that_the_lobby_has_forgotten_is_offered_again()
    {
        int first = CheckinStaticData.Instance.Data[0].ID;
        // The check-in names today's gift and the current time, so nothing is left to collect.
        UIPlayerData.Renew(new RoleInitView { TodayCheckinId = first, CheckinData = new RoleCheckin { TemplateId = first, CheckinTime = $"{Clock.Now:yyyy-MM-dd HH:mm:ss}" } });
        Assert.False(UIPlayerData.BaseData.needCheckin);
        // The same day without any check-in: Renew has to drop the one it remembered, not keep it
        // because the message is silent.
        UIPlayerData.Renew(new RoleInitView { TodayCheckinId = first });
        Assert.True(UIPlayerData.BaseData.needCheckin);
    }

    /// <summary>The coins behind a thing that some screen couldn't show were missing until the next login.</summary>
    [Fact]
    public void What_a_screen_can_not_show_keeps_nothing_else_from_the_player()
    {
        // The listener below throws on purpose, and the test needs Apply to carry on after it.
        Loop.IsStrict = false;
        // Registered before the good listener on purpose. A plain multicast call stops at the
        // first handler that throws, so isTold turns true only if the listeners are called
        // separately.
        UIEvents.OnItemCountChanged += _ => throw new InvalidDataException("There is no such picture");
        bool isTold = false;
        UIEvents.OnItemCountChanged += _ => isTold = true;
        Apply(Items(Item(1, 10401, 1), Item(2, 10001, 50)));
        Assert.Equal((true, 50), (isTold, UIPlayerData.BagData.GetItemCount(10001)));
    }

    /// <summary>A pack's level that costs too much to be added up kept the coins of each match from the player until the next login.</summary>
    [Fact]
    public void What_can_not_be_counted_is_in_the_bag_all_the_same()
    {
        Loop.IsStrict = false;
        UIPlayerData.BattlePassData.Init(new GetSeasonInfoResponse { Season = new RoleSeasonView { Level = 2 } });
        ((List<SeasonLevelExp>)SeasonLevelExpStaticData.Instance.Data).Add(new() { exp = int.MaxValue });
        try
        {
            var won = Items(Item(1, 10001, 50));
            // Going from level 2 to 3 makes the gifts' summary add up level costs, which is the
            // step meant to fail.
            won.SeasonMap[(int)RoleSeasonProperty.SeasonPropertyLevel] = "3";
            Apply(won);
        }
        finally
        {
            // Reads the table anew, or the oversized row would stay for the tests that follow.
            SeasonLevelExpStaticData.Instance.ReloadData();
        }
        Assert.Equal(50, UIPlayerData.BagData.GameCoin);
    }

    /// <summary>Who paid the price of a puppet saw nothing happen.</summary>
    [Fact]
    public void A_visitor_is_introduced_again_when_it_moves_in_but_not_when_it_stays_longer()
    {
        // A visit, a longer visit, and an empty time, which means that the puppet stays for good.
        string[] visits = ["2099-01-01 00:00:00", "2099-01-04 00:00:00", ""];
        // Select is lazy: the steps run in order while Assert.Equal reads them, and each Apply
        // builds on the puppet left by the step before. That is why the second visit counts 0 and
        // moving in counts 1 again.
        var introduced = visits.Select(until =>
        {
            // Emptied so that the count tells of this step alone.
            UIPlayerData.NewRoleQueue.Clear();
            Apply(new RoleChangedData { Puppets = { [1] = new PuppetView { TemplateId = 10004, ExpireTime = until } } });
            return UIPlayerData.NewRoleQueue.Count;
        });
        Assert.Equal([1, 0, 1], introduced);
    }

    /// <summary>The wardrobe had a red dot on it, and the lobby none on the wardrobe.</summary>
    [Theory]
    [InlineData(null, true)]
    [InlineData("2020-01-01 00:00:00", true)]  // was on a visit
    [InlineData("", false)]
    public void A_puppet_that_can_be_sewn_lights_the_lobbys_red_dot_until_it_lives_here(string? until, bool isNews)
    {
        var shabao = Row(RoleStaticData.RoleList, role => role.roleName == "Puppet_Shabao");
        // Exactly as many pieces as the puppet costs, the smallest number that allows sewing.
        Apply(Items(Item(1, shabao.Pieces!.ItemID, shabao.Pieces.Count)));
        // With null no puppet is sent at all. An expired visitor doesn't count as owned, so its
        // pieces still make news, while an empty ExpireTime means it lives here and the dot goes
        // out.
        if (until is not null) Apply(new RoleChangedData { Puppets = { [1] = new PuppetView { TemplateId = shabao.ID, ExpireTime = until } } });
        Assert.Equal(isNews, UIPlayerData.PuppetData.IsHaveNewOrUnlockPuppet);
    }

    /// <summary>The wardrobe's red dot stayed on for good, and inside there was nothing new.</summary>
    [Fact]
    public void What_a_crash_of_the_lobby_took_back_is_no_news()
    {
        var hat = Row(RoleSkinStaticData.RoleSkinList, skin => skin.SubType == SkinSubTypes.Decorate_Head);
        Apply(new RoleChangedData { Puppets = { [1] = new PuppetView { TemplateId = 10004 } }, PuppetSkins = { [2] = new RolePuppetSkinView { TemplateId = hat.ID } } });
        Assert.Equal((1, 1), News());
        // An empty view owns neither puppet nor hat, so their marks as new have to go along with
        // them; otherwise the counts would stay at (1, 1).
        UIPlayerData.SetPlayerBaseData(new RoleInitView());
        Assert.Equal((0, 0), News());

        static (int Puppets, int Clothes) News() => (UIPlayerData.PuppetData.GetNewPuppetsCount(), UIPlayerData.RoleSkinData.GetNewSkinCount());
    }

    [Fact]
    public void Screens_look_at_what_the_player_has_when_all_of_it_is_there()
    {
        var hat = Row(RoleSkinStaticData.RoleSkinList, skin => skin.SubType == SkinSubTypes.Decorate_Head);
        var bought = Items(Item(1, 10001, 50));
        bought.PuppetSkins[2] = new RolePuppetSkinView { TemplateId = hat.ID };
        bought.ActionMap[3] = new ActionView { TemplateId = 10003 };
        bool isAllThere = false;
        // Looks into two stores other than the bag while the event runs. Raising it right after
        // the items, before skins and actions are stored, would leave this false.
        UIEvents.OnUserItemsChanged += () => isAllThere = UIPlayerData.RoleSkinData.GetRoleSkinBySkinID(hat.ID) is not null && UIPlayerData.AnimsData.GetPlyerAnimByAnimID(10003) is not null;
        Apply(bought);
        Assert.True(isAllThere);
    }

    [Fact]
    public void A_part_that_fails_doesnt_keep_the_rest_from_the_player()
    {
        Loop.IsStrict = false;
        // The nickname's listener fails while the same message also brings coins, which must still
        // reach the bag.
        UIEvents.OnNicknameChanged += _ => throw new InvalidOperationException("a broken screen");
        var change = Items(Item(1, 10001, 50));
        change.BaseInfo[(int)RoleProperty.Nickname] = "Ada";
        Apply(change);
        Assert.Equal(50, UIPlayerData.BagData.GameCoin);
    }

    [Fact]
    public void Season_experience_is_counted_across_levels()
    {
        // The starting point for the sums below: 30 experience into level 2, and 4 stars into
        // class level 3.
        var season = new RoleSeasonView { TemplateId = 6, Level = 2, Exp = 30, ClassLevel = 3, StarNum = 4 };
        UIPlayerData.BattlePassData.Init(new GetSeasonInfoResponse { Season = season });
        int levelCosts = SeasonLevelExpStaticData.GetSeasonLevelExp(3)!.exp, starsCost = BattlePassExpStaticData.GetBattlePassExpData(4)!.star;
        // Keys 0 and 1 are the new level and its experience, 3 and 4 the new class level and its
        // stars.
        var change = new RoleChangedData { SeasonMap = { [0] = "3", [1] = "10", [3] = "4", [4] = "1" } };

        // Has to come before Apply, because the gain is measured against the season still in the
        // store.
        var gifts = UIPlayerData.GetRewardsData(change, showBattleStar: true);
        // What was missing from level 2 plus what is already in level 3: (cost - 30) + 10 = cost -
        // 20.
        Assert.Equal(levelCosts - 20, gifts["item"][10004]);
        // Likewise for stars: (cost - 4) + 1 = cost - 3.
        Assert.Equal(starsCost - 3, gifts["item"][10026]);

        Apply(change);
        Assert.Equal((3, 4), (UIPlayerData.BattlePassData.PlayerSeasonLevel(), UIPlayerData.BattlePassData.PlayerSeasonClassLevel()));
    }

    /// <summary>
    /// The clock stands at Wednesday noon, so 14 hours ago is Tuesday 22:00, 50 hours ago Monday
    /// 10:00 and 70 hours ago Sunday 14:00. Weeks begin on Monday. A limit of -1 allows any number.
    /// </summary>
    [Theory]
    [InlineData("daily", 3, 2, true)]         // three today
    [InlineData("daily", 3, 14, false)]       // three yesterday
    [InlineData("weeky", 3, 50, true)]        // on Monday; it is Wednesday
    [InlineData("weeky", 3, 70, false)]       // on Sunday
    [InlineData("once", 3, 9000, true)]       // a year ago
    [InlineData("daily", -1, 2, false)]       // without a limit
    public void Goods_run_out_for_a_day_a_week_or_for_good(string limit, int most, int hoursAgo, bool isTooMany)
    {
        // The lobby keeps purchases as JSON text under the goods' ID. The doubled dollar sign
        // leaves single braces to the JSON and takes double ones for values.
        UIPlayerData.SetPlayerBaseData(new RoleInitView { GoodsMap = { ["7"] = $$"""{"goodsId":7,"lastBuyTime":"{{Before(hoursAgo)}}","num":3}""" } });
        // Asks for one more on top of the 3 already bought: 3 + 1 is over a limit of 3, unless
        // those 3 belong to an earlier day or week.
        Assert.Equal(isTooMany, UIPlayerData.BaseData.CheckBuyLimit(7, most, limit, 1));
    }

    [Fact]
    public void Levels_and_trophies_tell_by_how_much_they_grew()
    {
        List<int> grown = [];
        UIPlayerData.SetPlayerBaseData(new RoleInitView { Level = 10 });
        UIEvents.OnUserLevelChanged += grown.Add;
        UIEvents.OnAchievementLevelChanged += grown.Add;
        // The cost of the first four rows together; one point more leaves a remainder of 1 in the
        // level reached.
        int three = AchieveExpStaticData.AchieveExpList.Take(4).Sum(row => row.exp);

        Apply(new RoleChangedData { BaseInfo = { [0] = "12", [11] = $"{three + 1}" } });
        // Text that isn't a number changes nothing: the level stays 12 and no third entry joins
        // the list.
        Apply(new RoleChangedData { BaseInfo = { [0] = "twelve" } });

        // Both events carry the difference, not the new value: 12 - 10 = 2 for the level, and the
        // new trophy level less the 1 it started from.
        Assert.Equal([2, AchieveExpStaticData.AchieveExpList[3].level - 1], grown);
        Assert.Equal((12, 1), (UIPlayerData.BaseData.Level, UIPlayerData.BaseData.AchevementExp));
    }

    [Fact]
    public void A_skin_is_worn_after_sewing_and_lent_clothes_are_given_back()
    {
        // More than one piece is needed, so that one too few still leaves some in the bag.
        var skin = Row(RoleSkinStaticData.RoleSkinList, row => row.Pieces is { Count: > 1 });
        Apply(Items(Item(1, skin.Pieces!.ItemID, skin.Pieces.Count - 1)));
        Assert.False(UIPlayRoleSkinsData.CheckSkinCanCombine(skin));
        // The same stack with a new total replaces the old count; it isn't added to it.
        Apply(Items(Item(1, skin.Pieces.ItemID, skin.Pieces.Count)));
        Assert.True(UIPlayRoleSkinsData.CheckSkinCanCombine(skin));

        // Before(-1) lies one hour ahead, so the skin is lent for an hour.
        Apply(new RoleChangedData { PuppetSkins = { [1] = new RolePuppetSkinView { TemplateId = skin.ID, ExpireTime = Before(-1) } } });
        var owned = UIPlayerData.RoleSkinData.GetRoleSkinBySkinPieceID(skin.Pieces.ItemID)!;
        Assert.True(owned is { CanUse: true, IsFreeCard: true });
        Assert.True(UIPlayerData.RoleSkinData.CheckIsNewSkin(skin.ID));
        Clock.Skip(2 * 3600);
        // The same object, with no message in between: CanUse is judged by the clock each time it
        // is read.
        Assert.False(owned.CanUse);
    }

    [Fact]
    public void The_end_of_a_match_fills_the_bag_first_and_then_the_result()
    {
        var gift = Row(RewardListStaticData.AllRewardList, row => Kinds.GetGiftType(row.itemType) == GiftTypes.Item);
        var limit = RestrictCurrencyStaticData.Instance.Data[0];
        // SetResult is given the change inside the notify and stores it itself, so no Apply is
        // needed here.
        UIResultData.SetResult(new GameOverNotify
        {
            ChangedData = Items(Item(1, 10001, 40)),
            Reward = new GameReward { Items = { [gift.ID] = 2 }, LimitedItems = { new LimitedRewardView { LimitId = limit.ID, ChangeNum = 40 } } },
        });
        Assert.Equal(40, UIPlayerData.BagData.GameCoin);
        // The message counts by the reward row's ID, but the result is kept by the ID of the item
        // that the row gives.
        Assert.Equal(2, UIResultData.GameResultGetItem[gift.itemID].Count);
        // Here too the key is translated, from the limit's ID to the currency it restricts.
        Assert.Equal(40, UIResultData.GameResultLimitedReward[limit.restrictItem].ChangeNum);
    }
}
