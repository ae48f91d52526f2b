/*
 * Plays a guest through the store, matches, mail, events and the season pass, and checks what is
 * paid, given and refused. A test logs in a guest, sends requests with Ask and compares the
 * answer's Code, where 0 is success, or the items in its ChangedData. Buy and PlayAndWin are the
 * shared ways to spend and to earn. Time passes only through Clock.Skip, mostly followed by
 * Reconnect so that the guest comes back on the new day. Expected dates and amounts often come
 * from the static tables, read at the moment they are needed.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Nobody gets something for nothing, and nobody pays for nothing.</summary>
public sealed class MoneyTests : LobbyGame
{
    /// <summary>
    /// Gem is an item's template id, matched against TemplateId in a guest's items and ItemId in
    /// letters; Purse is an amount.
    /// </summary>
    const int Gem = 10003, Purse = 10_000;
    /// <summary>
    /// Star serves both as goods in the store and as the item id of a gift in a letter, whereas
    /// Plop is also the id of a puppet in the role table.
    /// </summary>
    const int Plop = 10004, Parcel = 10023, Star = 10026, Pass = 10027, PassWithStars = 10028, BadgePage = 10029, Clappers = 16004;

    /// <summary>
    /// xUnit builds a new instance for each test case, so this runs before each LogIn. A test that
    /// needs another purse has to set it before it logs in.
    /// </summary>
    public MoneyTests() => Server.Knobs.Purse = Purse;

    /// <summary>
    /// The last two rows pin the limit from both sides: 490 stars are sold, 491 are refused with
    /// 502. The count matters for the sticker and the puppet too, since one of either is sold
    /// elsewhere and two are refused with 504.
    /// </summary>
    [Theory]
    [InlineData(17006, 1, 503)]         // gems are for real money
    [InlineData(BadgePage, 1, 503)]     // another request buys these
    [InlineData(13004, 2, 504)]         // nobody needs a sticker twice
    [InlineData(11004, 2, 504)]
    [InlineData(Star, 491, 502)]        // more than the last level takes
    [InlineData(Star, 490, 0)]
    public void The_store_sells_nothing_that_can_not_be_had(int goods, int count, int code)
    {
        using var guest = LogIn();
        Assert.Equal(code, Buy(guest, goods, count).Code);
    }

    /// <summary>Ten of the faces for the profile could never be had.</summary>
    [Fact]
    public void A_puppet_lends_its_face_to_whoever_it_lives_with()
    {
        const int PuppetForSale = 11004;
        const int Face = 4;
        using var guest = LogIn();
        // A local function rather than a value, so that the same request is sent anew before and
        // after the purchase.
        int Show() => guest.Ask<ChangeHeadIconResponse>(new ChangeHeadIconRequest { HeadImage = $"{Face}" }).Code;
        // The face has to be refused first, or the success after the purchase would prove nothing.
        Assert.NotEqual(0, Show());
        var bought = Buy(guest, PuppetForSale, 1).ChangedData;
        Assert.Equal(0, Show());
        // The client's own reading of the purchase must not list the face as a separate portrait,
        // since it comes along with the puppet.
        Assert.False(UIPlayerData.GetRewardsData(bought, showBattleStar: false)["portrait"].ContainsKey(Face), "a gift of its own");
    }

    [Theory]
    [InlineData(13004)]     // sticker
    [InlineData(14003)]     // move
    [InlineData(11004)]     // puppet
    [InlineData(12009)]     // hat
    [InlineData(Pass)]
    public void Nothing_is_paid_twice(int goods)
    {
        using var guest = LogIn();
        Assert.Equal(0, Buy(guest, goods, 1).Code);
        // The same 504 as for buying two at once, but here the refusal depends on what the guest
        // already owns.
        Assert.Equal(504, Buy(guest, goods, 1).Code);
    }

    [Fact]
    public void The_pass_with_stars_brings_them_and_its_series()
    {
        using var guest = LogIn();
        Assert.Equal(0, Buy(guest, PassWithStars, 1).Code);
        var season = guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest());
        Assert.Equal((16, true), (season.Season.ClassLevel, season.Season.IsVip));

        var gifts = guest.Ask<GetClassLevelRewardsResponse>(new GetClassLevelRewardsRequest());
        // Collecting the level rewards opens the series, so its challenge shows up in the changes
        // of this answer, and exactly one is expected.
        Assert.Equal(300100, Assert.Single(gifts.ChangedData.VipTaskMap).Key);
    }

    /// <summary>Somebody who has come far without the pass buys it alone.</summary>
    [Theory]
    [InlineData(340, 0)]
    [InlineData(341, 502)]
    public void The_pass_brings_no_stars_beyond_the_last_level(int owned, int code)
    {
        using var guest = LogIn();
        // Both amounts are below the 490 that the store sells, so this purchase goes through. The
        // pass then brings 150 stars: 340 + 150 = 490 just fits, 341 + 150 = 491 is one too many.
        Buy(guest, Star, owned);
        Assert.Equal(code, Buy(guest, PassWithStars, 1).Code);
    }

    [Fact]
    public void A_pass_bought_just_after_midnight_is_for_the_new_season()
    {
        using var guest = LogIn();
        // Moves to one second past the start of the day on which the season finishes. The guest
        // logged in before that and does not reconnect, so the purchase itself has to notice the
        // new season.
        Clock.Skip((TableDays.Date(SeasonInfoStaticData.Current.finishTime) - Clock.Now).TotalSeconds + 1);
        Assert.Equal(0, Buy(guest, Pass, 1).Code);
        Assert.True(guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).Season.IsVip);
    }

    [Fact]
    public void A_purse_that_was_emptied_fills_again()
    {
        Server.Knobs.Purse = 20;
        using var guest = LogIn();
        // The id of the stack, not of the kind of item. It is remembered to show that the stack
        // outlives a count of zero.
        long stack = guest.Role.Items.Single(item => item.TemplateId == Gem).Id;
        Assert.Equal(0, Buy(guest, 10011, 4).Code);
        // With the purse empty, the 50 gems of the code are the whole count, and they must land in
        // the old stack instead of a new one.
        var gift = guest.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "KNOCKABOUT" }).ChangedData.Items.Values.Single(item => item.TemplateId == Gem);
        Assert.Equal((stack, 50), (gift.Id, gift.Count));
    }

    /// <summary>Also over midnight: gifts that waited come by letter, today's challenges begin anew.</summary>
    [Fact]
    public void A_day_that_ends_keeps_what_was_earned()
    {
        using var guest = LogIn();
        var season = guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest());
        int today = DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(Clock.Now.DayOfWeek).Count;
        // Counting "0" over the whole map also proves that challenges of other days carry some
        // other progress, or the sum would exceed today's number.
        Assert.Equal(today, season.DayTaskMap.Values.Count(task => task.Progress == "0"));

        // No reward is collected after these wins, so the stars are still waiting when the day
        // ends.
        foreach (int _ in Enumerable.Range(0, 6)) PlayAndWin(guest);
        Clock.Skip(24 * 3600);
        guest.Reconnect();
        var letters = guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList;
        Assert.Contains(letters, letter => letter.Content == "Letter_CloakroomDay" && letter.Attachments.Any(gift => gift.ItemId == Star));
    }

    /// <summary>The pass shows all days of the week with the stars that they have given. On the next Monday all begins anew.</summary>
    [Fact]
    public void Past_days_keep_their_stars_until_the_week_is_over()
    {
        const int ThreeMatches = 1001, Day = 24 * 3600;
        // Starting one second into a Monday fixes the weekdays for the steps below: one day on is
        // Tuesday, four more is Saturday, two more is the next Monday.
        Clock.Skip((Util.Monday(Clock.Now).AddDays(7) - Clock.Now).TotalSeconds + 1);
        using var guest = LogIn();
        foreach (int _ in Enumerable.Range(0, 3)) PlayAndWin(guest);
        Assert.Equal(0, guest.Ask<GetDayTaskRewardsResponse>(new GetDayTaskRewardsRequest { TaskId = ThreeMatches }).Code);
        // Each skip counts from the previous stop. The taken flag must last through Tuesday and
        // Saturday and be gone on Monday, while the challenges of the current weekday start from
        // "0" at each stop.
        foreach (var (days, isTaken) in new[] { (1, true), (4, true), (2, false) })
        {
            Clock.Skip(days * Day);
            guest.Reconnect();
            var tasks = guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).DayTaskMap;
            Assert.Equal(isTaken, tasks[ThreeMatches].RewardsFlag);
            Assert.All(DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(Clock.Now.DayOfWeek), row => Assert.Equal("0", tasks[row.ID].Progress));
        }
    }

    /// <summary>Whoever looks in while a season opens gets gems for it, if need be later.</summary>
    [Fact]
    public void An_event_that_is_over_keeps_what_was_earned()
    {
        const int Opening = 2100101;
        Clock.Skip((TableDays.Date(SeasonInfoStaticData.Current.finishTime) - Clock.Now).TotalSeconds + 1);
        using var guest = LogIn();
        // Logging in during the opening is enough for the progress; the reward is deliberately
        // left uncollected.
        Assert.Equal("1", guest.Role.ActivityMap[Opening].Progress);
        for (int visit = 0; visit < 2; visit++)
        {
            Clock.Skip(20 * 24 * 3600);
            guest.Reconnect();
        }
        // Two visits, 20 and 40 days later, must yield exactly one such letter, so the second
        // visit may not send the gift again.
        Assert.Single(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList, letter => letter.Content == "Letter_CloakroomEvent" && letter.Attachments.Any(gift => gift is { ItemId: Gem, Num: 10 }));
    }

    /// <summary>
    /// In its second week five victories are a challenge of both weeks, and three crowns one of the series that the pass has opened.
    /// The stars of the weeks lift the old pass by one more level.
    /// </summary>
    [Fact]
    public void A_season_that_ends_keeps_what_was_earned()
    {
        const int Ticket = 10005, Day = 24 * 3600;
        // Takes a day as the tables write it and lands one second after it begins.
        void GoTo(int day) => Clock.Skip((TableDays.Date(day) - Clock.Now).TotalSeconds + 1);
        GoTo(SeasonInfoStaticData.Current.finishTime);
        // Seven days after the season's start, its second week begins.
        Clock.Skip(7 * Day);
        using var guest = LogIn();
        Buy(guest, PassWithStars, 1);
        // Opens the series of the pass before the matches, so that the victories can count for it.
        guest.Ask<GetClassLevelRewardsResponse>(new GetClassLevelRewardsRequest());
        foreach (int _ in Enumerable.Range(0, 5)) PlayAndWin(guest);
        Clock.Skip(Day);
        guest.Reconnect();
        // Takes the gifts of the day that has ended, and the next request the level rewards, so
        // that only what the season's end itself brings is left to arrive.
        guest.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest());
        guest.Ask<GetClassLevelRewardsResponse>(new GetClassLevelRewardsRequest());
        // Letters with a higher id are those of the season's end. Max throws on an empty list, so
        // at least one letter must have come by now.
        int known = guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList.Max(letter => letter.MailId);

        // Current is read again here and now means the season that was just played, not the one
        // used above.
        GoTo(SeasonInfoStaticData.Current.finishTime);
        guest.Reconnect();
        var gifts = guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList.Where(letter => letter.MailId > known).SelectMany(letter => letter.Attachments).ToList();
        // No stars may come by letter, because they went into the old pass; the tickets are
        // summed, as they may be spread over several attachments.
        Assert.Equal((0, 3), (gifts.Count(gift => gift.ItemId == Star), gifts.Where(gift => gift.ItemId == Ticket).Sum(gift => gift.Num)));
        Assert.Contains(gifts, gift => gift.ItemId == Gem); // the level's
        Assert.Equal(1, guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).Season.ClassLevel);
    }

    [Fact]
    public void The_seven_days_of_a_newcomer_can_be_collected()
    {
        using var guest = LogIn();
        Assert.Equal(0, guest.Ask<GetActivityRewardsResponse>(new GetActivityRewardsRequest { ActivityId = 2000101 }).Code);
        // The first claim needs nothing but the login; the second must be refused because the gift
        // is taken.
        Assert.Equal(603, guest.Ask<GetActivityRewardsResponse>(new GetActivityRewardsRequest { ActivityId = 2000101 }).Code);
    }

    /// <summary>Patches for a needle, as often as one likes: the store has five patches a day.</summary>
    [Fact]
    public void A_swap_that_never_runs_out_still_has_its_price()
    {
        const int Patches = 16106, Needle = 2000206;
        using var guest = LogIn();
        int Swap() => guest.Ask<GetActivityRewardsResponse>(new GetActivityRewardsRequest { ActivityId = Needle }).Code;
        int enough = ActivityStaticData.GetActivityByID(Needle)!.Price.Single().Count;
        // Mirrors the guest's stock of patches. Were the price 12, the days would go 5 and 10 with
        // a refusal, then 15 with a swap that leaves 3.
        int owned = 0;
        for (int day = 0; day < 3; day++)
        {
            Assert.Equal(0, Buy(guest, Patches, 1).Code);
            owned += 5;
            bool canPay = owned >= enough;
            // Swap is asked even when the patches do not suffice, since the refusal is half of the
            // test. It may be called only once a day here, or the count in owned would go wrong.
            Assert.Equal(canPay, Swap() == 0);
            if (canPay) owned -= enough;
            Clock.Skip(24 * 3600);
            guest.Reconnect();
        }
    }

    /// <summary>Whoever had sewn the puppet that is made of them got a few coins instead, also for those that they paid for.</summary>
    [Fact]
    public void Patches_that_the_stall_swaps_are_never_spare()
    {
        const int PuppetOfPatches = 10020, LoosePatch = 10401, Patches = 16106;
        // Sets the price of the puppet to five loose patches, exactly what one purchase brings, so
        // that it can be sewn at once.
        RoleStaticData.GetRoleByID(PuppetOfPatches)!.unlockParameter = $"{LoosePatch},5";
        using var guest = LogIn();
        Buy(guest, Patches, 1);
        Assert.Equal(0, guest.Ask<CombinePieceResponse>(new CombinePieceRequest { CombineType = CombineType.Puppet, Id = PuppetOfPatches }).Code);
        Clock.Skip(24 * 3600);
        guest.Reconnect();
        // A count of 5 shows both that sewing used up the first five and that the new ones were
        // not turned into coins.
        Assert.Contains(Buy(guest, Patches, 1).ChangedData.Items.Values, item => item is { TemplateId: LoosePatch, Count: 5 });
    }

    /// <summary>Gifts that waited come by letter, also to somebody who is here at midnight.</summary>
    [Fact]
    public void Weekly_swaps_and_tasks_begin_anew_on_Monday()
    {
        const int Patches = 16106, PropForPatches = 2000203, Share = 2000401;
        // Goes to one second past midnight, the given number of days before next Monday. From a
        // Monday, 1 leads to the Sunday of the same week, and 0 from there to the day after.
        void GoToMonday(int daysBefore) => Clock.Skip((Util.Monday(Clock.Now).AddDays(7 - daysBefore) - Clock.Now).TotalSeconds + 1);
        GoToMonday(0);
        using var guest = LogIn();
        string[] Progress()
        {
            var events = guest.Ask<GetActivityProgressResponse>(new GetActivityProgressRequest()).Activities;
            return [events[PropForPatches].Progress, events[Share].Progress];
        }
        Buy(guest, Patches, 1);
        Assert.Equal(0, guest.Ask<GetActivityRewardsResponse>(new GetActivityRewardsRequest { ActivityId = PropForPatches }).Code);
        // The chat message carries the guest's own account as JSON and is answered with share
        // info; this is what moves the Share task to "1". In the raw string, single braces are
        // text and double braces insert the value.
        guest.Ask<GetShareInfoResponse>(new SendChatMsgRequest { MsgContent = $$"""{"content":"{{guest.Account.account}}"}""" });

        GoToMonday(1);
        guest.Reconnect();
        Assert.Equal(["1", "1"], Progress());
        GoToMonday(0);
        // There is no Reconnect after this skip, so the new week has to reach a guest who stayed
        // connected over midnight.
        Assert.Equal(["0", "0"], Progress());
        Assert.Contains(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList, letter => letter.Content == "Letter_CloakroomEvent" && letter.Attachments.Any(gift => gift.ItemId == Gem));
    }

    [Fact]
    public void Hired_clappers_double_the_applause_and_the_result_says_so()
    {
        using var guest = LogIn();
        int usual = Applause(PlayAndWin(guest));
        // The answer lists the paid gem stack as well, so the clappers are the one item that is
        // not Gem. Using them takes the id of this stack, not the goods number.
        long clappers = Buy(guest, Clappers, 1).ChangedData.Items.Values.Single(item => item.TemplateId != Gem).Id;
        Assert.Equal(0, guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)clappers, Count = 1 }).Code);
        var over = PlayAndWin(guest);
        Assert.Equal(2 * usual, Applause(over));
        Assert.Equal("1", over.ChangedData.SeasonMap[(int)RoleSeasonProperty.SeasonPropertyExpBuff]);

        // Applause is what the match added under limit 2. The doubling shows only while the day's
        // limit leaves room for it.
        static int Applause(GameOverNotify over) => over.Reward.LimitedItems.Single(limited => limited.LimitId == 2).ChangeNum;
    }

    [Fact]
    public void Who_has_had_all_that_a_day_brings_reads_why_there_is_no_more()
    {
        using var guest = LogIn();
        LimitedRewardView today;
        // Plays until a win adds nothing, so the loop ends only because the day's limit is
        // enforced. The last answer must still name the total, which equals the table's limit.
        do today = PlayAndWin(guest).Reward.LimitedItems.Single(limited => limited.LimitId == 2);
        while (today.ChangeNum > 0);
        Assert.Equal(RestrictCurrencyStaticData.GetRestrictCurrency(2)!.restrictNum, today.TotalNum);
    }

    /// <summary>Nobody can sell patches, and chests went on giving them for puppets that had long been sewn.</summary>
    [Fact]
    public void Patches_that_nobody_needs_any_more_come_as_coins()
    {
        using var guest = LogIn();
        for (int i = 0; i < 100; i++) guest.Ask<BuyChestResponse>(new BuyChestRequest());
        // The tuple is evaluated from left to right: Last picks up the hundredth chest before Ask
        // buys the next one.
        var (before, last) = (guest.Last<BuyChestResponse>(), guest.Ask<BuyChestResponse>(new BuyChestRequest()));
        // The answer lists rows of the reward table, so they are translated to item ids first.
        // ToDictionary would throw if two rows led to the same item.
        var listed = last.Items.ToDictionary(found => RewardListStaticData.GetRewardByID(found.Key)!.itemID, found => found.Value);
        Assert.DoesNotContain(listed.Keys, item => ItemStaticData.GetItem(item)?.itemType == "piece");
        // Coins reads a balance, not a gain, hence the difference. If 200 coins were listed and
        // the balance grew by 230, the other 30 came in place of patches.
        Assert.True(Coins(last) - Coins(before) > listed[ItemStaticData.GameCoinID]);

        static int Coins(BuyChestResponse answer) => answer.ChangedData.Items.Values.Single(item => item.TemplateId == ItemStaticData.GameCoinID).Count;
    }

    /// <summary>The welcome parcel of the first match holds a card of Plop; open it at once.</summary>
    [Fact]
    public void A_visitor_keeps_its_own_clothes_on()
    {
        using var guest = LogIn();
        var over = PlayAndWin(guest);
        long parcel = over.ChangedData.Items.Values.Single(item => item.TemplateId == Parcel).Id;
        // The parcel has to be unlocked before it can be sped up, and only then is it opened.
        guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = parcel });
        Assert.Equal(0, guest.Ask<SpeedUpChestResponse>(new SpeedUpChestRequest { Id = parcel }).Code);
        var gifts = guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = parcel }).ChangedData.Items.Values;
        // The card is recognised by its parameter, which begins with "role," and the id of the
        // puppet it lends.
        long card = gifts.Single(item => ItemStaticData.GetItem(item.TemplateId)!.typeParameter.StartsWith($"role,{Plop}")).Id;
        Assert.Equal(0, guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)card, Count = 1 }).Code);

        var clothes = RoleStaticData.GetRoleByID(Plop)!.originalSkinList.Split(',').Select(int.Parse).ToArray();
        // The order of the list decides which piece goes where, and it must hold at least four
        // ids.
        var look = new PuppetSkinView { Body1 = clothes[0], Body2 = clothes[1], Costume1 = clothes[2], Costume2 = clothes[3] };
        Assert.Equal(0, guest.Ask<SavePuppetSkinResponse>(new SavePuppetSkinRequest { PuppetSdtId = Plop, SkinView = look }).Code);
    }

    /// <summary>
    /// Fills the request's existing GoodsMap with one entry. It asserts nothing, so a caller that
    /// depends on the purchase has to check Code itself.
    /// </summary>
    static BuyGoodsResponse Buy(Guest guest, int goods, int count) => guest.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods] = count } });

    static GameOverNotify PlayAndWin(Guest guest)
    {
        // The match is reported by the client, so the report has to go back with the SceneId that
        // this answer names. The final answer holds both the reward and the changed items.
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var report = ProgressTests.Won(match, guest);
        report.RecordsMap[guest.Account.account].Mvp = true;
        return guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report });
    }
}
