using System.Diagnostics;
using System.Globalization;
using Knockabout.Data.Tables;
using Knockabout.Match.Tools;

namespace Knockabout.Bench;

/// <summary>
/// Whether a player's device shows of a match elsewhere what it would show of one on its own machine: every skill, prop and
/// state, also to somebody whose line was gone for a moment. ACTS="prop 30100;late rival state fire" tries only these.
/// </summary>
static class LikenessBench
{
    const int Port = 7810;

    /// <summary>Bodies fall a little differently each time, and what follows from that is no fault.</summary>
    const int ByChance = 5;

    /// <summary>What comes and goes by itself.</summary>
    static readonly string[] noise = ["surprise-box", "BoxArrives", "PropSpawned", "OnStartCombat", "WalkOrRun", "onUpdateTeamScore", "Laughing", "Warning_", "crown"];

    public static void Run(BenchTable table)
    {
        string[] acts = Environment.GetEnvironmentVariable("ACTS")?.Split(';', StringSplitOptions.RemoveEmptyEntries) ?? [.. All()];
        using Process host = Start("host"), device = Start("device"), alone = Start("alone");
        Process[] peers = [host, device, alone];
        int different = 0;
        foreach (string act in acts)
        {
            foreach (var peer in peers) peer.StandardInput.WriteLine(act);
            string[] differences = [.. Compare(Read(alone), Read(device))];
            if (differences.Length == 0) continue;
            different++;
            table.Note(act);
            foreach (string difference in differences) table.Note("  " + difference);
        }
        table.AtMost($"of {acts.Length} skills, props and states other on a device", different, ByChance);
        foreach (var peer in peers) peer.StandardInput.Close();
    }

    static IEnumerable<string> All() =>
    [
        .. RoleStaticData.Instance.Data.SelectMany(role => new[] { $"great {role.ID}", $"small {role.ID}" }),
        .. PropStaticData.Instance.Data.Select(prop => $"prop {prop.ID}"), "box",
        .. StateParade.States.Keys.SelectMany(state => new[] { $"state {state}", $"late rival state {state}" }),
    ];

    /// <summary>Things by the seconds for which they were seen, events and sounds by whether they came at all.</summary>
    static IEnumerable<string> Compare(Dictionary<string, double> here, Dictionary<string, double> there)
    {
        foreach (string what in here.Keys.Union(there.Keys).Order(StringComparer.Ordinal))
        {
            var (a, b) = (here.GetValueOrDefault(what), there.GetValueOrDefault(what));
            bool isMoment = what.StartsWith("event") || what.StartsWith("sound");
            bool differs = isMoment ? a == 0 != (b == 0) : Math.Abs(a - b) > 0.4 + 0.3 * Math.Max(a, b) || Math.Min(a, b) == 0 && Math.Max(a, b) > 0.1;
            if (differs && !noise.Any(what.Contains)) yield return $"{what}: {a:0.0} here, {b:0.0} there";
        }
    }

    /// <summary>Waits until it can begin.</summary>
    static Process Start(string role)
    {
        var peer = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Knockabout.Bench.dll"), LikenessPeer.Switch, role, $"{Port}"])
        {
            RedirectStandardOutput = true, RedirectStandardInput = true,
        })!;
        while (peer.StandardOutput.ReadLine() is { } line && line != "ready") { }
        return peer;
    }

    static Dictionary<string, double> Read(Process peer)
    {
        var seen = new Dictionary<string, double>();
        while (peer.StandardOutput.ReadLine() is { } line && line != LikenessWatch.End)
            if (line.Split('\t') is [var what, var much] && double.TryParse(much, CultureInfo.InvariantCulture, out double number)) seen[what] = number;
        return seen;
    }
}
