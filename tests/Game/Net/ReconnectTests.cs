/*
 * Breaks the link to a lobby in several ways and checks how long it takes to notice, how often it
 * tries again and when it bothers the player. The constructor puts a FakeHost around the link,
 * takes account, token and port from a guest and logs in with them. Each test then cuts, mutes or
 * ends the server, lets the game run, and reads from host.Asked what the player would have seen.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Game.Net;
using Knockabout.Game.Protocol;
using Knockabout.Game.Tests.DevLobby;

namespace Knockabout.Game.Tests.Net;

public sealed class ReconnectTests : LobbyGame
{
    readonly FakeHost host = new();

    public ReconnectTests()
    {
        // Set before the login, which already asks the host for address and token.
        NetworkManager.Host = host;
        using var guest = LogIn();
        (host.Account, host.ReconnectToken, host.LobbyPort) = (guest.Account.account, guest.Token, guest.Account.port);
        LogInWithToken();
    }

    static NetworkManager Link => NetworkManager.Instance;

    [Fact]
    public void A_broken_connection_comes_back_by_itself()
    {
        Server.Cut(host.Account);
        Play.Until(() => Link.IsReconnecting);
        Assert.Contains("show waiting", host.Asked);
        Play.Until(() => !Link.IsReconnecting, seconds: 2);
        // The waiting sign is allowed, the question is not, as the link is back within 2 seconds.
        Assert.Equal(0, host.Asked.Count(asked => asked == "ask"));
    }

    [Fact]
    public void Silence_is_noticed_after_seventeen_seconds()
    {
        Server.Mute(host.Account);
        double start = Clock.RealTime;
        Play.Until(() => Link.IsReconnecting);
        // Measured from the muting, so the last message may be a little older; hence the room
        // below 17.
        Assert.InRange(Clock.RealTime - start, 16.5, 17.1);
        Play.Until(() => !Link.IsReconnecting, seconds: 2);
    }

    [Fact]
    public void Without_a_lobby_the_player_is_asked_after_four_attempts()
    {
        int attempts = 0;
        // Attempts are counted by the log line that begins with StartClient, so its wording
        // matters here.
        void Count(string line, bool isError) => attempts += line.StartsWith("StartClient") ? 1 : 0;
        Engine.Log.Written += Count;
        Server.Dispose();
        double start = Clock.RealTime;
        Play.Until(() => host.Asked.Contains("ask"));
        Engine.Log.Written -= Count;

        Assert.InRange(Clock.RealTime - start, 19.9, 20.5);
        Assert.Equal(4, attempts);
        host.LogIn();
        Assert.Equal("account scene", host.Asked[^1]);
    }

    [Fact]
    public void Without_a_network_nothing_is_tried()
    {
        try
        {
            Reachability.Pretended = NetworkReachability.None;
            Server.Cut(host.Account);
            double start = Clock.RealTime;
            Play.Until(() => host.Asked.Contains("ask"));
            Assert.InRange(Clock.RealTime - start, 9.9, 10.5);

            host.LogIn();
            // Unlike the case without a lobby, the answer leads to another wait and not to the
            // account scene.
            Assert.Equal("show waiting", host.Asked[^1]);
        }
        finally
        {
            Reachability.Pretended = null;
        }
    }

    [Fact]
    public void In_an_online_match_the_player_is_never_disturbed()
    {
        host.IsInOnlineMatch = true;
        Server.Dispose();
        // Three times as long as it takes outside a match until the question comes.
        Loop.Run(60);
        Assert.Empty(host.Asked);
        Assert.True(Link.IsReconnecting);
    }

    [Fact]
    public void A_refused_player_logs_in_anew()
    {
        host.ReconnectToken = "stale";
        Server.Cut(host.Account);
        Play.Until(() => host.Asked.Contains("account scene"), seconds: 3);
        Assert.False(Link.IsLogin);
    }

    /// <summary>What the game does with the answer.</summary>
    void LogInWithToken()
    {
        Link.AddProtoListener(nameof(ReconnectResponse), message =>
        {
            var answer = (ReconnectResponse)message;
            if (answer.Code != 0)
            {
                Link.Reconnect(Link.DeltaSinceLastMessage, socketError: true, disconnected: true);
                return;
            }
            // The next reconnect shows this newer token; a stale one is refused.
            host.ReconnectToken = answer.ReconnectToken;
            Link.IsLogin = true;
            Link.Reconnected();
            ReconnectComponent.Instance.Reconnected();
        });
        Link.LoginWithToken();
        Play.Until(() => Link.IsLogin);
        // Forgets what the login itself has asked, so that tests see only what follows.
        host.Asked.Clear();
    }
}
