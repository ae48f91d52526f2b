using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>Whole matches of twelve robots in all arenas: each must end by itself and have in it whatever makes a brawl.</summary>
static class MatchBench
{
    /// <summary>The count-down, five minutes, sudden death and the result.</summary>
    const int Matches = 100, MostSeconds = 380;

    const int InARow = 10;

    static readonly string[] maps = ["Map501", "Map605", "Map608", "Map604", "Map603", "Map502"];

    public static void Run(BenchTable table)
    {
        Toys.Register();
        var played = new List<RobotMatch>();
        var left = new List<(int Objects, long Bytes)>();
        for (int i = 0; i < Matches; i++)
        {
            using (var match = new RobotMatch(maps[i % maps.Length], seed: i)) played.Add(match.Play(MostSeconds));
            left.Add((SceneTree.FindAll<Component>(includeInactive: true).Count, GC.GetTotalMemory(forceFullCollection: true)));
        }

        table.AtLeast("matches that end by themselves", played.Count(m => m.IsOver), Matches);
        table.Note($"they take {played.Min(m => m.Seconds):0} to {played.Max(m => m.Seconds):0} s, {played.Average(m => m.Seconds):0} on average");
        AtLeastOne(table, "knock-outs", played, m => m.KnockOuts);
        AtLeastOne(table, "throws", played, m => m.Throws);
        AtLeastOne(table, "falls", played, m => m.Falls);
        AtLeastOne(table, "props taken", played, m => m.PropsTaken);
        AtLeastOne(table, "props used", played, m => m.PropsUsed);
        ShowErrors(table, played);

        PlayOtherKinds(table);

        // Single figures say little: the solver keeps the last match's world until the next one begins.
        var early = left.Skip(InARow).Take(InARow).ToList();
        var late = left.TakeLast(InARow).ToList();
        double tens = Matches / (double)InARow - 2;
        table.AtMost("objects left over by ten matches", (late.Average(l => l.Objects) - early.Average(l => l.Objects)) / tens, 0);
        table.AtMost("memory left over by ten matches", (late.Average(l => l.Bytes) - early.Average(l => l.Bytes)) / tens / 1e6, 1, "MB");

        var warm = played.Skip(InARow).ToList();
        double tick = RobotMatch.Mean.Of(warm.Select(m => m.CrowdedTick));
        table.AtMost("a tick of twelve against the bare solver", tick / RobotMatch.Mean.Of(warm.Select(m => m.BareSolver)), 2, "x");
        table.Note($"{tick * 1000:0.00} ms a tick");
        table.AtLeast("faster than real time", warm.Sum(m => m.Ticks) * Clock.Step / warm.Sum(m => m.RealSeconds), 20, "x");
        table.AtMost("allocated in a tick", warm.Sum(m => m.Allocated) / 1024.0 / warm.Sum(m => m.Ticks), 2, "KB");
    }

    static void PlayOtherKinds(BenchTable table)
    {
        var kinds = Enum.GetValues<GameManager.GameType>().Where(t => t is not (GameManager.GameType.Life or GameManager.GameType.LocalPractice)).ToArray();
        int ended = 0;
        foreach (var kind in kinds)
        {
            string map = kind == GameManager.GameType.TeamFootBallMatch ? "Map502" : maps[ended % maps.Length];
            using var match = new RobotMatch(map, seed: 1, kind).Play(MostSeconds);
            if (match.IsOver) ended++;
            table.Note($"{kind}: {match.Seconds:0} s, {match.KnockOuts} knock-outs, {match.Throws} throws, {match.Falls} falls, {match.PropsTaken} props taken, {match.PropsUsed} used");
            foreach (var error in match.Errors.Distinct().Take(5)) table.Note(error);
        }
        table.AtLeast("other kinds of match that end by themselves", ended, kinds.Length);
    }

    static void AtLeastOne(BenchTable table, string what, List<RobotMatch> played, Func<RobotMatch, int> count)
    {
        table.AtLeast($"matches with {what}", played.Count(m => count(m) > 0), Matches);
        table.Note($"{what}: {played.Average(count):0.0} a match");
    }

    static void ShowErrors(BenchTable table, List<RobotMatch> played)
    {
        table.AtMost("lines of errors", played.Sum(m => m.Errors.Count), 0);
        foreach (var error in played.SelectMany(m => m.Errors).Distinct().Take(10)) table.Note(error);
    }
}
