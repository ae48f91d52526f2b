/*
 * Checks three costs: a tick of a crowded scene, what opened but unused tools allocate, and the
 * longest step of a memory walk. Measure runs the loop and gives averages per tick, while
 * LongestStep drives the walk's enumerator by hand to find its worst step. Run resets the loop
 * between the crowd and the tools, so that the puppets don't weigh on the second figure.
 */
using System.Diagnostics;
using Knockabout.Client.Tools;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>What the developers' tools cost, and that they cost nothing while nobody uses them.</summary>
static class ToolsBench
{
    const int Ticks = 200;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        Loop.Reset();
        SceneTree.Load("tool-crowd");
        Loop.Run(2);
        table.AtMost("a tick of 200 puppets who stand", Measure(Ticks).Milliseconds, 20, "ms");

        Loop.Reset();
        // What the loop allocates without the tools. It is taken off the later figure, so only the
        // difference has to be 0.
        var (_, bare) = Measure(Ticks);
        DeveloperTools.Open();
        Loop.Run(0.2);
        table.AtMost("bytes a tick for tools that are switched off", Measure(Ticks).Bytes - bare, 0, "B");

        using var match = new RobotMatch("Map501", seed: 1);
        match.Play(10);
        table.AtMost("the longest tick of a walk through memory", LongestStep(new TestMemoryUsageLog()), 10, "ms");
    }

    static double LongestStep(TestMemoryUsageLog log)
    {
        double longest = 0;
        // The first walk only teaches the machine.
        for (int round = 0; round < 2; round++)
        {
            // Starting again from 0 in each round leaves the second walk's figure as the result.
            longest = 0;
            var walk = log.StartRecordWithWhile("GameNetworkManager.Instance", GameNetworkManager.Instance);
            for (bool goesOn = true; goesOn;)
            {
                long start = Stopwatch.GetTimestamp();
                goesOn = walk.MoveNext();
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }
        return longest;
    }

    static (double Milliseconds, double Bytes) Measure(int ticks)
    {
        // Counts what this thread allocates; work on other threads doesn't show in the bytes.
        long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        for (int i = 0; i < ticks; i++) Loop.Tick();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds / ticks, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)ticks);
    }
}
