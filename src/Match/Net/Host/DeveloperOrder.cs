using System.Globalization;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>A host without a lobby lets everybody in, and plays one match after the other while somebody is there.</summary>
public sealed class DeveloperOrder(int scene, WarType type, int players) : IMatchOrder
{
    const int Sky = 501, Usual = 6;
    const float TimeToLook = 20;

    bool isOpen;

    /// <summary>Two sides, or everybody alone; all of them robots until people take their places.</summary>
    /// <param name="what">Row of the scene table, kind of match and number of players, such as 502:Football:6; none for the usual.</param>
    public static MatchHost Open(int port, string? what = null)
    {
        string[] words = (what ?? "").Split(':');
        int scene = words[0] == "" ? Sky : SceneOf(words[0]);
        int players = words.Length > 2 ? int.Parse(words[2], CultureInfo.InvariantCulture) : Usual;
        var type = words.Length > 1 ? KindOf(words[1]) : WarType.Free;
        var order = new DeveloperOrder(scene, type, players);
        var host = MatchHost.Open(order, port, port);
        order.Play(host);
        return host;
    }

    static int SceneOf(string row) => int.TryParse(row, out int id) && SceneStaticData.GetSceneByID(id) is not null
        ? id
        : throw new FormatException($"{row} is none of {string.Join(", ", SceneStaticData.Instance.Data.Select(scene => scene.ID))}");

    static WarType KindOf(string name) =>
        Enum.TryParse(name, ignoreCase: true, out WarType kind) ? kind : throw new FormatException($"{name} is none of {string.Join(", ", Enum.GetNames<WarType>())}");

    public double LastSignOf(string account) => Clock.RealTime;

    /// <summary>Whoever comes too early waits at the door.</summary>
    public bool Knows(string account, string proof) => account != "" && isOpen;

    public void Ready()
    {
        isOpen = true;
        Log.Info("Players may come");
    }

    public void Over(GameReport report)
    {
        Log.Info($"The match is over after {report.Duration / 1000} s: {report.WinCamp} won");
        FrameScheduler.CallAfter(TimeToLook, GoOn);
    }

    void Play(MatchHost host)
    {
        host.Prepare(new MatchResultNotify { GameId = "try", RoomId = 1, SceneId = scene, Type = type });
        host.Begin(new InitPlayerNotify { GameId = "try", RoomId = 1, Players = { PartyRobotStaticData.GetRandomPartyRobot(players, Chance.Source).Select(MakeRobot) } });
    }

    /// <summary>Once more, for those who are still there.</summary>
    void GoOn()
    {
        isOpen = false;
        if (GameNetworkManager.Current?.Server?.AskBack() == true) Play(MatchHost.Current!);
        else Loop.End();
    }

    RoleBattleInitView MakeRobot(PartyRobot robot, int place)
    {
        var look = RobotFightStaticData.GetRandomRobot(Chance.Source);
        return new()
        {
            Account = $"robot{place}", RoleName = robot.robotName, PuppetId = look.fightRole, SkinView = Clothes.Of(look), ActionId = look.animation,
            Camp = type.IsEachAlone() ? (Camp)(place + 1) : place % 2 == 0 ? Camp.Blue : Camp.Red, HappyTiger = 1,
        };
    }
}
