/*
 * Measures how quickly and how steadily a puppet answers its buttons. Each test goes through the
 * same twenty seeds: Yards builds a yard with a settled puppet, the test presses something, and
 * SecondsUntil steps the yard until the effect shows. The worst of the twenty goes into the table,
 * except for the slide and the punch, where the median does.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Bench;

/// <summary>How soon a puppet does what its player presses, over twenty seeds and as many moments.</summary>
static class FeelBench
{
    /// <summary>
    /// Also the length of each list of results, on which the index of the medians relies.
    /// </summary>
    const int Seeds = 20;
    const float PunchingRange = 0.9f, ArmsLength = 0.38f;

    static readonly Vector3 ahead = Vector3.UnitZ;

    public static void Run(BenchTable table)
    {
        StartAndStop(table);
        Tap(table);
        Turn(table);
        Jump(table);
        Punch(table);
    }

    static void StartAndStop(BenchTable table)
    {
        var (starts, hops, slides) = (new List<double>(), new List<double>(), new List<double>());
        foreach (var (yard, puppet) in Yards())
        {
            var hips = puppet._interactionSystem.hips;
            var start = hips.Position;
            float top = 0;
            PuppetYard.Steer(puppet, ahead);
            starts.Add(SecondsUntil(yard, () =>
            {
                // Measured inside the condition, so the hop covers just the time up to the first
                // metre; starting from 0, it ignores hips that sink.
                top = MathF.Max(top, hips.Position.Y - start.Y);
                return hips.Position.Z - start.Z > 1;
            }));
            hops.Add(top);
            // The varying extra time makes the release fall on different moments of the run.
            yard.Run(2 + yard.Spread(0.2f));
            float let = hips.Position.Z;
            PuppetYard.Steer(puppet, default);
            yard.Run(1.5);
            slides.Add(hips.Position.Z - let);
        }
        table.AtMost("runs the first metre within", starts.Max() * 1000, 450, "ms");
        table.AtMost("hops when it starts", hops.Max() * 100, 5, "cm");
        // Of twenty sorted values, index 10 is the eleventh, the upper of the two in the middle.
        table.AtMost("slides on when it stops, in the median", slides.Order().ElementAt(Seeds / 2) * 100, 25, "cm");
    }

    /// <summary>Half a second on, a tenth off.</summary>
    static void Tap(BenchTable table)
    {
        var hops = new List<double>();
        foreach (var (yard, puppet) in Yards())
        {
            var hips = puppet._interactionSystem.hips;
            float start = hips.Position.Y, top = 0;
            // Ten taps of 0.6 s in all, with one start height and one maximum for the lot. Only
            // the half seconds with the direction held are watched.
            for (int tap = 0; tap < 10; tap++)
            {
                PuppetYard.Steer(puppet, ahead);
                yard.Run(0.5, () => top = MathF.Max(top, hips.Position.Y - start));
                PuppetYard.Steer(puppet, default);
                yard.Run(0.1);
            }
            hops.Add(top);
        }
        table.AtMost("hops when a direction is tapped", hops.Max() * 100, 6, "cm");
    }

    static void Turn(BenchTable table)
    {
        var times = new List<double>();
        foreach (var (yard, puppet) in Yards())
        {
            PuppetYard.Steer(puppet, -ahead);
            // Turned round means that the front of the body, seen from above, is less than 30
            // degrees off the new direction.
            times.Add(SecondsUntil(yard, () => Directions.DegreesBetween(puppet._interactionSystem.GetBodyFront().Flat, -ahead) < 30));
        }
        table.AtMost("has turned round after", times.Max() * 1000, 250, "ms");
    }

    static void Jump(BenchTable table)
    {
        var times = new List<double>();
        foreach (var (yard, puppet) in Yards())
        {
            var body = puppet._interactionSystem;
            float floor = body.ball.Position.Y;
            puppet.HumanActorAction1Down();
            yard.Run(Clock.Step);
            puppet.HumanActorAction1Up();
            // The tick for which the button was held is added, since SecondsUntil begins counting
            // after it. The ball has to rise 3 cm above where it rested and the lower foot has to
            // be above 8 cm, so lifting one leg isn't enough.
            times.Add(Clock.Step + SecondsUntil(yard, () => body.ball.Position.Y > floor + 0.03f && MathF.Min(body.leftFoot.Position.Y, body.rightFoot.Position.Y) > 0.08f));
        }
        table.AtMost("is off the floor after", times.Max() * 1000, 120, "ms");
    }

    static void Punch(BenchTable table)
    {
        var times = new List<double>();
        foreach (var (yard, puppet) in Yards(rivalAt: PunchingRange))
        {
            var body = puppet._interactionSystem;
            float chest = body.spine.Position.Z;
            puppet.HumanActorMainActionDown();
            yard.Run(Clock.Step);
            puppet.HumanActorMainActionUp();
            // Compares with where the chest was at the press, not where it is now, so leaning or
            // stepping forward helps the fist to get there.
            times.Add(Clock.Step + SecondsUntil(yard, () => MathF.Max(body.leftHand.Position.Z, body.rightHand.Position.Z) > chest + ArmsLength));
        }
        table.AtMost("has its fist out after, in the median", times.Order().ElementAt(Seeds / 2) * 1000, 220, "ms");
    }

    static double SecondsUntil(PuppetYard yard, Func<bool> isDone)
    {
        double time = 0;
        // Gives up after about 2 s and returns that time. It lies far above each goal in this
        // class, so in the rows that take the worst, a single failure shows as short.
        while (time < 2)
        {
            yard.Run(Clock.Step);
            time += Clock.Step;
            if (isDone()) break;
        }
        return time;
    }

    /// <summary>
    /// The next yard is built only when the loop has finished with the one before. A distance of 0
    /// means no rival; otherwise one stands that far ahead, turned by 180.
    /// </summary>
    static IEnumerable<(PuppetYard, HumanController)> Yards(float rivalAt = 0)
    {
        for (int seed = 1; seed <= Seeds; seed++)
        {
            var yard = new PuppetYard(seed);
            var puppet = yard.Enter(default);
            if (rivalAt > 0) yard.Enter(ahead * rivalAt, 180);
            yard.Run(1.5 + yard.Spread(0.3f));
            yield return (yard, puppet);
        }
    }
}
