using System.Diagnostics;

namespace Knockabout.Bench;

/// <summary>
/// How long a player waits for the game itself, with everything already made once: from the double click to the main screen,
/// and from there to the count-down of a match. Scripted runs don't wait for clocks, so the search for rivals costs nothing here.
/// </summary>
static class StartBench
{
    const string ToTheMainScreen = """
        0 await quickStartObject

        """;

    const string ToTheCountDown = ToTheMainScreen + """
        +0.5 click quickStartObject
        +0 await _okButton
        +0.2 click _okButton
        +0 await okButton
        +0.5 click iconImage
        +0.2 click okButton
        +0 await _startCountdownObject
        """;

    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("knockabout-start").FullName;
        Time(folder, ToTheCountDown);
        double start = Best(folder, ToTheMainScreen);
        table.AtMost("from the start to the main screen", start, 2, "s");
        table.AtMost("from quick start to the count-down", Best(folder, ToTheCountDown) - start, 6, "s");
        Directory.Delete(folder, recursive: true);
    }

    static double Best(string folder, string script) => Enumerable.Range(0, 3).Min(_ => Time(folder, script));

    static double Time(string folder, string script)
    {
        var file = Path.Combine(folder, "script.txt");
        File.WriteAllText(file, script);
        var program = Path.Combine(AppContext.BaseDirectory, "Knockabout.dll");
        var watch = Stopwatch.StartNew();
        var start = new ProcessStartInfo("dotnet", [program, "--no-lessons", "--data", folder, "--script", file]) { RedirectStandardOutput = true, RedirectStandardError = true };
        using var game = Process.Start(start)!;
        var errors = game.StandardError.ReadToEndAsync();
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (errors.Result.Contains(file)) throw new InvalidOperationException(errors.Result);
        return watch.Elapsed.TotalSeconds;
    }
}
