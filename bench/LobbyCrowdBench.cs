using System.Diagnostics;
using System.Globalization;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;

namespace Knockabout.Bench;

/// <summary>A crowd comes into the lobby at once, and then somebody in it means harm.</summary>
static class LobbyCrowdBench
{
    static double longestTick;
    static long largest;

    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("lobby").FullName;
        Loop.IsLive = true;
        using (var lobby = DevLobbyServer.Start(0, folder))
        using (var crowd = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [LobbyCrowd.Switch, $"{lobby.Port}"]) { RedirectStandardOutput = true })!)
        {
            table.AtMost($"{LobbyCrowd.AtOnce} clients log in at once", Hear(crowd), 10, "s");
            Hear(crowd);
            table.Note($"{LobbyCrowd.All} come in: the longest tick {longestTick * 1000:0} ms");
            double longest = 0, tick = 0, raid = 0;
            foreach (var (what, _) in LobbyCrowd.Attacks) longest = Math.Max(longest, Suffer(what, ref tick));
            table.AtMost($"longest wait of others in a lobby of {LobbyCrowd.All}", longest, 0.2, "s");
            table.AtMost("longest tick there", tick * 1000, 20, "ms");

            lobby.Knobs.ShortestMatch = 0;
            foreach (var (what, _) in LobbyRaid.All) raid = Math.Max(raid, Suffer(what, ref tick));
            table.AtMost("longest wait of others while somebody wants to spoil it", raid, 0.25, "s");
            table.AtMost("memory of the lobby meanwhile", largest / (double)(1 << 20), 300, "MB");
            lobby.SaveAll();
            long disk = new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).GroupBy(AccountOf).Max(files => files.Sum(file => file.Length));
            table.AtMost("largest share of the disk that an account has", disk / (double)(1 << 20), 1, "MB");

            double Suffer(string what, ref double tick)
            {
                longestTick = 0;
                double wait = Hear(crowd);
                table.Note($"{what}: others wait {wait * 1000:0} ms at most, the longest tick {longestTick * 1000:0} ms, {Environment.WorkingSet >> 20} MB");
                tick = Math.Max(tick, longestTick);
                return wait;
            }
            crowd.WaitForExit();
        }
        Loop.IsLive = false;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Greetings are nobody's any more as soon as their names are.</summary>
    static string AccountOf(FileInfo file) => file.Name.Split('.')[0];

    /// <summary>Ticks as a lobby of its own does, until the crowd has something to tell.</summary>
    static double Hear(Process crowd)
    {
        var news = crowd.StandardOutput.ReadLineAsync();
        var watch = Stopwatch.StartNew();
        double start = Clock.RealTime;
        while (!news.IsCompleted)
        {
            double begun = watch.Elapsed.TotalSeconds;
            Loop.Tick();
            longestTick = Math.Max(longestTick, watch.Elapsed.TotalSeconds - begun);
            if (Clock.Frame % 50 == 0) largest = Math.Max(largest, Environment.WorkingSet);
            Thread.Sleep(TimeSpan.FromSeconds(Clock.Step));
            Clock.Skip(Math.Max(0, start + watch.Elapsed.TotalSeconds - Clock.RealTime));
        }
        return double.Parse(news.Result ?? throw new EndOfStreamException("The crowd has gone"), CultureInfo.InvariantCulture);
    }
}
