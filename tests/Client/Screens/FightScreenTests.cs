/*
 * Puts the fight's screens through what a match would send them and reads the answer off their
 * texts and Active flags. A test opens views through UIViewManager, raises static delegates of
 * UIEvents, NetworkEventManager or GameEvents, lets Loop run some seconds and then asserts. Some
 * tests make up scores and falls by hand; others let a Brawl play by the rules, so that the news
 * comes out of the match itself. Views, rules and players meet in static state such as UIFightData
 * and HumanData, so game type, players and one's own identity have to be set before the event that
 * reads them.
 */
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tests.Rules;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The screen of a fight, without one behind it.</summary>
public sealed class FightScreenTests : ScreenTest
{
    /// <summary>
    /// xUnit makes a new instance for each case and disposes of it afterwards, but
    /// UIViewManager.Instance is static: without this the next test would begin with the views of
    /// the last one still open.
    /// </summary>
    public override void Dispose()
    {
        // Views go first, while whatever the base class holds for them is still there.
        UIViewManager.Instance.ClearUI();
        base.Dispose();
    }

    /// <summary>
    /// The feed holds three rows. No time passes between the four falls, so Ann's row goes because
    /// Dan needs room and not because it is old. The last three then run out together, and 5.1
    /// seconds leave a tenth to spare.
    /// </summary>
    [Fact]
    public void A_fourth_tumble_pushes_the_first_out_and_all_fade_after_five_seconds()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        var feed = UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        foreach (var name in (string[])["Ann", "Bob", "Cat", "Dan"])
        {
            // The player is made known before the fall is told, as the event itself carries just a
            // uid.
            HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, 0, 0), 1);
            // The list of killers is empty, so this is a tumble that nobody caused, and the victim
            // is the one name the row can show.
            UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, -1, [], name, 0));
        }
        Assert.Equal(["Bob", "Cat", "Dan"], Victims());
        Loop.Run(5.1);
        Assert.Empty(Victims());

        // Without a killer the victim's name stands in the field for the killer, which is why
        // killerUIDText is read here. The rows are looked up anew at each call, so the same
        // function serves before and after they fade.
        string[] Victims() => [.. feed.Owner.GetAllInChildren<UIFightNormalKillEventInfo>().Select(row => row.killerUIDText.Text)];
    }

    /// <summary>
    /// Loading for 41 seconds brings up a dialog, and the news that the client is ready has to
    /// close it without anybody pressing a button.
    /// </summary>
    [Fact]
    public void Nobody_is_asked_to_wait_for_a_match_that_has_begun()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightLoading);
        Loop.Run(41);
        // Proves that the dialog did come up; otherwise the last assertion would hold even if
        // there had been nothing to close.
        Assert.True(UIViewManager.Instance.HasDialog);
        NetworkEventManager.OnClientReady?.Invoke();
        Loop.Tick();
        Assert.False(UIViewManager.Instance.HasDialog);
    }

    /// <summary>They saw it from its top, and the fight began at "2".</summary>
    [Fact]
    public void Whoever_comes_back_in_the_count_down_sees_how_long_it_still_takes()
    {
        // The screen is open before the rules exist, as it is for somebody who comes back, so it
        // has to follow the events and can't take the count from its own opening.
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        SceneTree.Create("rules").Add<GameManagerDemo>().InitForPlayer(1, GameManager.GameType.TeamLife);
        Loop.Tick();
        // This begins the count at its top, "3", which is what must be corrected below.
        NetworkEventManager.onClientStartToCountDown?.Invoke(1);
        Loop.Tick();
        Assert.Equal("3", screen._startText.Text);
        // A synced time of 1.5 in the state CountDown has to replace the running count: it reads
        // "2", the whole number above it, and not the "3" of before.
        NetworkEventManager.onClientSyncCombatTime?.Invoke(1, "", (int)GameManager.GameState.CountDown, 1.5f);
        Loop.Tick();
        Assert.Equal("2", screen._startText.Text);
    }

    /// <summary>
    /// No score is sent here. Opening the board has to choose the football panel by RecentGameType
    /// and fill in both zeros by itself, so the type must be set first.
    /// </summary>
    [Fact]
    public void Goals_are_counted_from_nil_as_soon_as_the_count_down_begins()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamFootBallMatch;
        var board = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        Assert.Equal((true, "0", "0"), (board._teamFootballObject.IsActive, board._team1FootballScore.Text, board._team2FootballScore.Text));
    }

    /// <summary>A host without a lobby plays one match after the other, and its players' screens stay open meanwhile.</summary>
    [Fact]
    public void The_score_of_the_last_match_is_gone_as_soon_as_the_next_one_is_prepared()
    {
        // The refresh below names group 1, the same group that the rules and both players are
        // given here.
        SceneTree.Create("rules").Add<GameManagerDemo>().InitForPlayer(1, GameManager.GameType.TeamLife);
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "Ann", 1);
        foreach (var (name, side) in ((string, uint)[])[("Ann", 1), ("Bob", 2)]) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, side, 0), 1);
        var rival = HumanData.GetPlayerData("Bob", 1)!;
        // The first argument is the number of falls, the second the place. In TeamLife the falls
        // of one side are points for the other; Bob's three come out as "3" on _teamBlueScore.
        rival.SetDeathScore(3, 0);
        var board = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        UIEvents.OnUpdateScores?.Invoke([rival.GetMatchScore()]);
        Assert.Equal("3", board._teamBlueScore.Text);
        // Nothing else is sent and no frame runs in between, so the refresh alone has to clear the
        // board at once. The "3" asserted before it shows that there was something to clear.
        NetworkEventManager.onClientGameRefresh?.Invoke(1);
        Assert.Equal("0", board._teamBlueScore.Text);
    }

    /// <summary>The next fall took the words away at once, and the clock seemed to run fast.</summary>
    [Fact]
    public void Whoever_watches_robots_has_time_to_read_why_the_clock_has_jumped()
    {
        var fight = OpenFightOfAnn();
        // The tests that expect news of missing points to come out of a score open this board as
        // well. The one that raises OnTeamNearVictoryInfo itself does without it.
        UIViewManager.Instance.OpenUI(UINames.UIFightScore);
        UIFightData.ScoreGoal = 6;
        UIEvents.OnOvertime!.Invoke(30);
        var rival = new HumanActor(1, "Bob", "Bob", 10001, 2, 0);
        rival.SetDeathScore(4, 0);
        // Four falls of a goal of six leave two, which would normally bring up "Fight_NearlyWon|2"
        // at once. Here that news has to stay behind the words about the clock.
        UIEvents.OnUpdateScores!.Invoke([rival.GetMatchScore()]);
        // Nine seconds is how long the explanation must at least stand, far longer than the other
        // notices here are given before the next one follows.
        Loop.Run(9);
        Assert.True(fight.noticeObject.Active);
        Assert.Equal(UITexts.Say("Fight_RobotsLeft"), fight._notice.Text);
    }

    /// <summary>What had come meanwhile was told at the same moment, and only the last of it was to be read.</summary>
    [Fact]
    public void News_that_wait_are_read_one_after_the_other()
    {
        // Ann is on side 1, so news that side 1 is near the goal reads as "NearlyWon" and news of
        // side 2 as "NearlyLost".
        var fight = OpenFightOfAnn();
        UIEvents.OnOvertime!.Invoke(60);
        var shown = new List<string> { fight._notice.Text };
        // Three pieces of news arrive one second apart while the first notice is still being read.
        // The last two are the same, and that repeat must not be read a second time.
        foreach (int side in (int[])[1, 2, 2])
        {
            Loop.Run(1);
            UIEvents.OnTeamNearVictoryInfo!.Invoke(side, 1);
        }
        // Looks every tenth of a second for eight seconds and notes a text when it differs from
        // the one before. The order of the list is therefore the order in which the notices were
        // read.
        for (int i = 0; i < 80; i++, Loop.Run(0.1))
            if (fight._notice.Text != shown[^1]) shown.Add(fight._notice.Text);
        Assert.Equal([UITexts.Say("Fight_SuddenNote"), UITexts.Say("Fight_NearlyWon|1"), UITexts.Say("Fight_NearlyLost|1")], shown);
        // A repeated "NearlyLost" would not lengthen the list, since its text is the same. It
        // would keep the notice up, though, and that is what this catches.
        Assert.False(fight.noticeObject.Active); // nobody reads it twice
    }

    /// <summary>Two fell at nearly the same time, and it went on saying that two were missing.</summary>
    [Fact]
    public void What_is_said_of_missing_points_keeps_up_with_the_score()
    {
        // Unlike other news, a newer number of missing points may not wait its turn: it has to
        // replace the older one, which has become wrong.
        var fight = OpenFightOfAnn();
        UIViewManager.Instance.OpenUI(UINames.UIFightScore);
        UIFightData.ScoreGoal = 6;
        var rival = new HumanActor(1, "Bob", "Bob", 10001, 2, 0);
        var shown = new List<string>();
        // With a goal of six, four falls leave 6 - 4 = 2 and five leave 6 - 5 = 1. The second
        // comes a tenth of a second after the first, so a notice that queued would still read 2.
        foreach (int falls in (int[])[4, 5])
        {
            rival.SetDeathScore(falls, 0);
            UIEvents.OnUpdateScores?.Invoke([rival.GetMatchScore()]);
            Loop.Run(0.1);
            shown.Add(fight._notice.Text);
        }
        Assert.Equal([UITexts.Say("Fight_NearlyWon|2"), UITexts.Say("Fight_NearlyWon|1")], shown);
    }

    /// <summary>The match tells of it as well, and the same words came up again while they were read.</summary>
    [Fact]
    public void With_one_fall_to_go_everybody_reads_so_once()
    {
        // Collects what is missing at each call, whichever side it is for. The expected [1] thus
        // rules out a call after the first fall as well as a second one with the same number.
        var told = new List<int>();
        UIEvents.OnTeamNearVictoryInfo += Note;
        UIViewManager.Instance.OpenUI(UINames.UIFightScore);
        // The numbers are the sides of the players in order: players 0 to 2 are on side 1, players
        // 3 to 5 on side 2. Both falls below hit side 1.
        var brawl = new Brawl(GameManager.GameType.TeamLife, 1, 1, 1, 2, 2, 2).Until(GameManager.GameState.Combat);
        foreach (int dead in (int[])[0, 1])
        {
            brawl.Kill(dead);
            Loop.Run(1.1);
        }
        // The event is static and would keep the handler beyond this test, so it is taken off
        // before the assertion can throw.
        UIEvents.OnTeamNearVictoryInfo -= Note;
        Assert.Equal([1], told);

        void Note(int side, int missing) => told.Add(missing);
    }

    /// <summary>Their last fall brought the rivals near the goal, and only that was to be read.</summary>
    [Fact]
    public void Whoever_is_out_for_good_reads_so_before_they_read_of_missing_points()
    {
        // Two pieces of news come from one fall here, and their order matters: first what it means
        // for the player, then what it means for the match.
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIViewManager.Instance.OpenUI(UINames.UIFightScore);
        var brawl = new Brawl(GameManager.GameType.TeamLife, 1, 1, 1, 2, 2, 2).WithAllLives().Until(GameManager.GameState.Combat);
        // Player 0 falls first and last, player 1 twice in between. The fourth fall puts player 0
        // out for good and at the same time leaves the rivals two short of the goal.
        foreach (int dead in (int[])[0, 1, 1, 0])
        {
            Loop.Run(8);
            brawl.Kill(dead);
        }
        Loop.Run(0.1);
        Assert.Equal(UITexts.Say("Fight_OutForGood"), fight._notice.Text);
        // The news of the missing points must have waited and not been dropped: two seconds later
        // it has taken the place of the first.
        Loop.Run(2);
        Assert.Equal(UITexts.Say("Fight_NearlyLost|2"), fight._notice.Text);
    }

    /// <summary>
    /// Nobody has a point, so the players keep the order in which they were sent. The short list is
    /// then the first three, Ann, Bob and Cat, and Eve, who is the player herself; Dan and Fay
    /// appear while the long one is shown.
    /// </summary>
    [Fact]
    public void The_list_that_stays_tells_the_leaders_and_oneself_and_held_down_everybody()
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.Point, "Eve");
        var board = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        string[] names = ["Ann", "Bob", "Cat", "Dan", "Eve", "Fay"];
        UIEvents.OnUpdateScores?.Invoke([.. names.Select(name => new HumanActor.MatchScore(name) { userName = name })]);
        Assert.Equal(["Ann", "Bob", "Cat", "Eve"], Shown());
        // Eve's row is the last of the short list, so the bar that marks one's own line must have
        // exactly the corners of the pool's last child.
        Assert.Equal(board._pointScorePool.Children[^1].Get<RectTransform>()!.WorldCorners(), board._pointSelf.WorldCorners()); // a bar behind one's own line
        // Down, one frame, up: a tap. The long list has to outlast it, being still there after one
        // second and gone after two and a half.
        Devices.Post(new KeyEvent(Key.Tab, true));
        Loop.Tick();
        Devices.Post(new KeyEvent(Key.Tab, false));
        Assert.Equal(names, Shown());
        // Tab also moves the focus from button to button. While it opens the list it must not do
        // that as well.
        Assert.Null(UIFocus.Current); // whoever watches had left the button for the next view
        Loop.Run(1);
        Assert.Equal(names, Shown()); // a tap is enough
        Loop.Run(1.5);
        Assert.Equal(4, Shown().Length);

        // With a message box open, Tab belongs to its buttons, so the same tap must leave the list
        // at four rows.
        UIMessageBox.Warn("Team_LeaveText", "Team_Leave", () => { });
        Loop.Run(0.5);
        Hand.Tap(Key.Tab); // on to the next button
        Assert.Equal(4, Shown().Length);

        string[] Shown() => [.. board.Owner.GetAllInChildren<UIFightPointScoreInfo>().Select(row => row._name.Text)];
    }

    /// <summary>
    /// Side goes before score: Bob has the most K.O.s with 5 but stands last, as a rival of Ann.
    /// Among the friends Cat with 2 stands above Ann with 0.
    /// </summary>
    [Fact]
    public void Held_down_the_clock_shows_friends_above_rivals_and_the_best_first()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "Ann", 1);
        var board = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        // The key goes down before any score has come and isn't released, so the update has to
        // fill a list that is already open.
        Devices.Post(new KeyEvent(Key.Tab, true));
        Loop.Tick();
        UIEvents.OnUpdateScores?.Invoke([.. new[] { ("Ann", 1u, 0), ("Bob", 2u, 5), ("Cat", 1u, 2) }.Select(one => new HumanActor.MatchScore(one.Item1) { userName = one.Item1, teamID = one.Item2, killScore = one.Item3 })]);
        Assert.Equal(["Cat", "Ann", "Bob"], board.Owner.GetAllInChildren<UIFightScoreInfo>().Select(row => row._usernameText.Text));
    }

    /// <summary>One's own number used to grow, and nobody knew by what.</summary>
    [Theory]
    [InlineData(GameManager.GameType.Point, 0, "A golden ball! 2 more K.O.s for you.")]
    [InlineData(GameManager.GameType.Point, 2, "")]
    public void KOs_that_no_fall_has_brought_are_told_as_a_treasure(GameManager.GameType type, int falls, string notice)
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (type, "Ann");
        // The first scores that a screen gets are its starting point and no news, whatever number
        // they hold. From then on it compares each update with the one before.
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIEvents.OnUpdateScores?.Invoke([new("Ann") { killScore = 1 }, new("Bob")]); // she was away when she made it
        Assert.False(screen._information.Owner.Active || screen._notice.Owner.Parent!.Active);
        // Ann goes from 1 to 3, a gain of 2. If nobody fell meanwhile, both must come from a
        // treasure; if Bob fell twice, his falls account for them and nothing is told.
        UIEvents.OnUpdateScores?.Invoke([new("Ann") { killScore = 3 }, new("Bob") { deathScore = falls }]);
        Assert.Equal(notice, screen._notice.Owner.Parent!.Active ? screen._notice.Text : "");
    }

    /// <summary>A match was over from one moment to the next, and nobody had fallen.</summary>
    [Fact]
    public void What_others_find_is_told_too()
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.Point, "Ann");
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        // Bob's 3 is the starting point, so it isn't told. The 5 that follows makes 2 more, and
        // the 6 after that makes 1, with the singular wording.
        UIEvents.OnUpdateScores?.Invoke([new("Ann"), new("Bob") { userName = "Bob", killScore = 3 }]);
        Assert.False(screen._notice.Owner.Parent!.Active);
        UIEvents.OnUpdateScores?.Invoke([new("Ann"), new("Bob") { userName = "Bob", killScore = 5 }]);
        Assert.Equal("Bob has touched a golden ball: 2 more K.O.s!", screen._notice.Text);

        Loop.Run(3);
        // Puts some other notice up so that the next find meets a screen in use. Its words don't
        // matter, so they are read off the screen and compared with themselves.
        UIEvents.OnStartKickBall?.Invoke(); // or whatever else they still read
        string read = screen._notice.Text;
        UIEvents.OnUpdateScores?.Invoke([new("Ann"), new("Bob") { userName = "Bob", killScore = 6 }]);
        Assert.Equal(read, screen._notice.Text);
        // The find has waited behind the other notice and must follow within about two seconds.
        Loop.Run(2.1);
        Assert.Equal("Bob has touched a golden ball: 1 more K.O.!", screen._notice.Text);
    }

    /// <summary>The notice about it came up where the winner's picture hides all notices.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, false)]
    public void Below_the_winner_stands_which_golden_ball_has_ended_the_match(float secondsBefore, bool isTold)
    {
        UIFightData.RecentGameType = GameManager.GameType.Point;
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        // Three players on three different sides, so everybody plays for themselves.
        var brawl = new Brawl(GameManager.GameType.Point, 1, 2, 3).Until(GameManager.GameState.Combat);
        Loop.Run(1);
        // Called without a null check on purpose of the test's setup: the Brawl's rules have to be
        // listening by now, and if nobody did, the test would stop here.
        GameEvents.onLevelTreasureGot!.Invoke(Brawl.Group, Brawl.Name(1), 4);
        Loop.Run(secondsBefore);
        // Player 1 ends the match either way, by a second golden ball or by throwing off player 2.
        // In the second case the ball of three seconds ago has decided nothing and must not be
        // named below the winner.
        if (isTold) GameEvents.onLevelTreasureGot!.Invoke(Brawl.Group, Brawl.Name(1), 1);
        else brawl.Kill(2, 1);
        brawl.Until(GameManager.GameState.PreResult, 1);
        Loop.Run(0.1);
        Assert.Equal(isTold, screen.findText.Owner.IsActive);
    }

    /// <summary>
    /// Both cases are won, since BattleResult is the same. The place alone decides whether the
    /// headline says first or upper half.
    /// </summary>
    [Theory]
    [InlineData(1, "FIRST PLACE!")]
    [InlineData(2, "UPPER HALF!")]
    public void Who_wins_Smash_reads_whether_they_are_first(int place, string expected)
    {
        (UIFightData.RecentGameType, UIFightData.BattleResult) = (GameManager.GameType.Point, GameManagerDemo.Won);
        var own = new HumanActor(1, "Ann", "Ann", 10001, 0, 0);
        HumanData.AddPlayerData(own, 1);
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "Ann", 1);
        // The second argument is the place. It has to be set before PreResult is raised, as the
        // headline is made then.
        own.SetDeathScore(0, place);
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.PreResult, GameManager.GameType.Point);
        Assert.Equal(expected, screen.outcomeText.Text);
    }

    /// <summary>
    /// Goes by changes of Ann's own bountyValue: from 0 to 1 she gets the star, from 1 to 0 she
    /// loses it, and the same value twice is no news.
    /// </summary>
    [Fact]
    public void Whoever_gets_the_star_reads_so_once()
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.TeamBounty, "Ann");
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        // The steps run through 0, 1, 1, 0, 1: no star, star, still the star, star lost, star
        // again. "Once" means once for each time she gets it, so the last step is told like the
        // second.
        foreach (var (bounty, told) in ((short, string)[])[(0, ""), (1, "You wear the star now: stay on the stage!"), (1, ""), (0, "Your star moves on to a friend."), (1, "You wear the star now: stay on the stage!")])
        {
            // Emptied before each update, so that a text found afterwards was written by this very
            // step.
            screen._notice.Text = "";
            UIEvents.OnUpdateScores?.Invoke([new("Ann") { bountyValue = bounty }, new("Bob")]);
            Assert.Equal(told, screen._notice.Text);
        }
        Assert.True(screen._notice.Owner.Parent!.Active);
        // Ann has fallen and Bob wears the star, so the words that she wears it are no longer true
        // and have to go at once.
        UIEvents.OnUpdateScores?.Invoke([new("Ann") { deathScore = 1 }, new("Bob") { bountyValue = 1 }]);
        Assert.False(screen._notice.Owner.Parent!.Active);

        // While she watches, a star given to her is remembered but not shown. As soon as the state
        // is Combat again the notice appears, without a further update of the scores.
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CombatSpectator, GameManager.GameType.TeamBounty);
        UIEvents.OnUpdateScores?.Invoke([new("Ann") { bountyValue = 1 }, new("Bob")]);
        Assert.False(screen._notice.Owner.Parent!.Active); // "stay on the stage", read beside it
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.Combat, GameManager.GameType.TeamBounty);
        Assert.True(screen._notice.Owner.Parent!.Active);
    }

    /// <summary>They read that it had moved on to a friend, before anybody had one.</summary>
    [Fact]
    public void Whoever_wore_the_star_to_the_end_begins_the_next_match_without()
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.TeamBounty, "Ann");
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIEvents.OnUpdateScores?.Invoke([new("Ann") { bountyValue = 1 }, new("Bob")]);
        // The count-down begins a new match, so what was known of the star has to be forgotten
        // here. Otherwise the fall from 1 to 0 in the next update would read as a star passed to a
        // friend.
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CountDown, GameManager.GameType.TeamBounty);
        UIEvents.OnUpdateScores?.Invoke([new("Ann"), new("Bob")]);
        Assert.Equal(UITexts.Say("Fight_AimStar"), screen._notice.Text);
    }

    /// <summary>They looked in vain for whom to guard.</summary>
    [Fact]
    public void Friends_read_that_their_star_is_between_two_wearers()
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.TeamBounty, "Ann");
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        screen._notice.Text = "";
        // Bob is Ann's friend, Cid a rival. The first 0 is silent because nobody on her side had
        // worn the star yet; the last one follows a 1 and is told. Cid has his throughout, so
        // nothing is said of him.
        foreach (var (bounty, told) in ((short, string)[])[(0, ""), (1, ""), (0, "Your side's star is on its way to its next wearer.")])
        {
            UIEvents.OnUpdateScores?.Invoke([new("Ann") { teamID = 1 }, new("Bob") { teamID = 1, bountyValue = bounty }, new("Cid") { teamID = 2, bountyValue = 1 }]);
            Assert.Equal(told, screen._notice.Text);
        }
    }

    /// <summary>They went on throwing the one who had worn it before. And it still stood there when that one had fallen.</summary>
    [Fact]
    public void Whoever_hunts_the_rivals_star_reads_who_has_it_next()
    {
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.TeamBounty, "Ann");
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        screen._notice.Text = "";
        // Bob is the first wearer, which is no change and stays silent. When the star goes on to
        // Cid, the hunters read his name.
        foreach (var (wearer, told) in ((string, string)[])[("Bob", ""), ("Cid", "Cid wears the rivals' star now.")])
        {
            GiveStarTo(wearer);
            Assert.Equal(told, screen._notice.Text);
        }
        Assert.True(screen.noticeObject.Active);
        // Nobody wears the star now, so the notice that names Cid is withdrawn without waiting for
        // its time to run out.
        GiveStarTo("");
        Assert.False(screen.noticeObject.Active);
    }

    /// <summary>By the time they had read what came before, that one had been thrown off, and nobody had the star.</summary>
    [Fact]
    public void Nobody_reads_who_had_the_rivals_star_for_a_moment()
    {
        var aim = UITexts.Say("Fight_AimStar");
        (UIFightData.RecentGameType, HumanData.currentPlayerUID) = (GameManager.GameType.TeamBounty, "Ann");
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        // The count-down puts up what the match is about. The changes that follow find this notice
        // in place and have to wait behind it.
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CountDown, GameManager.GameType.TeamBounty);
        // No time passes between the three updates. By the time Cid's name could be read he has
        // lost the star again, so it must be dropped from the queue and the aim must still stand
        // 1.5 seconds later.
        foreach (string wearer in (string[])["Bob", "Cid", ""]) GiveStarTo(wearer);
        Loop.Run(1.5);
        Assert.Equal(aim, screen._notice.Text);
    }

    /// <summary>
    /// Sends the scores of Ann on side 1 and of Bob and Cid on side 2, with a bountyValue of 1 for
    /// the wearer and 0 for the others. A name that none of them bears leaves everybody without a
    /// star.
    /// </summary>
    static void GiveStarTo(string wearer) => UIEvents.OnUpdateScores?.Invoke([.. new[] { "Ann", "Bob", "Cid" }.Select(name =>
        new HumanActor.MatchScore(name) { userName = name, teamID = name == "Ann" ? 1u : 2, bountyValue = (short)(name == wearer ? 1 : 0) })]);

    /// <summary>
    /// The 60 seconds are sudden death: they have a banner and a sentence that depends on the type
    /// of match. The 30 seconds just shorten the clock while a lead still counts, so they have no
    /// banner and a longer explanation.
    /// </summary>
    [Theory]
    [InlineData(GameManager.GameType.TeamLife, 60, true, "Whoever falls now loses.")]
    [InlineData(GameManager.GameType.TeamBounty, 60, true, "The next star wins.")]
    [InlineData(GameManager.GameType.TeamFootBallMatch, 60, true, "The next goal wins.")]
    [InlineData(GameManager.GameType.TeamLife, 30, false, "It ends without you, so time is short: a lead at 0:00 wins, a tie goes on for a minute.")] // for players who are all out, and read that first
    public void Whoever_sees_the_clock_start_anew_reads_what_decides_now(GameManager.GameType type, float seconds, bool isBanner, string note)
    {
        UIFightData.RecentGameType = type;
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        // Being out for good is raised first, so its own notice is read first. That is why the
        // banner is checked after a tenth of a second but the note two seconds later.
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CombatSpectatorAndCannotRevive, type);
        UIEvents.OnOvertime?.Invoke(seconds);
        Loop.Run(0.1);
        Assert.Equal(isBanner, screen.suddenDeathBanner.Active);
        Loop.Run(2);
        Assert.Equal(note, screen._notice.Text);
    }

    /// <summary>The screen promised a way back to whoever had just lost by their fall.</summary>
    [Theory]
    [InlineData(GameManager.GameState.CombatSpectator, GameManager.GameType.TeamLife, true)]
    [InlineData(GameManager.GameState.CombatSuddenDeathSpectator, GameManager.GameType.TeamLife, false)]
    [InlineData(GameManager.GameState.CombatSuddenDeathSpectator, GameManager.GameType.TeamFootBallMatch, true)] // the next goal decides
    public void Who_falls_is_counted_back_in_unless_the_fall_has_decided_overtime(GameManager.GameState state, GameManager.GameType type, bool comesBack)
    {
        // State and type decide together: a fall in overtime ends a TeamLife match, so there is
        // nothing to count back to, while in football the player returns.
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIEvents.OnChangeFightState?.Invoke(state, type);
        Assert.Equal(comesBack, fight.returnObject.Active);
    }

    /// <summary>Seconds ran on over an empty pocket, and no bomb came.</summary>
    [Fact]
    public void Whoever_falls_while_the_second_pocket_awaits_its_bomb_comes_back_to_one_that_awaits_nothing()
    {
        const int Cake = 10500;
        UIViewManager.Instance.OpenUI(UINames.UIFight);
        var brawl = new Brawl(GameManager.GameType.TeamBombMatch, 1, 2).WithAllLives();
        var pocket = GetUp();
        // After this action the second pocket waits for its next bomb. The cake picked up a second
        // later doesn't stop that wait, as the next assertion shows.
        brawl.Puppet(0).CmdHumanActorAction6();
        Loop.Run(1);
        brawl.Puppet(0).PickUpTargetProp(Cake, "found");
        // The seconds must be running before the fall, or their absence afterwards would prove
        // nothing.
        Assert.True(pocket._CDText.Owner.IsActive);
        brawl.Kill(0, 1);
        Loop.Run(0.5);
        Assert.False(GetUp()._CDText.Owner.IsActive);

        // Lets the match go on until it is in Combat, switches the puppet's root on and looks for
        // the second pocket anew. It serves both for the first start and for the return after the
        // fall; First throws if there is no such pocket.
        UIPropButton GetUp()
        {
            brawl.Until(GameManager.GameState.Combat).Puppet(0).Owner.Root.Active = true;
            Loop.Run(0.5);
            return SceneTree.FindAll<UIPropButton>().First(p => p._index == 2);
        }
    }

    /// <summary>
    /// The stick is held sideways for half a second and then let go. Neither the push nor the
    /// release may give the focus to a button, since UIFocus.Current is what the frame is drawn
    /// around.
    /// </summary>
    [Theory]
    [InlineData(GameManager.GameState.Combat)] // it is over for them, and the rules haven't said so yet
    [InlineData(GameManager.GameState.CombatSpectator)]
    public void Who_holds_the_stick_until_they_are_back_leads_no_frame_over_the_screen(GameManager.GameState state)
    {
        Bout.Begin(MatchKind.Online);
        UIViewManager.Instance.OpenUI(UINames.UIFight);
        UIEvents.OnChangeFightState?.Invoke(state, GameManager.GameType.TeamLife);
        Loop.Tick();
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 1));
        Loop.Run(0.5);
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 0));
        Loop.Tick();
        Assert.Null(UIFocus.Current);
    }

    /// <summary>It said of each match that whoever falls now loses.</summary>
    [Theory]
    [InlineData(GameManager.GameType.TeamLife, "Fight_SuddenNote")]
    [InlineData(GameManager.GameType.TeamFootBallMatch, "Fight_NextGoal")]
    [InlineData(GameManager.GameType.TeamBounty, "Fight_NextStar")]
    [InlineData(GameManager.GameType.TeamBombMatch, "Fight_NextLife")]
    public void Overtime_says_what_decides_this_match(GameManager.GameType type, string expected)
    {
        // The type is set after the screen was opened, so the sentence has to be chosen when
        // overtime comes and not when the view is made.
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIFightData.RecentGameType = type;
        UIEvents.OnOvertime?.Invoke(60);
        Assert.Equal(UITexts.Say(expected), screen._notice.Text);
    }

    /// <summary>
    /// The type is TeamLife, whose overtime otherwise says that whoever falls loses. Where there
    /// are no sides, the words are "Fight_LastSeconds" instead.
    /// </summary>
    [Fact]
    public void Where_everybody_stands_alone_overtime_goes_to_whoever_leads()
    {
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        SceneTree.Create("rules").Add<GameManagerDemo>().InitForPlayer(1, GameManager.GameType.TeamLife);
        // Side 0 means no side. This player is what tells the screen that everybody stands alone,
        // so she is added before overtime is raised.
        HumanData.AddPlayerData(new HumanActor(1, "Ann", "Ann", 10001, 0, 0), 1);
        UIEvents.OnOvertime?.Invoke(60);
        Assert.Equal(UITexts.Say("Fight_LastSeconds"), screen._notice.Text);
    }

    /// <summary>
    /// Cheers and banners share the middle of the screen, and the banner comes first. A cheer that
    /// is already up has to go, and one that comes during the banner isn't shown.
    /// </summary>
    [Fact]
    public void A_cheer_leaves_the_middle_to_the_news()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent);
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        foreach (var name in (string[])["Ann", "Bob"]) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, 0, 0), 1);
        UIEvents.OnGrabbedPlayer?.Invoke();
        Assert.True(screen._information.Owner.Active);
        UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, 5, [new("Ann", 1, "HIT")], "Bob", 0));
        Loop.Run(0.1);
        // This cheer falls into the banner's time. Two seconds later the same event must work
        // again, so the banner may hold cheers back but not switch them off.
        UIEvents.OnCauseDamage?.Invoke();
        Assert.False(screen._information.Owner.Active);
        Loop.Run(2);
        UIEvents.OnCauseDamage?.Invoke();
        Assert.True(screen._information.Owner.Active);
    }

    /// <summary>A friend's heart lay on the very word, and neither could be read.</summary>
    [Fact]
    public void A_banner_makes_room_for_a_toast()
    {
        // Banner and toast are on the screen together, and neither may be hidden for the other;
        // the banner has to move aside.
        var feed = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        HumanData.AddPlayerData(new HumanActor(1, "Ann", "Ann", 10001, 0, 0), 1);
        UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, 1003, [new("Ann", 1, "HIT")], "", 0));
        Loop.Run(0.5);
        var toast = UIMessageBoxToast.Show("A heart!")!;
        Loop.Run(0.5);
        // Makes sure that the banner is still up, for one that had already gone would not overlap
        // anything either.
        Assert.True(feed._specialKillEventObject.Active);
        Assert.False(UIBox.Of(feed._specialKillEventObject.Get<RectTransform>()!).IsInColumnOf(UIBox.Of(toast.thisAnim.Get<RectTransform>()!)));
    }

    /// <summary>
    /// Four falls come at once. Cat is left out because the banner before hers has the same killer.
    /// Dan has Ann as killer too, but Eve's deed lies in between, so he is told.
    /// </summary>
    [Fact]
    public void Who_sweeps_the_stage_has_no_banner_for_each_fall()
    {
        var feed = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        foreach (var name in (string[])["Ann", "Bob", "Cat", "Dan", "Eve"]) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, 0, 0), 1);
        foreach (var (killer, victim) in new[] { ("Ann", "Bob"), ("Ann", "Cat"), ("Eve", "Ann"), ("Ann", "Dan") })
            UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, 5, [new(killer, 1, "HIT")], victim, 0));
        List<string> seen = [];
        // Fifteen seconds in steps of a tenth, time for all banners to pass. The name on the right
        // is the victim's, and it is noted when it changes while the banner is up.
        for (int i = 0; i < 150; i++)
        {
            Loop.Run(0.1);
            if (feed._specialKillEventObject.Active && seen.LastOrDefault() != feed._rightName.Text) seen.Add(feed._rightName.Text);
        }
        Assert.Equal(["Bob", "Ann", "Dan"], seen);
    }

    /// <summary>Somebody had just found a great prop, and whoever struck first had struck twice by the time that was told.</summary>
    [Fact]
    public void The_first_strike_is_told_even_if_a_second_follows_at_once()
    {
        var feed = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        foreach (var name in (string[])["Ann", "Bob"]) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, 0, 0), 1);
        // The find takes the banner first, and both strikes wait behind it. The later one must not
        // push out the first strike, which comes once in a match.
        foreach (int news in (int[])[1003, (int)GameManager.SpecialKillEvent.FirstBlood, (int)GameManager.SpecialKillEvent.FastContinousKill2])
            UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, news, [new("Ann", 1, "HIT")], "Bob", 0));
        Play.Until(() => feed._eventImage.Text == UITexts.Say("Kill_7"), seconds: 10, "the first strike");
    }

    /// <summary>The next kick-off came before it.</summary>
    [Fact]
    public void A_goal_is_told_within_three_seconds()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamFootBallMatch;
        var feed = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        HumanData.AddPlayerData(new HumanActor(1, "Ann", "Ann", 10001, 0, 0), 1);
        // The goal is queued behind the find of a prop. It may wait, but 3.2 seconds after both
        // were told at the latest it has to be up.
        foreach (int news in (int[])[1003, 8]) UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, news, [new("Ann", 1, "HIT")], "", 0));
        Play.Until(() => feed._eventImage.Text == UITexts.Say("Kill_8"), seconds: 3.2, "the goal");
    }

    /// <summary>
    /// The goal is told first and the strike second, so the strike would come up when the goal's
    /// banner ends. By then it is old news and must be dropped.
    /// </summary>
    [Fact]
    public void Behind_a_goal_nobody_reads_who_fell_seconds_ago()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamFootBallMatch;
        var feed = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        foreach (var name in (string[])["Ann", "Bob"]) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, 0, 0), 1);
        foreach (int news in (int[])[8, 7]) UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, news, [new("Ann", 1, "HIT")], "Bob", 0));
        // Checks every tenth of a second for ten seconds, as the strike must not flash up even
        // briefly. Afterwards the banner has to be gone too, so nothing is left waiting.
        for (int i = 0; i < 100; i++)
        {
            Loop.Run(0.1);
            Assert.NotEqual(UITexts.Say("Kill_7"), feed._eventImage.Text);
        }
        Assert.False(feed._specialKillEventObject.Active);
    }

    /// <summary>
    /// Falls that come after a reconnect are old ones told again. They are gathered in one toast,
    /// with no banner and no rows in the feed.
    /// </summary>
    [Theory]
    [InlineData(UINames.UIFightKillEvent)] // the line was lost
    [InlineData(UINames.UIFightLoading)]   // the game was closed
    public void Whoever_comes_back_reads_who_fell_meanwhile(string screen)
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        UIViewManager.Instance.OpenUI(screen);
        foreach (var name in (string[])["Ann", "Bob"]) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, 0, 0), 1);
        NetworkEventManager.OnSelfReady?.Invoke();
        NetworkEventManager.OnGameServerReconnet?.Invoke();
        // In the second case just the loading screen was opened, so the events above have to have
        // opened the feed themselves.
        var feed = UIViewManager.Instance.GetUIView(UINames.UIFightKillEvent)!;
        foreach (int what in (int[])[-1, (int)GameManager.SpecialKillEvent.FirstBlood])
            UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, what, [new("Ann", 1, "HIT")], "Bob", 0));
        Loop.Run(0.7);
        Assert.False(((UIFightKillEvent)feed)._specialKillEventObject.Active, "a first strike of long ago looks as if it were now");
        // The (?s) lets the dot match line breaks as well, so Ann and Bob may stand on different
        // lines of the toast.
        Assert.Matches("(?s)Ann.*Bob", ((UIMessageBoxToast)UIViewManager.Instance.GetUIView(UINames.UIMessageBoxToast)!).message!.Text);
        Assert.DoesNotContain(feed.Owner.GetAllInChildren<UIFightNormalKillEventInfo>(), row => row.Owner.Active);
    }

    /// <summary>
    /// A friend's blow gets the remark about the same side. For a rival the pattern ends with $, so
    /// the line has to stop after "stage" and may not carry that remark.
    /// </summary>
    [Theory]
    [InlineData(1u, "on the same side")]
    [InlineData(2u, "Ann sent Bob off the stage$")]
    public void Whoever_comes_back_reads_which_falls_were_a_friends_fault(uint sideOfBob, string told)
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent);
        foreach (var (name, side) in new[] { ("Ann", 1u), ("Bob", sideOfBob) }) HumanData.AddPlayerData(new HumanActor(1, name, name, 10001, side, 0), 1);
        NetworkEventManager.OnGameServerReconnet?.Invoke();
        UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, -1, [new("Ann", 1, "HIT")], "Bob", 0));
        Loop.Run(0.7);
        Assert.Matches(told, ((UIMessageBoxToast)UIViewManager.Instance.GetUIView(UINames.UIMessageBoxToast)!).message!.Text);
    }

    /// <summary>A robot plays on under their name, and people talked to it.</summary>
    [Theory]
    [InlineData(GameStatus.Offline, "Ann was disconnected. A robot plays on.", "Ann is back!")]
    [InlineData(GameStatus.Online, "Ann has left. A robot plays on.", "Ann has left. A robot plays on.")] // to play elsewhere
    public void Friends_who_leave_a_match_and_come_back_are_named(GameStatus status, string atFirst, string atTheEnd)
    {
        Bout.Begin(MatchKind.Online);
        // The shared account "a" ties the player of this match to the entry in the list of
        // friends. A change of status there counts here because both have it.
        UIFightData.Players = [new() { Account = "a", RoleName = "Ann" }];
        UIPlayerData.FriendData.AddFollowed(new() { Account = "a", Name = "Ann", Status = GameStatus.Pvping, SocialStatusList = { SocialStatus.Follow, SocialStatus.Followed } });
        var screen = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIPlayerData.FriendData.UpdateFriendStatus("a", status);
        Loop.Run(4); // long enough to read it in the middle of a fight
        // Other news arrives after four seconds and has to wait, so that the words about the
        // friend can still be read.
        UIEvents.OnPowerPropSpawnInfo?.Invoke(0, 0);
        Assert.Equal((true, atFirst), (screen.noticeObject.Active, screen._notice.Text));
        // From Offline back to Pvping means a return to this match, and that is told. Whoever was
        // Online in between had left, so now they play another match and the old words stay.
        UIPlayerData.FriendData.UpdateFriendStatus("a", GameStatus.Pvping);
        Assert.Equal(atTheEnd, screen._notice.Text);
    }

    /// <summary>Who was down for a moment seemed to be gone, and a moment later their puppet was back.</summary>
    [Theory]
    [InlineData(true, "Fight_FriendAway")]
    [InlineData(false, "Team_MemberLeave")]
    public void A_robot_plays_for_whoever_leaves_with_a_life_left(bool comesBack, string told)
    {
        Bout.Begin(MatchKind.Online);
        // Account and uid are both "Bob" here, so the fall told by the match and the status told
        // by the list of friends can be put together.
        UIFightData.Players = [new() { Account = "Bob", RoleName = "Bob" }];
        UIPlayerData.FriendData.AddFollowed(new() { Account = "Bob", Name = "Bob", Status = GameStatus.Pvping, SocialStatusList = { SocialStatus.Follow, SocialStatus.Followed } });
        var screen = OpenFightOfAnn();
        HumanData.AddPlayerData(new HumanActor(1, "Bob", "Bob", 10001, 1, 0), 1);
        NetworkEventManager.onClientGameStarted?.Invoke(1, 180, 0);
        // The last argument says whether the fallen player will return. If so, a robot has a
        // puppet to play on with; if not, they have simply left, and a robot is not mentioned.
        NetworkEventManager.onClientGamePlayerDead?.Invoke(1, "Bob", [], comesBack);
        UIPlayerData.FriendData.UpdateFriendStatus("Bob", GameStatus.Online);
        Assert.Equal(UIUtilities.Say(told, "Bob"), screen._notice.Text);
    }

    /// <summary>Each fight wrote into the log of pictures that nobody can paint: many skills have a drawn icon.</summary>
    [Fact]
    public void Behind_the_curtain_only_pictures_are_made_that_somebody_paints()
    {
        // Two players with different puppets, so that the preloading has the pictures of more than
        // one to order.
        UIFightData.Players = [new() { Account = "a", PuppetId = 10001 }, new() { Account = "b", PuppetId = 10011 }];
        PreloadManager.PreloadFight();
        List<string> made = [];
        // Takes every order out of the cache and answers it with no picture, since just the paths
        // matter here. It ends when no order is left.
        while (UIPictures.Cache.TryTakeOrder(out var path))
        {
            made.Add(path);
            UIPictures.Cache.Deliver(path, null);
        }
        // Given back before the assertion, so a failure doesn't leave the preloaded things to the
        // next test.
        PreloadManager.GiveBackFight();
        // The path is passed as the message too, so a failure names the picture that nobody can
        // paint.
        Assert.All(made, path => Assert.True(Assets.Makes<Engine.Drawing.Portrait>(path), path));
    }

    /// <summary>She is on the first side.</summary>
    static UIFight OpenFightOfAnn()
    {
        // Rules and one's own side come before the screen is opened. Side 1 is what lets the tests
        // above tell "NearlyWon" from "NearlyLost".
        SceneTree.Create("rules").Add<GameManagerDemo>().InitForPlayer(1, GameManager.GameType.TeamLife);
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "Ann", 1);
        return (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
    }

    static SceneObject Find(string name) => SceneTree.FindObject(name)!;
}
