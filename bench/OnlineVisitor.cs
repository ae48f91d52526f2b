using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Bench;

/// <summary>A player's device without a window: takes part in a match and tells at its end how that went.</summary>
static class OnlineVisitor
{
    public const string Switch = "online-visitor";

    /// <summary>Metres a second; who seems faster than the second was put somewhere else.</summary>
    const float RunsFrom = 1.5f, Leaps = 20;
    const double LongestPause = 1;

    /// <summary>Runs after the ball instead of to and fro.</summary>
    const string Chase = "chase";

    /// <summary>Where each puppet, or the ball, was, and for how many seconds it has stood still since it ran.</summary>
    sealed class Watched
    {
        public Vector3 Place, Step;
        public float Speed;
        public double Still;
    }

    static readonly Dictionary<string, Watched> watched = [];
    static readonly List<double> answers = [], echoes = [], leads = [], stumbles = [];
    static double running, still, longest, lastLook;

    static bool isChasing;

    public static int Run(string[] words)
    {
        isChasing = words is [.., Chase];
        int port = int.Parse(words[1], CultureInfo.InvariantCulture), seconds = int.Parse(words[2], CultureInfo.InvariantCulture);
        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", port, 1, "device" + words[3], "device" + words[3], 0));
        var pace = new Pace();
        Loop.IsLive = true;
        while (Clock.RealTime < seconds)
        {
            pace.Play();
            Watch(Clock.RealTime - lastLook);
            lastLook = Clock.RealTime;
            Thread.Sleep(5);
        }
        var (sent, received) = GameNetworkManager.Instance.Client!.Traffic;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"received={received / 1000.0 / seconds:0.00} sent={sent / 1000.0 / seconds:0.00} still={100 * still / Math.Max(running, 1):0.00} longest={longest:0.00} answer={Median(answers):0.000} echo={Median(echoes):0.000} lateEcho={Share(echoes, 0.9):0.000} lead={Median(leads):0.000} stumble={Share(stumbles, 0.99):0.000}"));
        return 0;
    }

    /// <summary>As often as a picture would be drawn: what happens between two of them nobody sees.</summary>
    static void Watch(double passed)
    {
        if (passed == 0 || UIFightData.GameState is not (GameManager.GameState.Combat or GameManager.GameState.CombatSpectator)) return;
        if (isChasing) WatchBall(passed);
        else
        {
            foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID))
                if (!puppet.IsLocalPlayer) Note(puppet.GetActorUID(), puppet._interactionSystem.hips.Position, passed, puppet.ContainStatus(BaseStatus.bsDead) || puppet.ContainStatus(BaseStatus.ssFrozen));
            Press();
        }
    }

    static void WatchBall(double passed)
    {
        if (SceneTree.FindAny<Football>() is not { } ball || Own is not { } own || own.Get<HumanInputHandler>() is not { } input) return;
        Note("ball", ball.Position, passed, isElsewhere: false);
        var way = (ball.Position - own.Position).Flat.Unit;
        input.ScreenStick = DirectionHelper.GetIndex(new(way.X, way.Z));
    }

    static HumanController? Own => HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID);

    /// <summary>Somebody who ran a moment ago and hasn't moved at all since stands still for want of news. The dead vanish, and the frozen stop.</summary>
    static void Note(string name, Vector3 place, double passed, bool isElsewhere)
    {
        if (!watched.TryGetValue(name, out var one)) watched[name] = one = new();
        var step = place - one.Place;
        float speed = step.Length() / (float)passed;
        bool stands = speed < 0.02f;
        if (speed > Leaps || isElsewhere) speed = one.Speed = 0;
        if (one.Speed > RunsFrom && one.Still < LongestPause)
        {
            running += passed;
            if (passed < 1.5 * Clock.Step) stumbles.Add(Vector3.Distance(step, one.Step));
            if (stands) still += passed;
            one.Still = stands ? one.Still + passed : 0;
            if (!stands) one.Speed = speed;
            else longest = Math.Max(longest, one.Still);
        }
        else (one.Speed, one.Still) = (speed, 0);
        (one.Place, one.Step) = (place, step);
    }

    static double pressedAt = double.NaN, nextPress = 10;
    static Vector3 before;
    static byte way = 9;

    /// <summary>A push of the stick every two seconds, and the time until the hips have gone two centimetres that way.</summary>
    static void Press()
    {
        if (Own is not { } own || own.Get<HumanInputHandler>() is not { } input) return;
        if (own.Get<NetworkBasePlayer>() is { LeadError: > 0 and var error }) leads.Add(error);
        var hips = own._interactionSystem.hips.Position;
        if (!double.IsNaN(pressedAt) && Vector3.Dot(hips - before, DirectionHelper.GetGroundDirection(way)) > 0.02f)
        {
            answers.Add(Clock.RealTime - pressedAt);
            pressedAt = double.NaN;
        }
        if (Clock.RealTime < nextPress) return;
        if (GameNetworkManager.Instance.Client!.AnswerTime is > 0 and var echo) echoes.Add(echo);
        input.OnGeneralBtnEvent(FightButton.ItemSlot2, ButtonEvent.Click); // the pocket is empty: nothing but the answer comes of it
        bool isDown = input.ScreenStick == 0;
        if (isDown) (pressedAt, before, way) = own.ContainStatus(BaseStatus.bsUnconcious) ? (double.NaN, hips, way) : (Clock.RealTime, hips, (byte)(way == 9 ? 25 : 9));
        input.ScreenStick = isDown ? way : (byte)0;
        nextPress = Clock.RealTime + (isDown ? 0.4 : 1.6);
    }

    static double Median(List<double> values) => Share(values, 0.5);

    /// <summary>Which value so many of them don't exceed.</summary>
    static double Share(List<double> values, double share) => values.Count == 0 ? 9 : values.Order().ElementAt((int)(values.Count * share));
}
