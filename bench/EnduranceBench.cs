using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>Twelve robots fight for twenty minutes: whoever falls must not stay in anybody's memory.</summary>
static class EnduranceBench
{
    const uint Seconds = 20 * 60;

    /// <summary>By then everything has been used once, and only what is never given back still grows.</summary>
    const double WarmUp = 120;

    const int NoGoal = 0;

    public static void Run(BenchTable table)
    {
        var usual = GameSettings.GAME_TIME_FOR_POINT;
        GameSettings.GAME_TIME_FOR_POINT = 2 * Seconds;
        using var match = new RobotMatch("Map501", seed: 1, GameManager.GameType.Point).Play(WarmUp, () => UIFightData.SetInfo(1, NoGoal, GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD));
        long before = GC.GetTotalMemory(forceFullCollection: true);
        match.Play(WarmUp + Seconds);
        GameSettings.GAME_TIME_FOR_POINT = usual;
        table.AtMost("memory that twelve robots add in 20 minutes", (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6, 10, "MB");
        table.Note($"{match.Seconds:0} s, {match.Falls} falls, {match.KnockOuts} knock-outs");
    }
}
