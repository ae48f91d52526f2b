/*
 * Plays a lobby through simulated years and checks that a player keeps what was earned, even when
 * the machine's clock jumps or is wrong. Most tests follow one path: Start restarts the lobby at a
 * given time, Enter logs the remembered account in, Edit changes its save while the lobby is
 * closed, and a later Enter shows what is left. An account must have entered before Edit, which
 * finds the save by the account's name. The two-year test moves a running lobby with Visit and
 * lets a Collector act as the game: it fills the client's stores from answers and requests what
 * these call due. Those stores and the clock are shared by the whole process, so they are reset
 * around tests.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What one has earned lasts for years, whatever the clock says meanwhile.</summary>
public sealed class YearsTests : LobbyGame
{
    /// <summary>
    /// PassWithStars is the odd one out: it goes into GoodsMap when something is bought. The others
    /// are item templates, compared with the TemplateId or ItemId of stacks and gifts or written
    /// into a save.
    /// </summary>
    const int Coin = 10001, Gem = 10003, PassWithStars = 10028, NameTag = 10010, SmallChest = 10014;
    /// <summary>
    /// A Saturday, on which the test of daily challenges depends. The value has no time zone of its
    /// own, so ToUniversalTime takes it as local: 12:30 in this zone's winter is 11:30 UTC.
    /// </summary>
    static readonly DateTime today = new(2026, 12, 26, 12, 30, 0);

    /// <summary>Here clocks change in the last nights of March and October. Set before the lobby opens.</summary>
    readonly Zone zone = new("Europe/Berlin");

    /// <summary>Free gifts taken of each season's pass, and whether the other half was bought.</summary>
    readonly Dictionary<int, (int Level, bool IsVip)> passes = [];

    /// <summary>Challenges of a season whose gifts were taken.</summary>
    readonly HashSet<(int Season, int Task)> challenges = [];

    /// <summary>
    /// Null until the first Enter, which fills it so that later ones come back as the same player.
    /// The Collect helpers set it to null again, so that their second run doesn't go on with the
    /// player of the first.
    /// </summary>
    AccountResponse? account;

    /// <summary>
    /// The client's stores are static and would otherwise bring along what an earlier test left in
    /// them. xUnit builds a new instance for each test case, so this runs before each.
    /// </summary>
    public YearsTests() => UIDataManager.ResetData();

    /// <summary>
    /// The zone is given back last, so that base.Dispose still runs under the local time the test
    /// was played in.
    /// </summary>
    public override void Dispose()
    {
        UIDataManager.ResetData();
        base.Dispose();
        zone.Dispose();
    }

    /// <summary>By the day, the week and the season, through both changes of daylight saving, a month of silence and clocks that are wrong.</summary>
    [Fact]
    public void Two_years_bring_what_they_promise()
    {
        // One start is enough for the days and weeks that follow: Visit moves the clock of the
        // running lobby. The wrong dates further down need new starts, because there the clock
        // also goes back.
        Start(today);
        // Daily from 26 December to 8 February.
        for (int day = 0; day < 45; day++) Visit(today.AddDays(day));
        // Weekly from 13 February to 17 April, which takes in the change of 28 March. Then comes
        // the silence, until 1 June.
        for (int week = 7; week < 17; week++) Visit(today.AddDays(7 * week));
        Visit(new(2027, 6, 1, 20, 0, 0));

        // Long ago, far ahead, thirteen hours before the last visit, and some weeks ahead. After
        // each the clock returns to the same evening of 2 June. The passes and challenges noted so
        // far stay in force through it all, so a pass that shrank or a challenge offered twice in
        // a season fails inside Visit.
        foreach (var wrong in new DateTime[] { new(2020, 1, 1, 0, 10, 0), new(2031, 7, 1), new(2027, 6, 1, 7, 0, 0), new(2027, 7, 20) })
        {
            Start(wrong);
            Visit(wrong);
            Start(new(2027, 6, 2, 20, 0, 0));
            Visit(new(2027, 6, 2, 20, 10, 0));
        }
        Visit(new(2027, 9, 8));
        // Still summer time, 23:40 UTC. The three steps of forty minutes after it reach 0:20, 1:00
        // and 1:40 UTC.
        Visit(new(2027, 10, 31, 1, 40, 0));
        // Reckoned from UTC, because a local time between two and three would be ambiguous in this
        // night.
        for (int hour = 0; hour < 3; hour++) Visit(Clock.UtcNow.AddMinutes(40)); // 2:20, 2:00 and 2:40 on the clock
        // Steps of 59 days give eight visits: 3 November, then in 2028 1 January, 29 February, 28
        // April, 26 June, 24 August, 22 October and 20 December. New Year's Day and the leap day
        // are among them.
        for (var season = new DateTime(2027, 11, 3); season.Year < 2029; season = season.AddDays(59)) Visit(season);
        Visit(new(2028, 12, 31, 23, 59, 0));
    }

    /// <summary>Some things are done while it is wrong, and all is as it should be when it is right again.</summary>
    [Theory]
    [InlineData("2020-01-01")]      // an empty battery
    [InlineData("2026-12-20")]
    [InlineData("2026-12-22")]      // before this evening, and after the last
    [InlineData("2026-12-27")]
    [InlineData("2027-01-20")]      // the next season
    [InlineData("2031-07-01")]
    public void A_clock_that_is_wrong_once_costs_nothing(string date)
    {
        const int VisitOfPlop = 10204, Plop = 10004;
        // Attributes can't hold a DateTime, hence the text. The added hours make it 12:30, the
        // same time of day as today's.
        var wrong = DateTime.Parse(date, CultureInfo.InvariantCulture).AddHours(12.5);
        // Gives the account a past: a first visit on 21 December and a last one on the 26th. Of
        // the wrong dates, the 20th lies before both and the 22nd between them.
        Start(today.AddDays(-5));
        Enter().Dispose();
        Start(today);
        Enter().Dispose();
        Edit(save => AddItems(save, (SmallChest, 2), (VisitOfPlop, 1), (NameTag, 1)));

        Start(wrong);
        using (var guest = Enter())
        {
            // These five requests depend on the date in different ways: a season's pass, a chest's
            // wait, a visitor's stay, a change of name and a gift that comes again. Code 0 means
            // that the lobby agreed, so a wrong clock mustn't refuse them either.
            Assert.Equal(0, guest.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [PassWithStars] = 1 } }).Code);
            Assert.Equal(0, guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = Stacks(guest, SmallChest)[0] }).Code);
            Assert.Equal(0, guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)Stacks(guest, VisitOfPlop)[0], Count = 1 }).Code);
            Assert.Equal(0, guest.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "Wobble" }).Code);
            Assert.Equal(0, guest.Ask<OpenMainGiftResponse>(new OpenMainGiftRequest()).Code);
        }
        // Half past four on the same Saturday, so today's season and week are still running.
        Start(today.AddHours(4));
        using var again = Enter();
        Assert.True(again.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).Season.IsVip);
        // A small chest takes three hours. If its end were still reckoned from 2031, years would
        // remain, and if from 2020, the value could fall below zero.
        Assert.InRange(again.Ask<ChestListResponse>(new ChestListRequest()).Chests[0].RemainSeconds, 0, 3 * 3600);
        // A visitor stays for three days, so more than two must be left although the stay began
        // under the wrong clock.
        Assert.True(DateTime.Parse(again.Role.Puppets.Single(puppet => puppet.TemplateId == Plop).ExpireTime, CultureInfo.InvariantCulture) > Clock.Now.AddDays(2));
        // The name and the gift were already granted under the wrong clock. That this was on a
        // date years ago or years ahead mustn't block them now.
        Assert.Equal(0, again.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "Wobbly" }).Code);
        Assert.Equal(0, again.Ask<OpenMainGiftResponse>(new OpenMainGiftRequest()).Code);
    }

    /// <summary>A machine asks for the time a moment after its start, and people are in the lobby by then. Their visitor had left for the evening, or no chest could be opened.</summary>
    [Theory]
    [InlineData("2020-01-01")]
    [InlineData("2027-12-26")]
    public void A_clock_that_is_set_right_while_people_are_here_leaves_them_what_they_have(string wrong)
    {
        const int VisitOfPlop = 10204, Plop = 10004, Magnet = 10301;
        Start(today);
        Enter().Dispose();
        Edit(save => AddItems(save, (SmallChest, 1), (VisitOfPlop, 1), (Magnet, 1)));
        Start(today.AddMinutes(10)); // a second before the last visit the clock would count as set back
        // The visitor is let in while the clock is right, but the magnet and the chest below are
        // started while it is wrong. The correction has to leave the first alone and carry the
        // other two along.
        using (var guest = Enter()) Use(guest, VisitOfPlop);
        Start(DateTime.Parse(wrong, CultureInfo.InvariantCulture));
        using var player = Enter();
        Use(player, Magnet);
        player.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = Stacks(player, SmallChest)[0] });

        var now = today.AddHours(1);
        // The difference may have either sign: almost seven years forward from 2020, or about a
        // year back from December 2027. The player stays connected meanwhile.
        Clock.MoveWall((now.ToUniversalTime() - Clock.UtcNow).TotalSeconds);
        // Hear waits for something the lobby sends unasked, so the client learns the new time
        // without a request. Seconds are left out of the comparison because a few may have passed.
        Assert.StartsWith($"{now:yyyy-MM-dd HH:mm}", player.Hear<SyncTimeResponse>().Time, StringComparison.Ordinal);
        var told = player.Hear<GetRoleChangedDataResponse>().ChangedData;
        // Let in at 12:40 on the 26th, the visitor leaves at 12:40 on the 29th. With now at 13:30,
        // that lies between two and three days ahead.
        Assert.InRange(DateTime.Parse(told.Puppets[Plop].ExpireTime, CultureInfo.InvariantCulture), now.AddDays(2), now.AddDays(3));
        // The buff is a JSON text that maps an item's template to the time its effect ends. The
        // magnet lasts an hour and was used just before the clock was moved, so nearly all of it
        // must be left by the new time.
        Assert.InRange(DateTime.Parse((string)JsonNode.Parse(told.BaseInfo[(int)RoleProperty.Buff])![$"{Coin}"]!, CultureInfo.InvariantCulture), now.AddMinutes(50), now.AddMinutes(61));
        Assert.InRange(player.Ask<ChestListResponse>(new ChestListRequest()).Chests[0].RemainSeconds, 0, 3 * 3600);

        // The request wants the id of a stack the player owns, not the template, so the first
        // stack of that template is looked up.
        static void Use(Guest guest, int item) => Assert.Equal(0, guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)Stacks(guest, item)[0], Count = 1 }).Code);
    }

    /// <summary>Setting it right took its mistake off the visit, which had nothing to do with it.</summary>
    [Theory]
    [InlineData(8)]        // another system on this machine keeps China's time
    [InlineData(40)]
    public void A_clock_that_was_ahead_for_one_start_sends_no_visitor_home_early(int hours)
    {
        const int VisitOfPlop = 10204, Plop = 10004;
        Start(today);
        Enter().Dispose();
        Edit(save => AddItems(save, (VisitOfPlop, 1)));
        Start(today.AddMinutes(10)); // a second before the last visit the clock would count as set back
        using (var guest = Enter()) Assert.Equal(0, guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)Stacks(guest, VisitOfPlop)[0], Count = 1 }).Code);
        // With 8 the lobby starts at 20:30 on the 27th, with 40 at 4:30 on the 29th. Both are
        // before the visitor's end at 12:40 on the 29th, so even by the wrong clock nobody has to
        // leave yet.
        Start(today.AddDays(1).AddHours(hours));
        Enter().Dispose();
        // The right time, 13:30 on the 27th: the clock was 7 or 39 hours ahead. Taking that much
        // off the stay would send the visitor home early.
        Start(today.AddDays(1).AddHours(1));
        using var again = Enter();
        // The first thirteen characters are the date and the hour. 12:40 plus three days gives
        // "2026-12-29 12" whatever the minutes and seconds.
        Assert.Equal($"{today.AddDays(3):yyyy-MM-dd HH}", again.Role.Puppets.Single(puppet => puppet.TemplateId == Plop).ExpireTime[..13]);
    }

    /// <summary>The puppet was locked again, without a word.</summary>
    [Fact]
    public void A_visitor_whose_days_are_over_writes_a_letter()
    {
        const int VisitOfPlop = 10204;
        Start(today);
        Enter().Dispose();
        Edit(save => AddItems(save, (VisitOfPlop, 1)));
        Start(today.AddMinutes(10)); // a second before the last visit the clock would count as set back
        using (var guest = Enter()) Assert.Equal(0, guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)Stacks(guest, VisitOfPlop)[0], Count = 1 }).Code);
        // The stay ends at 12:40 on the 29th. On the 28th there is no letter yet, on the 30th
        // there is one, and on the 31st it is still one, so another start doesn't write a second.
        foreach (var (days, letters) in ((int, int)[])[(2, 0), (4, 1), (5, 1)])
        {
            Start(today.AddDays(days));
            using var guest = Enter();
            Assert.Equal(letters, guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList.Count(letter => letter.Title == "Puppet_Plop"));
        }
    }

    /// <summary>Sixteen levels of the pass, which nobody has taken when the clock goes wrong.</summary>
    [Theory]
    [InlineData("2020-01-01")]
    [InlineData("2025-12-01")]      // the season before the tables' first
    [InlineData("2027-01-20")]
    [InlineData("2031-07-01")]
    public void Gifts_that_wait_are_neither_lost_nor_doubled(string wrong)
    {
        // The first run is the measure: its clock is right at the start in the middle, too. The
        // second differs from it in that one start, so both texts must be equal.
        Assert.Equal(Collect(today), Collect(DateTime.Parse(wrong, CultureInfo.InvariantCulture)));

        string Collect(DateTime meanwhile)
        {
            account = null;
            Start(today);
            using (var guest = Enter()) Assert.Equal(0, guest.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [PassWithStars] = 1 } }).Code);
            Start(meanwhile);
            Enter().Dispose();
            Start(today.AddHours(1));
            using (var guest = Enter())
            {
                // Waiting gifts may arrive by letter or still lie in the pass. Both ways are
                // emptied, so the sum is the same whichever the lobby chose.
                guest.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest());
                guest.Ask<GetClassLevelRewardsResponse>(new GetClassLevelRewardsRequest());
            }
            // Entering again shows what the lobby has kept, rather than what the answers promised.
            // Stacks of the same item are added up and sorted, so that how they are divided
            // doesn't matter.
            using var later = Enter();
            // The other season has some coins and gems for whoever looks in.
            var items = later.Role.Items.Where(stack => stack.TemplateId is not (Coin or Gem)).GroupBy(stack => stack.TemplateId).OrderBy(same => same.Key).Select(same => $"{same.Key}×{same.Sum(stack => stack.Count)}");
            return string.Join(' ', items.Concat(later.Role.PuppetSkins.Select(skin => $"{skin.TemplateId}").Order()));
        }
    }

    /// <summary>The first start on the wrong day used to end the week for everybody in the lobby, and its end came twice.</summary>
    [Theory]
    [InlineData("2020-01-01", 750)]
    [InlineData("2026-12-18", 750)]
    [InlineData("2026-12-28", 750)]
    [InlineData("2027-12-26", 750)]
    [InlineData("2027-12-26", 9000)]
    public void A_week_of_parties_is_neither_forgotten_nor_rewarded_twice(string wrong, int score)
    {
        const int Wins = 3;
        // As with the pass, a run whose clock stays right says what the second must bring.
        Assert.Equal(Collect(today), Collect(DateTime.Parse(wrong, CultureInfo.InvariantCulture)));

        string Collect(DateTime meanwhile)
        {
            account = null;
            Start(today);
            using (var guest = Enter()) guest.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest());
            // Written into the save rather than played for, so the score can be chosen freely. The
            // view is asked for again later and must show these same two numbers.
            Edit(save => (save["PartyScore"], save["PartyWins"]) = (score, Wins));
            Start(meanwhile);
            // Asks for the week's prizes while the clock is wrong, and again once it is right.
            // Neither may end the running week, which the check of score and wins below shows.
            TakePrizes();
            Start(today.AddHours(1));
            TakePrizes();
            using (var guest = Enter())
            {
                var view = guest.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest());
                Assert.Equal((score, Wins), (view.Score, view.WinCount));
            }
            Start(today.AddDays(14));
            // What comes back is all that the player owns, not just the last prize. One paid out
            // already during the wrong start would therefore show as a larger count or another
            // stack.
            return TakePrizes();
        }

        string TakePrizes()
        {
            using (var guest = Enter())
            {
                // A week's prize may be handed over on request or come as a letter, so both are
                // taken before the items are looked at.
                guest.Ask<ReceiveEntertainmentRankRewardResponse>(new ReceiveEntertainmentRankRewardRequest());
                guest.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest());
            }
            using var later = Enter();
            // The other season has some coins for whoever looks in.
            return string.Join(' ', later.Role.Items.Where(stack => stack.TemplateId != Coin).OrderBy(stack => stack.TemplateId).Select(stack => $"{stack.TemplateId}×{stack.Count}"));
        }
    }

    /// <summary>Half of Saturday's were done, and as much of the week's events; both began anew.</summary>
    [Theory]
    [InlineData("2020-01-01")]
    [InlineData("2026-12-22")]
    [InlineData("2026-12-27")]
    [InlineData("2027-12-26")]
    public void Challenges_go_on_where_they_were_when_the_clock_is_right_again(string wrong)
    {
        // DayNumber of the daily challenges that belong to today's weekday. Goals leaves out the
        // other days.
        const int Saturday = 6;
        Start(today);
        string before;
        using (var guest = Enter())
        {
            var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            var report = ProgressTests.Won(match, guest);
            // Ten defeats of the puppet 10003, which only happens to share its number with Gem.
            // They bring the daily challenge 6003 and the event 2000301 to a progress of 10.
            report.RecordsMap[guest.Account.account].KilledPuppetIdList.Add(Enumerable.Repeat(10003, 10));
            guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report });
            // Goals writes tuples as text, so this looks for "(6003, 10, False)": ten done, and
            // the gift not yet taken.
            foreach (int done in (int[])[6003, 2000301]) Assert.Contains($"({done}, 10, False)", Goals(guest), StringComparison.Ordinal);
            guest.Ask<GetDayTaskRewardsResponse>(new GetDayTaskRewardsRequest { TaskId = 6003 });
            guest.Ask<GetActivityRewardsResponse>(new GetActivityRewardsRequest { ActivityId = 2000301 });
            // Noted after both gifts were taken. The comparison at the end thus covers the flags
            // as well as the progress: a gift offered a second time would change the text.
            before = Goals(guest);
        }
        Start(DateTime.Parse(wrong, CultureInfo.InvariantCulture));
        Enter().Dispose();
        Start(today.AddHours(1));
        using var again = Enter();
        Assert.Equal(before, Goals(again));

        static string Goals(Guest guest)
        {
            // Day challenges are narrowed to Saturday's and events to those that are renewed. The
            // sorted text doesn't depend on the order in which the lobby lists them.
            var days = guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).DayTaskMap.Values.Where(task => DailyChallengeStaticData.DayNumber(task.TemplateId) == Saturday);
            var events = guest.Ask<GetActivityProgressResponse>(new GetActivityProgressRequest()).Activities.Values.Where(task => ActivityStaticData.GetActivityByID(task.TemplateId) is { refresh: > 0 });
            return string.Join('\n', days.Select(task => (task.TemplateId, task.Progress, task.RewardsFlag)).Concat(events.Select(task => (task.TemplateId, task.Progress, task.RewardsFlag))).Order());
        }
    }

    /// <summary>The second is done in the first of the two hours from two to three.</summary>
    [Theory]
    [InlineData("2027-03-28 00:00")]
    [InlineData("2027-10-30 23:30")]
    public void A_chest_takes_its_time_in_nights_in_which_clocks_are_changed(string evening)
    {
        const int NotReady = 522, Wait = 3 * 3600;
        // In March the wait goes from midnight to four on the clock, because the hour after two is
        // left out. Reckoned in local time the chest would open at three, after two real hours.
        Start(DateTime.Parse(evening, CultureInfo.InvariantCulture));
        Enter().Dispose();
        Edit(save => AddItems(save, (SmallChest, 1)));
        using var guest = Enter();
        long chest = Stacks(guest, SmallChest)[0];
        Assert.Equal(Wait, guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = chest }).View.RemainSeconds);
        // The steps add up: after 10740 seconds the chest must refuse, and after 60 more, at
        // exactly three hours, it must open.
        foreach (var (seconds, code) in new[] { (Wait - 60, NotReady), (60, 0) })
        {
            Clock.Skip(seconds);
            guest.Reconnect();
            Assert.Equal(code, guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = chest }).Code);
        }
    }

    /// <summary>In spring the clock is an hour ahead by then.</summary>
    [Theory]
    [InlineData("2027-03-27 12:00")]
    [InlineData("2027-10-30 12:00")]
    public void A_visitor_stays_for_whole_days(string noon)
    {
        const int VisitOfPlop = 10204, Plop = 10004;
        Start(DateTime.Parse(noon, CultureInfo.InvariantCulture));
        Enter().Dispose();
        Edit(save => AddItems(save, (VisitOfPlop, 1)));
        using var guest = Enter();
        var view = guest.Ask<UseItemResponse>(new UseItemRequest { Id = (int)Stacks(guest, VisitOfPlop)[0], Count = 1 }).ChangedData.Puppets[Plop];
        // Compared in UTC, where three days are 72 hours. In March a stay reckoned by the local
        // clock would end at noon on the 30th, after 71. Two seconds are allowed for time that
        // passes before the check and for fractions lost in the text.
        Assert.True(DateTime.Parse(view.ExpireTime, CultureInfo.InvariantCulture).ToUniversalTime() >= Clock.UtcNow.AddDays(3).AddSeconds(-2));
    }

    /// <summary>Games throw away what is too old by the lobby's clock, also while it is wrong.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gifts_of_an_expired_letter_wait_in_a_new_one(bool isHere)
    {
        Start(today);
        using var first = Enter();
        // The first guest is disposed twice in either case, here and at the end or through both
        // variables, so Guest.Dispose has to bear a second call.
        if (!isHere) first.Dispose();
        Clock.MoveWall(TimeSpan.FromDays(31).TotalSeconds);
        // Lets the lobby notice the new date before anybody asks for letters.
        Loop.Tick();
        using var guest = isHere ? first : Enter();
        var letter = Assert.Single(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList, letter => letter.Attachments.Any(gift => gift.ItemId == Gem));
        Assert.Equal("Letter_CloakroomText", letter.Content);
        // Letters count in Unix milliseconds. The new one must still be valid by the clock as it
        // stands after the move, or its gifts would be lost a second time.
        Assert.True(letter.ExpireTime > new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds());
        Assert.True(guest.Ask<ReadMailResponse>(new ReadMailRequest { MailId = letter.MailId }).ChangedData.Items.Count > 0);
    }

    /// <summary>The lobby isn't restarted meanwhile.</summary>
    [Fact]
    public void Friends_go_on_playing_for_years()
    {
        Start(today);
        using var guest = Enter();
        var played = new Dictionary<string, int>();
        // The second skip adds to the first, so the last look is 402 days after the start.
        foreach (int days in new[] { 2, 400 })
        {
            Clock.Skip(TimeSpan.FromDays(days).TotalSeconds);
            guest.Reconnect();
            foreach (var friend in guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1, GameStatus = GameStatus.All }).SocialUserList)
            {
                var matches = guest.Ask<GetBattleRecordResponse>(new GetBattleRecordRequest { Account = friend.Account }).Records;
                Assert.Equal(20, matches.Count);
                // Start times are compared as text, which puts them in order because they begin
                // with the year.
                Assert.Equal(matches.OrderByDescending(match => match.StartTime, StringComparer.Ordinal), matches);
                // The newest match is less than three days old even after 400 skipped days, so the
                // friends' past has to grow along with the clock.
                Assert.True(DateTime.Parse(matches[0].StartTime, CultureInfo.InvariantCulture) > Clock.Now.AddDays(-3));
                // Ranks begin at zero: the first is the best player, and 0 to 5 have won.
                Assert.All(matches.Where(match => match.WarType == WarType.Point), match => Assert.Equal((match.Rank == 0, match.Rank < 6), (match.IsMvp, match.Result == BattleResult.Win)));
                int sum = guest.Ask<GetUserGameInfoResponse>(new GetUserGameInfoRequest { Account = friend.Account }).GameInfo.MatchOverview.SumTimes;
                // Strictly more than at the last look, and more than zero at the first. The total
                // has to grow together with the list of matches.
                Assert.True(sum > played.GetValueOrDefault(friend.Account), "The latest matches aren't among all");
                played[friend.Account] = sum;
            }
        }
    }

    /// <summary>After some weeks nobody but the player won a heart or a fan any more.</summary>
    [Fact]
    public void The_rankings_of_today_and_this_week_are_never_empty()
    {
        Start(today);
        using (var guest = Enter()) Assert.Equal(4, CountFriends(guest));
        // Nine weeks, one day at a time with a tick after each, so that the lobby lives through
        // every change of day and week instead of one long leap.
        for (int day = 0; day < 9 * 7; day++)
        {
            Clock.Skip(TimeSpan.FromDays(1).TotalSeconds);
            Loop.Tick();
        }
        using var again = Enter();
        foreach (int list in new[] { 37, 39, 40 }) Assert.NotEmpty(again.Ask<RankListResponse>(new RankListRequest { RankId = list, Size = 100 }).Items);
        Assert.Equal(4, CountFriends(again));

        static int CountFriends(Guest guest) => guest.Ask<GetSocialUserListResponse>(new GetSocialUserListRequest { PageSize = -1, Sex = -1, OnlyEachFollow = true, GameStatus = GameStatus.All }).SumNum;
    }

    /// <summary>Saffron, Peaches, Maple, Tilly: only who of them led was new, for years.</summary>
    [Fact]
    public void Party_rankings_have_another_order_each_week()
    {
        Start(today);
        using var guest = Enter();
        var before = Neighbours();
        Clock.Skip(TimeSpan.FromDays(7).TotalSeconds);
        guest.Reconnect();
        // At most a third of the neighbouring pairs may return. Comparing pairs also catches a
        // list that is merely turned: A B C D becoming B C D A has a new leader but keeps two of
        // its three pairs.
        Assert.InRange(Neighbours().Intersect(before).Count(), 0, before.Count / 3);

        List<(string, string)> Neighbours()
        {
            string[] names = [.. guest.Ask<EntertainmentRankResponse>(new EntertainmentRankRequest { Offset = 100 }).Players.Select(row => row.Name)];
            return [.. names.Zip(names.Skip(1))];
        }
    }

    /// <summary>Two of three went within some weeks, and nobody had done anything.</summary>
    [Fact]
    public void Fans_stay()
    {
        Start(today);
        using var guest = Enter();
        Server.Knobs.RobotSeconds = 0;
        var near = guest.Ask<FindFriendsResponse>(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }).SocialUserList;
        // Accepting and then cancelling leaves these people following the player without being
        // followed back, so they count as fans. Play.For gives the lobby time for each batch, as
        // Send waits for no answer.
        foreach (var card in near) guest.Send(new AcceptFollowApplyRequest { Account = card.Account });
        Play.For(1);
        foreach (var card in near) guest.Send(new CancelFollowRequest { Account = card.Account });
        Play.For(1);
        int fans = CountFans();
        for (int day = 0; day < 9 * 7; day++)
        {
            Clock.Skip(TimeSpan.FromDays(1).TotalSeconds);
            Loop.Tick();
        }
        guest.Reconnect();
        // Both counts must equal the number of people found: the first shows that all became fans,
        // the second that none has left after nine weeks.
        Assert.Equal((near.Count, near.Count), (fans, CountFans()));

        int CountFans() => guest.Ask<GetSocialUserNumResponse>(new GetSocialUserNumRequest()).FunSumNum;
    }

    /// <summary>
    /// Puts values into a save that would hold a player up: a rank above the highest, a chest that
    /// ends in 2031 and no time of the last letter. Entering must put them right, and a won match
    /// mustn't bring the bad rank back.
    /// </summary>
    [Fact]
    public void Whoever_was_stuck_is_free_again()
    {
        const int NoSuchRank = 14, Legend = 13;
        Start(today);
        Enter().Dispose();
        Edit(save =>
        {
            AddItems(save, (SmallChest, 1));
            (save["Role"]!["pvpLevel"], save["Role"]!["pvpStar"], save["BestRank"]) = (NoSuchRank, 1, NoSuchRank);
            // Chest ends are kept under the item's id as text. AddItems has just given the chest
            // the newest id, so LastId names it; this has to come before anything else is added.
            save["ChestEnds"]![$"{save["LastId"]}"] = "2031-07-01 12:00:00";
            save.AsObject().Remove("LastMailTime");
        });
        using var guest = Enter();
        Assert.Equal((Legend, 999), (guest.Role.PvpLevel, guest.Role.PvpStar));
        Assert.Equal(3 * 3600, Assert.Single(guest.Ask<ChestListResponse>(new ChestListRequest()).Chests).RemainSeconds);
        // What a client would send that had got letters while its clock was ahead. Taken
        // literally, it would hide all the letters written before 2031.
        Assert.NotEmpty(guest.Ask<GetMailListResponse>(new GetMailListRequest { LastReceiveTime = new DateTimeOffset(new(2031, 7, 1)).ToUnixTimeMilliseconds() }).UserMailList);

        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var rank = guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = ProgressTests.Won(match, guest) }).Reward.RankView;
        // A win at the top leaves level and stars where they are.
        Assert.Equal((Legend, 999), (rank.NewLevel, rank.NewStar));
        Assert.Equal(Legend, guest.Ask<GetUserGameInfoResponse>(new GetUserGameInfoRequest { Account = guest.Account.account }).GameInfo.RankMaxLevel);
    }

    /// <summary>Minutes into a new season the rankings showed them with level 28, and later nobody had got anywhere after four days.</summary>
    [Theory]
    [InlineData("2026-03-02", 0, 0)]
    [InlineData("2026-03-03", 1, 3)]
    [InlineData("2026-05-01", 8, 40)]
    public void The_lobbys_own_people_go_through_the_season_with_everybody_else(string day, int lowest, int highest)
    {
        Start(DateTime.Parse(day, CultureInfo.InvariantCulture));
        using var guest = Enter();
        var others = guest.Ask<RankListResponse>(new RankListRequest { RankId = 1, Size = 100 }).Items.Where(row => row.Account != guest.Account.account).ToArray();
        // Assert.All is content with an empty list, so without this a ranking that shows nobody
        // would pass.
        Assert.NotEmpty(others);
        // A date without a time is midnight, so the first case looks just as the day begins, when
        // the others are still at level 0. One day later they must be at 1 to 3.
        Assert.All(others, other => Assert.InRange(other.Level, lowest, highest));
    }

    /// <summary>Whoever was behind left, and nobody ever lost a star.</summary>
    [Fact]
    public void Whoever_leaves_a_ranked_fight_has_lost_it()
    {
        const int Gold = 7;
        Start(today);
        Enter().Dispose();
        Edit(save => (save["Role"]!["pvpLevel"], save["Role"]!["pvpStar"]) = (Gold, 2));
        Server.Knobs.IsOnline = true;
        using (var guest = Enter())
        {
            guest.Send(new MatchRoomRequest { Type = WarType.Rank });
            // The fight must have begun before it is left: accept the proposed match, take the id
            // from the result and wait for the player's start. The same message with Ok set to
            // false then means leaving.
            guest.Send(new ReadyForRoomRequest { GameId = guest.Hear<PreMatchResultNotify>(60).GameId, Ok = true });
            var match = guest.Hear<MatchResultNotify>().GameId;
            guest.Hear<InitPlayerNotify>(60);
            guest.Send(new ReadyForRoomRequest { GameId = match, Ok = false });
            // Leaving has no answer of its own. The Pong shows that the lobby has got past it
            // before the guest is disposed.
            guest.Ask<Pong>(new Ping());
        }
        using var again = Enter();
        Assert.Equal((Gold, 1), (again.Role.PvpLevel, again.Role.PvpStar));
        Assert.Equal(BattleResult.Lose, Assert.Single(again.Ask<GetBattleRecordResponse>(new GetBattleRecordRequest { Account = again.Account.account }).Records).Result);
    }

    /// <summary>However long they have looked for rivals, or read a friend's question meanwhile.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void So_has_whoever_leaves_robots_once_the_fight_is_on(bool hasEntered, int stars)
    {
        const int Gold = 7;
        Start(today);
        Enter().Dispose();
        Edit(save => (save["Role"]!["pvpLevel"], save["Role"]!["pvpStar"]) = (Gold, 2));
        using (var guest = Enter())
        {
            var order = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            // A minute's wait comes before either case, so that time alone isn't taken for having
            // entered. Without ReadyForBattleRequest both stars stay, with it one is lost.
            Play.For(60);
            if (hasEntered) guest.Send(new ReadyForBattleRequest { Ok = true });
            guest.Send(new ReadyForRoomRequest { GameId = order.ConfirmInfo.GameId, Ok = false });
            guest.Ask<Pong>(new Ping());
        }
        using var again = Enter();
        Assert.Equal((Gold, stars), (again.Role.PvpLevel, again.Role.PvpStar));
    }

    /// <summary>This machine's clock is set while the game is closed.</summary>
    void Start(DateTime now)
    {
        // The clock is reset inside Restart's callback, while the lobby is closed, so the lobby
        // never sees it jump and wakes to the new time.
        Restart(_ => Clock.Reset(now));
        Server.Knobs.Purse = 1_000_000;
    }

    void Visit(DateTime now)
    {
        // The difference is taken in UTC, which keeps it right across a change of clocks: from
        // 12:30 on 27 March to 12:30 on 3 April it is 167 hours, not 168.
        Clock.Skip((now.ToUniversalTime() - Clock.UtcNow).TotalSeconds);
        using var guest = Enter();
        // Each visit has a new Collector, but what it must remember from visit to visit, the
        // passes and challenges, belongs to the test.
        new Collector(guest, challenges).Run(passes);
    }

    Guest Enter()
    {
        // The caller disposes the guest. The account is noted after logging in, because on the
        // first visit there is none to log in with.
        var guest = new Guest(Server.Port);
        guest.LogIn(account);
        account = guest.Account;
        return guest;
    }

    /// <summary>Changes the player's save while the lobby is closed.</summary>
    void Edit(Action<JsonNode> change) => Restart(folder =>
    {
        // Needs an Enter beforehand, which provides both the account and its file. The change is
        // written before the lobby opens and reads the save again.
        var file = Path.Combine(folder, $"{account!.account}.json");
        var save = JsonNode.Parse(File.ReadAllText(file))!;
        change(save);
        File.WriteAllText(file, save.ToJsonString());
    });

    static void AddItems(JsonNode save, params (int Item, int Count)[] items)
    {
        // Ids go on from the last one given, and the new last is written back so that the lobby
        // doesn't hand them out again. With 40 as the last, two entries become 41 and 42. Each
        // entry is a stack of its own, even if the player has that item already.
        int last = (int)save["LastId"]!;
        foreach (var (item, count) in items) save["Role"]!["items"]!.AsArray().Add(new JsonObject { ["id"] = $"{++last}", ["templateId"] = item, ["count"] = count });
        save["LastId"] = last;
    }

    /// <summary>
    /// Empty if the player has none, in which case a caller's [0] throws and the test fails there.
    /// </summary>
    static long[] Stacks(Guest guest, int item) => [.. guest.Role.Items.Where(stack => stack.TemplateId == item).Select(stack => stack.Id)];

    /// <summary>Looks at a game's stores and presses whatever has a red dot.</summary>
    sealed class Collector(Guest guest, HashSet<(int Season, int Task)> challenges)
    {
        static UIPlayerBattlePassData Pass => UIPlayerData.BattlePassData;

        public void Run(Dictionary<int, (int Level, bool IsVip)> passes)
        {
            // Clears what the last visit left in the static stores, then fills them in the order
            // of a login: who it is, what they have, and the pass.
            UIPlayerData.ResetData();
            UIPlayerData.BaseData.UID = guest.Account.account;
            UIPlayerData.SetPlayerBaseData(guest.Role);
            Pass.Init(guest.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()));
            var season = guest.Last<GetSeasonInfoResponse>().Season;
            // A season not seen before gives level 0 and no bought half, so its first visit passes
            // whatever the answer.
            var before = passes.GetValueOrDefault(season.TemplateId);
            Assert.True(season.FreeRewardsClassLevel >= before.Level && (season.IsVip || !before.IsVip), $"{Clock.Now}: the pass isn't what it was");

            if (!Pass.IsVip()) Take<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [PassWithStars] = 1 } });
            TakeAll();
            // Asked for without a time, so the whole list comes back, and after TakeAll no letter
            // in it may be unread.
            Assert.DoesNotContain(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList, letter => !letter.IsRead);
            for (int i = 0; i < 3; i++) Win(WarType.Rank);
            if (UIPlayerData.BagData.Strength > 0 && UIEntertainmentData.OpenedView.FirstOrDefault() is { } party) Win(party.Type);
            BuyRarities();
            // On the 3rd, 6th, 9th and so on, what the matches brought is left lying, so the next
            // visits also meet gifts that nobody took in time.
            if (Clock.Now.Day % 3 > 0) TakeAll(); // what is left lying comes by letter
            Assert.All(UIPlayerData.BagData.ItemList, item => Assert.True(item.Count >= 0, $"{Clock.Now}: {item.Count} of {item.ID}"));
            Assert.InRange(UIPlayerData.BagData.Strength, 0, 1000);
            // Taken from the store, which has followed the gifts of this visit; the answer in
            // season still shows the level from before them.
            passes[season.TemplateId] = (Pass.season!.freeRewardsLevel, true);
        }

        void TakeAll()
        {
            if (UIPlayerData.BaseData.needCheckin) Take<CheckinResponse>(new CheckinRequest());
            if (UIPlayerData.BaseData.IsMainGiftDue) Take<OpenMainGiftResponse>(new OpenMainGiftRequest());
            TakeLetters();
            foreach (var row in UIPlayerData.ActivitiesData.ActiveActivityList.Where(row => row.type != 1)) // one swap may take what another needs
                if (UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(row.ID)!.IsOffering) Take<GetActivityRewardsResponse>(new GetActivityRewardsRequest { ActivityId = row.ID });
            // Daily challenges come back within a season and are taken directly. Those of the week
            // and the bought half go through TakeOnce, which allows each a single time per season.
            TakeTasks(Waiting(Pass.dayTasks), id => Take<GetDayTaskRewardsResponse>(new GetDayTaskRewardsRequest { TaskId = id }));
            for (int round = 0; round < 2; round++) // the last of a series is for taking the others
            {
                TakeTasks(Waiting(Pass.weekTasks), id => TakeOnce<GetWeekTaskRewardsResponse>(id, new GetWeekTaskRewardsRequest { TaskId = id }));
                TakeTasks(Waiting(Pass.vipTasks), id => TakeOnce<GetVipTaskRewardsResponse>(id, new GetVipTaskRewardsRequest { TaskId = id }));
            }
            TakeTasks(Waiting(UIPlayerData.NewbieTaskData.NewbieTaskList), id => Take<GetNewbieTaskRewardsResponse>(new GetNewbieTaskRewardsRequest { TaskId = id }));
            TakeTasks(Waiting(UIPlayerData.AchieveData.achievementDic.Values), id => Take<GetAchievementRewardsResponse>(new GetAchievementRewardsRequest { AchievementId = id }));
            while (UIPlayerData.AchieveData.IsSatisfiedToGetAchieveLevelReward) Take<GetAchievementLevelRewardsResponse>(new GetAchievementLevelRewardsRequest());
            while (Pass.CanRequestClassLevelRewards()) Take<GetClassLevelRewardsResponse>(new GetClassLevelRewardsRequest());
            TakeChests();
            TakePartyGifts();
        }

        /// <summary>As the game fetches them: only those that it doesn't know yet.</summary>
        void TakeLetters()
        {
            var mails = UIPlayerData.MailData;
            // If the store knows no time yet, parsing leaves 0 and all letters are asked for.
            _ = long.TryParse(mails.GetLastMailReceiveTime, out long last);
            mails.Init(guest.Ask<GetMailListResponse>(new GetMailListRequest { LastReceiveTime = last }).UserMailList);
            foreach (var letter in mails.playerMailList.Where(letter => !letter.isRead).ToList())
            {
                Take<ReadMailResponse>(new ReadMailRequest { MailId = letter.mailID });
                // Marks the letter as read in the store as well, or the second TakeAll of this
                // visit would find it waiting again.
                mails.ReadMail(letter.mailID);
            }
        }

        void TakeChests()
        {
            var chests = UIPlayerData.ChestData;
            chests.Init(guest.Ask<ChestListResponse>(new ChestListRequest { IncludeConfig = true }));
            // Finished chests are opened first. Then, if none is being unlocked, a locked one is
            // started, so that a later visit finds something to open. Starting it brings no gift,
            // so it can't go through Take.
            foreach (var chest in chests.ChestList.Where(chest => chest.IsUnlocked)) Take<OpenChestResponse>(new OpenChestRequest { Id = chest.id });
            if (!chests.IsUnlocking && chests.ChestList.Find(chest => chest.status == ChestStatus.Locked) is { } next)
                Assert.Equal(0, guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = next.id }).Code);
        }

        void TakePartyGifts()
        {
            // Run later picks its party from the same store, so this has to happen before the
            // matches.
            UIEntertainmentData.SetData(guest.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest()));
            foreach (var gift in UIEntertainmentData.WeeklyReward.Where(gift => !gift.Received && gift.Num <= UIEntertainmentData.WinCount).ToList())
                Take<ReceiveEntertainmentWeeklyRewardResponse>(new ReceiveEntertainmentWeeklyRewardRequest { Id = gift.Id });
            // LastWeek is null when no prize is due, which is the usual case and no failure.
            if (guest.Ask<ReceiveEntertainmentRankRewardResponse>(new ReceiveEntertainmentRankRewardRequest()).LastWeek is { } prize) Change(prize.ChangeData);
        }

        /// <summary>What there is only some of a day or a week.</summary>
        void BuyRarities()
        {
            // CheckBuyLimit is true once the limit is reached. Goods that can be bought a single
            // time ever are left out; one of each of the others is bought per visit.
            foreach (var goods in ShopStaticData.Instance.Data.Where(goods => goods is { limitNumber: > 0, limitType: not "once" }))
                if (!UIPlayerData.BaseData.CheckBuyLimit(goods.ID, goods.limitNumber, goods.limitType, 1)) Take<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods.ID] = 1 } });
        }

        void Win(WarType type)
        {
            var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = type });
            var report = ProgressTests.Won(match, guest);
            report.RecordsMap[guest.Account.account].KilledPuppetIdList.Add([10003, 10003, 10003, 10003, 10003]);
            Change(guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report }).ChangedData);
        }

        static IEnumerable<int> Waiting(IEnumerable<PlayerTask> tasks) => tasks.Where(task => task.CanGetRewards).Select(task => task.ID);

        static void TakeTasks(IEnumerable<int> tasks, Action<int> take)
        {
            // Copied first, because taking a gift changes the store that the tasks are being read
            // from.
            foreach (int id in tasks.ToList()) take(id);
        }

        void TakeOnce<T>(int id, IMessage request) where T : IMessage
        {
            int season = SeasonInfoStaticData.Current.ID;
            // Add returns false if the pair is there already. The season is part of it, so the
            // same challenge may come again in the next season.
            Assert.True(challenges.Add((season, id)), $"{Clock.Now}: {id} again in season {season}");
            Take<T>(request);
        }

        /// <summary>A button that offers something also brings something.</summary>
        void Take<T>(IMessage request) where T : IMessage
        {
            var answer = guest.Ask<T>(request);
            // The answers are different message types, so their fields are found by name through
            // the protobuf descriptor. A field that a type lacks gives null, and for the code that
            // fails the check below.
            object? Field(string name) => answer.Descriptor.FindFieldByName(name)?.Accessor.GetValue(answer);
            Assert.True(Field("code") is 0, $"{Clock.Now}: {typeof(T).Name} {answer} to {request}");
            // The answers spell this field in two ways, so both are tried.
            var change = (RoleChangedData)(Field("changedData") ?? Field("changeData"))!;
            bool isTrophy = answer is GetAchievementRewardsResponse; // some bring only experience
            Assert.True(isTrophy || UIPlayerData.GetRewardsData(change, showBattleStar: true).Count > 0, $"{Clock.Now}: nothing for {request.Descriptor.Name} {request}: {answer}");
            Change(change);
        }

        /// <summary>
        /// The stores have to follow each answer, without showing anything: TakeAll's loops look
        /// there for what is still due and end when nothing is.
        /// </summary>
        static void Change(RoleChangedData change) => UIPlayerData.ChangePlayerData(change, showReward: false, useEventShowRewards: false, showBattleStar: true);
    }
}
