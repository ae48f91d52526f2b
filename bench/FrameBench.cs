/*
 * Times how long a hidden window takes to draw and present a picture, in a match eight seconds old
 * and in the lobby, at three qualities. Run loads each scene and hands the window to Measure,
 * where Picture plays one tick before each timed picture. Collecting times the gathering of the
 * draw list alone; it reads the stage as it stands, so it has to come before the match is reset.
 */
using System.Diagnostics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Toybox;
using Knockabout.Window;

namespace Knockabout.Bench;

/// <summary>A picture of a running match with its screen, as the player's window draws it. Without a display run it under a virtual one.</summary>
static class FrameBench
{
    const int Width = 1280, Height = 720, Pictures = 60;
    const double SecondsIntoTheMatch = 8;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        Loop.Reset();
        using var window = new GameWindow("Knockabout", Width, Height, isHidden: true);
        SceneTree.Load("match");
        Loop.Run(SecondsIntoTheMatch);
        Measure(table, window, "a fight", goal: 40);
        table.AtMost("to find out what to draw", Collecting(), 2, "ms");
        Loop.Reset();
        SceneTree.Load("lobby-stage");
        Measure(table, window, "the lobby", goal: 25);
        Loop.Reset();
    }

    static void Measure(BenchTable table, GameWindow window, string what, double goal)
    {
        foreach (var (name, quality) in new[] { ("low", Quality.Low), ("medium", Quality.Medium), ("high", Quality.High) })
        {
            window.Quality = quality;
            // Drawn before the clocks start, so the first picture after a change of quality stays
            // out of the figures.
            window.Draw(1, waits: true);
            var before = Environment.CpuUsage.TotalTime;
            double[] times = [.. Enumerable.Range(0, Pictures).Select(_ => Picture(window))];
            // Processor time of the whole process over its threads, so it can exceed what the
            // watch shows.
            double work = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / Pictures;
            // The sorted time at index 15 of 60: near the quick end, where a few slow pictures
            // can't move it.
            double typical = times.Order().ElementAt(Pictures / 4);
            if (quality == Quality.Low) table.AtMost($"{what} at {Width}x{Height}, low, with software OpenGL", typical, goal, "ms");
            else table.Note($"{name}: {typical:0.0} ms");
            table.Note($"{name}, all processors together, with the tick: {work:0} ms");
        }
    }

    static double Picture(GameWindow window)
    {
        Loop.Tick();
        var watch = Stopwatch.StartNew();
        window.Draw(0.5f);
        window.Present();
        return watch.Elapsed.TotalMilliseconds;
    }

    static double Collecting()
    {
        const int Times = 500;
        var list = new DrawList();
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < Times; i++)
        {
            list.Clear();
            Stage.Collect(list, 0.5f);
        }
        return watch.Elapsed.TotalMilliseconds / Times;
    }
}
