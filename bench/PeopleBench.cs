using System.Diagnostics;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.DevLobby;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>How long the page of friends takes, and what it costs a client when everybody talks at once.</summary>
static class PeopleBench
{
    const int Lines = 300, TicksASecond = 50;

    /// <summary>The best of them counts, as others may want the machine, too.</summary>
    const int Times = 8;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        Loop.Reset();
        Devices.ScreenSize = new(1920, 1080);
        var folder = Folders.Data = Directory.CreateTempSubdirectory("knockabout-people").FullName;
        using (var lobby = DevLobbyServer.Start(0, folder))
        {
            LoginDriver.AccountServer = $"127.0.0.1:{lobby.Port}";
            SceneTree.Load("Account");
            while (!UIViewManager.Instance.IsViewOpen(UINames.UIMain)) Loop.Tick();
            AwaitFriends();
            table.AtMost("a page of friends after the click", Enumerable.Range(0, Times).Max(_ => AwaitFriends()), 0.2, "s");
            table.AtMost($"{Lines} chat lines a second behind the lobby: longest tick", Enumerable.Range(0, Times).Min(_ => LongestTick()), 10, "ms");
            ChatDoors.Open(teamMode: false);
            table.AtMost($"{Lines} chat lines a second in the open chat: longest tick", Enumerable.Range(0, Times).Min(_ => LongestTick()), 10, "ms");
            Loop.Reset();
        }
        Directory.Delete(folder, recursive: true);
    }

    static double LongestTick()
    {
        double longest = 0;
        for (int tick = 0; tick < TicksASecond; tick++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < Lines / TicksASecond; i++) Hear($"{tick} {i}: who threw that <quad emoji=Bomb/> at my <size=big>hat?");
            Loop.Tick();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return longest;
    }

    static void Hear(string text) => ChatSystemData.Instance.Receive(new SyncChatMsgResponse
    {
        SendTime = "2026-12-23 12:00:00",
        MsgContent = Util.ToJson(new MsgData { senderID = "QR9971", senderName = "Saffron", senderIcon = "1", content = text }),
    });

    /// <summary>Ticks take their time in the game even where this machine is faster.</summary>
    static double AwaitFriends()
    {
        var (watch, start) = (Stopwatch.StartNew(), Clock.RealTime);
        var screen = (UISocialization)UIViewManager.Instance.OpenUI(UINames.UISocialization)!;
        while (screen.originalItem.GetSocialUserInfo is null) Loop.Tick();
        double seconds = Math.Max(watch.Elapsed.TotalSeconds, Clock.RealTime - start);
        UIViewManager.Instance.DestroyUI(UINames.UISocialization);
        Loop.Run(1);
        return seconds;
    }
}
