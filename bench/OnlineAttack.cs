using System.Diagnostics;
using System.Net.Sockets;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Bench;

/// <summary>A guest of a match means harm: how much longer does the host take for a tick?</summary>
static class OnlineAttack
{
    const double Seconds = 3;

    /// <summary>Datagrams, or messages of a guest, between two looks at the clock.</summary>
    const int AtOnce = 400;

    /// <summary>To compare with; a match that has only begun still does many things for the first time.</summary>
    const string Peace = "nothing";

    static readonly (string What, Action<NetworkWriter> Write)[] attacks =
    [
        (Peace, _ => { }),
        ("unreadable messages", to => Write(to, MessageType.C2SClientReady)),
        ("messages for nobody", to => Write(to, short.MaxValue)),
        ("asking for the map", to => to.Write(new C2SRequestSpawnConnectionObject())),
        ("asking how all stand", to =>
        {
            to.Write(new C2SRequestSpawnConnectionObject());
            to.Write(new C2SRequestServerToForceSync());
        }),
        ("logging in again and again", to => to.Write(new C2SClientReady())),
        ("pressing all buttons at once", to =>
        {
            to.Write(new C2SRequestSpawnConnectionObject());
            to.Write(new C2SRequestLoadedAndReady());
            for (uint button = 0; button < 12; button++)
                foreach (uint what in new uint[] { 0, 1, 2 })
                    to.Write(new CommandCall
                    {
                        call = InputCommands.InputAction,
                        write = with =>
                        {
                            with.WritePacked(button);
                            with.WritePacked(what);
                        },
                    });
        }),
    ];

    public static void Run(BenchTable table)
    {
        using var host = DeveloperOrder.Open(port: 0, "501:Point:12");
        Loop.IsLive = true;
        Tick(() => UIFightData.GameState != GameManager.GameState.Combat);
        double longest = 0;
        foreach (var (what, write) in attacks)
        {
            var watch = Stopwatch.StartNew();
            var flood = Task.Run(() => Flood(host.Port, write, watch));
            double tick = Tick(() => !flood.IsCompleted);
            table.Note($"{what}: the longest tick takes {tick * 1000:0.0} ms");
            if (what != Peace) longest = Math.Max(longest, tick);
        }
        var garbage = Task.Run(() => SendGarbage(host.Port));
        table.Note($"datagrams that mean nothing: the longest tick takes {Tick(() => !garbage.IsCompleted) * 1000:0.0} ms");
        table.AtMost("the longest tick of a match that is attacked", longest * 1000, 20, "ms");
        Loop.IsLive = false;
        Loop.Reset();
    }

    /// <summary>Comes back whenever the host has had enough.</summary>
    static void Flood(int port, Action<NetworkWriter> write, Stopwatch watch)
    {
        while (watch.Elapsed.TotalSeconds < Seconds)
        {
            using var guest = new NetworkTransport((_, _, _) => { });
            var line = guest.Connect("127.0.0.1", port, MatchVersion.Own, "nuisance", "")!;
            while (!line.IsConnected && watch.Elapsed.TotalSeconds < Seconds) guest.Poll();
            var words = new NetworkWriter();
            words.Write(new C2SClientReady());
            for (int i = 0; i < AtOnce; i++) write(words);
            while (line.IsConnected && watch.Elapsed.TotalSeconds < Seconds)
            {
                line.Send(words.Written);
                guest.Flush();
                guest.Poll();
                Thread.Sleep(1);
            }
        }
    }

    static void SendGarbage(int port)
    {
        using var socket = new UdpClient("127.0.0.1", port);
        var chance = new Random(1);
        for (var watch = Stopwatch.StartNew(); watch.Elapsed.TotalSeconds < Seconds; Thread.Sleep(1))
            for (int i = 0; i < AtOnce / 10; i++)
            {
                var datagram = new byte[chance.Next(1, 500)];
                chance.NextBytes(datagram);
                socket.Send(datagram);
            }
    }

    static void Write(NetworkWriter to, short type)
    {
        to.Write((ushort)0);
        to.Write(type);
    }

    /// <summary>As a host does.</summary>
    static double Tick(Func<bool> goesOn)
    {
        double longest = 0;
        for (var watch = Stopwatch.StartNew(); goesOn(); Thread.Sleep(TimeSpan.FromSeconds(Clock.Step)))
        {
            watch.Restart();
            Loop.Tick();
            longest = Math.Max(longest, watch.Elapsed.TotalSeconds);
        }
        return longest;
    }
}
