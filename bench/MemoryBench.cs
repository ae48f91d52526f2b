using System.Diagnostics;
using System.Globalization;

namespace Knockabout.Bench;

/// <summary>
/// What a whole evening takes of the machine's memory: matches on all stages, and between them a way through the lobby's screens.
/// The player is a process of its own, in which no other bench has left anything.
/// </summary>
static class MemoryBench
{
    const int WarmUp = 3;

    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("knockabout-memory").FullName;
        var start = new ProcessStartInfo(Environment.ProcessPath!, [Evening.Switch, folder]) { RedirectStandardOutput = true };
        using var player = Process.Start(start)!;
        double[] sizes = [.. player.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => double.Parse(line, CultureInfo.InvariantCulture))];
        player.WaitForExit();
        Directory.Delete(folder, recursive: true);
        if (sizes.Length < Evening.Matches) throw new InvalidOperationException($"The player left after {sizes.Length} matches; {Evening.LogFile} says why.");
        table.AtMost($"memory after {Evening.Matches} matches", sizes[^1], 600, "MB");
        table.AtMost($"of that after {WarmUp}", sizes[^1] / sizes[WarmUp - 1], 1.1);
        table.Note(string.Join(", ", sizes.Select(size => size.ToString("0", CultureInfo.InvariantCulture))) + " MB");
    }
}
