using System.Diagnostics;
using System.Globalization;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Bench;

/// <summary>Whether a player's device shows of a match elsewhere what it shows of one on this machine: every skill, prop and state.</summary>
static class LikenessBench
{
    const int Port = 7810;

    /// <summary>What comes and goes by itself.</summary>
    static readonly string[] noise = ["surprise-box", "BoxArrives", "PropSpawned", "status ", "OnStartCombat", "WalkOrRun", "log ", "onUpdateTeamScore", "size of puppet", "Laughing", "Warning_"];

    public static void Run(BenchTable table)
    {
        string[] wanted = (Environment.GetEnvironmentVariable("ACTS") ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries);
        using var alone = Start("alone");
        using var host = Start("host");
        Await(host, "ready");
        using var device = Start("device");
        Await(device, "ready");
        Await(alone, "ready");
        foreach (string act in wanted.Length > 0 ? wanted : All())
        {
            foreach (var peer in new[] { host, device, alone }) peer.StandardInput.WriteLine(act);
            var (here, there) = (Read(alone), Read(device));
            var differences = Compare(here, there).ToArray();
            table.AtMost(act, differences.Length, 0);
            foreach (var difference in differences) table.Note(difference);
            if (Environment.GetEnvironmentVariable("ALL") is not null)
                foreach (string what in here.Keys.Union(there.Keys).Order(StringComparer.Ordinal)) table.Note($"    {what}: {here.GetValueOrDefault(what):0.0} here, {there.GetValueOrDefault(what):0.0} there");
        }
        foreach (var peer in new[] { host, device, alone }) peer.StandardInput.Close();
    }

    static IEnumerable<string> All() =>
    [
        .. RoleStaticData.Instance.Data.Select(role => $"great {role.ID}"), .. RoleStaticData.Instance.Data.Select(role => $"small {role.ID}"),
        .. PropStaticData.Instance.Data.Select(prop => $"prop {prop.ID}"), .. StateParade.States.Keys.Select(state => $"state {state}"), "box",
    ];

    static IEnumerable<string> Compare(Dictionary<string, double> here, Dictionary<string, double> there)
    {
        foreach (string what in here.Keys.Union(there.Keys).Order(StringComparer.Ordinal))
        {
            if (noise.Any(what.Contains)) continue;
            var (a, b) = (here.GetValueOrDefault(what), there.GetValueOrDefault(what));
            bool isThing = !what.StartsWith("event") && !what.StartsWith("sound") && !what.StartsWith("log");
            if (isThing ? Math.Abs(a - b) > 0.4 + 0.3 * Math.Max(a, b) || Math.Min(a, b) == 0 && Math.Max(a, b) > 0.1 : a == 0 != (b == 0)) yield return $"{what}: {a:0.0} here, {b:0.0} there";
        }
    }

    static Process Start(string role) => Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Knockabout.Bench.dll"), LikenessPeer.Switch, role, $"{Port}"])
    {
        RedirectStandardOutput = true, RedirectStandardInput = true,
    })!;

    static void Await(Process peer, string word)
    {
        while (peer.StandardOutput.ReadLine() is { } line && line != word) { }
    }

    static Dictionary<string, double> Read(Process peer)
    {
        var seen = new Dictionary<string, double>();
        while (peer.StandardOutput.ReadLine() is { } line && line != "told")
            if (line.Split('\t') is [var what, var much] && double.TryParse(much, CultureInfo.InvariantCulture, out double number)) seen[what] = number;
        return seen;
    }
}
