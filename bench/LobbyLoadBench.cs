using System.Diagnostics;
using Knockabout.Client.Tools;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;

namespace Knockabout.Bench;

/// <summary>Five hundred clients keep the development lobby busy for a minute.</summary>
static class LobbyLoadBench
{
    const int Clients = 500;
    const int Seconds = 60;

    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("lobby").FullName;
        using (var lobby = DevLobbyServer.Start(0, folder))
        {
            var test = SceneTree.Create("Load test").Add<KDRChatTests>(test => test.args =
                ["-port", $"{lobby.Port}", "-num", $"{Clients}", "-type", $"{(int)WorkType.Nearby}", "-seconds", $"{Seconds}"]);
            var watch = Stopwatch.StartNew();
            double busiest = 0;
            while (test.ExitCode is null)
            {
                double start = watch.Elapsed.TotalMilliseconds;
                Loop.Tick();
                busiest = Math.Max(busiest, watch.Elapsed.TotalMilliseconds - start);
            }
            table.AtMost("clients that lost something", test.Lost, 0);
            table.Note($"{test.Answers} answers in {Seconds} s of play, {watch.Elapsed.TotalSeconds:0} s here; longest tick {busiest:0} ms");
            Loop.Reset();
        }
        Directory.Delete(folder, recursive: true);
    }
}
