using System.Diagnostics;
using System.Security.Cryptography;
using Knockabout.Client.Link;
using Knockabout.Data.Packs;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Match.Arenas;

namespace Knockabout.Bench;

/// <summary>How long new things take from a lobby on this machine, whether the game stutters meanwhile, and what an arena's script costs.</summary>
static class PacksBench
{
    const int Calls = 200_000;

    public static void Run(BenchTable table)
    {
        Update(2, 10_000); // the first one waits for the compiler
        var small = Best(100, 10_000);
        table.AtMost("100 packs of 10 kB fetched, unpacked, checked", small.Seconds, 2, "s");
        var large = Best(10, 10_000_000);
        table.AtMost("100 MB in 10 packs", large.Seconds, 5, "s");
        table.AtMost("the longest tick meanwhile", Math.Max(small.LongestTick, large.LongestTick), 10, "ms");
        table.AtMost("a script's hook", Hook(), 1, "µs");
    }

    /// <summary>Of three, as others may want the machine, too.</summary>
    static (double Seconds, double LongestTick) Best(int packs, int size)
    {
        var times = Enumerable.Range(0, 3).Select(_ => Update(packs, size)).ToArray();
        return (times.Min(time => time.Seconds), times.Min(time => time.LongestTick));
    }

    static (double Seconds, double LongestTick) Update(int packs, int size)
    {
        var folder = Directory.CreateTempSubdirectory("knockabout-packs").FullName;
        for (int i = 0; i < packs; i++)
        {
            var texts = Directory.CreateDirectory(Path.Combine(folder, "packs", $"pack{i}", "Texts")).FullName;
            File.WriteAllBytes(Path.Combine(texts, $"pack{i}.tsv"), RandomNumberGenerator.GetBytes(size));
        }
        Loop.Reset();
        Loop.IsLive = true;
        Folders.Data = folder;
        using var lobby = DevLobbyServer.Start(0, folder, packs: Path.Combine(folder, "packs"));
        Config.ASSET_URL_ROOT = $"http://127.0.0.1:{lobby.Port}{Config.SERVER_ROOT}";
        using (var client = WebRequestManager.OpenWeb()) client.GetStringAsync(Config.ASSET_BUNDLE_SERVER_PATH + Config.VERSION_FILE_NAME).Wait(); // the shelf is full

        Loop.Run(1); // the lobby opens, too
        var manager = AssetBundleDownloadManagerNew.Instance;
        var watch = Stopwatch.StartNew();
        var update = manager.StartRoutine(manager.CheckAssetBundle());
        double longest = 0;
        while (!update.IsOver)
        {
            double start = watch.Elapsed.TotalMilliseconds;
            Loop.Tick();
            double tick = watch.Elapsed.TotalMilliseconds - start;
            longest = Math.Max(longest, tick);
            if (tick < 1000 * Clock.Step) Thread.Sleep(TimeSpan.FromMilliseconds(1000 * Clock.Step - tick));
        }
        double seconds = watch.Elapsed.TotalSeconds;
        if (manager.managerState != AssetBundleDownloadManagerNew.ManagerState.End) throw new InvalidOperationException("The update has failed");
        Loop.IsLive = false;
        Loop.Reset();
        lobby.Dispose();
        Directory.Delete(folder, recursive: true);
        return (seconds, longest);
    }

    /// <summary>In microseconds, with all that a tick does around it.</summary>
    static double Hook()
    {
        Loop.Reset();
        var life = SceneTree.Create("Life");
        const int Hosts = 100;
        for (int i = 0; i < Hosts; i++) life.Add<ScriptBehaviour>(host => host.luaScript = "local n = 0 function update() n = n + 1 end");
        Loop.Run(1);
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < Calls / Hosts; i++) Loop.Tick();
        return watch.Elapsed.TotalMicroseconds / Calls;
    }
}
