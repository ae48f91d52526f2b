using System.Collections.Concurrent;
using System.Globalization;
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;
using Expression = System.Linq.Expressions.Expression;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>
/// One of the processes that compare a match on this machine with the same over the network: "alone" plays it for itself,
/// "host" for a "device". Each reads from its parent what to do next, and those with a screen tell what there was to see and hear.
/// </summary>
static class LikenessPeer
{
    public const string Switch = "likeness-peer";
    public const double Seconds = 6;

    /// <summary>Until both stand in their places.</summary>
    const double SecondsToStand = 0.6;

    /// <summary>Whoever is late has no line in the midst of it, and sees the rest.</summary>
    const string Late = "late ";
    const double LineLost = 1.8, LineBack = 2, BackInTheMatch = 3.2;

    const int Map = 603;
    const string Me = "me", Rival = "rival";
    const float Ahead = 1.5f;

    static readonly ConcurrentQueue<string> orders = [];
    static readonly Dictionary<string, double> seen = [];
    static bool isWatching;

    static uint Group => HumanData.currentPlayerGroupID;

    public static int Run(string[] words)
    {
        GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = 100_000;
        Toys.Register();
        new Thread(Listen) { IsBackground = true }.Start();
        switch (words[1])
        {
            case "alone": PlayAlone(); break;
            case "host": Host(int.Parse(words[2], CultureInfo.InvariantCulture)); break;
            default: Visit(int.Parse(words[2], CultureInfo.InvariantCulture)); break;
        }
        return 0;
    }

    static void Listen()
    {
        while (Console.ReadLine() is { } line) orders.Enqueue(line);
        orders.Enqueue("end");
    }

    static void PlayAlone()
    {
        (UISinglePlayerData.mapID, UIFightData.GameType) = ($"Map{Map}", EGameType.LocalGame);
        UISinglePlayerData.gameType = (int)GameManager.GameType.TeamBounty;
        UISinglePlayerData.verifyPlayers.Clear();
        UISinglePlayerData.verifyPlayers.AddRange([new(Me, 1, 10001, Me, 0, 0), new(Rival, 2, 10002, Rival, 0, 0)]);
        HumanData.SetCurrentPlayerGroupIDAndUID(UISinglePlayerData.Group, Me, 1);
        Open();
        while (!IsPlaying) Loop.Tick();
        Console.WriteLine("ready");
        while (true)
        {
            while (!orders.TryPeek(out _)) Thread.Sleep(1);
            orders.TryDequeue(out var order);
            if (order == "end") return;
            FrameScheduler.Run(Acts.Do(UISinglePlayerData.Group, Me, Rival, order!));
            for (double time = 0; time < Seconds; time += Clock.Step)
            {
                if (!isWatching && time > Start(order!)) Begin();
                Loop.Tick();
                Watch();
            }
            Tell();
        }
    }

    static void Host(int port)
    {
        var host = MatchHost.Open(new Order(), port, port);
        host.Prepare(new MatchResultNotify { GameId = "try", RoomId = 1, SceneId = Map, Type = WarType.Bounty });
        host.Begin(new InitPlayerNotify { GameId = "try", RoomId = 1, Players = { Entry(Me, Camp.Blue, 10001), Entry(Rival, Camp.Red, 10002) } });
        var pace = new Pace();
        Loop.IsLive = true;
        while (true)
        {
            pace.Play();
            if (orders.TryDequeue(out var order))
            {
                if (order == "end") return;
                foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(1)) puppet.InitAI(0);
                FrameScheduler.Run(Acts.Do(1, Me, Rival, order));
            }
            Thread.Sleep(5);
        }

        static RoleBattleInitView Entry(string name, Camp side, int puppet) => new() { Account = name, RoleName = name, PuppetId = puppet, Camp = side };
    }

    static void Visit(int port)
    {
        Open();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", port, 1, Me, Me, 0));
        var pace = new Pace();
        Loop.IsLive = true;
        bool isReady = false;
        double until = double.PositiveInfinity;
        string act = "";
        while (true)
        {
            pace.Play();
            Watch();
            if (!isReady && IsPlaying)
            {
                isReady = true;
                Console.WriteLine("ready");
            }
            double time = Clock.RealTime - (until - Seconds);
            if (!isWatching && time > Start(act)) Begin();
            if (Clock.RealTime > until)
            {
                until = double.PositiveInfinity;
                Tell();
            }
            if (orders.TryDequeue(out var order))
            {
                if (order == "end") return;
                (act, until) = (order, Clock.RealTime + Seconds);
                if (act.StartsWith(Late))
                {
                    FrameScheduler.CallAfter((float)LineLost, () => SceneTree.Pause(true));
                    FrameScheduler.CallAfter((float)LineBack, () => SceneTree.Pause(false));
                }
            }
            Thread.Sleep(5);
        }
    }

    static double Start(string act) => act.StartsWith(Late) ? BackInTheMatch : SecondsToStand;

    static bool IsPlaying => UIFightData.GameState == GameManager.GameState.Combat;

    static void Open()
    {
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("sounds").Add<SoundManager>();
        SceneTree.Create("match").Add<GameNetworkManager>();
        Audio.Posted += name => Note("sound " + name, 1);
        Log.Written += (line, _) => Note("log " + line, 1);
        foreach (var hub in typeof(FightEvents).GetFields(BindingFlags.Static | BindingFlags.Public)) Hear(hub);
    }

    static void Hear(FieldInfo hub)
    {
        var invoke = hub.FieldType.GetMethod("Invoke")!;
        if (invoke.ReturnType != typeof(void)) return;
        var arguments = invoke.GetParameters().Select(p => Expression.Parameter(p.ParameterType)).ToArray();
        var note = Expression.Call(typeof(LikenessPeer).GetMethod(nameof(NoteEvent), BindingFlags.Static | BindingFlags.NonPublic)!,
            Expression.Constant(hub.Name), Expression.NewArrayInit(typeof(object), arguments.Select(a => Expression.Convert(a, typeof(object)))));
        hub.SetValue(null, Delegate.Combine((Delegate?)hub.GetValue(null), Expression.Lambda(hub.FieldType, note, arguments).Compile()));
    }

    static void NoteEvent(string name, object[] with) =>
        Note($"event {name} {string.Join(' ', with.Where(w => w is string or int or bool or Enum))}", 1);

    static void Begin()
    {
        seen.Clear();
        isWatching = true;
    }

    static void Note(string what, double much)
    {
        if (isWatching) seen[what] = seen.GetValueOrDefault(what) + much;
    }

    static double last;

    static void Watch()
    {
        double passed = Clock.RealTime - last;
        last = Clock.RealTime;
        if (!isWatching || passed <= 0) return;
        foreach (var visual in SceneTree.FindAll<Visual>())
        {
            if (!visual.Enabled) continue;
            string name = visual switch
            {
                EffectView view => $"effect {view.effect}",
                ToyView view => $"toy {view.toy} {(view.burning ? "burning " : "")}{(view.loaded ? "loaded " : "")}{Seen(view.Tint)}",
                PuppetView view => $"puppet {(view.Owner.GetInParents<HumanController>()?.GetActorUID() ?? view.Owner.Name)} {view.Mood} {Seen(view.Tint)}",
                _ => visual.GetType().Name,
            };
            Note(name, passed);
            Note("size of " + name, passed * visual.Owner.Scale.Y);
        }
        foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(Group))
            foreach (var status in puppet.Statuses) Note($"status {puppet.GetActorUID()} {status.targetStatus}", passed);
    }

    static string Seen(Tint tint) => tint.Clearness > 0.9f ? "unseen" : tint.Clearness > 0.1f ? "half" : tint == default ? "" : "tinted";

    static void Tell()
    {
        isWatching = false;
        foreach (var (what, much) in seen.OrderBy(s => s.Key, StringComparer.Ordinal)) Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what}\t{much:0.00}"));
        Console.WriteLine("told");
    }

    sealed class Order : IMatchOrder
    {
        public bool Knows(string account, string proof) => true;
        public void Ready() => Console.WriteLine("ready");
        public void Over(GameReport report) => Console.WriteLine("over");
    }

    /// <summary>What is tried: the first player's puppet does it, the other stands before it.</summary>
    static class Acts
    {
        static int tries;

        public static System.Collections.IEnumerator Do(uint group, string who, string other, string act)
        {
            (GameEvents.onPropGenerated, GameEvents.onTryToGenerateBoxProp, NetworkEventManager.OnSpawnLevelTreasure) = (null, null, null);
            GameNetworkManager.Instance.PropsOf(group)?.DestroyAllInteractablePropAndProp();
            string[] words = act.Replace(Late, "").Split(' ');
            if (words[0] == "rival") (who, other, words) = (other, who, words[1..]);
            int role = words[0] is "great" or "small" ? int.Parse(words[1], CultureInfo.InvariantCulture) : 10001;
            GameEvents.OnChangeTargetPlayerCharacterID?.Invoke(group, who, role);
            foreach (string player in new[] { who, other }) GameEvents.onGamePlayerRespawn?.Invoke(group, player);
            yield return Wait.Seconds(0.1f);
            var (puppet, dummy) = (HumanData.GetHumanController(group, who)!, HumanData.GetHumanController(group, other)!);
            puppet.InitAI(0);
            dummy.InitAI(0);
            puppet._puppet.Stand(new Vector3(-2, 0.1f, -2), 90);
            dummy._puppet.Stand(new Vector3(-2 + Ahead, 0.1f, -2), 270);
            yield return Wait.Seconds(0.9f);
            switch (words[0])
            {
                case "great":
                    puppet._humanActor.IncreaseEnergy(float.MaxValue);
                    puppet.HumanActorAction8Up();
                    break;
                case "small": puppet.HumanActorAction9Up(); break;
                case "skill": puppet.CastSkill(uint.Parse(words[1], CultureInfo.InvariantCulture), Vector3.UnitX, 0, ""); break;
                case "state": StateParade.States[words[1]](puppet, 2); break;
                case "box":
                    NetworkEntityManager.ManualGenerateItem("___TestInteractableBox", puppet.Position + new Vector3(1.2f, -0.5f, 0), Quaternion.Identity, group);
                    for (int blow = 0; blow < 6; blow++)
                    {
                        HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Down);
                        yield return Wait.Seconds(0.3f);
                        HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Up);
                        yield return Wait.Seconds(0.3f);
                    }
                    break;
                case "prop":
                    puppet.PickUpTargetProp(int.Parse(words[1], CultureInfo.InvariantCulture), $"try{tries++}_");
                    yield return Wait.Seconds(0.5f);
                    puppet.CmdHumanActorAction6();
                    yield return Wait.Seconds(1.2f);
                    HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Down);
                    yield return Wait.Seconds(0.5f);
                    HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Click);
                    HumanInputExtention.HumanAction(puppet, FightButton.Main, ButtonEvent.Up);
                    break;
            }
        }
    }
}
