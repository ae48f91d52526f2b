using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>A host without a lobby lets everybody in, and plays on as soon as a match is over.</summary>
public sealed class DeveloperOrder : IMatchOrder
{
    const int Sky = 501, Players = 6;

    /// <summary>Three against three, all of them robots until people take their places.</summary>
    public static MatchHost Open(int port)
    {
        var host = MatchHost.Open(new DeveloperOrder(), port, port);
        host.Prepare(new MatchResultNotify { GameId = "try", RoomId = 1, SceneId = Sky, Type = WarType.Free });
        host.Begin(new InitPlayerNotify { GameId = "try", RoomId = 1, Players = { PartyRobotStaticData.GetRandomPartyRobot(Players, Chance.Source).Select(MakeRobot) } });
        return host;
    }

    public void Verify(string account, string proof, Action<bool> answer) => answer(account != "");

    public void Ready() => Log.Info("Players may come");

    public void Over(GameReport report) => Log.Info($"The match is over after {report.Duration / 1000} s: {report.WinCamp} won");

    static RoleBattleInitView MakeRobot(PartyRobot robot, int place)
    {
        var look = Chance.Pick(RobotFightStaticData.Instance.Data);
        return new()
        {
            Account = $"robot{place}", RoleName = robot.robotName, PuppetId = look.fightRole, SkinView = Clothes.Of(look), ActionId = look.animation,
            Camp = place % 2 == 0 ? Camp.Blue : Camp.Red, HappyTiger = 1,
        };
    }
}
