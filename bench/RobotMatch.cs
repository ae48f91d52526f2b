using System.Diagnostics;
using Jitter2;
using Knockabout.Client.Stores;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>A match of robots only, played as fast as the machine can, and a count of what happened in it.</summary>
sealed class RobotMatch : IDisposable
{
    /// <summary>The first of the players, who is one of the robots unless somebody else plays it.</summary>
    public const string Me = UISinglePlayerData.PartyPlayerUID;

    readonly Stopwatch watch = new(), solver = new();
    World? measured;

    public RobotMatch(string map, int seed, GameManager.GameType type = GameManager.GameType.Life, int aiStage = 1, int players = 12, bool isMeARobot = true)
    {
        Log.Written += Count;
        ListenToPlayers(true);
        Loop.Reset();
        Chance.Seed(seed);
        (UISinglePlayerData.mapID, UISinglePlayerData.gameType) = (map, (int)type);
        UISinglePlayerData.InitPlayers();
        UICommonData.GameType = EGameType.LocalGame;
        bool isTeamGame = type is not (GameManager.GameType.Life or GameManager.GameType.Point);
        var entries = UISinglePlayerData.verifyPlayers;
        entries.RemoveRange(players, entries.Count - players);
        for (int i = 0; i < players; i++)
            entries[i] = entries[i] with { aiStage = i > 0 || isMeARobot ? aiStage : 0, teamID = isTeamGame ? (uint)(i % 2 + 1) : entries[i].teamID };
        SceneTree.Create("match").Add<GameNetworkManager>();
    }

    public static readonly Dictionary<string, string> Arenas = new()
        { ["Sky"] = "Map501", ["Kitchen"] = "Map605", ["Train"] = "Map208_JiNBG", ["Bath"] = "Map103_VikingsBoat", ["Yard"] = "Map114_LeiT" };

    /// <summary>The arenas that the command line names, or the given ones.</summary>
    public static IEnumerable<(string Name, string Map)> Chosen(params string[] usual)
    {
        string[] named = [.. Environment.GetCommandLineArgs().Where(Arenas.ContainsKey)];
        return (named.Length > 0 ? named : usual).Select(name => (name, Arenas[name]));
    }

    public int KnockOuts { get; private set; }
    public int Throws { get; private set; }
    public int Falls { get; private set; }
    public int PropsTaken { get; private set; }
    public int PropsUsed { get; private set; }
    public List<string> Errors { get; } = [];
    public double Seconds { get; private set; }

    /// <summary>What was spent on the fight itself, without its preparation.</summary>
    public double RealSeconds => watch.Elapsed.TotalSeconds;

    /// <summary>While all were in the fight: how long a tick takes, and the bare solver, which looks for tunnels only once.</summary>
    public Mean CrowdedTick { get; } = new();
    public Mean BareSolver { get; } = new();
    public long Allocated { get; private set; }
    public int Ticks { get; private set; }

    public bool IsOver { get; private set; }

    public sealed class Mean
    {
        public double Sum { get; private set; }
        public int Count { get; private set; }

        public void Add(double value) => (Sum, Count) = (Sum + value, Count + 1);

        public static double Of(IEnumerable<Mean> parts) => parts.Sum(m => m.Sum) / parts.Sum(m => m.Count);
    }

    /// <summary>Until its end, or as long as a match may last.</summary>
    public RobotMatch Play(double most, Action? eachTick = null)
    {
        for (; Seconds < most && !IsOver; Seconds += Clock.Step)
        {
            var rules = SceneTree.FindAny<GameManagerDemo>();
            if (rules is { IsOver: false, RecentGameState: > GameManager.GameState.CountDown }) TickMeasured();
            else Loop.Tick();
            eachTick?.Invoke();
            IsOver = rules?.RecentGameState == GameManager.GameState.Result;
        }
        return this;
    }

    void TickMeasured()
    {
        if (measured != PhysicsWorld.Jitter) Measure(PhysicsWorld.Jitter);
        long before = GC.GetAllocatedBytesForCurrentThread();
        solver.Reset();
        var start = watch.Elapsed;
        watch.Start();
        Loop.Tick();
        watch.Stop();
        if (Falls == 0)
        {
            CrowdedTick.Add((watch.Elapsed - start).TotalSeconds);
            if (PhysicsWorld.Jitter.CcdIterations == 1) BareSolver.Add(solver.Elapsed.TotalSeconds);
        }
        Allocated += GC.GetAllocatedBytesForCurrentThread() - before;
        Ticks++;
    }

    void Measure(World world)
    {
        measured = world;
        world.PreStep += _ => solver.Start();
        world.PostStep += _ => solver.Stop();
    }

    /// <summary>Whoever is played in person never wakes without it: four times a second, as people do.</summary>
    public static void HammerAsleep(HumanController me, double time)
    {
        if (me._humanActor._isKnockedOut && (int)Math.Round(time / Clock.Step) % 12 == 0) me._humanActor.IncreaseRecoverRate();
    }

    /// <summary>Leaves the match as a player does.</summary>
    public void Dispose()
    {
        SceneTree.Load("Empty");
        for (int i = 0; i < 5; i++) Loop.Tick();
        measured = null;
        ListenToPlayers(false);
        Log.Written -= Count;
    }

    void ListenToPlayers(bool isOn)
    {
        HubExtensions.Hook(ref GameEvents.onPlayerKnockedUnconscious, OnKnockOut, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerThrow, OnThrow, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerBeenKilled, OnFall, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerPickUpProp, OnTake, isOn);
        HubExtensions.Hook(ref GameEvents.onPlayerUseProp, OnUse, isOn);
    }

    void OnKnockOut(uint group, string player) => KnockOuts++;
    void OnThrow(uint group, string player, bool isFlung) => Throws++;
    void OnFall(uint group, string player) => Falls++;
    void OnTake(uint group, string player) => PropsTaken++;
    void OnUse(uint group, string player, int prop) => PropsUsed++;

    void Count(string line, bool isError)
    {
        if (isError) Errors.Add(line);
    }
}
