/*
 * Runs matches in simulated time and checks their course: count-down, fight, falls and returns,
 * overtime, the result and what is left afterwards. Most tests build a Brawl, take it to a state
 * with Until, whose optional number limits the wait in seconds, and cause falls by index. Loop
 * then moves the time on, and the test reads the rules, the players or the shared UIFightData and
 * UISinglePlayerData. Where a limit in time matters, it is closed in from both sides, as with 2.9
 * and then 0.2 seconds. Tests of guests and audience call the network events themselves.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

public class MatchFlowTests : FreshGame
{
    /// <summary>A camp that is left alone has won.</summary>
    [Fact]
    public void What_was_announced_before_the_end_doesn_t_come_after_it()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2).Until(GameState.Combat);
        // The prop is asked for during the fight, and the last rival falls three seconds later.
        // The two seconds after the end give a late prop time to appear before the scene is
        // searched.
        brawl.Rules.GenerateProp(-1);
        Loop.Run(3);
        brawl.Kill(2);
        brawl.Until(GameState.PreResult, 0.1f); // or its own would still fall and read that they come back
        Loop.Run(2);
        Assert.Null(SceneTree.FindAny<InteractablePropController>());
    }

    [Fact]
    public void A_party_match_runs_from_the_count_down_to_the_ranking()
    {
        var states = new List<GameState>();
        // Attached before the match is built, or the change to CountDown would be missing from the
        // list.
        FightEvents.OnChangeFightState += Note;
        void Note(GameState state, GameType type) => states.Add(state);

        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4).Until(GameState.CountDown);
        Assert.False(brawl.Puppet(1).AllowInput);
        // The count-down lasts about three seconds: after 2.9 it still runs, and 0.2 later the
        // fight has begun and input is open.
        Loop.Run(2.9);
        Assert.Equal(GameState.CountDown, brawl.Rules.RecentGameState);
        brawl.Until(GameState.Combat, 0.2f);
        Assert.True(brawl.Puppet(1).AllowInput);

        brawl.Kill(0, 3);
        // A tick between the falls gives each its own moment, so that the places are clear: A
        // falls first and comes fourth, then B and C, and D is left as first.
        Loop.Tick();
        brawl.Kill(1, 2);
        Loop.Tick();
        brawl.Kill(2, 3);
        brawl.Until(GameState.Result, 3.1f);

        // The first fall of A, who has no further life, changes the state once. The later falls
        // must not report it again.
        Assert.Equal([GameState.CountDown, GameState.Combat, GameState.CombatSpectatorAndCannotRevive, GameState.PreResult, GameState.Result], states);
        Assert.Equal(["D", "C", "B", "A"], UISinglePlayerData.ScoreList.Select(s => s.playerUID));
        Assert.Equal([1, 2, 3, 4], UISinglePlayerData.ScoreList.Select(s => s.deathRank));
        Assert.Equal(0, UIFightData.BattleResult);
        FightEvents.OnChangeFightState -= Note;
    }

    /// <summary>The host may have changed the figures of a match.</summary>
    [Fact]
    public void A_guest_plays_for_what_the_host_says()
    {
        Bout.Begin(MatchKind.Online);
        SceneTree.Create("rules").Add<GameManagerDemo>().InitForPlayer(1, GameType.TeamLife);
        // The camps alternate between 1 and 2, which makes three players a side. The goal of 3
        // that is checked below comes with the start message.
        for (uint i = 0; i < 6; i++) HumanData.AddPlayerData(new HumanActor(1, $"{i}", "", 10001, i % 2 + 1, (int)GameType.TeamLife), 1);
        NetworkEventManager.onClientGameStarted?.Invoke(1, 180, 3);
        Assert.Equal(3, UIFightData.ScoreGoal);
    }

    [Fact]
    public void Nobody_who_has_lost_comes_first_by_knock_outs()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2, 2).Until(GameState.Combat);
        brawl.Kill(4, 0);
        // D gets five kills on paper but belongs to the side that is behind. D must therefore come
        // fourth, at the head of the losers, and not before A, who leads the winners with one.
        brawl[3].SetKillScore(5);
        brawl.Until(GameState.Result, 300);
        Assert.Equal(["A", "B", "C", "D"], UISinglePlayerData.ScoreList.Select(s => s.playerUID).Take(4).Order());
        Assert.Equal(("A", "D"), (UISinglePlayerData.ScoreList[0].playerUID, UISinglePlayerData.ScoreList[3].playerUID));
    }

    [Fact]
    public void Robots_among_themselves_hurry_but_not_while_somebody_may_come_back()
    {
        bool isAwaited = true;
        // The handler reads the outer variable each time it is asked, so B stops being awaited as
        // soon as the variable changes.
        bool IsAwaited(uint group, string player) => isAwaited && player == "B";
        GameEvents.IsPlayerAwaited += IsAwaited;
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2).Until(GameState.Combat);
        // Stage 0 makes A count as a person. When A is out, only robots are left, and B, who is
        // awaited, is the reason why the match doesn't hurry yet.
        brawl[0].SetAIStage(0);
        brawl.Kill(0);
        Loop.Run(1);
        Assert.Equal(GameState.CombatSpectatorAndCannotRevive, brawl.Rules.RecentGameState);
        isAwaited = false;
        Loop.Run(1);
        Assert.Equal(GameState.CombatSuddenDeathSpectatorAndCannotRevive, brawl.Rules.RecentGameState);
        // About half a minute is left from the moment nobody is awaited; up to two seconds of it
        // may already have run.
        Assert.InRange(brawl.Rules.SecondsLeft, 28, 30);
        GameEvents.IsPlayerAwaited -= IsAwaited;
    }

    [Fact]
    public void Nobody_is_told_of_more_time_once_a_side_stands_alone()
    {
        bool isTold = false;
        FightEvents.OnOvertime += Note;
        void Note(float seconds) => isTold = true;
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2).Until(GameState.Combat);
        brawl[0].SetAIStage(0);
        // The only person and both rivals fall without any time in between. The reason to hurry
        // and the end of the other side come together, and the end must win.
        foreach (int player in (int[])[0, 3, 4]) brawl.Kill(player);
        brawl.Until(GameState.PreResult, 3.1f);
        FightEvents.OnOvertime -= Note;
        Assert.False(isTold);
    }

    [Fact]
    public void The_dead_still_get_a_result_when_they_watch_the_last_survivor()
    {
        var brawl = new Brawl(GameType.Life, 0, 0, 0).Until(GameState.Combat);
        brawl.Kill(0);
        Assert.Equal(GameState.Spectator, brawl.Rules.RecentGameState);
        brawl.Kill(1);
        // A is already watching when B falls. The result is due about three seconds after that
        // fall, even though the state doesn't change in between.
        Loop.Run(2.9);
        Assert.Equal(GameState.Spectator, brawl.Rules.RecentGameState);
        brawl.Until(GameState.PreResult, 0.2f);
    }

    /// <summary>
    /// The last number is the result for A: 2 is won, 1 a draw and 0 lost. The falls of a row
    /// happen without a tick between them, so in the third row all four count as simultaneous
    /// although they are called one after the other.
    /// </summary>
    [Theory]
    [InlineData(GameType.TeamLife, new uint[] { 1, 1, 2, 2 }, new[] { 2, 3 }, 3.1f, 2)]    // a camp alone wins after a moment
    [InlineData(GameType.TeamLife, new uint[] { 1, 1, 2, 2 }, new[] { 0, 1 }, 3.1f, 0)]
    [InlineData(GameType.TeamLife, new uint[] { 1, 1, 2, 2 }, new[] { 0, 1, 2, 3 }, 0.1f, 1)]   // all together: draw
    [InlineData(GameType.TeamBombMatch, new uint[] { 1, 1, 2, 2 }, new[] { 3, 1, 2 }, 0.1f, 2)]    // a single one at once
    [InlineData(GameType.Life, new uint[] { 0, 0 }, new[] { 0, 1 }, 0.1f, 1)]
    public void Deaths_decide(GameType type, uint[] teams, int[] dead, float seconds, int resultOfA)
    {
        var brawl = new Brawl(type, teams).Until(GameState.Combat);
        foreach (int player in dead) brawl.Kill(player);
        brawl.Until(GameState.PreResult, seconds);
        Assert.Equal(resultOfA, UIFightData.BattleResult);
    }

    [Fact]
    public void Everybody_hears_once_that_a_side_has_a_single_rival_left()
    {
        var heard = new List<(int Team, int Missing)>();
        FightEvents.OnTeamNearVictoryInfo += Note;
        void Note(int team, int missing) => heard.Add((team, missing));

        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2, 2).Until(GameState.Combat);
        // After A and B have fallen only C is left of camp 1, so camp 2 lacks one fall. The check
        // at the head of the loop shows that neither the first fall nor the second was enough.
        foreach (int dead in (int[])[0, 3, 1])
        {
            Assert.Empty(heard);
            brawl.Kill(dead);
            Loop.Run(1.1);
        }
        // Now camp 2 is down to F as well, and camp 1 also lacks only one. The list must still
        // hold the single entry for camp 2.
        brawl.Kill(4);
        Loop.Run(1.1);
        Assert.Equal([(2, 1)], heard);
        FightEvents.OnTeamNearVictoryInfo -= Note;
    }

    [Theory]
    [InlineData(GameType.TeamLife)]
    [InlineData(GameType.TeamLife_Noviciate)]
    [InlineData(GameType.TeamBombMatch)]
    public void Everybody_has_a_second_life(GameType type)
    {
        var brawl = new Brawl(type, 1, 1, 2, 2).WithAllLives().Until(GameState.Combat);

        // A friend and both rivals fall at once. Since all of them have a life left, the state is
        // the one in which players can return, and the match must not end for want of rivals.
        foreach (int player in new[] { 0, 2, 3 }) brawl.Kill(player, 1);
        Assert.Equal(GameState.CombatSpectator, brawl.Rules.RecentGameState);
        Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN + 0.1); // both rivals are out at once, and yet it goes on
        Assert.Equal(GameState.Combat, brawl.Rules.RecentGameState);
        Assert.All(HumanData.GetPlayers(Brawl.Group), player => Assert.False(player.GetIsDead()));

        // This is A's second fall and therefore the last, which is why the state now says that
        // there is no return.
        brawl.Kill(0);
        Assert.Equal(GameState.CombatSpectatorAndCannotRevive, brawl.Rules.RecentGameState);
        foreach (int player in new[] { 2, 3 }) brawl.Kill(player, 1);
        brawl.Until(GameState.PreResult, 3.1f);
        Assert.Equal(2, UIFightData.BattleResult);
    }

    /// <summary>Three friends in a room of their own: the one had lost at two all.</summary>
    [Fact]
    public void Whoever_stands_alone_against_two_has_the_lives_of_both()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 2).WithAllLives().Until(GameState.Combat);
        // Each of the two rivals has 2 lives, so the one alone gets 2 + 2 = 4, which is also the
        // number of falls that decides the match.
        Assert.Equal((4, 4, 2), (UIFightData.ScoreGoal, brawl.Rules.OwnLives, brawl.Rules.RivalsLives));
        for (int fall = 0; fall < 3; fall++)
        {
            brawl.Kill(0, 1);
            // Read straight after the fall: when the third of four lives is gone, the next one is
            // the last.
            Assert.Equal(fall == 2, brawl.Rules.IsOwnLifeLast);
            Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN + 0.1);
            Assert.Equal(GameState.Combat, brawl.Rules.RecentGameState);
        }
        brawl.Kill(0, 1);
        brawl.Until(GameState.PreResult, 3.1f);
    }

    [Fact]
    public void A_duel_is_lost_by_the_third_fall()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        // The first two falls are followed by a return to the fight. No call for extra lives is
        // needed here, as a duel has three of its own accord.
        for (int fall = 0; fall < 2; fall++)
        {
            brawl.Kill(1, 0);
            Loop.Run(GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN + 0.1);
            Assert.Equal((GameState.Combat, false), (brawl.Rules.RecentGameState, brawl[1].GetIsDead()));
        }
        brawl.Kill(1, 0);
        brawl.Until(GameState.PreResult, 3.1f);
    }

    /// <summary>Whoever plays elsewhere hears of the new score first, and was told that they are out.</summary>
    [Fact]
    public void The_host_decides_who_comes_back()
    {
        var brawl = new Brawl(GameType.TeamLife_Noviciate, 1, 1, 2, 2).Until(GameState.Combat);
        UIFightData.Role = MatchRole.Client;
        // The score comes before the news of the fall, as it does for a guest. Counting lives from
        // it would give none left, so the true at the end of the message, which says that the
        // player returns, has to decide.
        brawl[0].SetDeathScore(1, 0);
        NetworkEventManager.onClientGamePlayerDead?.Invoke(Brawl.Group, Brawl.Name(0), [], true);
        Assert.Equal(GameState.CombatSpectator, brawl.Rules.RecentGameState);
    }

    /// <summary>To them every fall was the last one: the only one left in sight won, and the table had the wrong order.</summary>
    [Fact]
    public void Whoever_only_watches_knows_who_is_on_the_way_back()
    {
        string? winner = null;
        Bout.Begin(MatchKind.Online);
        SceneTree.Create("rules").Add<GameManagerDemo>().InitForAudience(1, GameType.TeamLife);
        for (uint i = 0; i < 2; i++) HumanData.AddPlayerData(new HumanActor(1, $"{i}", "", 10001, i + 1, (int)GameType.TeamLife), 1);
        NetworkEventManager.onClientGameStarted?.Invoke(1, 180, 3);
        // Player 0 has fallen once and player 1 twice, but the last news is that player 0 is down.
        // Whoever goes by who is standing would take player 1 for the winner; the deaths say it is
        // player 0.
        HumanData.GetPlayerData("0", 1)!.SetDeathScore(1, 1);
        HumanData.GetPlayerData("1", 1)!.SetDeathScore(2, 1);
        NetworkEventManager.onClientGamePlayerDead?.Invoke(1, "0", [], true);
        // Attached only now, so that nothing watched earlier can pass for the picture of the
        // winner.
        FightEvents.OnWatch += Note;
        NetworkEventManager.onClientPlayerBattleResult?.Invoke(1, "", GameManagerDemo.ScoresTell, false);
        FightEvents.OnWatch -= Note;
        Assert.Equal("0", winner);

        void Note(HumanActor? shown) => winner = shown?.GetUID();
    }

    /// <summary>Two friends read the same place, as one had gone while somebody else was on the way back.</summary>
    [Theory]
    [InlineData(MatchRole.Client)]
    [InlineData(MatchRole.Server)]
    public void Whoever_is_out_first_comes_last_on_every_device(MatchRole role)
    {
        var brawl = new Brawl(GameType.TeamLife_Noviciate, 1, 1, 2, 2).WithAllLives().Until(GameState.Combat);
        UIFightData.Role = role;
        brawl[0].SetDeathScore(1, 0);
        // B falls first but comes back, then A falls for good. A is the first to be out and must
        // get place 4 of 4; B's fall may not use up a place.
        foreach (var (player, comesBack) in ((int, bool)[])[(1, true), (0, false)])
            NetworkEventManager.onClientGamePlayerDead?.Invoke(Brawl.Group, Brawl.Name(player), [], comesBack);
        Assert.Equal(4, brawl[0].GetMatchScore().deathRank);
    }

    [Theory]
    [InlineData(GameType.TeamLife)]
    [InlineData(GameType.TeamBombMatch)]
    [InlineData(GameType.TeamLife_Noviciate)]
    [InlineData(GameType.RankingFinalRound)]
    [InlineData(GameType.TeamBounty)]
    public void A_lead_ends_overtime_after_a_moment(GameType type)
    {
        var brawl = new Brawl(type, 1, 1, 1, 2, 2, 2).Until(GameState.Combat).Until(GameState.CombatSuddenDeath, 250);
        Loop.Run(10);
        // Nobody has fallen before, so any lead comes from this one fall. In TeamBounty the victim
        // must be a rival who carries a bounty; in the other modes the first rival, index 3, will
        // do.
        brawl.Kill(Enumerable.Range(3, 3).First(rival => type != GameType.TeamBounty || brawl[rival].GetBountyValue() > 0), 1);
        brawl.Until(GameState.PreResult, 3.1f);
        Assert.Equal(2, UIFightData.BattleResult);
    }

    [Fact]
    public void The_next_goal_ends_overtime_at_once()
    {
        var brawl = new Brawl("Map502", GameType.TeamFootBallMatch, 1, 1, 2, 2).Until(GameState.Combat).Until(GameState.CombatSuddenDeath, 250);
        GameEvents.onPlayerFootballMatchScoreAGoal?.Invoke(Brawl.Group, "A", 1);
        // A goal gets a tenth of a second, where a fall in overtime is allowed about three.
        brawl.Until(GameState.PreResult, 0.1f);
        Assert.Equal(2, UIFightData.BattleResult);
    }

    /// <summary>Or none would come any more, since each waits for a while after the one before.</summary>
    [Fact]
    public void The_clock_of_the_power_boxes_runs_on_in_overtime()
    {
        float clock = 0;
        void Read(uint group, string prop, int score, float seconds) => clock = seconds;
        GameEvents.onTryToGenerateBoxProp += Read;
        new Brawl(GameType.TeamLife, 1, 1, 2, 2).Until(GameState.Combat).Until(GameState.CombatSuddenDeath, 250);
        Loop.Run(10);
        GameEvents.onTryToGenerateBoxProp -= Read;
        // The event hands over the seconds played, and the last value stays: 180 of normal time
        // and 10 of overtime make 190. A clock that began anew in overtime would show about 10.
        Assert.Equal(190, clock, 0.2f);
    }

    [Fact]
    public void Players_who_are_all_out_watch_robots_for_half_a_minute_at_most()
    {
        GameReport? report = null;
        void Keep(uint group, GameReport sent) => report = sent;
        GameEvents.onLocalBattleCompleteRequest += Keep;
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2, 2);
        brawl.Until(GameState.Combat);
        // Stage 0 makes A and D persons, one on each side. As long as D fights, the half minute
        // doesn't begin, however long A has been out.
        brawl[0]._aiStage = brawl[3]._aiStage = 0;
        brawl.Kill(0, 4);
        Loop.Run(30);
        Assert.Equal(GameState.CombatSpectatorAndCannotRevive, brawl.Rules.RecentGameState); // somebody still fights

        brawl.Kill(3, 1);
        brawl.Kill(4, 1);
        // With D gone only robots are left: B and C against F. The match must last 29 seconds more
        // and end by about 30, with camp 1 ahead by two falls to one.
        Loop.Run(29);
        Assert.False(brawl.Rules.IsOver); // the others may still turn it round
        brawl.Until(GameState.PreResult, 1.1f);
        Assert.Equal(2, UIFightData.BattleResult);
        brawl.Until(GameState.Result);
        GameEvents.onLocalBattleCompleteRequest -= Keep;
        Assert.False(report!.IsOvertime); // it was only cut short
    }

    /// <summary>Whoever falls first needs the chance: with a draw at once, one in twelve of them won.</summary>
    [Fact]
    public void Robots_who_are_level_then_go_on_to_the_next_fall()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 1, 2, 2, 2).Until(GameState.Combat);
        brawl[0]._aiStage = 0;
        brawl.Kill(0, 4);
        brawl.Kill(4, 1);
        // Each side has one fall, so the half minute brings no decision. Fifty seconds take the
        // match well past it, and it has to be still open for the next fall.
        Loop.Run(50);
        Assert.Equal(GameState.CombatSuddenDeathSpectatorAndCannotRevive, brawl.Rules.RecentGameState);
        brawl.Kill(3, 1);
        brawl.Until(GameState.PreResult, 3.1f);
        Assert.Equal(2, UIFightData.BattleResult);
    }

    [Fact]
    public void Who_leads_when_the_clock_stops_has_won_without_overtime()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2).Until(GameState.Combat);
        brawl.Kill(2, 0);
        // A normal match of this kind lasts 180 seconds. One second before that it is still open,
        // and just after it the lead of one fall wins, with no extra minute.
        Loop.Run(179);
        Assert.False(brawl.Rules.IsOver);
        Loop.Run(1.1);
        Assert.Equal((GameState.PreResult, 2), (brawl.Rules.RecentGameState, UIFightData.BattleResult));
    }

    /// <summary>
    /// The seconds are the whole length of a match that stays level, extra time included, and 1 is
    /// the draw.
    /// </summary>
    [Theory]
    [InlineData(GameType.Life, 300, 1)]
    [InlineData(GameType.Point, 240, 1)]
    [InlineData(GameType.TeamLife, 240, 1)]            // with the extra minute
    [InlineData(GameType.RankingFinalRound, 180, 1)]
    [InlineData(GameType.TeamBounty, 270, 1)]
    [InlineData(GameType.TeamBombMatch, 300, 1)]
    [InlineData(GameType.TeamLife_Noviciate, 240, 1)]
    [InlineData(GameType.TeamFootBallMatch, 300, 1)]
    public void A_match_in_which_nobody_fights_ends_in_a_draw(GameType type, float seconds, int result)
    {
        float shown = 0;
        // Adds up the times handed over, because overtime brings another one: for TeamLife 180 and
        // 60 make the 240 of the table.
        void Count(float clock) => shown += clock;
        FightEvents.OnStartCombat += Count;
        var brawl = new Brawl(type, 1, 1, 2, 2).Until(GameState.Combat);
        Loop.Run(seconds - 1);
        FightEvents.OnStartCombat -= Count;
        Assert.False(brawl.Rules.IsOver);
        Assert.Equal(seconds, shown);
        brawl.Until(GameState.PreResult, 2);
        Assert.Equal(result, UIFightData.BattleResult);
    }

    [Fact]
    public void Where_points_count_the_dead_come_back_after_five_seconds()
    {
        var brawl = new Brawl(GameType.Point, 0, 0, 0).Until(GameState.Combat);
        // Kept from before the fall, to show later that the player returns in another body and not
        // in the old one set upright again.
        var body = brawl.Puppet(0).Owner;
        brawl.Kill(0, 1);
        Assert.Equal(GameState.CombatSpectator, brawl.Rules.RecentGameState);
        Loop.Run(4.9);
        Assert.True(brawl[0].GetIsDead());
        Loop.Run(0.2);
        Assert.False(brawl[0].GetIsDead());
        Assert.Equal(GameState.Combat, brawl.Rules.RecentGameState);
        Assert.NotSame(body, brawl.Puppet(0).Owner);
        Assert.True(brawl.Puppet(0).AllowInput);
        Assert.Equal((1, 1), (brawl[0].GetDeathScore(), brawl[1].GetKillScore()));
        // The new body can't be hurt at first, and three seconds later it can.
        Assert.True(brawl.Puppet(0).IsInvulnerable);
        Loop.Run(3);
        Assert.False(brawl.Puppet(0).IsInvulnerable);
    }

    [Fact]
    public void Practice_goes_on_soon_after_a_fall()
    {
        var brawl = new Brawl(GameType.LocalPractice, 1, 2).Until(GameState.LocalPractice);
        brawl.Kill(0);
        // Practice waits about two seconds: still down after 1.9, up again after 2.1.
        Loop.Run(1.9);
        Assert.True(brawl[0].GetIsDead());
        Loop.Run(0.2);
        Assert.False(brawl[0].GetIsDead());
    }

    /// <summary>Each press after a blow was a K.O.: the one who stayed grew bigger and bigger, and wore the crown.</summary>
    [Fact]
    public void Who_begins_anew_in_practice_has_been_sent_off_by_nobody()
    {
        var brawl = new Brawl(GameType.LocalPractice, 1, 2).Until(GameState.LocalPractice);
        Strike(by: 0, 1);
        GameEvents.onLocalPracticeKillTargetPlayer!(Brawl.Name(1));
        Strike(by: 1, 0);
        GameEvents.OnLocalPracticePlayerCharacterIDChanged!(10003);
        Assert.Equal((0, 0), (brawl[0].GetKillScore(), brawl[1].GetKillScore()));

        // Leaves a hitter on the player without any fall. If the reset or the change of character
        // passed through the usual count of a fall, that hitter would get a kill.
        void Strike(int by, int whom) => brawl[whom].SetHitter(Brawl.Name(by), "", GameSettings.KILL_TYPE_CHARACTER, "HIT");
    }

    /// <summary>On a developer's host one match follows the other on the same stage.</summary>
    [Fact]
    public void No_confetti_rains_into_the_next_match()
    {
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("camera").Add<CameraManager>();
        var brawl = new Brawl(GameType.TeamBombMatch, 1, 2, 2).Until(GameState.Combat);
        foreach (int dead in (int[])[1, 2]) brawl.Kill(dead);
        brawl.Until(GameState.PreResult);
        Loop.Tick();
        Assert.NotNull(SceneTree.FindObject("ConfettiRain"));
        // Only the rules are taken down, while the stage and the effects stay. The confetti has to
        // go along with the rules, and the tick lets the removal take place.
        brawl.Rules.Owner.Destroy();
        Loop.Tick();
        Assert.Null(SceneTree.FindObject("ConfettiRain"));
    }

    /// <summary>The sides' totals came a second after the clock.</summary>
    [Fact]
    public void The_score_board_knows_everybody_from_the_bell_on()
    {
        int known = 0;
        void Note(List<HumanActor.MatchScore> scores) => known = scores.Count;
        FightEvents.OnUpdateScores += Note;
        new Brawl(GameType.TeamLife, 1, 1, 2, 2).Until(GameState.Combat);
        // No time is run after Combat is reached, so the scores of all four must have been sent by
        // then.
        FightEvents.OnUpdateScores -= Note;
        Assert.Equal(4, known);
    }

    [Fact]
    public void Where_points_count_kills_make_the_places()
    {
        uint usual = GameSettings.GAME_TIME_FOR_POINT;
        // The match takes its length from this static figure, so it is shortened before the match
        // is built and put back once the fight has begun, as other tests read it too.
        GameSettings.GAME_TIME_FOR_POINT = 1;
        var brawl = new Brawl(GameType.Point, 1, 2, 3, 4).Until(GameState.Combat);
        GameSettings.GAME_TIME_FOR_POINT = usual;
        brawl.Kill(3, 2);
        brawl.Kill(0, 2);
        brawl.Kill(1, 0);
        List<int> places = [];
        void Note(List<HumanActor.MatchScore> scores) => places = [.. scores.Select(s => s.deathRank)];
        FightEvents.OnUpdateScores += Note;
        brawl.Until(GameState.Result, 4.1f);
        FightEvents.OnUpdateScores -= Note;
        Assert.Equal([1, 2, 3, 4], places);
        // C has two kills and A one; B and D have none and one fall each, and B is placed before
        // D.
        Assert.Equal(["C", "A", "B", "D"], UISinglePlayerData.ScoreList.Select(s => s.playerUID));
        // A is only second and still gets the 2 that stands for a win.
        Assert.Equal(2, UIFightData.BattleResult);
    }

    [Fact]
    public void Leaving_the_match_leaves_nothing_behind()
    {
        new Brawl(GameType.TeamLife, 1, 2, 3).Until(GameState.Combat);
        Loop.Reset();
        var hubs = new[] { typeof(GameEvents), typeof(EffectEvents), typeof(Knockabout.Match.Events.NetworkEventManager), typeof(Knockabout.Match.Events.ActorEvents) };
        // A field without handlers holds null, which is no Delegate, so this fails for each field
        // where somebody is still listening after the reset.
        Assert.DoesNotContain(hubs.SelectMany(h => h.GetFields()), f => f.GetValue(null) is Delegate);
        Assert.Empty(Knockabout.Match.Actor.HumanData.playerData);
    }

    [Theory]
    [InlineData("Map501")]
    [InlineData("Map502")]
    [InlineData("Map603")]
    [InlineData("Map604")]
    [InlineData("Map605")]
    [InlineData("Map608")]
    public void Twelve_players_stand_apart_and_safe_until_the_fight(string map)
    {
        // Twelve camps of one, so that nobody shares a side, on each of the maps listed. The three
        // seconds that follow are the length of the count-down.
        var brawl = new Brawl(map, GameManager.GameType.Life, [.. Enumerable.Range(1, 12).Select(i => (uint)i)]);
        for (float time = 0; time < 3; time += Clock.Step) Loop.Tick();
        var places = Enumerable.Range(0, 12).Select(i => brawl.Puppet(i)._interactionSystem.hips.Position).ToList();
        foreach (var place in places)
        {
            Assert.InRange(place.Y, 0.3f, 3);
            // Each place lies within 0.8 of itself, so exactly one match means that no other
            // player is that near.
            Assert.Single(places, other => (other - place).Length() < 0.8f);
        }
    }

    [Fact]
    public void Who_dies_before_the_fight_is_back_at_once_and_has_lost_nothing()
    {
        var brawl = new Brawl(GameManager.GameType.Life, 0, 0).Until(GameManager.GameState.CountDown);
        brawl.Kill(0);
        Loop.Tick();
        Assert.False(brawl[0].GetIsDead());
        // The fall during the count-down leaves no trace: no death is counted and the place is
        // still the first. Input stays shut until the fight begins, new body or not.
        Assert.Equal((0, 1), (brawl[0].GetDeathScore(), brawl[0].GetMatchScore().deathRank));
        Assert.False(brawl.Puppet(0).AllowInput);
        brawl.Until(GameManager.GameState.Combat);
        Assert.True(brawl.Puppet(0).AllowInput);
    }

    [Fact]
    public void Whoever_runs_when_the_count_down_begins_stops()
    {
        var brawl = new Brawl(GameManager.GameType.Life, 0, 0);
        while (HumanData.GetHumanController(Brawl.Group, "A") is null) Loop.Tick();
        brawl.Puppet(0).CmdHumanActorMove(Vector3.UnitX, true);
        // Two seconds end within the count-down, so the speed of 0 is due to the lock and not to
        // anything in the fight.
        for (float time = 0; time < 2; time += Clock.Step) Loop.Tick();
        Assert.Equal(0, brawl.Puppet(0)._interactionSystem.moveSpeed);
    }
}
