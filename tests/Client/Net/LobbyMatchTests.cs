using System.Net;
using System.Net.Sockets;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Data.Packs;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Net;

/// <summary>A lobby orders a match from another process, and its players find their way there.</summary>
public sealed class LobbyMatchTests : LobbyGame
{
    const string Here = "127.0.0.1";

    [Fact]
    public void Players_of_a_lobby_get_into_the_match_that_it_orders_and_nobody_else_does()
    {
        Restart(packs: Config.INPUT_PATH);
        Server.Knobs.IsOnline = true;
        Server.Knobs.MatchProgram = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Knockabout.exe" : "Knockabout");
        using var player = LogIn();
        using var pace = Loop.Add(Phase.End, () => Thread.Sleep(15)); // the other process lives by the clock on the wall
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        var room = player.Hear<MatchResultNotify>(withinSeconds: 300);
        player.Ask<SelectBattlePuppetResponse>(new SelectBattlePuppetRequest { PuppetId = player.Role.Puppets[0].TemplateId });
        player.Send(new ReadyForBattleRequest { Ok = true });
        player.Hear<InitPlayerNotify>(withinSeconds: 300);

        string? refusal = null;
        using (var stranger = new NetworkTransport((_, _, _) => { }))
        using (Loop.Add(Phase.Input, stranger.Poll))
        {
            void Ask() => stranger.Connect(Here, room.Port, MatchVersion.Own, player.Account.account, new string('a', 250));
            stranger.Disconnected += (_, why) =>
            {
                if (why.Length > 0) refusal = why;
                else Ask(); // a busy machine hasn't answered in time
            };
            Ask();
            Wait(() => refusal is not null);
        }
        Assert.Equal("Match_018", refusal);
        Knock(room.Port, player.Account.account, times: 3000);

        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(
            new(Here, room.Port, (uint)room.RoomId, player.Account.account, player.Role.Name, 0, () => MatchProof.Of(player.Token, room.GameId)));
        Wait(() => UIFightData.GameState == GameManager.GameState.CountDown);
        Assert.Equal(player.Account.account, HumanData.currentPlayerUID);

        // A bad line: the lobby gives a new token each time, and then the way to the match is lost, too.
        for (int time = 0; time < 5; time++) Assert.Equal(0, player.Reconnect().Code);
        var (isBack, why) = (false, "");
        Action<bool> look = isLooking => isBack = !isLooking;
        Action<string> hear = reason => why = reason;
        MatchClient.Reconnecting += look;
        MatchClient.Refused += hear;
        SceneTree.Pause(true);
        Loop.Tick();
        SceneTree.Pause(false);
        Wait(() => isBack);
        MatchClient.Reconnecting -= look;
        MatchClient.Refused -= hear;
        Assert.Equal("", why);
        GameNetworkManager.Instance.DisconnetNet();
    }

    /// <summary>As so many strangers would, who all say that they are that player, and come from another address, so that none has the player's port.</summary>
    static void Knock(int port, string account, int times)
    {
        using var trap = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        using var one = new NetworkTransport((_, _, _) => { });
        one.Connect(Here, ((IPEndPoint)trap.Client.LocalEndPoint!).Port, MatchVersion.Own, account, new string('a', 250));
        IPEndPoint? from = null;
        var words = trap.Receive(ref from);
        for (int time = 0; time < times; time++)
        {
            using var stranger = new UdpClient(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
            stranger.Send(words, Here, port);
        }
    }
}
