using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class BoardTests : FlowGame
{
    const int Share = 2000401, SecondsToMidnight = 30;

    /// <summary>Whoever left a ranked match just as their line broke went on reading the rank that they had lost.</summary>
    [Fact]
    public void The_lobby_shows_a_rank_that_has_changed_while_the_line_was_lost()
    {
        var rank = GradingStaticData.Instance.Data[5];
        UIPlayerData.Renew(new() { Name = Me, PvpLevel = rank.ID });
        Assert.Equal(UITexts.Say(rank.gradingName), SceneTree.FindAny<UIMain>()!._rankText.Text);
    }

    /// <summary>Whoever plays on a Sunday night used to see the old week until the next start.</summary>
    [Fact]
    public void Tasks_of_a_week_begin_anew_while_somebody_is_there()
    {
        const int BeforeMidnight = 30;
        string Progress() => UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(Share)!.progress;
        Clock.Skip((Util.Monday(Clock.Now).AddDays(7) - Clock.Now).TotalSeconds - BeforeMidnight);
        Loop.Run(BeforeMidnight / 2); // the line was lost meanwhile
        Lobby.Send(new SendChatMsgRequest { MsgContent = $$"""{"content":"{{Me}}"}""" });
        Lobby.Send(new GetActivityProgressRequest());
        Play.Until(() => Progress() == "1", 5, "the shared code");
        Play.Until(() => Progress() == "0", BeforeMidnight, "the new week");
    }

    /// <summary>The newcomers' third step led to the list of puppets, where there is nothing to put on.</summary>
    [Fact]
    public void Who_wants_to_put_something_on_comes_to_the_clothes()
    {
        BattlePassManager.GotoFinish(NewbieTaskStaticData.Instance.Data.Single(task => task.taskType == "Wear").jumpUI);
        Assert.Equal(UIRoleMain.ViewNames.Cloth, SceneTree.FindAny<UIRoleMain>()?.currentView);
        Loop.Run(1);
        Assert.NotNull(SceneTree.FindAny<UIRoleSkin>());
    }

    /// <summary>Its button stayed, and the lobby refused.</summary>
    [Fact]
    public void The_gift_of_a_first_step_that_was_given_without_a_line_is_offered_no_more()
    {
        var steps = OpenStepsWithGift();
        LoseAnswerTo(() => SceneTree.FindAll<UIActivityTaskItem>().First()._finish.Click());
        Play.Until(() => !steps.redDot.Active, 5, "no red dot");
    }

    /// <summary>It jumped up to the tab, and from there the next press led away.</summary>
    [Fact]
    public void Whoever_takes_an_events_last_gift_stands_on_its_entry()
    {
        var steps = OpenStepsWithGift();
        Hand.Tap(Key.Up);
        UIFocus.Select(SceneTree.FindAll<UIActivityTaskItem>().First()._finish);
        Loop.Run(1);
        Hand.Tap(Key.Enter);
        Play.Until(() => !steps.redDot.Active, 5, "the gift");
        for (int i = 0; i < 4 && UIViewManager.Instance.HasDialog; i++)
        {
            Loop.Run(1);
            Hand.Tap(Key.Enter);
        }
        Loop.Run(0.5);
        Assert.Same(steps.toggle, UIFocus.Current);
    }

    /// <summary>Its buttons were grey until then, and silent.</summary>
    [Fact]
    public void The_swap_stall_says_what_one_has_too_few_of()
    {
        UIViewManager.Instance.OpenUI(UINames.UINotice);
        SceneTree.FindAll<UIActivityItem>().Single(entry => ActivityStaticData.GetActivityByID(entry.ID) is { IsSwap: true }).toggle.isOn = true;
        SceneTree.FindAll<UIActivitySwapItem>().First().swapButton.Click();
        Assert.Contains("0/60", Toast); // patches
    }

    /// <summary>Whoever closed it unread never knew where the gems came from.</summary>
    [Fact]
    public void A_poster_shows_its_gift_until_the_player_has_it()
    {
        const int FirstLogin = 2000101;
        var progress = UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(FirstLogin)!;
        Play.Until(() => progress.CanGetRewards, 5, "the gift");
        Assert.True(ShowsGift());
        Hand.Tap(Key.Escape);
        Play.Until(() => progress.isGetRewards, 5, "its arrival");
        UIViewManager.Instance.ClearUI();
        Assert.False(ShowsGift());

        static bool ShowsGift() => UIMessageBoxAdvertisement.Show(ActivityStaticData.GetActivityByID(FirstLogin)!, null)!.gift.Owner.IsActive;
    }

    /// <summary>Down led past the list to whatever button its page had.</summary>
    [Fact]
    public void Down_from_the_tab_of_events_lies_the_one_that_is_open()
    {
        UIViewManager.Instance.OpenUI(UINames.UINotice);
        Hand.Tap(Key.Up);
        UIFocus.Select(SceneTree.FindObject("toggles1")!.Get<UIControl>());
        Loop.Run(1);
        Hand.Tap(Key.Down);
        Assert.True(UIFocus.Current?.Owner.Parent?.Get<UIGraphic>()?.On);
    }

    /// <summary>It used to say "Till tomorrow!" all day to whoever had left it open.</summary>
    [Fact]
    public void An_open_calendar_offers_the_next_gift_at_midnight()
    {
        const int BeforeMidnight = 30;
        Clock.Skip((Clock.Now.Date.AddDays(1) - Clock.Now).TotalSeconds - BeforeMidnight);
        Loop.Run(BeforeMidnight / 2); // the line was lost meanwhile
        var calendar = UICheckin.Show(null)!;
        Press("exchangeBtn");
        Play.Until(() => calendar.exchangeText.Text == UITexts.Say("Checkin_Done"), 5, "the gift");
        Play.Until(() => calendar.exchangeText.Text == UITexts.Say("Checkin_Get"), BeforeMidnight, "the next gift");
    }

    /// <summary>
    /// It comes by letter then, but the button went on offering it, and the lobby refused. Whoever's clock was ahead asked for the new
    /// day too early and stayed in the old one, at the end of a season in the old season.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void A_gift_for_bringing_somebody_is_offered_until_midnight(int secondsAhead)
    {
        using var friend = BringSomebodyBeforeMidnight();
        LobbyTime.ServerTime = LobbyTime.ServerTime.AddSeconds(secondsAhead);
        Play.Until(() => !UIPlayerData.ShareAndInviteData.HasReward, SecondsToMidnight, "the new day");
    }

    /// <summary>The lobby's word set its clock back to before midnight, the next picture came after it, and nobody asked again for an hour.</summary>
    [Fact]
    public void A_slow_window_has_the_new_day_too()
    {
        using var friend = BringSomebodyBeforeMidnight();
        LobbyTime.ServerTime = LobbyTime.ServerTime.AddSeconds(0.9);
        bool isSet = false;
        Lobby.Listen<SyncTimeResponse>(_ => isSet = true);
        Play.Until(() =>
        {
            if (isSet) Clock.Skip(1);
            isSet = false;
            return !UIPlayerData.ShareAndInviteData.HasReward;
        }, SecondsToMidnight, "the new day");
    }

    /// <summary>They come by letter then, and the place in the ranking has its prize at once, not at the next start; also for whose line is dead at midnight.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Party_prizes_of_a_week_are_offered_until_its_end(bool isLineDead)
    {
        const int BeforeMidnight = 30, Ready = 1;
        Clock.Skip((Util.Monday(Clock.Now).AddDays(7) - Clock.Now).TotalSeconds - BeforeMidnight);
        Loop.Run(BeforeMidnight / 2); // the line was lost meanwhile
        UIEntertainmentData.SetData(new() { WinCount = Ready, WeeklyRewards = { new EntertainmentWeeklyRewardView { Id = 1, Num = Ready } } });
        UIEntertainmentData.Awards = [new()];
        Play.For(1);
        Assert.True(UIEntertainmentData.HasPrize);
        if (isLineDead)
        {
            Play.Until(() => Clock.Now.AddSeconds(1).DayOfWeek == DayOfWeek.Monday);
            Server.Mute(Me);
        }
        Play.Until(() => !UIEntertainmentData.HasPrize && UIEntertainmentData.Awards.Count > 1, BeforeMidnight, "the new week");
    }

    /// <summary>An open one kept last week's winners and the hour that was left to them, above an empty score.</summary>
    [Fact]
    public void The_party_ranking_begins_anew_with_the_week_also_for_whoever_looks_at_it()
    {
        const int BeforeMidnight = 30, Patience = 10;
        Clock.Skip((Util.Monday(Clock.Now).AddDays(7) - Clock.Now).TotalSeconds - BeforeMidnight);
        Loop.Run(BeforeMidnight / 2); // the line was lost meanwhile
        UIEntertainmentData.Awards = [new()];
        var ranking = (UIEntertainmentRank)UIViewManager.Instance.OpenUI(UINames.UIEntertainmentRank)!;
        Play.Until(() => ranking.Players.Count > 0, 5, "last week's winners");
        var left = ranking._restTime.Text;
        Play.For(BeforeMidnight / 2 + Patience);
        Assert.Empty(ranking.Players);
        Assert.NotEqual(left, ranking._restTime.Text);
    }

    /// <summary>In a week's first minutes only whoever has won has points, and was told that nobody had any.</summary>
    [Fact]
    public void The_first_to_win_a_party_game_leads_the_ranking()
    {
        const int Points = 20;
        UIEntertainmentData.SetData(new() { Score = Points });
        UIEntertainmentData.SetRanking(new() { Players = { new PlayerEntertainmentRankView { Account = Me, Score = Points } } });
        var ranking = (UIEntertainmentRank)UIViewManager.Instance.OpenUI(UINames.UIEntertainmentRank)!;
        Assert.Single(ranking.Players);
        Assert.False(ranking._rankTips.Active);
        Assert.Equal("1", ranking._selfItem._level.Text);
    }

    /// <summary>31st here, and 32nd among the other rankings, which have equals by their accounts.</summary>
    [Fact]
    public void The_ranking_of_the_party_games_puts_nobody_before_their_equals()
    {
        const int Points = 20;
        UIEntertainmentData.SetData(new() { Score = Points });
        UIEntertainmentData.SetRanking(new() { Players = { new PlayerEntertainmentRankView { Account = Me, Score = Points }, new PlayerEntertainmentRankView { Account = "A", Score = Points } } });
        Assert.Equal("2", ((UIEntertainmentRank)UIViewManager.Instance.OpenUI(UINames.UIEntertainmentRank)!)._selfItem._level.Text);
    }

    /// <summary>The coins weren't in the bag, and the gift was offered again, only to say that it was taken.</summary>
    [Fact]
    public void Coins_for_a_poster_arrive_though_the_player_has_gone_on_to_another_screen()
    {
        Play.Until(() => Find("mainGiftObject") is { Interactable: true } gift && gift.Owner.IsActive, what: "noon's gift");
        int before = UIPlayerData.BagData.GameCoin;
        Press("mainGiftObject");
        Server.Knobs.AnswerDelay = 0.3;
        SceneTree.FindAny<UIMessageBoxPoster>()!.Owner.Destroy();
        Loop.Run(0.1);
        SceneTree.FindAny<UIMain>()!.OnClickShopBtn();
        Loop.Run(1);
        Assert.Equal(before + 50, UIPlayerData.BagData.GameCoin);
        Assert.False(UIPlayerData.BaseData.IsMainGiftDue);
    }

    /// <summary>Its red dot stayed, and the letter offered gifts that were in the bag already.</summary>
    [Fact]
    public void A_letter_whose_gifts_are_taken_is_read_though_its_screen_has_closed()
    {
        Play.Until(() => UIPlayerData.MailData.UnReadMails > 0, what: "the first letter");
        UIViewManager.Instance.OpenUI(UINames.UIMail);
        Server.Knobs.AnswerDelay = 0.3;
        Press("receiveButton");
        Loop.Run(0.1);
        UIViewManager.Instance.DestroyUI(UINames.UIMail);
        Loop.Run(1);
        Assert.Equal(0, UIPlayerData.MailData.UnReadMails);
    }

    /// <summary>On a slow line the letter that was opened behind one that no longer exists went in its place.</summary>
    [Fact]
    public void A_letter_that_the_lobby_no_longer_has_takes_no_other_with_it()
    {
        const int Gone = 999;
        var mails = UIPlayerData.MailData;
        Play.Until(() => mails.UnReadMails > 0, what: "the first letter");
        int first = mails.playerMailList[0].mailID;
        long now = Util.ToUnixMilliseconds(Clock.Now);
        mails.Init([new() { MailId = Gone, SendTime = now, ExpireTime = now + 1_000_000 }]);
        UIViewManager.Instance.OpenUI(UINames.UIMail);
        Server.Knobs.AnswerDelay = 0.3;
        foreach (int letter in new[] { Gone, first }) SceneTree.FindAll<UIMailItem>().Single(row => row.mail?.mailID == letter).toggle.isOn = true;
        Press("getButton");
        Loop.Run(1);
        Play.Until(() => mails.UnReadMails == 0, 5, "the gifts");
        Assert.Equal([first], mails.playerMailList.Select(mail => mail.mailID));
    }

    /// <summary>The shelf said that it was still locked, and the next chest was refused.</summary>
    [Fact]
    public void A_lock_opens_though_the_player_has_gone_back_to_the_shelf()
    {
        var chests = UIPlayerData.ChestData;
        Lobby.Ask<UseCdkResponse>(ChestManager.Instance, new UseCdkRequest { Cdk = "KNOCKABOUT" }, _ => ChestManager.Instance.OnChestListRequest(), rewards: Told.Not);
        Play.Until(() => chests.ChestList.Count > 0, what: "the chest");
        ((UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!).Open(chests.ChestList[0]);
        Server.Knobs.AnswerDelay = 0.3;
        Press("openBtnTransform");
        Loop.Run(0.1);
        UIViewManager.Instance.DestroyUI(UINames.UIShopChestDetail);
        Loop.Run(1);
        Assert.True(chests.IsUnlocking);
    }

    /// <summary>The prize had come, and was offered until midnight, only to be refused.</summary>
    [Fact]
    public void A_party_prize_whose_answer_was_lost_isnt_offered_again()
    {
        UIEntertainmentData.SetData(new() { WinCount = 1, WeeklyRewards = { new EntertainmentWeeklyRewardView { Id = 1, Num = 1 } } });
        LoseAnswerTo(() => Lobby.Send(new ReceiveEntertainmentWeeklyRewardRequest { Id = 1 }));
        Loop.Run(1);
        Assert.False(UIEntertainmentData.HasPrize);
    }

    /// <summary>The row showed the week that runs, with the others' gifts outside the picture.</summary>
    [Fact]
    public void Weekly_challenges_open_where_a_gift_waits()
    {
        int first = WeeklyChallengeStaticData.HowManyWeeks()[0];
        var done = WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(first).First(row => row is { ifFatherTask: false, ifVIP: false, preTask: -1 });
        UIPlayerData.BattlePassData.Init(new()
        {
            Season = new() { TemplateId = SeasonInfoStaticData.Current.ID },
            WeekTaskMap = { [done.ID] = new() { TemplateId = done.ID, Progress = $"{done.taskTarget}" } },
        });
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Find("challengeToggle")!.Get<ButtonToggle>()!.isOn = true;
        Find("weeklyToggle")!.Get<ButtonToggle>()!.isOn = true;
        Assert.Equal(0, SceneTree.FindAll<UIBattlePassChallengeItem>().Where(tab => tab.Owner.IsActive).ToList().FindIndex(tab => tab.lightBg.Active));
    }

    /// <summary>The focus jumped to the tabs, and the next press left the page.</summary>
    [Fact]
    public void Whoever_collects_one_challenges_gift_goes_on_to_the_next()
    {
        var today = DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(UICommonData.GetCurrentDateTime.DayOfWeek);
        DailyChallenge[] done = [today[0], today[2]]; // the one between them leads elsewhere
        UIPlayerData.BattlePassData.Init(new()
        {
            Season = new() { TemplateId = SeasonInfoStaticData.Current.ID },
            DayTaskMap = { done.ToDictionary(row => row.ID, row => Task(row, isTaken: false)) },
        });
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Find("challengeToggle")!.Get<ButtonToggle>()!.isOn = true;
        Loop.Run(0.1);
        UIControl[] due = [.. SceneTree.FindAll<UIBattlePassTaskRow>().Where(row => row.getReward.IsActive).Select(row => row.getReward.Get<UIControl>()!)];
        UIFocus.Select(due[0]);
        UIPlayerData.ChangePlayerData(new RoleChangedData { DayTaskMap = { [done[0].ID] = Task(done[0], isTaken: true) } }, false, false, false);
        BattlePassManager.Instance.RefreshDailyTaskDelegate!(done[0].ID);
        Loop.Run(0.1);
        Assert.Same(due[1], UIFocus.Current);

        static RoleTaskView Task(DailyChallenge row, bool isTaken) => new() { TemplateId = row.ID, Progress = $"{row.taskTarget}", RewardsFlag = isTaken };
    }

    /// <summary>It lay below the edge of the list, and the next press collected what nobody saw.</summary>
    [Fact]
    public void The_next_challenge_with_a_gift_comes_into_sight()
    {
        var tasks = WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(WeeklyChallengeStaticData.HowManyWeeks()[0]).FindAll(row => !row.ifFatherTask);
        WeeklyChallenge[] done = [tasks[0], tasks[^1]];
        UIPlayerData.BattlePassData.Init(new()
        {
            Season = new() { TemplateId = SeasonInfoStaticData.Current.ID, IsVip = true },
            WeekTaskMap = { done.ToDictionary(row => row.ID, row => Task(row, isTaken: false)) },
        });
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Find("challengeToggle")!.Get<ButtonToggle>()!.isOn = true;
        Find("weeklyToggle")!.Get<ButtonToggle>()!.isOn = true;
        Loop.Run(0.1);
        Hand.Tap(Key.Right); // with keys at hand
        UIFocus.Select(SceneTree.FindAll<UIBattlePassTaskRow>().First(row => row.getReward.IsActive).getReward.Get<UIControl>());
        UIPlayerData.ChangePlayerData(new RoleChangedData { WeekTaskMap = { [done[0].ID] = Task(done[0], isTaken: true) } }, false, false, false);
        BattlePassManager.Instance.RefreshWeeklyTaskDelegate!(done[0].ID);
        Loop.Run(0.1);
        var next = UIFocus.Current!;
        Assert.Equal("getReward", next.Owner.Name);
        Assert.True(next.Owner.GetInParents<UIScroll>()!.Shows(next.Get<RectTransform>()!));

        static RoleTaskView Task(WeeklyChallenge row, bool isTaken) => new() { TemplateId = row.ID, Progress = $"{row.taskTarget}", RewardsFlag = isTaken };
    }

    /// <summary>Its row is gone, but not the stars that it gave.</summary>
    [Fact]
    public void A_challenge_that_made_room_for_the_next_counts_on_its_weeks_tab()
    {
        int first = WeeklyChallengeStaticData.HowManyWeeks()[0];
        var tasks = WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(first).FindAll(row => row is { ifFatherTask: false, preTask: -1 });
        var (done, next) = (tasks[0], tasks[1]);
        next.preTask = done.ID;
        UIPlayerData.BattlePassData.Init(new()
        {
            Season = new() { TemplateId = SeasonInfoStaticData.Current.ID },
            WeekTaskMap = { [done.ID] = new() { TemplateId = done.ID, Progress = $"{done.taskTarget}", RewardsFlag = true } },
        });
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Find("challengeToggle")!.Get<ButtonToggle>()!.isOn = true;
        Find("weeklyToggle")!.Get<ButtonToggle>()!.isOn = true;
        next.preTask = -1;
        Assert.Equal($"{done.giftNum1}/{tasks.Sum(row => row.giftNum1)}", SceneTree.FindAll<UIBattlePassChallengeItem>().First(tab => tab.Owner.IsActive).numText.Text);
    }

    [Fact]
    public void A_locked_series_tells_its_level_and_a_locked_day_has_none()
    {
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Find("challengeToggle")!.Get<ButtonToggle>()!.isOn = true;
        Find("vipToggle")!.Get<ButtonToggle>()!.isOn = true;
        var levels = VIPChallengeStaticData.GetFatherVIPChallenges().Select(head => UIUtilities.Say("Season_Level", BattlePassExpStaticData.LevelOfSeries(head.ID)));
        Assert.Equal(levels, SceneTree.FindAll<UIBattlePassChallengeItem>().Where(tab => tab.levelText.Owner.IsActive).Select(tab => tab.levelText.Text));
        Find("dailyToggle")!.Get<ButtonToggle>()!.isOn = true;
        Assert.DoesNotContain(SceneTree.FindAll<UIBattlePassChallengeItem>(), tab => tab.levelText.Owner.Active);
    }

    /// <summary>Before that its challenges had a button, too, which led to where nothing counted for them.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_series_can_be_done_once_it_has_opened(bool isOpen)
    {
        var series = VIPChallengeStaticData.GetFatherVIPChallenges()[0];
        UIPlayerData.BattlePassData.Init(new() { Season = new() { TemplateId = SeasonInfoStaticData.Current.ID } });
        if (isOpen) UIPlayerData.BattlePassData.ChangeDataVipTask(new Dictionary<int, RoleTaskView> { [series.ID] = new() { TemplateId = series.ID, Progress = "0" } });
        var rows = UIBattlePassChallengeDetail.Show(series)!.Owner.GetAllInChildren<UIBattlePassItemChallenge>().Where(row => row.Owner.IsActive).ToList();
        Assert.NotEmpty(rows);
        Assert.All(rows, row => Assert.Equal((isOpen, !isOpen), (row.goToFinish.Active, row.lockImage.Active)));
    }

    /// <summary>Thursday lies below the tab, and only today's challenges can be done.</summary>
    [Fact]
    public void Arrows_lead_from_the_tabs_to_todays_challenges()
    {
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Play.Until(() => IsOpen(UINames.UIMessageBoxReward), what: "the pass's first gift");
        UIViewManager.Instance.DestroyUI(UINames.UIMessageBoxReward);
        Find("challengeToggle")!.Get<ButtonToggle>()!.isOn = true;
        Play.For(0.5);
        Hand.Tap(Key.Down);
        UIFocus.Select(Find("challengeToggle"));
        Hand.Tap(Key.Down);
        Assert.True(UIFocus.Current!.Get<UIBattlePassChallengeItem>() is { lightBg.Active: true });
    }

    /// <summary>Somebody paid for the gifts of levels that were no more, and read of the new season weeks later.</summary>
    [Fact]
    public void Whoever_is_here_when_a_season_ends_buys_nothing_of_it_and_hears_of_the_next()
    {
        const int Stars = 10026;
        SkipToEndOfSeason();
        var offer = UIBattlePassBuyClassLevel.Show(true, ShopStaticData.GetShop(Stars)!, null)!;
        Play.Until(() => !offer.Exists(), SecondsToMidnight, "the end of the offer");
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        Play.Until(() => IsOpen(UINames.UIMessageBoxRankInherit), 5, "the new season");
    }

    /// <summary>It had a tick already, but came only when the pass was opened anew.</summary>
    [Fact]
    public void Whoever_looks_at_the_pass_when_a_season_begins_gets_its_first_gift()
    {
        SkipToEndOfSeason();
        int ending = UIPlayerData.BattlePassData.season!.ID;
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Play.Until(() => UIPlayerData.BattlePassData.season!.ID != ending, SecondsToMidnight, "the new season");
        Play.Until(() => UIPlayerData.BattlePassData.season!.freeRewardsLevel == 1, 5, "its first gift");
    }

    /// <summary>In a season's first seconds: each answer led to the next request, until the game had heard of that season.</summary>
    [Fact]
    public void Gifts_of_levels_that_the_lobby_knows_no_more_are_asked_for_once()
    {
        int answers = 0;
        Action<GetClassLevelRewardsResponse> count = _ => answers++;
        UIPlayerData.BattlePassData.season!.ChangeData(new Dictionary<int, string> { [(int)RoleSeasonProperty.SeasonPropertyClassLevel] = "7" });
        Lobby.Listen(count);
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Play.For(2);
        Lobby.Ignore(count);
        Assert.Equal(1, answers);
    }

    /// <summary>The calendar, which comes first, has no page: it opens as a box.</summary>
    [Fact]
    public void The_board_opens_where_a_gift_waits_else_at_the_first_page()
    {
        UIPlayerData.NewbieTaskData.ChangeData(NewbieTaskStaticData.GetNewbieTaskList()
            .Select(task => KeyValuePair.Create(task.ID, new RoleTaskView { Progress = $"{task.taskTarget}", RewardsFlag = true })));
        UIPlayerData.ActivitiesData.ChangeData(ActivityStaticData.ActivityList.Select(row => KeyValuePair.Create(row.ID, new RoleActivity { RewardsFlag = true })));
        Assert.Equal(UITexts.Say("Activity_Curtain"), Page());
        UIPlayerData.ActivitiesData.ChangeData([KeyValuePair.Create(Share, new RoleActivity { Progress = "1" })]);
        Assert.Equal(UITexts.Say("Activity_Share"), Page());
    }

    static string? Page()
    {
        UIViewManager.Instance.OpenUI(UINames.UINotice);
        Loop.Run(0.2);
        var title = SceneTree.FindAny<UIActivityTasks>()?.titleText.Text;
        UIViewManager.Instance.DestroyUI(UINames.UINotice);
        return title;
    }

    static void SkipToEndOfSeason()
    {
        Clock.Skip((TableDays.Date(SeasonInfoStaticData.Current.finishTime) - Clock.Now).TotalSeconds - SecondsToMidnight);
        Loop.Run(SecondsToMidnight / 2); // the line was lost meanwhile
    }

    /// <summary>Their gift waits.</summary>
    Guest BringSomebodyBeforeMidnight()
    {
        Clock.Skip((Clock.Now.Date.AddDays(1) - Clock.Now).TotalSeconds - SecondsToMidnight);
        Loop.Run(SecondsToMidnight / 2); // the line was lost meanwhile
        var friend = new Guest(Server.Port);
        friend.LogIn(inviter: Me);
        Play.Until(() => UIPlayerData.ShareAndInviteData.HasReward, 5, "the gift");
        return friend;
    }

    /// <summary>The newcomers' first steps on the notice board, one of them taken.</summary>
    UIActivityItem OpenStepsWithGift()
    {
        using var guest = LogIn();
        FriendManager.RequestFollowFriend(guest.Account.account);
        Play.Until(() => UIPlayerData.NewbieTaskData.AvailableToGetNewbieTaskReward, what: "the first step");
        UIViewManager.Instance.OpenUI(UINames.UINotice);
        var steps = SceneTree.FindAll<UIActivityItem>().Single(entry => entry.ID == 0);
        steps.toggle.isOn = true;
        return steps;
    }
}
