/*
 * Plays short matches and checks what a fall brings about: points, crowns, announcements, the
 * camera's choice and the final report. A test builds a Brawl with one camp number per player,
 * runs it to Combat, lets players fall by index and moves simulated time on with Loop. In Kill the
 * first index is the one who falls, the second the one who did it, and further ones are helpers.
 * Results are read from players, from bodies in the scene or from handlers on the event hubs,
 * which must be attached before the moment they listen for.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

public sealed class KillTests : FreshGame
{
    /// <summary>
    /// Holds the ids in the order they were raised. xUnit makes a new instance for each test case,
    /// so the list starts empty and whole sequences can be compared.
    /// </summary>
    readonly List<int> announced = [];

    public KillTests() => GameEvents.onSpecialKillEvent += Note;

    public override void Dispose()
    {
        // The event hub is static and outlives this object, so the handler has to be taken off, or
        // the next test would still write into this list.
        GameEvents.onSpecialKillEvent -= Note;
        base.Dispose();
    }

    void Note(GameEvents.SpecialKillEventInfo info) => announced.Add(info.specialEventID);

    [Fact]
    public void The_killer_earns_the_kill_and_the_helpers_share_one()
    {
        // Four camps of one, so the helpers belong to other camps than the killer and still get
        // their part: 33 points and an assist each, but no kill. The fallen player goes down to
        // -100.
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4).Until(GameState.Combat);
        brawl.Kill(3, 0, 1, 2);
        Assert.Equal([100, 33, 33, -100], Enumerable.Range(0, 4).Select(i => brawl[i].GetScore()));
        Assert.Equal([1, 0, 0, 0], Enumerable.Range(0, 4).Select(i => brawl[i].GetKillScore()));
        Assert.Equal([0, 1, 1, 0], Enumerable.Range(0, 4).Select(i => brawl[i].GetCoopKillScore()));
    }

    /// <summary>In the middle of the list, so that neither the first nor the last wears it by chance.</summary>
    [Fact]
    public void The_crown_sits_on_whoever_has_sent_off_most()
    {
        SceneTree.Create("effects").Add<EffectManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4, 5, 6, 7).Until(GameState.Combat);
        brawl.Kill(3, 0);
        Assert.Equal([0], Crowned());
        brawl.Kill(4, 1);
        brawl.Kill(5, 1);
        Loop.Tick();
        Assert.Equal([1], Crowned());
        // Player 1 falls without anybody to thank for it and is brought back through the server's
        // respawn hook. Nobody's kills change by this, so the crown with two kills has to be on
        // player 1 after the return as well.
        brawl.Puppet(1).OnCharacterDead();
        NetworkEventManager.onServerRespawnPlayer!.Invoke(Brawl.Group, Brawl.Name(1));
        Loop.Run(1.1);
        Assert.Equal([1], Crowned());
        // Moves the crown away from the living body but leaves it in the scene. Player 2 then gets
        // a first kill, which is fewer than two, so player 1 must be found with a crown under the
        // present body although the other one still exists.
        brawl.Puppet(1).Owner.Root.FindDeep("kral")!.SetParent(SceneTree.Create("the body before")); // which other devices keep for a while
        brawl.Kill(6, 2);
        Assert.Equal([1], Crowned());

        // Looks at the three players who send somebody off. A result with one index therefore also
        // says that the other two wear nothing.
        IEnumerable<int> Crowned() => Enumerable.Range(0, 3).Where(i => brawl.Puppet(i).Owner.Root.FindDeep("kral").Exists());
    }

    /// <summary>Three falls take away more points than two hits bring.</summary>
    [Fact]
    public void In_a_match_for_points_the_first_on_the_board_is_crowned_however_often_they_fell()
    {
        var brawl = new Brawl(GameType.Point, 1, 2, 3).Until(GameState.Combat);
        var names = Enumerable.Range(0, 3).Select(_ => new NameTag()).ToArray();
        // The tags are hung on after the match has reached Combat, so what they record comes from
        // later updates of the ranking and not from the start.
        for (int i = 0; i < names.Length; i++) brawl.Puppet(i).theUIPlayerHUD = names[i];
        Assert.Equal([], Crowned(0, kills: 0, falls: 1));
        Assert.Equal([1], Crowned(1, kills: 1, falls: 0));
        Assert.Equal([0], Crowned(0, kills: 2, falls: 3));

        // Sets kills and score outright instead of adding to them, then gives the match 1.1
        // seconds to pass the ranks on. With 100 points for a kill and -100 for a fall, as in the
        // first test, the last call leaves player 0 at 200 - 300 = -100 against 100 for player 1,
        // and yet player 0 must be first, by two kills to one.
        IEnumerable<int> Crowned(int player, int kills, int falls)
        {
            brawl[player].SetKillScore(kills);
            brawl[player].SetScore(kills * GameSettings.KILL_PLAYER_SCORE + falls * GameSettings.DEATH_SCORE);
            Loop.Run(1.1);
            return Enumerable.Range(0, names.Length).Where(i => names[i].Rank == 0);
        }
    }

    /// <summary>
    /// Remembers the last rank it was given and ignores the rest of the interface, so the test can
    /// read who is shown as first.
    /// </summary>
    sealed class NameTag : IPlayerHud
    {
        /// <summary>
        /// Null until a rank arrives, so a tag that was never told anything doesn't count as rank
        /// 0, which is the first place.
        /// </summary>
        public int? Rank { get; private set; }

        public void ResetCrown(int RankNum) => Rank = RankNum;

        public void ShowPlayerHud(bool isShow) { }

        public void SetSlider(float num) { }

        public void PopUpDamage(float damage, bool isACriticalHit) { }
    }

    /// <summary>Both have sent off two, but one has hurt more.</summary>
    [Fact]
    public void The_picture_of_the_winners_and_the_result_have_the_same_star()
    {
        // Three separate ways lead to the star of the match: the actor the camera watches, the one
        // the focus event names, and the record marked Mvp in the report. They are gathered apart
        // so that a disagreement shows.
        string? watched = null, told = null, starOfResult = null;
        FightEvents.OnWatch += Watch;
        GameEvents.onSendCameraFocusOntargetPlayer += Tell;
        GameEvents.onLocalBattleCompleteRequest += Keep;
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2, 2, 2).Until(GameState.Combat);
        brawl.Kill(2, 0);
        brawl.Kill(3, 0);
        brawl.Kill(4, 1);
        // Players 0 and 1 end with two kills each, so these 50 points of damage are what puts
        // player 1 ahead. They are dealt before the last rival falls, while the match can still
        // count them.
        ActorEvents.OnActorDealtDamage!.Invoke(Brawl.Name(1), 50);
        brawl.Kill(5, 1);
        brawl.Until(GameState.PreResult);
        Loop.Run(0.5);
        Assert.Equal([1], Enumerable.Range(0, 2).Where(i => brawl.Puppet(i).Owner.Root.FindDeep("kral").Exists()));
        brawl.Until(GameState.Result);
        FightEvents.OnWatch -= Watch;
        GameEvents.onSendCameraFocusOntargetPlayer -= Tell;
        GameEvents.onLocalBattleCompleteRequest -= Keep;
        Assert.Equal((Brawl.Name(1), Brawl.Name(1), Brawl.Name(1)), (watched, told, starOfResult));

        void Watch(HumanActor? actor) => watched = actor?.GetUID();
        void Tell(uint group, string uid, uint side) => told = uid;
        // Single throws unless exactly one record of the winning camp is marked, so this also
        // checks that the winners have one star and not two.
        void Keep(uint group, GameReport report) => starOfResult = report.RecordsMap.Values.Single(record => record.Mvp && record.Camp == report.WinCamp).Account;
    }

    /// <summary>The results gave no silver crown in a duel, and the profile did.</summary>
    [Theory]
    [InlineData(false, 1u, 2u)]
    [InlineData(true, 1u, 1u, 2u, 2u)]
    public void Nobody_is_the_best_of_the_losers_alone(bool hasBest, params uint[] sides)
    {
        GameReport? end = null;
        void Keep(uint group, GameReport report) => end = report;
        GameEvents.onLocalBattleCompleteRequest += Keep;
        var brawl = new Brawl(GameType.TeamLife, sides).Until(GameState.Combat);
        ActorEvents.OnActorDealtDamage!.Invoke(Brawl.Name(sides.Length - 1), 50); // who loses all the same
        // Sends off whoever of camp 2 is standing, waits until they could be back and begins
        // again, until the report arrives. The number of lives needn't be known: a duel takes
        // three falls, while other line-ups may take fewer.
        while (end is null)
        {
            for (int i = 0; i < sides.Length; i++)
                if (sides[i] == 2 && !brawl[i].GetIsDead()) brawl.Kill(i, 0);
            Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN + 1);
        }
        GameEvents.onLocalBattleCompleteRequest -= Keep;
        Assert.Equal((Camp)1, end.WinCamp);
        // In the duel the only loser has dealt damage and must still go unmarked. With two on the
        // losing side one of them is marked.
        Assert.Equal(hasBest, end.RecordsMap.Values.Any(record => record.Mvp && record.Camp != end.WinCamp));
    }

    /// <summary>It stayed with the rival for the rest of the match.</summary>
    [Fact]
    public void Whoever_is_out_sees_who_did_it_and_then_their_own_side()
    {
        List<string> watched = [];
        void Watch(HumanActor? actor) => watched.Add(actor?.GetUID() ?? "");
        FightEvents.OnWatch += Watch;
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2).Until(GameState.Combat);
        brawl.Kill(0, 2);
        Loop.Run(4);
        FightEvents.OnWatch -= Watch;
        // Only the last two views matter, as the camera may have shown others before the fall.
        // Within four seconds it has to go from C, who did it, to B, the friend who is left.
        Assert.Equal([Brawl.Name(2), Brawl.Name(1)], watched.TakeLast(2));
    }

    /// <summary>It stayed with a rival, as at first nobody else was there.</summary>
    [Fact]
    public void Whoever_slips_while_their_friend_is_down_sees_the_friend_come_back()
    {
        string watched = "";
        void Watch(HumanActor? actor) => watched = actor?.GetUID() ?? "";
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2).WithAllLives().Until(GameState.Combat);
        brawl.Kill(0, 2);
        // Long enough for A to come back from the first fall. The next fall then takes A's last
        // life, while B, who falls for the first time just before, still has one left.
        Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN + 1);
        FightEvents.OnWatch += Watch;
        brawl.Kill(1, 2);
        brawl.Kill(0);
        Loop.Run(1);
        // One second after both have fallen no friend is standing, so the view is on rival C. The
        // wait that follows brings the time since B's fall past the respawn, and the view has to
        // move to B without a press.
        Assert.Equal(Brawl.Name(2), watched);
        Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN);
        FightEvents.OnWatch -= Watch;
        Assert.Equal(Brawl.Name(1), watched);
    }

    /// <summary>It took several presses to find their own friend.</summary>
    [Theory]
    [InlineData(3, 1)]
    [InlineData(1, 2)] // a friend threw them, and the first press did nothing
    public void From_who_threw_the_player_the_next_view_is_a_friends(int killer, int next)
    {
        string watched = "";
        void Watch(HumanActor? actor) => watched = actor?.GetUID() ?? "";
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2).Until(GameState.Combat);
        FightEvents.OnWatch += Watch;
        brawl.Kill(0, killer);
        // After one second the view is still on whoever threw the player. In the first row the
        // press goes from rival D to friend B; in the second B is already in view, so the press
        // has to pass on to C.
        Loop.Run(1);
        Assert.Equal(Brawl.Name(killer), watched);
        FightEvents.OnChangeCameraTarget!.Invoke();
        FightEvents.OnWatch -= Watch;
        Assert.Equal(Brawl.Name(next), watched);
    }

    /// <summary>The picture stayed with a robot, while a friend was back on the stage.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)] // chosen meanwhile
    public void Whoever_is_out_goes_on_with_the_friend_who_has_fallen_and_is_back(bool turnsPage, int expected)
    {
        string watched = "";
        void Watch(HumanActor? actor) => watched = actor?.GetUID() ?? "";
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2).Until(GameState.Combat);
        brawl.Kill(0, 3);
        Loop.Run(4);
        // The order decides who may return: A has fallen with a single life and is out for good,
        // while B falls only after the lives were raised and comes back.
        brawl.WithAllLives();
        FightEvents.OnWatch += Watch;
        brawl.Kill(1, 3);
        Loop.Run(4);
        Assert.Equal(Brawl.Name(2), watched);
        // The view is on C by now. Without a press it returns to B once B is back; with a press it
        // goes on to D, and that choice must outlast B's return.
        if (turnsPage) FightEvents.OnChangeCameraTarget!.Invoke();
        Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN);
        FightEvents.OnWatch -= Watch;
        Assert.Equal(Brawl.Name(expected), watched);
    }

    /// <summary>Three seconds later the picture jumped to another one, though nothing had happened.</summary>
    [Fact]
    public void Whoever_is_out_stays_with_the_friend_who_has_thrown_the_rival_they_watched()
    {
        string watched = "";
        void Watch(HumanActor? actor) => watched = actor?.GetUID() ?? "";
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2).Until(GameState.Combat);
        brawl.Kill(0, 3);
        Loop.Run(4);
        FightEvents.OnWatch += Watch;
        while (watched != Brawl.Name(3)) FightEvents.OnChangeCameraTarget!.Invoke();
        // C throws the rival in view, and E keeps the match going. The four seconds after it leave
        // room for a late jump, which would put somebody other than C into the variable.
        brawl.Kill(3, 2);
        Loop.Run(4);
        FightEvents.OnWatch -= Watch;
        Assert.Equal(Brawl.Name(2), watched);
    }

    [Fact]
    public void Who_sends_somebody_off_grows()
    {
        var brawl = new Brawl(GameType.Life, 0, 0, 0, 0).Until(GameState.Combat);
        var killer = brawl.Puppet(1);
        killer.Owner.Root.Active = true;
        killer.RunAI(false);
        brawl.Kill(2, 1);
        Loop.Run(0.5);
        // One kill answers to the first entry of the table. The size is read from the hips of the
        // body, after half a second for the growth to take place.
        Assert.Equal(UISinglePlayerData.EnlargeArray[0], killer._interactionSystem.hips.Owner.LocalScale.X, 0.01f);
    }

    [Fact]
    public void After_every_other_fall_it_is_the_fallen_robot_that_shows_how_it_feels()
    {
        int[] sorry = [10020, 10018];
        List<string> seen = [];
        // Lets through only the two stickers listed above, so other expressions the robots show
        // don't disturb the result.
        void See(uint group, string player, int sticker) => seen.AddRange(sorry.Contains(sticker) ? [player] : []);
        EffectEvents.onPlayEmoticonExpression += See;
        var brawl = new Brawl(GameType.Point, 1, 2, 3, 4).Until(GameState.Combat);
        foreach (int fallen in (int[])[1, 2])
        {
            // Whoever fell comes back in a new body, so the robots are set going again before each
            // fall. B falls first and shows nothing of the kind; C falls second and does.
            for (int i = 0; i < 4; i++) brawl.Puppet(i).RunAI(true);
            brawl.Kill(fallen, 3);
            Loop.Run(10.1);
        }
        EffectEvents.onPlayEmoticonExpression -= See;
        Assert.Equal(["C"], seen);
    }

    [Fact]
    public void A_team_mate_earns_nothing()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2).Until(GameState.Combat);
        brawl.Kill(1, 0);
        Assert.Equal(0, brawl[0].GetKillScore());
        // The fall itself is still announced with -1, but the 7 that follows the first kill among
        // rivals is missing.
        Assert.Equal([-1], announced);
    }

    /// <summary>
    /// Times are seconds since the first kill, and each kill puts a -1 first. A gap of 4 seconds
    /// continues a quick run, as the 5 and the 6 show; a gap of 5.1 seconds ends it. In both rows
    /// of four the last kill also brings a 0, whether the kills were quick or not.
    /// </summary>
    [Theory]
    [InlineData(new[] { 0f, 4, 8, 12 }, new[] { -1, 7, -1, 5, -1, 6, -1, 0, 6 })]
    [InlineData(new[] { 0f, 5.1f }, new[] { -1, 7, -1 })]
    [InlineData(new[] { 0f, 6, 7, 13 }, new[] { -1, 7, -1, -1, -1, 0 })]
    public void Kills_in_a_row_are_announced(float[] times, int[] events)
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4, 5, 6).Until(GameState.Combat);
        for (int i = 0; i < times.Length; i++)
        {
            Loop.Run(i == 0 ? 0 : times[i] - times[i - 1]);
            brawl.Kill(i + 1, 0);
        }
        Assert.Equal(events, announced);
    }

    [Fact]
    public void Two_at_one_go_stay_so_when_the_match_stood_still_in_between()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4).Until(GameState.Combat);
        brawl.Kill(1, 0);
        // Time runs past the limit for a quick pair while the match is held. The limit must be
        // measured in the time of the match, so the second kill still counts as quick.
        using (Loop.HoldWhile(() => true)) Loop.Run(GameSettings.FASTCONTINOUSKILL_DELTATIME_THRESHOLD + 1);
        brawl.Kill(2, 0);
        Assert.Contains((int)SpecialKillEvent.FastContinousKill2, announced);
    }

    [Fact]
    public void Quick_kills_and_long_deeds_stand_in_the_report()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4, 5).Until(GameState.Combat);
        UIFightData.Role = MatchRole.Server; // the host reports for those who are elsewhere
        ActorEvents.OnActorDance?.Invoke(brawl[0].GetUID(), 3);
        ActorEvents.OnActorGetHeadbutHit?.Invoke(brawl[0].GetUID());
        UIFightData.Role = MatchRole.Hosted;
        // No time passes between the three kills: the second makes a double and the third a
        // triple, hence one of each in the record.
        for (int i = 1; i <= 3; i++) brawl.Kill(i, 0);
        var record = SceneTree.FindAny<GameManagerDemo>()!.GetCombatStatistics(brawl[0].GetUID())!.Record;
        Assert.Equal((1, 1, 3, 1), (record.DoubleKillNum, record.TripleKillNum, record.DanceTime, record.HeadbutHitTimes));
    }

    /// <summary>Two at one go counted only as the first two of a life, and four were twice three.</summary>
    [Theory]
    [InlineData(new[] { 0f, 6, 7, 13 }, 1, 0)]
    [InlineData(new[] { 0f, 1, 2, 3 }, 2, 1)]
    [InlineData(new[] { 0f, 6, 12 }, 0, 0)]
    public void Every_two_and_three_at_one_go_count(float[] times, int doubles, int triples)
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4, 5, 6).Until(GameState.Combat);
        for (int i = 0; i < times.Length; i++)
        {
            Loop.Run(i == 0 ? 0 : times[i] - times[i - 1]);
            brawl.Kill(i + 1, 0);
        }
        var record = brawl.Rules.GetCombatStatistics(brawl[0].GetUID())!.Record;
        Assert.Equal((doubles, triples), (record.DoubleKillNum, record.TripleKillNum));
    }

    /// <summary>Its pockets swallow people as well, and own goals are none.</summary>
    [Fact]
    public void Falls_in_paw_ball_stand_in_the_report()
    {
        var brawl = new Brawl("Map502", GameType.TeamFootBallMatch, 1, 2).Until(GameState.Combat);
        brawl.Kill(1, 0);
        // The goal is put in by A but counts for B's side, so it is an own goal. It must not raise
        // A's Falls, while B's fall just before gives 1.
        GameEvents.onPlayerFootballMatchScoreAGoal!.Invoke(Brawl.Group, brawl[0].GetUID(), brawl[1].GetTeamID());
        Assert.Equal([0, 1], Enumerable.Range(0, 2).Select(i => brawl.Rules.GetCombatStatistics(brawl[i].GetUID())!.Record.Falls));
    }

    /// <summary>Tasks ask for rivals.</summary>
    [Theory]
    [InlineData(1u, 0)]
    [InlineData(2u, 1)]
    public void Whoever_sends_off_a_friend_by_head_or_skill_gets_no_credit_for_it(uint team, int credit)
    {
        const int greatSkill = 905;
        var brawl = new Brawl(GameType.TeamLife, 1, team, team, 2).Until(GameState.Combat);
        // The kind of blow is what matters here, so the hitter is set by hand and the fall comes
        // straight from the body. The skill travels as text and must end up as the number that is
        // the key in the record.
        brawl[1].SetHitter(brawl[0].GetUID(), "", GameSettings.KILL_TYPE_HEAD, "HIT");
        brawl[2].SetHitter(brawl[0].GetUID(), "", GameSettings.KILL_TYPE_SKILL, $"{greatSkill}");
        for (int victim = 1; victim <= 2; victim++) brawl.Puppet(victim).OnCharacterDead();
        var record = brawl.Rules.GetCombatStatistics(brawl[0].GetUID())!.Record;
        Assert.Equal((credit, credit), (record.HeadKillTimes, record.SkillKilledTimesMap.GetValueOrDefault(greatSkill)));
    }

    [Fact]
    public void The_end_of_a_streak_is_news()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4, 5, 6, 7).Until(GameState.Combat);
        for (int i = 1; i <= 4; i++) brawl.Kill(i, 0);
        // Clearing drops the noise of the four kills. Player 5 has sent off nobody yet, so the
        // fall of player 0 can only bring the -1 and the end of the streak.
        announced.Clear();
        brawl.Kill(0, 5);
        Assert.Equal([-1, (int)SpecialKillEvent.StopContinousKill], announced);
    }

    [Fact]
    public void The_report_names_the_winning_camp_and_everybody_in_it()
    {
        GameReport? report = null;
        void Keep(uint group, GameReport sent) => report = sent;
        GameEvents.onLocalBattleCompleteRequest += Keep;
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3).Until(GameState.Combat);
        brawl.Kill(0, 2);
        brawl.Kill(1, 2);
        brawl.Until(GameState.Result);
        GameEvents.onLocalBattleCompleteRequest -= Keep;

        Assert.NotNull(report);
        Assert.Equal(Camp.Yellow, report.WinCamp);
        Assert.Equal(["A", "B", "C"], report.RecordsMap.Keys.Order());
        Assert.Equal((2, 0, true), (report.RecordsMap["C"].Kill, report.RecordsMap["C"].Dead, report.RecordsMap["C"].Mvp));
        // Both victims have the same puppet id, and it must stand there twice: the list has one
        // entry per kill, not one per kind of puppet.
        Assert.Equal([10001, 10001], report.RecordsMap["C"].KilledPuppetIdList);
    }

    [Fact]
    public void A_final_score_weighs_kills_damage_and_deaths()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        // The statistics are filled by hand, so nothing the match itself counts gets in. They hold
        // 3 of the team's 5 kills, 100 of its 400 damage, one assist and two deaths, and 12.75 has
        // to come out to three decimals.
        var statistics = new CombatStatistics(brawl[0]) { DamageDealt = 100 };
        for (int i = 0; i < 3; i++) statistics.RecordAKill(brawl[1], 0);
        statistics.RecordAnAssist();
        statistics.RecordADeath();
        statistics.RecordADeath();
        Assert.Equal(12.75f, statistics.CalculateFinalScore(teamKills: 5, teamDamage: 400, isFootball: false), 3);
    }
}
