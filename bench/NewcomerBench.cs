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
    const int Matches = 20, IdleMatches = 6, Players = 6, Weakest = 1, MostSeconds = 380;
    const double LongEnough = 45, LongAlone = 30, MedianLength = 100;

    readonly record struct Outcome(double In, double Match, int KnockOuts, int SentOff, double Alone, int Falls, int ByFriends);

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
            table.Note($"{name}: in for {all.Average(o => o.In):0} of {all.Average(o => o.Match):0} s, {all.Average(o => o.KnockOuts):0.0} knock-outs, {all.Average(o => o.SentOff):0.0} sent off, {all.Sum(o => o.Falls)} falls, {all.Sum(o => o.ByFriends)} by friends");
        }
    }

    static Outcome Play(string map, int seed, bool isIdle = false)
    {
        using var match = new RobotMatch(map, seed, GameManager.GameType.TeamLife, Weakest, Players, isMeARobot: false);
        UISinglePlayerData.IsForBeginner = true;
        int knockOuts = 0, sentOff = 0, falls = 0, byFriends = 0;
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
        return new(lasted < 0 ? time : lasted, time, knockOuts, sentOff, alone, falls, byFriends);

        void Count(uint group, string who)
        {
            if (HumanData.GetPlayerData(who, group)?.hitterInfoList.MaxBy(hit => hit.hitTime)?.hitterUID == RobotMatch.Me) knockOuts++;
        }

        void CountFall(uint group, string who, List<ActorEvents.KillerInfo> killers, bool comesBack)
        {
            if (killers.Exists(k => k.killerUID == RobotMatch.Me)) sentOff++;
            if (who != RobotMatch.Me) return;
            falls++;
            if (killers.Count > 0 && HumanData.GetPlayerData(killers[0].killerUID, group)?.IsTeammateOf(HumanData.GetPlayerData(who, group)!) == true) byFriends++;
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
