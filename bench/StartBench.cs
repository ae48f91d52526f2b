using System.Diagnostics;

namespace Knockabout.Bench;

/// <summary>From a player's double click to the lobby's main screen, with everything already made once.</summary>
static class StartBench
{
    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("knockabout-start").FullName;
        var script = Path.Combine(folder, "script.txt");
        File.WriteAllText(script, "0 await quickStartObject\n");
        Time(folder, script);
        table.AtMost("from the start to the main screen", Enumerable.Range(0, 3).Min(_ => Time(folder, script)), 2, "s");
        Directory.Delete(folder, recursive: true);
    }

    static double Time(string folder, string script)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Knockabout.dll");
        var watch = Stopwatch.StartNew();
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program, "--data", folder, "--script", script]) { RedirectStandardOutput = true })!;
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        return watch.Elapsed.TotalSeconds;
    }
}
