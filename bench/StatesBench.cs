using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Tools;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>What it costs when all twelve burn, are ice or sit in bubbles at once, against the same seconds of the same match without.</summary>
static class StatesBench
{
    const float Lasts = 6;
    const int TicksBefore = 50;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        double usual = Quickest(null);
        table.Note($"a tick of twelve without: {usual:0.00} ms");
        foreach (string state in new[] { "fire", "ice", "bubble" })
        {
            double tick = Quickest(state);
            table.AtMost($"a tick of twelve with {state} against one without", tick / usual, 1.5, "x");
            table.Note($"{tick:0.00} ms");
        }
    }

    /// <summary>Of three runs: the compiler only ever makes one slower.</summary>
    static double Quickest(string? state) => Enumerable.Range(0, 3).Min(_ => MillisecondsOfTick(state));

    static double MillisecondsOfTick(string? state)
    {
        using var match = new RobotMatch("Map501", seed: 1);
        for (int seconds = 1; match.Ticks < TicksBefore; seconds++) match.Play(seconds);
        var (before, ticks) = (Environment.CpuUsage.TotalTime, match.Ticks); // other programs take no part in it
        if (state is not null)
            foreach (var human in HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).ToArray()) StateParade.States[state](human, Lasts);
        match.Play(match.Seconds + Lasts);
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / (match.Ticks - ticks);
    }
}
