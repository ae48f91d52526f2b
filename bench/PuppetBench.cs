/*
 * Presses a puppet's buttons in a small physics world and reads from its body parts how well it
 * stands, runs, jumps, climbs, grabs, throws and fights. Run calls the checks in turn, and each
 * walks through Yards, which builds a new world per seed and keeps it only until the next is asked
 * for. Meanwhile a watcher hooked in by Yards raises the shared field fastest, which Run clears
 * first and reports last. Durations are counted in ticks of the simulation, not in real time. A
 * seed in which something timed never happens yields infinity, which fails the limit.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Bench;

/// <summary>What a puppet must be able to do by forces, over twenty seeds; the worst of them counts.</summary>
static class PuppetBench
{
    const int Seeds = 20;

    static readonly Vector3 ahead = Vector3.UnitZ;
    /// <summary>
    /// Highest muscle speed over all the checks. It becomes infinite once a muscle's X is no longer
    /// a finite number, so a simulation that blew up fails the limit instead of slipping through.
    /// </summary>
    static float fastest;

    public static void Run(BenchTable table)
    {
        fastest = 0;
        Stand(table);
        Runs(table, isBoosted: false, 3.4, 4.1);
        Runs(table, isBoosted: true, 4.5, 5.1);
        Jump(table);
        Climb(table);
        Grab(table);
        LiftAndThrow(table);
        KnockOut(table);
        Punches(table);
        Brawl(table);
        table.AtMost("fastest body of all", fastest, 60, "m/s");
    }

    /// <summary>
    /// The first second lets the puppet settle and is not judged. Tilt is the worst of any tick in
    /// the next 30 s, while drift compares only the places at the start and the end.
    /// </summary>
    static void Stand(BenchTable table)
    {
        var (tilt, drift) = (new List<double>(), new List<double>());
        foreach (var (yard, puppet) in Yards())
        {
            yard.Run(1);
            var start = puppet._interactionSystem.hips.Position;
            float most = 0;
            yard.Run(30, () => most = MathF.Max(most, Tilt(puppet)));
            tilt.Add(most);
            drift.Add((puppet._interactionSystem.hips.Position - start).Flat.Length());
        }
        table.AtMost("stands 30 s: most tilt", tilt.Max(), 5, "deg");
        table.AtMost("stands 30 s: drift", drift.Max(), 0.1, "m");
    }

    /// <summary>
    /// The first 1.5 s of running are left out, so that speeding up does not lower the mean: 11.4 m
    /// in the next 3 s gives 3.8 m/s, within 3.4 to 4.1. The way to a stop is what the hips still
    /// cover along Z in the 2 s after the stick is let go.
    /// </summary>
    static void Runs(BenchTable table, bool isBoosted, double low, double high)
    {
        var (speeds, stops) = (new List<double>(), new List<double>());
        foreach (var (yard, puppet) in Yards())
        {
            yard.Run(1);
            if (isBoosted) puppet.HumanActorAction1Down();
            PuppetYard.Steer(puppet, ahead);
            yard.Run(1.5);
            float start = puppet._interactionSystem.hips.Position.Z;
            yard.Run(3);
            float end = puppet._interactionSystem.hips.Position.Z;
            speeds.Add((end - start) / 3);
            PuppetYard.Steer(puppet, default);
            if (isBoosted) puppet.HumanActorAction1Up();
            yard.Run(2);
            stops.Add(puppet._interactionSystem.hips.Position.Z - end);
        }
        string name = isBoosted ? "boosts" : "runs";
        table.Between($"{name}: slowest", speeds.Min(), low, high, "m/s");
        table.Between($"{name}: fastest", speeds.Max(), low, high, "m/s");
        table.AtMost($"{name}: stops within", stops.Max(), 1.5, "m");
    }

    static void Jump(BenchTable table)
    {
        var heights = new List<double>();
        foreach (var (yard, puppet) in Yards())
        {
            yard.Run(1);
            // The rise counts from the height of the standing hips; a puppet that never leaves the
            // floor keeps 0 and misses the lower bound of 0.8 m.
            float start = puppet._interactionSystem.hips.Position.Y, top = 0;
            Tap(yard, puppet.HumanActorAction1Down, puppet.HumanActorAction1Up);
            yard.Run(1.5, () => top = MathF.Max(top, puppet._interactionSystem.hips.Position.Y - start));
            heights.Add(top);
        }
        table.Between("jumps: lowest", heights.Min(), 0.8, 1.5, "m");
        table.Between("jumps: highest", heights.Max(), 0.8, 1.5, "m");
    }

    /// <summary>Runs at it, jumps where it is too high, reaches, and pulls up.</summary>
    static void Climb(BenchTable table)
    {
        foreach (float height in (float[])[1.3f, 1.65f, 2])
        {
            int up = 0;
            foreach (var (yard, puppet) in Yards())
            {
                // The block reaches from Z = 2 to 16 with its top at the given height, so the
                // puppet, starting at Z = 0, runs straight into its front face.
                PuppetYard.Block(new(0, height / 2, 9), new(8, height, 14));
                var hips = puppet._interactionSystem.hips;
                // The random wait shifts the start by up to 0.2 s, so the seeds do not all arrive
                // in the same pose.
                yard.Run(1 + yard.Spread(0.2f));
                PuppetYard.Steer(puppet, ahead);
                while (hips.Position.Z < (height > 1.5f ? 0.9f : 0.3f)) yard.Run(Clock.Step);
                // Ledges above 1.5 m are jumped at from Z = 0.9, about 1.1 m before the face; the
                // lower one is only reached for, from Z = 0.3.
                if (height > 1.5f) Tap(yard, puppet.HumanActorAction1Down, puppet.HumanActorAction1Up);
                puppet.HumanActorAction2Down();
                // Reaches until a hand holds, but gives up after 100 ticks; the attempt then goes
                // on and most likely fails the height test below.
                for (int tick = 0; tick < 100 && !puppet.IsGrabbing(); tick++) yard.Run(Clock.Step);
                yard.Run(0.1);
                // Pressed while the hands hold on, this button pulls the puppet up.
                puppet.HumanActorAction1Down();
                yard.Run(2, () =>
                {
                    // Lets go only once the hips are 0.2 m above the edge; sooner, the puppet
                    // would drop back down the face.
                    if (hips.Position.Y > height + 0.2f) puppet.HumanActorAction2Up();
                });
                // Judged after the full 2 s, so one that rose and then fell off does not count.
                if (hips.Position.Y > height + 0.3f) up++;
            }
            table.AtLeast($"pulls itself onto a ledge of {height} m, of {Seeds}", up, Seeds);
        }
    }

    /// <summary>By a tap, from a stand.</summary>
    static void Grab(BenchTable table)
    {
        foreach (float distance in (float[])[0.8f, 1.6f])
        {
            int held = 0;
            foreach (var (yard, puppet) in Yards())
            {
                // The rival stands straight ahead but is turned any way, so the hold has to work
                // from front, side and back.
                yard.Enter(new(0, 0, distance), yard.Spread(180));
                yard.Run(1);
                TapGrab(yard, puppet);
                yard.Run(2);
                if (puppet.IsGrabbing()) held++;
            }
            table.AtLeast($"takes hold of a rival {distance} m away, of {Seeds}", held, Seeds);
        }
    }

    /// <summary>
    /// The same tap serves twice: the first takes and lifts the rival, the second throws it. The
    /// throw is measured from where the rival's hips are at the second tap to where they are 2.5 s
    /// later.
    /// </summary>
    static void LiftAndThrow(BenchTable table)
    {
        var (lifts, throws) = (new List<double>(), new List<double>());
        foreach (var (yard, puppet) in Yards())
        {
            var rival = yard.Enter(new(0, 0, 0.8f + yard.Spread(0.1f)), 180 + yard.Spread(40));
            yard.Run(1);
            double pressed = Clock.Time, overhead = double.PositiveInfinity;
            TapGrab(yard, puppet);
            yard.Run(2.5, () =>
            {
                // Math.Min keeps the first moment at which the rival's spine is above the lifter's
                // head; later ticks only offer larger times.
                if (rival._interactionSystem.spine.Position.Y > puppet._interactionSystem.head.Position.Y) overhead = Math.Min(overhead, Clock.Time - pressed);
            });
            lifts.Add(overhead);
            var start = rival._interactionSystem.hips.Position;
            TapGrab(yard, puppet);
            yard.Run(2.5);
            throws.Add((rival._interactionSystem.hips.Position - start).Flat.Length());
        }
        table.AtMost("lifts a limp rival overhead within", lifts.Max(), 2, "s");
        table.AtLeast("throws it", throws.Min(), 6, "m");
        table.Note($"lifts {string.Join(" ", lifts.Select(l => l.ToString("0.0")))}; throws {string.Join(" ", throws.Select(l => l.ToString("0.0")))}");
    }

    static void KnockOut(BenchTable table)
    {
        var (falls, rises) = (new List<double>(), new List<double>());
        foreach (var (yard, puppet) in Yards())
        {
            var body = puppet._interactionSystem;
            yard.Run(1);
            float high = body.spine.Position.Y;
            puppet._humanActor.KnockOut();
            double start = Clock.Time, lying = double.PositiveInfinity, standing = double.PositiveInfinity;
            yard.Run(12, () =>
            {
                if (body.spine.Position.Y < high / 2) lying = Math.Min(lying, Clock.Time - start);
                // Standing counts only after lying has been seen. Without that condition the first
                // ticks, in which the puppet is still upright, would pass as a recovery.
                if (double.IsFinite(lying) && Tilt(puppet) < 15 && body.head.Position.Y > 1.1f) standing = Math.Min(standing, Clock.Time - start);
            });
            falls.Add(lying);
            rises.Add(standing);
        }
        table.AtMost("knocked out: trunk drops by half within", falls.Max(), 1, "s");
        table.AtMost("knocked out: stands again within", rises.Max(), 6, "s");
    }

    static void Punches(BenchTable table)
    {
        var hits = new List<double>();
        foreach (var (yard, puppet) in Yards())
        {
            var rival = yard.Enter(new(0, 0, 0.9f), 180 + yard.Spread(40));
            float dazed = 0;
            int count = 0;
            yard.Run(1);
            // Ends when the rival is out or after 30 s; in the second case the seed adds infinity
            // rather than its count.
            for (double end = Clock.Time + 30; Clock.Time < end && !rival.ContainStatus(bsUnconcious);)
            {
                yard.Run(Clock.Step);
                var way = (rival._interactionSystem.hips.Position - puppet._interactionSystem.hips.Position).Flat;
                // Walks up to 0.95 m and stops there, while blows start within 1.15 m, so small
                // shoves apart do not interrupt the punching.
                PuppetYard.Steer(puppet, way.Length() > 0.95f ? way.Unit : default);
                // Pressed on frames divisible by 20 and released three frames later, say 40 and
                // 43, so each blow is a press of its own.
                if (way.Length() < 1.15f && Clock.Frame % 20 == 0) puppet.HumanActorMainActionDown();
                if (Clock.Frame % 20 == 3) puppet.HumanActorMainActionUp();
                // A hit is any rise of the knock-out value since the last tick. Recovery lowers
                // the value and is not counted, and two hits within one tick count as one.
                if (rival.GetKnockOutValue() > dazed) count++;
                dazed = rival.GetKnockOutValue();
            }
            hits.Add(rival.ContainStatus(bsUnconcious) ? count : double.PositiveInfinity);
        }
        table.Between("hits that knock a fresh rival out: fewest", hits.Min(), 3, 6);
        table.Between("hits that knock a fresh rival out: most", hits.Max(), 3, 6);
    }

    static void Brawl(BenchTable table)
    {
        int seed = 0;
        // Spreading into a list runs each fight to its end, and reads who is stuck, before Yards
        // builds the next world. Twenty seeds with five fighters make the 100 in the row's name.
        List<string> stuck = [.. Yards().SelectMany(y => new PuppetBrawl(y.Item1, ++seed).Fight())];
        table.AtMost("stuck after a brawl by random buttons, of 100", stuck.Count, 0);
        foreach (var who in stuck) table.Note("stuck " + who);
    }

    /// <summary>
    /// A lazy sequence on purpose: the caller's loop body runs at the yield, with the watcher still
    /// hooked, and going on disposes it. Don't collect the yards first, since building the next one
    /// resets the loop that the previous one runs on.
    /// </summary>
    static IEnumerable<(PuppetYard, HumanController)> Yards()
    {
        for (int seed = 1; seed <= Seeds; seed++)
        {
            var yard = new PuppetYard(seed);
            var puppet = yard.Enter(default);
            using var watch = Loop.Add(Phase.End, () =>
            {
                // The list is read anew at each tick, so rivals who enter later are watched as
                // well.
                foreach (var other in yard.Puppets)
                    foreach (var muscle in other._puppet.muscles) fastest = MathF.Max(fastest, float.IsFinite(muscle.Position.X) ? muscle.body.Velocity.Length() : float.PositiveInfinity);
            });
            yield return (yard, puppet);
        }
    }

    /// <summary>
    /// 0 degrees is upright, 90 is lying level.
    /// </summary>
    static float Tilt(HumanController puppet) => Directions.DegreesBetween(puppet._interactionSystem.GetBodyUp(), Vector3.UnitY);

    /// <summary>
    /// The release also calls Action2Function, before the button goes up; a plain Tap of the button
    /// would leave that call out.
    /// </summary>
    static void TapGrab(PuppetYard yard, HumanController puppet) => Tap(yard, puppet.HumanActorAction2Down, () =>
    {
        puppet.Action2Function();
        puppet.HumanActorAction2Up();
    });

    /// <summary>
    /// Ticks must pass between press and release, or both would fall into the same tick and the
    /// puppet would see no held button.
    /// </summary>
    static void Tap(PuppetYard yard, Action press, Action release)
    {
        press();
        yard.Run(0.06);
        release();
    }
}
