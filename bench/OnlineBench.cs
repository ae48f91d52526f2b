using System.Diagnostics;
using System.Globalization;

namespace Knockabout.Bench;

/// <summary>
/// A match over the network as its players have it: a host, a line that delays and loses, and twelve devices, each a process
/// of its own, on which somebody runs to and fro.
/// </summary>
static class OnlineBench
{
    const int HostPort = 7811, LinePort = 7812, Players = 12, Seconds = 40;

    public static void Run(BenchTable table)
    {
        RunToAndFro(table);
        ChaseBall(table);
    }

    static void RunToAndFro(BenchTable table)
    {
        var watch = Stopwatch.StartNew();
        using var host = Open($"501:Point:{Players}");
        table.AtMost("until the host listens and the arena stands", watch.Elapsed.TotalSeconds, 1.5, "s");

        using (BadLine())
        {
            var devices = Enumerable.Range(0, Players).Select(i => Visit(i)).ToArray();
            Thread.Sleep(TimeSpan.FromSeconds(Seconds / 2));
            var (before, begun) = (host.TotalProcessorTime, Stopwatch.StartNew());
            Thread.Sleep(TimeSpan.FromSeconds(Seconds / 4));
            host.Refresh();
            double share = (host.TotalProcessorTime - before) / begun.Elapsed;
            double memory = host.WorkingSet64 / 1e6;
            var figures = devices.Select(Read).ToArray();
            table.AtMost("to a device", figures.Average(f => f["received"]), 20, "kB/s");
            table.AtMost("from a device", figures.Average(f => f["sent"]), 2, "kB/s");
            table.AtMost("the host's share of a core", share * 100, 20, "%");
            table.AtMost("the host's memory", memory, 150, "MB");
            table.AtMost("running puppets that stand still, 100 ms, 5 % loss", figures.Average(f => f["still"]), 1, "%");
            table.AtMost("the longest time at which one does", figures.Max(f => f["longest"]), 0.1, "s");
            table.AtMost("from picture to picture runners change their step by", figures.Average(f => f["stumble"]) * 100, 4.5, "cm");
            table.AtMost("from a press to the host's answer", figures.Select(f => f["echo"]).Order().ElementAt(Players / 2), 0.16, "s");
            table.AtMost("nine of ten answers are here after", figures.Select(f => f["lateEcho"]).Order().ElementAt(Players / 2), 0.22, "s");
            table.AtMost("the own puppet is shown beside where it goes by", figures.Average(f => f["lead"]), 0.1, "m");
            table.AtMost("a key press shows after", figures.Select(f => f["answer"]).Order().ElementAt(Players / 2), 0.083, "s");
        }
        host.Kill();
        OnlineAttack.Run(table);
    }

    /// <summary>Two people run after a football all the time.</summary>
    static void ChaseBall(BenchTable table)
    {
        using var host = Open("502:Football:4");
        using (BadLine())
        {
            var figures = new[] { Visit(0, "chase"), Visit(1, "chase") }.Select(Read).ToArray();
            table.AtMost("a flying ball stands still", figures.Average(f => f["still"]), 1, "%");
            table.AtMost("the longest time at which it does", figures.Max(f => f["longest"]), 0.1, "s");
        }
        host.Kill();
    }

    static Process Open(string match)
    {
        var host = Start("Knockabout", "--match-host", "--port", $"{HostPort}", "--scene", match);
        while (host.StandardOutput.ReadLine() is { } line && !line.Contains("Players may come")) { }
        return host;
    }

    static LossyLine BadLine() => new(LinePort, HostPort, delay: TimeSpan.FromMilliseconds(40), unevenness: TimeSpan.FromMilliseconds(20), loss: 0.05);

    static Process Visit(int device, params string[] words) => Start("Knockabout.Bench", [OnlineVisitor.Switch, $"{LinePort}", $"{Seconds}", $"{device}", .. words]);

    static Process Start(string program, params string[] words) => Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, program + ".dll"), .. words])
    {
        RedirectStandardOutput = true, RedirectStandardInput = true,
    })!;

    /// <summary>The last line says "name=number" for each figure.</summary>
    static Dictionary<string, double> Read(Process device)
    {
        string last = device.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)[^1];
        device.Dispose();
        return last.Split(' ').Select(word => word.Split('=')).ToDictionary(pair => pair[0], pair => double.Parse(pair[1], CultureInfo.InvariantCulture));
    }
}
