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
            var before = match.Crowded;
            foreach (var human in HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group).ToArray()) StateParade.States[state](human, Lasts);
            match.Play(match.Seconds + Lasts);
            table.AtMost($"a tick of twelve with {state} against the bare solver",
                (match.Crowded.All - before.All) / (match.Crowded.Solver - before.Solver), 1.5, "x");
        }
    }
}
