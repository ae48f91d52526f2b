/*
 * Plays 40 seeded matches of robots per arena and judges their length, the falls without a culprit
 * and the idleness of the players. Run collects an Outcome per seed from Play and folds them into
 * table rows. Play drives one RobotMatch, with local event handlers for what the match does not
 * count and a pair of watchers for each puppet. Everything runs in sequence, because matches share
 * the global loop and static events.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>
/// Ranked matches, three against three: how long they last, and whether everybody does something in them.
/// <c>bench -- robots Sky Train</c> plays these arenas only.
/// </summary>
static class RobotsBench
{
    public const int Players = 6, Ranked = 4;

    const int Matches = 40, MostSeconds = 380;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        foreach (var (name, map) in RobotMatch.Chosen([.. RobotMatch.Arenas.Keys]))
        {
            Outcome[] all = [.. Enumerable.Range(0, Matches).Select(seed => Play(map, seed))];
            double[] lengths = [.. all.Select(o => o.Seconds).Order()];
            // The mean of the two middle lengths, at 19 and 20 of the 40 sorted ones; this holds
            // only while Matches is even.
            table.Between($"{name}: median length", (lengths[Matches / 2 - 1] + lengths[Matches / 2]) / 2, 60, 120, "s");
            // Math.Max keeps arenas without a single fall from dividing by zero; they come out at
            // 0 %.
            table.AtMost($"{name}: falls that nobody caused", 100.0 * all.Sum(o => o.LonelyFalls) / Math.Max(1, all.Sum(o => o.Falls)), 10, "%");
            // Integer division: 40 / 20 allows two such matches.
            table.AtMost($"{name}: matches in which somebody stands for over 10 s", all.Count(o => o.Stood > 10), Matches / 20);
            table.AtMost($"{name}: times a match that somebody stands about for 2 s", all.Average(o => o.Loitered), 0.5);
            table.Note($"{name}: {lengths[0]:0} to {lengths[^1]:0} s, {all.Average(o => o.Props):0.0} props used, {all.Average(o => o.KnockOuts):0.0} knock-outs, "
                + $"{all.Average(o => o.Throws):0.0} throws, {all.Average(o => o.Boxes):0.0} power boxes broken, {all.Max(o => o.Stood):0} s longest stand");
        }
    }

    readonly record struct Outcome(double Seconds, int Falls, int LonelyFalls, int Props, int KnockOuts, int Throws, int Boxes, double Stood, int Loitered);

    static Outcome Play(string map, int seed)
    {
        using var match = new RobotMatch(map, seed, GameManager.GameType.TeamLife, Ranked, Players);
        var watches = new Dictionary<HumanController, (Idler Idler, Loiterer Loiterer)>();
        int lonely = 0, boxes = 0;
        // Adds up only the ticks of the fight itself, whereas match.Seconds also contains the
        // countdown and what follows the end.
        double time = 0;
        ActorEvents.OnActorDead += CountFall;
        GameEvents.onPowerBoxBroken += CountBox;
        match.Play(MostSeconds, () =>
        {
            if (SceneTree.FindAny<GameManagerDemo>() is not { RecentGameState: > GameManager.GameState.CountDown, IsOver: false }) return;
            time += Clock.Step;
            foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(1))
            {
                if (puppet._humanActor.IsPlayedInPerson) RobotMatch.HammerAsleep(puppet, time);
                // Watchers are made when a puppet is first seen in the fight, so waiting before
                // the start is not held against it.
                if (!watches.TryGetValue(puppet, out var watched)) watches[puppet] = watched = (new(), new());
                watched.Idler.Watch(puppet);
                watched.Loiterer.Watch(puppet);
            }
        });
        // These events are static; a handler left behind would go on counting in the matches of
        // later seeds.
        ActorEvents.OnActorDead -= CountFall;
        GameEvents.onPowerBoxBroken -= CountBox;
        return new(time, match.Falls, lonely, match.PropsUsed, match.KnockOuts, match.Throws, boxes, watches.Values.Max(w => w.Idler.Longest), watches.Values.Sum(w => w.Loiterer.Moments));

        void CountFall(uint group, string who, List<ActorEvents.KillerInfo> killers, bool comesBack)
        {
            // An empty list of killers marks a fall that nobody caused.
            if (killers.Count == 0) lonely++;
        }

        void CountBox(uint group) => boxes++;
    }

    /// <summary>How long somebody who could move stays on one spot.</summary>
    sealed class Idler
    {
        /// <summary>
        /// Metres around the remembered place; pacing to and fro within them still counts as
        /// standing.
        /// </summary>
        const float Spot = 0.5f;

        Vector3 place;
        double since;

        public double Longest { get; private set; }

        public void Watch(HumanController puppet)
        {
            var actor = puppet._humanActor;
            // Moves the remembered place and restarts the clock when the puppet has left the spot
            // or is unable to move. Distance is taken from that place, not from the last tick, so
            // slow walking also gets away: 0.1 m per tick leaves the spot after six ticks.
            if (actor._isDead || actor._isKnockedOut || puppet.ContainStatus(BaseStatus.ssFrozen) || Vector3.Distance(puppet.Position, place) > Spot) (place, since) = (puppet.Position, Clock.Time);
            Longest = Math.Max(Longest, Clock.Time - since);
        }
    }
}
