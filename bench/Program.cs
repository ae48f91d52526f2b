/*
 * Turns the command line into work. A leading switch hands the whole run to one other runner;
 * otherwise the words name benches, which are found by reflection and run in name order against
 * one shared BenchTable. Its count of shortfalls decides the exit code, 0 or 1. On Linux without a
 * display the program starts itself again under a virtual one and passes that run's exit code on.
 */
using System.Diagnostics;
using System.Reflection;

namespace Knockabout.Bench;

/// <summary>Measures what was promised: <c>bench -- puppet physics</c>, or <c>all</c>, which takes long. A class NameBench measures "name".</summary>
static class Program
{
    const string All = "all";

    static int Main(string[] names)
    {
        if (names is [OnlineVisitor.Switch, ..]) return OnlineVisitor.Run(names);
        if (names is [LikenessPeer.Switch, ..]) return LikenessPeer.Run(names);
        if (names is [Friend.Switch, ..]) return Friend.Run(names);
        if (names is [Evening.Switch, ..]) return Evening.Run(names);
        if (names is [LobbyCrowd.Switch, ..]) return LobbyCrowd.Run(names);
        if (names is [Film.Switch, _, _, ..]) return HasDisplay ? Film.Run(names) : RunUnderVirtualDisplay(names);
        var benches = Benches().ToDictionary(NameOf, StringComparer.OrdinalIgnoreCase);
        // Arena names pass this check although they are no benches, because RobotMatch.Chosen
        // reads them from the command line itself.
        if (names.Length == 0 || names.Any(name => name != All && !benches.ContainsKey(name) && !RobotMatch.Arenas.ContainsKey(name)))
        {
            Console.Error.WriteLine($"These can be measured: {string.Join(", ", benches.Keys)}; {All} measures everything; {Film.Usage}");
            return 1;
        }
        if (!HasDisplay) return RunUnderVirtualDisplay(names);

        // Must be taken before KeepLogApart redirects the console, or the results would land in
        // the log too.
        var output = Console.Out;
        var table = new BenchTable(output);
        KeepLogApart();
        foreach (var (name, bench) in benches.Where(b => names.Contains(All) || names.Contains(b.Key, StringComparer.OrdinalIgnoreCase)))
        {
            output.WriteLine(name);
            // Reflection binds by name and parameter, so a bench needs a public static
            // Run(BenchTable); without it this line throws.
            bench.GetMethod("Run", [typeof(BenchTable)])!.Invoke(null, [table]);
        }
        return table.Short == 0 ? 0 : 1;
    }

    static bool HasDisplay => !OperatingSystem.IsLinux()
        || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } || Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 };

    static IEnumerable<Type> Benches() =>
        Assembly.GetExecutingAssembly().GetTypes().Where(t => t.Name.EndsWith("Bench") && t.Name != "Bench").OrderBy(t => t.Name);

    static string NameOf(Type bench) => bench.Name[..^"Bench".Length].ToLowerInvariant();

    static int RunUnderVirtualDisplay(string[] names)
    {
        // The child gets the same words and finds DISPLAY set by xvfb-run, so it does not come
        // back here.
        using var run = Process.Start("xvfb-run", ["-a", "-s", "-screen 0 1920x1080x24 -noreset", Environment.ProcessPath!, .. names]);
        run.WaitForExit();
        return run.ExitCode;
    }

    /// <summary>What the game has to say lies in bench.log beside the program.</summary>
    static void KeepLogApart()
    {
        var log = TextWriter.Synchronized(new StreamWriter(Path.Combine(AppContext.BaseDirectory, "bench.log")) { AutoFlush = true });
        Console.SetOut(log);
        Console.SetError(log);
    }
}
