/*
 * Plays through what a player earns, buys, opens and receives, by sending requests to a running
 * lobby and comparing its answers. Most tests log in a guest, ask for a match, hand in a report
 * made by Won and look at the reward. Where a state would take days to reach, Clock.Skip moves the
 * time or Restart lets the test edit the player's file before the lobby is up again; after a
 * restart a new Guest logs in with the old account. Lobby and tests share the static tables, so a
 * table that is changed must be loaded again.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

public sealed class ProgressTests : LobbyGame
{
    /// <summary>
    /// Ids of kinds of items. The tests look for them among the values of ChangedData.Items by
    /// TemplateId, and the Count found there is what the player has afterwards, not what was added.
    /// </summary>
    const int Coin = 10001, Gem = 10003, Ticket = 10005;

    /// <summary>A row had gone from a table, and no match was counted any more: its order was gone, too, so asking again was of no use.</summary>
    [Fact]
    public void A_match_is_told_though_its_reward_cant_be_worked_out()
    {
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        Loop.IsStrict = false;
        // Loaded first, so that there is a list to empty. The lobby works with the same instance,
        // which is why this reaches it.
        RestrictCurrencyStaticData.Instance.ReloadData();
        ((List<RestrictCurrency>)RestrictCurrencyStaticData.Instance.Data).Clear();
        try
        {
            var over = guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = Won(match, guest) });
            // The parcel is the only item: the match was counted and answered, without the coins
            // that a victory otherwise brings.
            Assert.Equal(ItemStaticData.FirstParcelID, over.ChangedData.Items.Values.Single().TemplateId);
        }
        finally
        {
            // The table belongs to the whole process; left empty, it would take the coins from
            // tests that run later.
            RestrictCurrencyStaticData.Instance.ReloadData();
        }
    }

    [Fact]
    public void A_match_against_robots_brings_rewards_that_last()
    {
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        Assert.Equal(6, match.Players.Count);
        Assert.Equal(match.Players.Select(player => player.Account).Order(), match.ConfirmInfo.Players.Keys.Order());
        // Exactly one of the six has a HappyTiger of 0, and that is the guest.
        Assert.Equal(guest.Account.account, Assert.Single(match.Players, player => player.HappyTiger == 0).Account);
        Assert.NotNull(SceneStaticData.GetSceneByID(match.SceneId));

        var end = new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = Won(match, guest) };
        var over = guest.Ask<GameOverNotify>(end);
        // Old level and star, then new ones: level 1 without a star becomes level 1 with one star.
        Assert.Equal((1, 0, 1, 1), (over.Reward.RankView.OldLevel, over.Reward.RankView.OldStar, over.Reward.RankView.NewLevel, over.Reward.RankView.NewStar));
        Assert.Equal(40, over.ChangedData.Items.Values.Single(item => item.TemplateId == Coin).Count);

        // The same report once more. It is sent without waiting for an answer, and the next
        // question shows that the victory still counts once.
        guest.Send(end);
        Assert.Equal(1, guest.Ask<GetUserGameInfoResponse>(new GetUserGameInfoRequest { Account = guest.Account.account }).GameInfo.MatchOverview.WinTimes);

        Restart();
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        // Read from the new login, so the coins have survived the restart; 80 would mean that the
        // second report had been paid, too.
        Assert.Equal(40, Count(again.Role, Coin));
        Assert.Equal(1, again.Role.BattleTimesMap[(int)WarType.Rank].WinTimes);
    }

    [Fact]
    public void A_draw_takes_neither_a_star_nor_party_points()
    {
        using var guest = LogIn();
        RankChangeView won;
        // Wins until the level is one where a defeat costs a star. Below that a draw would leave
        // the stars alone even if it were taken for a defeat, and the comparison would prove
        // nothing.
        do won = Play(WarType.Rank).RankView;
        while (GradingStaticData.GetGradingByID(won.NewLevel)!.loseStar == 0);
        var draw = Play(WarType.Rank, isDraw: true).RankView;
        Assert.Equal((won.NewLevel, won.NewStar), (draw.NewLevel, draw.NewStar));

        Assert.True(Play(WarType.Point).EntertainmentScore > 0);
        Assert.Equal(0, Play(WarType.Point, isDraw: true).EntertainmentScore);

        GameReward Play(WarType type, bool isDraw = false)
        {
            var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = type });
            var report = Won(match, guest);
            // Won names the guest's camp as the winner; without any camp the same report is a
            // draw.
            if (isDraw) report.WinCamp = Camp.None;
            return guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report }).Reward;
        }
    }

    [Fact]
    public void Nobody_plays_in_the_same_arena_twice_running()
    {
        using var guest = LogIn();
        int last = 0;
        // Two arenas may differ by luck, so twelve matches give eleven pairs to compare. Each
        // match is finished before the next is asked for. The first round only checks that the
        // arena isn't 0.
        for (int i = 0; i < 12; i++)
        {
            var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            Assert.NotEqual(last, match.SceneId);
            last = match.SceneId;
            guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = Won(match, guest) });
        }
    }

    [Fact]
    public void Paw_ball_is_played_where_the_goals_are()
    {
        // Eight days after this week's Monday is Tuesday of next week, so the jump goes forward on
        // whatever day the test runs: from Wednesday noon it is five and a half days. The extra
        // second gets past midnight. It comes before the login, so no connection has to live
        // through it.
        Clock.Skip((Util.Monday(Clock.Now).AddDays(8) - Clock.Now).TotalSeconds + 1); // Tuesdays have it
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Football });
        Assert.Equal("Map502", SceneStaticData.GetSceneByID(match.SceneId)?.mapID);
    }

    [Fact]
    public void Quick_tricks_are_no_great_skills_a_ranked_match_is_no_party_and_a_cake_need_not_kill()
    {
        // The first three are achievements, the others are the skills and the prop that the report
        // mentions.
        const int GreatSkillKills = 2061, CakesServed = 2021, PartiesWon = 2131, QuickTrick = 805, GreatSkill = 905, Cake = 10500;
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var report = Won(match, guest);
        report.RecordsMap[guest.Account.account].SkillKilledTimesMap.Add(new Dictionary<int, int> { [QuickTrick] = 3, [GreatSkill] = 1 });
        report.RecordsMap[guest.Account.account].PropHitTimesMap[Cake] = 2;
        var trophies = guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report }).ChangedData.Achievements;
        // Three kills with the quick trick and one with the great skill give 1, not 4. Two hits
        // with the cake give 2, though no kill by cake is reported.
        Assert.Equal(("1", "2"), (trophies[GreatSkillKills].Progress, trophies[CakesServed].Progress));
        Assert.False(trophies.ContainsKey(PartiesWon));
    }

    /// <summary>As the match itself told them; the first alone has a camp that won.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(3, 0)]
    public void The_better_half_wins_where_everybody_fights_alone(int rank, int wins)
    {
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Point });
        var report = Won(match, guest);
        // Ranks start at 0. The guest sorts first, because false comes before true, and gets the
        // rank of the test; the others go on from there and round. With six players and rank 2
        // that is 2, 3, 4, 5, 0, 1, so the guest is third and still wins; with rank 3 the guest is
        // fourth and doesn't.
        int place = rank;
        foreach (var record in report.RecordsMap.Values.OrderBy(record => record.Account != guest.Account.account)) record.Rank = place++ % report.RecordsMap.Count;
        // Going round gives each rank once, so Single finds one winner, and it is never the guest.
        report.WinCamp = report.RecordsMap.Values.Single(record => record.Rank == 0).Camp;
        guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report });
        Assert.Equal(wins, guest.Ask<GetUserGameInfoResponse>(new GetUserGameInfoRequest { Account = guest.Account.account }).GameInfo.EntertainmentOverview.WinTimes);
    }

    [Fact]
    public void The_first_victory_of_a_week_in_each_party_game_brings_a_ticket()
    {
        using var guest = LogIn();
        // The numbers are tickets owned after each match, or 0 if the match changed none. The
        // first victory in Point makes it 1, the second adds nothing, and the first in Bomb makes
        // it 2.
        Assert.Equal([1, 0, 2], new[] { WarType.Point, WarType.Point, WarType.Bomb }.Select(type =>
        {
            var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = type });
            var report = Won(match, guest);
            report.Duration += (int)type; // no two matches are alike
            var over = guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report });
            int tickets = over.ChangedData.Items.Values.SingleOrDefault(item => item.TemplateId == Ticket)?.Count ?? 0;
            Assert.Equal(tickets > 0, over.Reward.FirstWinEntertainment);
            return tickets;
        }));
    }

    [Fact]
    public void Nobody_wins_faster_than_anybody_can()
    {
        // Time is taken from the lobby's clock: the report claims the usual Duration and is
        // refused all the same until 15 s have passed.
        Server.Knobs.ShortestMatch = 15;
        using var guest = LogIn();
        var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var end = new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = Won(match, guest) };
        guest.Send(end);
        // The answer to the ping comes after the lobby has had the report before it, so an empty
        // list means refused and not merely late.
        guest.Ask<Pong>(new Ping());
        Assert.Empty(guest.All<GameOverNotify>());

        Loop.Run(15);
        // The same request is good now. Being too early must not use up the match, or the player
        // would lose the reward.
        Assert.Equal(40, guest.Ask<GameOverNotify>(end).ChangedData.Items.Values.Single(item => item.TemplateId == Coin).Count);
    }

    [Fact]
    public void The_store_takes_the_listed_price_and_nothing_less()
    {
        using var guest = LogIn();
        var letter = Assert.Single(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList);
        // Reading the letter hands over its gems, and the count is the whole stack, which the
        // prices below are taken from. A second reading gets 4000 and no gems.
        int gems = guest.Ask<ReadMailResponse>(new ReadMailRequest { MailId = letter.MailId }).ChangedData.Items.Values.Single(item => item.TemplateId == Gem).Count;
        Assert.Equal(4000, guest.Ask<ReadMailResponse>(new ReadMailRequest { MailId = letter.MailId }).Code);

        var trumpet = ShopStaticData.GetShop(10011)!;
        int price = ShopStaticData.GetRealPrice(trumpet);
        var bought = Buy(guest, trumpet.ID, 2);
        Assert.Equal(0, bought.Code);
        Assert.Equal(gems - 2 * price, bought.ChangedData.Items.Values.Single(item => item.TemplateId == Gem).Count);
        Assert.Equal(2, bought.ChangedData.Items.Values.Single(item => item.TemplateId == trumpet.itemID).Count);

        // 900 trumpets cost more than the guest has, which is 501. A count below zero, goods that
        // aren't sold and a poster in place of the price for a trumpet are all 503.
        Assert.Equal(501, Buy(guest, trumpet.ID, 900).Code);
        Assert.Equal(503, Buy(guest, trumpet.ID, -1).Code);
        Assert.Equal(503, Buy(guest, 1, 1).Code);
        Assert.Equal(503, guest.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [trumpet.ID] = 1 }, IsLookAD = true }).Code);
    }

    [Fact]
    public void A_poster_brings_snacks_to_whoever_has_none_left()
    {
        // An id in the shop, while OutOfPuff edits an item of the player, which has another id.
        const int snacks = 10012;
        using var guest = LogIn();
        var poster = new BuyGoodsRequest { GoodsMap = { [snacks] = 5 }, IsLookAD = true };
        // A fresh player still has some, so the poster is refused; after it has brought five, it
        // is refused again for the same reason.
        Assert.Equal(503, guest.Ask<BuyGoodsResponse>(poster).Code);

        using var again = OutOfPuff(guest);
        Assert.Equal(5, again.Ask<BuyGoodsResponse>(poster).ChangedData.Items.Values.Single().Count);
        Assert.Equal(503, again.Ask<BuyGoodsResponse>(poster).Code);
    }

    [Fact]
    public void Whoever_is_out_of_puff_plays_on_after_a_rest()
    {
        const int outOfPuff = 111;
        using var fresh = LogIn();
        using var guest = OutOfPuff(fresh);
        var party = new MatchRoomRequest { Type = WarType.Point };
        Assert.Equal(outOfPuff, guest.Ask<BeginMatchNotify>(party).Code);
        // One minute short of four hours, 14,340 s, is not enough; the 60 s below complete the
        // 14,400. The guest connects anew after each jump of the clock.
        Clock.Skip(4 * 3600 - 60);
        guest.Reconnect();
        Assert.Equal(outOfPuff, guest.Ask<BeginMatchNotify>(party).Code);
        Clock.Skip(60);
        guest.Reconnect();
        // That a match is announced at all is the proof; Ask would wait in vain for it otherwise.
        guest.Ask<LocalBattleNotify>(party);
    }

    /// <summary>The same player, after many party games.</summary>
    Guest OutOfPuff(Guest guest)
    {
        const int puff = 10025;
        // The callback gets the folder with the players' files, and the lobby that starts
        // afterwards reads what was written there. The old guest's line belongs to the lobby that
        // closed, so the caller gets a new Guest and has to dispose it.
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{guest.Account.account}.json");
            // A stack without a count is read as 0. If the file had another count or other spaces,
            // nothing would be replaced and the player would still have puff.
            File.WriteAllText(file, File.ReadAllText(file).Replace($"\"templateId\": {puff}, \"count\": 10", $"\"templateId\": {puff}"));
        });
        var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        return again;
    }

    /// <summary>A gift that said it was ready stayed shut for hours.</summary>
    [Fact]
    public void A_gift_that_costs_nothing_to_hurry_opens_while_another_chest_is_being_unlocked()
    {
        const int gift = 10017;
        using var fresh = LogIn();
        fresh.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "knockabout" });
        var locked = Assert.Single(fresh.Ask<ChestListResponse>(new ChestListRequest()).Chests);
        // Now one chest is being unlocked, which is the state in which the gift has to open.
        Assert.Equal(0, fresh.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = locked.Id }).Code);
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{fresh.Account.account}.json");
            var record = System.Text.Json.Nodes.JsonNode.Parse(File.ReadAllText(file))!;
            var items = record["Role"]!["items"]!.AsArray();
            // Ids are text in the file, so both sides are compared as text. The clone is needed
            // because a JSON node can have only one parent; it gets an id and a kind of its own,
            // and the locked chest stays as it is.
            var another = items.First(item => $"{item!["id"]}" == $"{locked.Id}")!.DeepClone();
            (another["id"], another["templateId"]) = ($"{locked.Id + 1000}", gift);
            items.Add(another);
            File.WriteAllText(file, record.ToJsonString());
        });
        using var guest = new Guest(Server.Port);
        guest.LogIn(fresh.Account);
        // Unlocking, hurrying and opening follow each other without any jump of the clock, so the
        // gift opens at once.
        Assert.Equal(0, guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = locked.Id + 1000 }).Code);
        Assert.Equal(0, guest.Ask<SpeedUpChestResponse>(new SpeedUpChestRequest { Id = locked.Id + 1000 }).Code);
        Assert.Equal(0, guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = locked.Id + 1000 }).Code);
    }

    /// <summary>The frog had moved in already, and its visit was one of few gifts.</summary>
    [Fact]
    public void A_parcel_brings_the_visit_of_somebody_who_doesnt_live_here()
    {
        const int parcel = 10023, plop = 10004, plopsVisit = 10204, adunsVisit = 10205;
        using var fresh = LogIn();
        fresh.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "knockabout" });
        var chest = Assert.Single(fresh.Ask<ChestListResponse>(new ChestListRequest()).Chests);
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{fresh.Account.account}.json");
            var role = System.Text.Json.Nodes.JsonNode.Parse(File.ReadAllText(file))!;
            // Turns the chest from the code into the parcel and keeps its id, by which it is
            // unlocked and opened later.
            role["Role"]!["items"]!.AsArray().First(item => $"{item!["id"]}" == $"{chest.Id}")!["templateId"] = parcel;
            // Copies a puppet the player has, so that all other fields are valid, and only changes
            // who it is: now plop lives here.
            var puppet = role["Role"]!["puppets"]!.AsArray()[0]!.DeepClone();
            puppet["templateId"] = plop;
            role["Role"]!["puppets"]!.AsArray().Add(puppet);
            File.WriteAllText(file, role.ToJsonString());
        });
        using var guest = new Guest(Server.Port);
        guest.LogIn(fresh.Account);
        guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = chest.Id });
        // One second more than the hour the parcel takes.
        Clock.Skip(3601);
        guest.Reconnect();
        var gifts = guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = chest.Id }).ChangedData.Items.Values.Select(item => item.TemplateId).ToList();
        // Of the two visits only that of the one who hasn't moved in may be among the gifts.
        Assert.Contains(adunsVisit, gifts);
        Assert.DoesNotContain(plopsVisit, gifts);
    }

    [Fact]
    public void A_chest_opens_when_its_time_has_come()
    {
        using var guest = LogIn();
        guest.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "knockabout" });
        // Capitals make no new code: the same words in another case count as used.
        Assert.Equal(632, guest.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "KNOCKABOUT" }).Code);

        var chest = Assert.Single(guest.Ask<ChestListResponse>(new ChestListRequest()).Chests);
        // A chest that nobody has begun to unlock doesn't open. Unlocking tells the time left,
        // 28,800 s, and the clock then jumps one second past it.
        Assert.Equal(522, guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = chest.Id }).Code);
        Assert.Equal(8 * 3600, guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = chest.Id }).View.RemainSeconds);

        Clock.Skip(8 * 3600 + 1);
        guest.Reconnect();
        var opened = guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = chest.Id });
        Assert.Equal(0, opened.Code);
        Assert.Equal(10, opened.SkinPiece.Values.Sum());
        // The keys of Items are rows of the reward table and not items, so each can be traced to
        // the list it was drawn from.
        Assert.All(opened.Items.Keys, row => Assert.Equal("TreasureChest", RewardListStaticData.GetRewardByID(row)!.rewardListName));
    }

    [Fact]
    public void A_gift_a_day_and_no_more()
    {
        using var guest = LogIn();
        Assert.Equal(1, guest.Ask<CheckinResponse>(new CheckinRequest()).ChangedData.CheckinData.TemplateId);
        Assert.Equal(611, guest.Ask<CheckinResponse>(new CheckinRequest()).Code);
        // A whole day ahead is another date at whatever hour the test runs, and the gift goes from
        // the first to the second.
        Clock.Skip(24 * 3600);
        guest.Reconnect();
        Assert.Equal(2, guest.Ask<CheckinResponse>(new CheckinRequest()).ChangedData.CheckinData.TemplateId);
    }

    /// <summary>Which keeps its letters, and asks only for later ones.</summary>
    [Fact]
    public void A_letter_whose_gifts_were_taken_on_one_machine_offers_none_on_the_other()
    {
        using var guest = LogIn();
        long known = Assert.Single(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList).ReceiveTime;
        guest.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest());
        // The letter is no later than the time given, but it must come again because it has been
        // read since; otherwise the other machine would go on offering its gifts.
        Assert.True(Assert.Single(guest.Ask<GetMailListResponse>(new GetMailListRequest { LastReceiveTime = known }).UserMailList).IsRead);
    }

    /// <summary>They stand on a page of their own, whose red dot went out before anybody had seen them.</summary>
    [Fact]
    public void Who_collects_all_gifts_still_has_notices_to_read()
    {
        Server.Knobs.WritesTestMails = true;
        using var guest = LogIn();
        // The one letter that collecting leaves out is the notice. It must be the only unread one
        // in the list, with the same id.
        int unread = Assert.Single(guest.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest()).FailedMailIdList);
        var notice = Assert.Single(guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList, letter => !letter.IsRead);
        Assert.Equal((unread, MailType.Message), (notice.MailId, notice.Type));
    }

    [Fact]
    public void Letters_go_when_their_time_is_up()
    {
        using var guest = LogIn();
        Assert.Contains(Letters(), letter => letter.Title == "Letter_Welcome");
        Clock.Skip(31 * 24 * 3600);
        // Logs in again after the 31 days; Letters asks the lobby each time it is called, so the
        // second list is a new one.
        guest.LogIn(guest.Account);
        Assert.DoesNotContain(Letters(), letter => letter.Title == "Letter_Welcome");

        IEnumerable<UserMailInfo> Letters() => guest.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList;
    }

    /// <summary>Heads and whole suits were counted, too: a complete wardrobe had 111 of 93.</summary>
    [Fact]
    public void Whoever_has_all_clothes_has_as_many_as_there_are()
    {
        using var guest = LogIn();
        // Each missing skin becomes an object with a comma behind it. They are put in right after
        // the opening bracket, so the last comma joins them to the skins the player has already.
        var others = RoleSkinStaticData.RoleSkinList.Where(skin => guest.Role.PuppetSkins.All(owned => owned.TemplateId != skin.ID)).Select(skin => $$"""{ "templateId": {{skin.ID}} },""");
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{guest.Account.account}.json");
            File.WriteAllText(file, File.ReadAllText(file).Replace("\"puppetSkins\": [", "\"puppetSkins\": [" + string.Concat(others)));
        });
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        Assert.Equal(RoleSkinStaticData.RoleSkinList.Count, again.Role.PuppetSkins.Count);
        var profile = again.Ask<GetUserGameInfoResponse>(new GetUserGameInfoRequest { Account = guest.Account.account }).GameInfo;
        // The player owns every row of the table, but the profile counts only what
        // GetTotalSkinCount does.
        Assert.Equal(RoleSkinStaticData.GetTotalSkinCount, profile.PuppetSkinCount);
    }

    /// <summary>The host had gone home on purpose, and the friends looked at a pinwheel.</summary>
    [Fact]
    public void Whoever_is_in_a_lobby_that_closes_hears_so()
    {
        using var guest = LogIn();
        Restart(_ => { });
        // The guest's line is already closed by now, so the reason must have been sent before the
        // lobby went down.
        Assert.Equal(LogoutReason.ServerClosed, guest.Hear<LogoutNotify>(5).Reason);
    }

    [Fact]
    public void What_a_new_week_and_a_new_season_bring_arrives_once()
    {
        using var guest = LogIn();
        Assert.False(guest.Role.NewRankSeason);
        int gems = Count(guest.Role, Gem);
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{guest.Account.account}.json");
            // Makes the file look like one from an earlier party week and another season. The 9
            // goes in front of the season's number, so 12 would become 912 and differ from the
            // present one.
            File.WriteAllText(file, File.ReadAllText(file).Replace("\"PartyScore\": 0", "\"PartyScore\": 9000").Replace("\"PartyWins\": 0", "\"PartyWins\": 3")
                .Replace("\"PartyWeek\": \"\"", "\"PartyWeek\": \"20261214\"").Replace("\"Season\": { \"templateId\": ", "\"Season\": { \"templateId\": 9"));
        });

        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        Assert.True(again.Role.NewRankSeason);
        var prize = again.Ask<ReceiveEntertainmentRankRewardResponse>(new ReceiveEntertainmentRankRewardRequest()).LastWeek;
        // First place brings 100 gems on top of those the player had before the restart.
        Assert.Equal((1, gems + 100), (prize.MyRank, prize.ChangeData.Items.Values.Single(item => item.TemplateId == Gem).Count));
        Assert.Equal(0, again.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest()).Score);
        Assert.Contains(again.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList, letter =>
            letter.Content == "Letter_CloakroomParty" && letter.Attachments.Select(gift => (gift.ItemId, gift.Num)).SequenceEqual([(Ticket, 1), (Coin, 300)]));

        // A second login finds the season noted and the prize handed out: nothing may come twice.
        again.LogIn(guest.Account);
        Assert.False(again.Role.NewRankSeason);
        Assert.Null(again.Ask<ReceiveEntertainmentRankRewardResponse>(new ReceiveEntertainmentRankRewardRequest()).LastWeek);
    }

    /// <summary>Each of them had read all week that they were first, and one got the prize of the tenth.</summary>
    [Fact]
    public void Whoever_ends_the_party_week_with_the_same_points_has_the_same_place()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        Restart(folder =>
        {
            foreach (var guest in (Guest[])[ann, bob])
            {
                var file = Path.Combine(folder, $"{guest.Account.account}.json");
                File.WriteAllText(file, File.ReadAllText(file).Replace("\"PartyScore\": 0", "\"PartyScore\": 9000").Replace("\"PartyWeek\": \"\"", "\"PartyWeek\": \"20261214\""));
            }
        });
        // They collect one after the other, so the prize of the first must not move the second to
        // another place.
        foreach (var guest in (Guest[])[ann, bob])
        {
            using var again = new Guest(Server.Port);
            again.LogIn(guest.Account);
            Assert.Equal(1, again.Ask<ReceiveEntertainmentRankRewardResponse>(new ReceiveEntertainmentRankRewardRequest()).LastWeek.MyRank);
        }
    }

    [Fact]
    public void Nobody_wears_what_they_do_not_have_or_where_it_does_not_belong()
    {
        using var guest = LogIn();
        var puppet = guest.Role.Puppets[0].TemplateId;
        var hat = RoleSkinStaticData.RoleSkinList.First(skin => skin.skinSubtype == "decoration1" && guest.Role.PuppetSkins.All(owned => owned.TemplateId != skin.ID)).ID;
        int jacket = RoleSkinStaticData.GetDefaultSkinOfRole(RoleStaticData.GetRoleByID(puppet), "costume1");
        // The hat fits its place but isn't owned. The jacket is refused as a decoration and
        // accepted as a costume, so there it is only the place that was wrong.
        foreach (var (look, code) in new[] { (new PuppetSkinView { Decoration1 = hat }, -1), (new() { Decoration1 = jacket }, -1), (new() { Costume1 = jacket }, 0) })
            Assert.Equal(code, guest.Ask<SavePuppetSkinResponse>(new SavePuppetSkinRequest { PuppetSdtId = puppet, SkinView = look }).Code);
    }

    static BuyGoodsResponse Buy(Guest guest, int goods, int count) =>
        guest.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [goods] = count } });

    /// <summary>
    /// Adds up all stacks of the item and gives 0 if there is none.
    /// </summary>
    static int Count(RoleInitView role, int item) => role.Items.Where(stack => stack.TemplateId == item).Sum(stack => stack.Count);

    /// <summary>The kind that was drawn had run out, and a victory brought nothing while others were left.</summary>
    [Fact]
    public void A_victory_brings_whatever_chests_the_day_still_has()
    {
        const int rarest = 10016;
        using var fresh = LogIn();
        Restart(folder =>
        {
            var file = Path.Combine(folder, $"{fresh.Account.account}.json");
            // Six and three chests of the commoner kinds are noted as won today, so only the
            // rarest is left: the first victory brings it, the second brings 0. The day must be
            // that of the lobby's clock, or the counts would belong to another day.
            var player = System.Text.Json.Nodes.JsonNode.Parse(File.ReadAllText(file))!;
            (player["ChestDay"], player["ChestsToday"]) = ($"{Clock.Now:yyyyMMdd}", System.Text.Json.Nodes.JsonNode.Parse("""{ "10014": 6, "10015": 3 }"""));
            File.WriteAllText(file, player.ToJsonString());
        });
        using var guest = new Guest(Server.Port);
        guest.LogIn(fresh.Account);
        Assert.Equal([rarest, 0], Enumerable.Range(0, 2).Select(_ =>
        {
            var match = guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
            return guest.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = Won(match, guest) }).Reward.ChestItemId;
        }));
    }

    /// <summary>
    /// A report in which the guest's camp wins and everybody, robots included, has two kills. It is
    /// made anew for each call, so tests may change it before they send it. The guest must be among
    /// the match's players exactly once, or Single throws.
    /// </summary>
    internal static GameReport Won(LocalBattleNotify match, Guest guest)
    {
        var report = new GameReport { Duration = 60_000, WinCamp = match.Players.Single(player => player.Account == guest.Account.account).Camp };
        foreach (var player in match.Players) report.RecordsMap[player.Account] = new() { Account = player.Account, Camp = player.Camp, PupetId = player.PuppetId, Kill = 2 };
        return report;
    }
}
