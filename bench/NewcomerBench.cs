using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>
/// Somebody's first match, three against three: a player who runs and punches among the weakest robots.
/// <c>bench -- newcomer Sky</c> plays this arena only.
/// </summary>
static class NewcomerBench
{
    const int Matches = 40, IdleMatches = 12, Players = 6, Weakest = 1, MostSeconds = 380;
    const int OfEach = 24, Few = 4, Won = 2;
    const double LongEnough = 45, LongAlone = 30, MedianLength = 100;

    /// <summary>First and last match of somebody who is new, who is learning, and who counts as grown up.</summary>
    static readonly (int First, int Last)[] ages = [(1, 3), (4, 10), (11, 14)];

    readonly record struct Outcome(double In, double Match, int KnockOuts, int SentOff, double Alone);

    public static void Run(BenchTable table)
    {
        Toys.Register();
        double longest = GameSettings.GAME_TIME_FOR_TEAMLIFE + GameSettings.SUDDEN_DEATH_TIME_FOR_TEAMLIFE + 0.5;
        foreach (var (name, map) in RobotMatch.Chosen("Yard", "Kitchen", "Sky"))
        {
            Outcome[] all = [.. Enumerable.Range(0, Matches).Select(seed => Play(map, seed))];
            table.AtLeast($"{name}: still in after {LongEnough} s, of {Matches}", all.Count(o => o.In >= LongEnough), Matches * 3 / 5);
            table.AtLeast($"{name}: sends somebody off, of {Matches}", all.Count(o => o.SentOff > 0), Matches * 3 / 4);
            double[] alone = [.. Enumerable.Range(0, IdleMatches).Select(seed => Play(map, seed, isIdle: true).Alone).Order()];
            table.AtMost($"{name}: longest that nobody touches whoever only stands there, median", alone[IdleMatches / 2], LongAlone, "s");
            table.AtMost($"{name}: median length", all.Select(o => o.Match).Order().ElementAt(Matches / 2), MedianLength, "s");
            table.AtMost($"{name}: longest match", all.Max(o => o.Match), longest, "s");
            table.Note($"{name}: in for {all.Average(o => o.In):0} of {all.Average(o => o.Match):0} s, {all.Average(o => o.KnockOuts):0.0} knock-outs, {all.Average(o => o.SentOff):0.0} sent off");
        }
        foreach (var kind in Enum.GetValues<Newcomers>()) GrowUp(table, kind);
    }

    /// <summary>Everybody wins some and loses some, and nobody wins more often as the robots get better.</summary>
    static void GrowUp(BenchTable table, Newcomers kind)
    {
        int before = OfEach;
        foreach (var (first, last) in ages)
        {
            int won = Enumerable.Range(0, OfEach).Count(i => Wins(kind, first + i % (last - first + 1), seed: i));
            string what = $"{kind}: wins of {OfEach} in matches {first} to {last}";
            if (first == 1) table.AtLeast(what, won, Few);
            else table.Between(what, won, Few, Math.Min(before, OfEach - 1));
            before = won;
        }
    }

    /// <summary>Three against three, in an arena and among robots as the lobby chooses them for somebody's match of that number.</summary>
    internal static bool Wins(Newcomers kind, int number, int seed)
    {
        var lesson = RookieLevelSeqMapStaticData.GetRookieLevelSeqMapData(number);
        var pool = MapPoolStaticData.After(number - 1);
        int[] maps = [.. Util.ToNumbers(lesson?.mapList ?? pool.mapList)];
        using var match = new RobotMatch(SceneStaticData.GetSceneByID(maps[seed % maps.Length])!.mapID, seed, GameManager.GameType.TeamLife, pool.robotLevel, Players, isMeARobot: false);
        UISinglePlayerData.IsForBeginner = number <= RookieLevelSeqMapStaticData.EasyMatches;
        var player = new Newcomer(kind, seed);
        double time = 0;
        match.Play(MostSeconds, () =>
        {
            if (SceneTree.FindAny<GameManagerDemo>() is not { RecentGameState: > GameManager.GameState.CountDown, IsOver: false }) return;
            time += Clock.Step;
            if (HumanData.GetHumanController(1, RobotMatch.Me) is { _humanActor._isDead: false } me) player.Play(me, time);
        });
        return UIFightData.BattleResult == Won;
    }

    static Outcome Play(string map, int seed, bool isIdle = false)
    {
        using var match = new RobotMatch(map, seed, GameManager.GameType.TeamLife, Weakest, Players, isMeARobot: false);
        UISinglePlayerData.IsForBeginner = true;
        int knockOuts = 0, sentOff = 0;
        double time = 0, lasted = -1, touched = 0, alone = 0;
        GameEvents.onPlayerKnockedUnconscious += Count;
        ActorEvents.OnActorDead += CountFall;
        match.Play(MostSeconds, () =>
        {
            if (SceneTree.FindAny<GameManagerDemo>() is not { RecentGameState: > GameManager.GameState.CountDown, IsOver: false } rules) return;
            time += Clock.Step;
            if (lasted >= 0) return;
            var player = HumanData.GetPlayerData(RobotMatch.Me, 1)!;
            if (player._isDead || player._isKnockedOut || player.WasHit(0.1f)) touched = time;
            alone = Math.Max(alone, time - touched);
            if (HumanData.GetHumanController(1, RobotMatch.Me) is { _humanActor._isDead: false } me)
            {
                if (!isIdle) Fight(me, time);
            }
            else if (rules.RecentGameState is not (GameManager.GameState.CombatSpectator or GameManager.GameState.CombatSuddenDeathSpectator)) lasted = time;
        });
        GameEvents.onPlayerKnockedUnconscious -= Count;
        ActorEvents.OnActorDead -= CountFall;
        return new(lasted < 0 ? time : lasted, time, knockOuts, sentOff, alone);

        void Count(uint group, string who)
        {
            if (HumanData.GetPlayerData(who, group)?.hitterInfoList.MaxBy(hit => hit.hitTime)?.hitterUID == RobotMatch.Me) knockOuts++;
        }

        void CountFall(uint group, string who, List<ActorEvents.KillerInfo> killers, bool comesBack)
        {
            if (killers.Exists(k => k.killerUID == RobotMatch.Me)) sentOff++;
        }
    }

    static void Fight(HumanController me, double time)
    {
        RobotMatch.HammerAsleep(me, time);
        if (me._humanActor._isKnockedOut) return;
        var rivals = HumanData.GetAllHumanControllerInGroupID(1).Where(other => !other._humanActor._isDead && !other._humanActor.IsTeammateOf(me._humanActor));
        if (rivals.MinBy(rival => (rival.Position - me.Position).Length()) is { } nearest) DuelBench.RunAndPunch(me, nearest);
    }
}
