/*
 * Plays the tries that a parent process writes on the standard input, in one of three roles. A
 * background thread queues the lines. "alone" and "host" act each try out through Try; "device"
 * joins the host's match over the network and only watches. "alone" and "device" open the watch at
 * the same point of a try and print what it noted, so the parent can compare the two lists. Each
 * role writes "ready" before the parent sends it anything.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>
/// One of the processes that compare a match on this machine with the same over the network: "alone" plays it for itself,
/// "host" for a "device". Each reads from its parent what to try next, and those with a screen tell what was seen.
/// </summary>
static class LikenessPeer
{
    public const string Switch = "likeness-peer";

    /// <summary>For each try: until both stand in their places, and to its end.</summary>
    const double SecondsToStand = 0.6, Seconds = 6;

    /// <summary>Whoever is late has no line in the midst of it, and sees the rest.</summary>
    const string Late = "late ";
    /// <summary>
    /// The act itself begins about a second after the try, once LikenessActs has waited 0.1 and 0.9
    /// seconds, so the line goes some 0.8 seconds into it and is back 0.2 seconds later.
    /// </summary>
    const float LineLost = 1.8f, LineBack = 2;
    const double BackInTheMatch = 3.2;

    const int Map = 603;
    const uint Group = 1;
    const string Me = "me", Rival = "rival", Over = "";

    static readonly ConcurrentQueue<string> acts = [];

    static bool IsPlaying => UIFightData.GameState == GameManager.GameState.Combat;

    public static int Run(string[] words)
    {
        GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = 100_000;
        Toys.Register();
        new Thread(Listen) { IsBackground = true }.Start();
        int port = int.Parse(words[2], CultureInfo.InvariantCulture);
        if (words[1] == "alone") PlayAlone();
        else if (words[1] == "host") Host(port);
        else Visit(port);
        return 0;
    }

    static void Listen()
    {
        while (Console.ReadLine() is { } line) acts.Enqueue(line);
        // The end of the input becomes an act of its own, on which the playing loops stop and Run
        // returns.
        acts.Enqueue(Over);
    }

    static void PlayAlone()
    {
        (UISinglePlayerData.mapID, UIFightData.GameType) = ($"Map{Map}", EGameType.LocalGame);
        UISinglePlayerData.gameType = (int)GameManager.GameType.TeamBounty;
        UISinglePlayerData.verifyPlayers.Clear();
        UISinglePlayerData.verifyPlayers.AddRange([new(Me, 1, 10001, Me, 0, 0), new(Rival, 2, 10002, Rival, 0, 0)]);
        HumanData.SetCurrentPlayerGroupIDAndUID(Group, Me, 1);
        Open();
        while (!IsPlaying) Loop.Tick();
        Console.WriteLine("ready");
        while (true)
        {
            // No tick runs while this waits, so the match stands still between tries, however long
            // the parent takes.
            string? act;
            while (!acts.TryDequeue(out act)) Thread.Sleep(1);
            if (act == Over) return;
            Try(act);
            // Counted in steps of the clock and not by the wall: six seconds of the match pass as
            // quickly as the machine can play them.
            for (double time = 0; time < Seconds; time += Clock.Step)
            {
                // Begin empties the list, so it may come only once in a try; IsOn sees to that,
                // and Tell clears it for the next.
                if (!LikenessWatch.IsOn && time > Start(act)) LikenessWatch.Begin();
                Loop.Tick();
                LikenessWatch.Look();
            }
            LikenessWatch.Tell();
        }
    }

    static void Host(int port)
    {
        var host = MatchHost.Open(new Order(), port, port);
        host.Prepare(new MatchResultNotify { GameId = "try", RoomId = (int)Group, SceneId = Map, Type = WarType.Bounty });
        host.Begin(new InitPlayerNotify { GameId = "try", RoomId = (int)Group, Players = { Entry(Me, Camp.Blue, 10001), Entry(Rival, Camp.Red, 10002) } });
        // Nothing is watched here: the host acts, and its device tells what arrived.
        PlayLive(Try);

        static RoleBattleInitView Entry(string name, Camp side, int puppet) => new() { Account = name, RoleName = name, PuppetId = puppet, Camp = side };
    }

    static void Visit(int port)
    {
        Open();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", port, Group, Me, Me, 0));
        bool isReady = false;
        // The device does not act. It takes the same line as the host and uses it only to know
        // when to watch.
        PlayLive(act => FrameScheduler.Run(Watch(act)), () =>
        {
            LikenessWatch.Look();
            // Written once, at the first round that finds the match in combat; isReady then keeps
            // it from being repeated.
            if (!isReady && IsPlaying) Console.WriteLine("ready");
            isReady |= IsPlaying;
        });
    }

    static System.Collections.IEnumerator Watch(string act)
    {
        if (act.StartsWith(Late))
        {
            // Both calls are set before the first wait, so their times count from the start of the
            // try. Only the device is paused; host and "alone" play the same act through.
            FrameScheduler.CallAfter(LineLost, () => SceneTree.Pause(true));
            FrameScheduler.CallAfter(LineBack, () => SceneTree.Pause(false));
        }
        yield return Wait.Seconds((float)Start(act));
        LikenessWatch.Begin();
        yield return Wait.Seconds((float)(Seconds - Start(act)));
        LikenessWatch.Tell();
    }

    /// <summary>By the clock on the wall, until the parent has had enough.</summary>
    static void PlayLive(Action<string> begin, Action? eachTime = null)
    {
        var pace = new Pace();
        Loop.IsLive = true;
        // TryDequeue sets act to null when nothing waits, so an empty queue keeps the loop going
        // and only Over ends it.
        for (string? act = null; act != Over; Thread.Sleep(5))
        {
            pace.Play();
            eachTime?.Invoke();
            if (acts.TryDequeue(out act) && act != Over) begin(act);
        }
    }

    /// <summary>
    /// LikenessActs doesn't know the word "late", so it is cut off here: "late rival state fire" is
    /// played as "rival state fire".
    /// </summary>
    static void Try(string act) => FrameScheduler.Run(LikenessActs.Do(Group, Me, Rival, act.Replace(Late, "")));

    /// <summary>
    /// An ordinary try is watched from 0.6 to 6 seconds, a late one from 3.2. Both watching roles
    /// ask here, which keeps their stretches alike.
    /// </summary>
    static double Start(string act) => act.StartsWith(Late) ? BackInTheMatch : SecondsToStand;

    /// <summary>
    /// To be called once in a process: Listen adds its listeners anew each time, and a second call
    /// would count sounds and events double.
    /// </summary>
    static void Open()
    {
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("sounds").Add<SoundManager>();
        SceneTree.Create("match").Add<GameNetworkManager>();
        LikenessWatch.Listen();
    }

    sealed class Order : IMatchOrder
    {
        public double LastSignOf(string account) => Clock.RealTime;
        public bool Knows(string account, string proof) => true;
        public void Ready() => Console.WriteLine("ready");
        public void Over(GameReport report) { }
    }
}
