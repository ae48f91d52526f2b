using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>What it costs when all twelve burn, are ice or sit in bubbles at once.</summary>
static class StatesBench
{
    const float Lasts = 6;
    const int TicksBefore = 50;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        foreach (string state in new[] { "fire", "ice", "bubble" })
        {
            using var match = new RobotMatch("Map501", seed: 1);
            for (int seconds = 1; match.Ticks < TicksBefore; seconds++) match.Play(seconds);
            var (before, ticks) = (match.Crowded, match.Ticks);
            foreach (var human in HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).ToArray()) StateParade.States[state](human, Lasts);
            match.Play(match.Seconds + Lasts);
            double tick = (match.Crowded.All - before.All) / (match.Ticks - ticks), solver = (match.Crowded.Solver - before.Solver) / (match.Ticks - ticks);
            table.AtMost($"a tick of twelve with {state} against the bare solver of the same twelve afoot", tick / (before.Solver / ticks), 1.5, "x");
            table.Note($"{tick * 1000:0.00} ms, of which the solver takes {solver * 1000:0.00}; afoot {before.All * 1000 / ticks:0.00}");
        }
    }
}
