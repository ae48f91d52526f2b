/*
 * Checks how the link to the lobby notices a lost connection, restores it or asks the player, and
 * what becomes of questions that were under way. The constructor logs a guest in, hands the
 * account, port and token to the client's shared data and logs in again with the token. After that
 * each test disturbs the server, the network or the clock and runs the loop until the link reacts.
 * FakeScreens notes what would have been shown, and Redeem puts a question whose outcome is
 * counted in two fields.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Link;

public sealed class ReconnectTests : LobbyGame
{
    readonly FakeScreens screens = new();
    /// <summary>
    /// Counts calls of the two handlers that Redeem passes: one for an answer that grants
    /// something, the other for the end of a question, whatever its outcome.
    /// </summary>
    int granted, ended;

    public ReconnectTests()
    {
        NetworkManager.Screens = screens;
        using var guest = LogIn();
        (UICommonData.LobbyServerIP, UICommonData.LobbyServerPort) = ("127.0.0.1", guest.Account.port);
        // The reset comes first, as the UID is part of the player data and has to be set
        // afterwards.
        UIPlayerData.ResetData();
        (UIPlayerData.BaseData.UID, UICommonData.ReconnectToken) = (guest.Account.account, guest.Token);
        LogInWithToken();
    }

    public override void Dispose()
    {
        // These are static and would otherwise still hold in the next test.
        Reachability.Pretended = null;
        UICommonData.IsConnectingGameServer = false;
        base.Dispose();
    }

    static NetworkManager Link => NetworkManager.Instance;

    static string Player => UIPlayerData.BaseData.UID;

    [Fact]
    public void A_broken_connection_comes_back_by_itself()
    {
        Server.Cut(Player);
        Play.Until(() => Link.IsReconnecting);
        Assert.Contains("show waiting", screens.Asked);
        Play.Until(() => !Link.IsReconnecting, seconds: 2);
        // A short break must be mended without the question whether to go on.
        Assert.Equal(0, screens.Asked.Count(asked => asked == NetworkManager.LostText));
    }

    [Fact]
    public void Silence_is_noticed_after_seventeen_seconds()
    {
        // The connection stays open but nothing more comes, so only the missing messages can give
        // the loss away.
        Server.Mute(Player);
        double start = Clock.RealTime;
        Play.Until(() => Link.IsReconnecting);
        Assert.InRange(Clock.RealTime - start, 16.5, 17.1);
        Play.Until(() => !Link.IsReconnecting, seconds: 2);
    }

    [Fact]
    public void The_hour_that_spring_leaves_out_is_no_silence()
    {
        using var zone = new Zone("Europe/Berlin");
        // Goes to ten seconds before the local clock jumps from two to three. Silence measured in
        // local time would then seem to have lasted an hour.
        Clock.Skip((new DateTime(2027, 3, 28, 1, 59, 50).ToUniversalTime() - Clock.UtcNow).TotalSeconds);
        Loop.Run(5); // back from the long way there
        Play.Until(() => Clock.Now.Hour == 3);
        // The check follows each turn, since a wrong reconnection could be over again before a
        // single look at the end.
        for (int i = 0; i < 50; i++)
        {
            Loop.Tick();
            Assert.False(Link.IsReconnecting);
        }
    }

    /// <summary>Whoever opened their laptop again was told that the lobby had gone home, also in their own game, and began anew in the lobby.</summary>
    [Fact]
    public void A_sleep_is_no_silence_of_the_lobby()
    {
        // The wall clock moves by 28,800 seconds at once. The 20 seconds that follow are longer
        // than the 17 after which silence is noticed, so a wrong verdict would have time to show.
        Clock.MoveWall(8 * 3600);
        Play.For(20);
        Assert.Empty(screens.Asked);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(8)] // the lobby went while the player's machine slept
    public void Silence_is_noticed_although_the_clock_jumps(int hours)
    {
        Server.Mute(Player);
        Clock.MoveWall(hours * 3600);
        // One second above the usual 17, so neither a clock set back nor one set forward may delay
        // the discovery.
        Play.Until(() => Link.IsReconnecting, seconds: 18);
    }

    [Fact]
    public void Without_a_lobby_the_player_is_asked_after_four_attempts()
    {
        int attempts = 0;
        // Each attempt writes a log line that begins with this word, and counting those lines
        // gives the number of attempts.
        void Count(string line, bool isError) => attempts += line.StartsWith("StartClient") ? 1 : 0;
        Engine.Log.Written += Count;
        Server.Dispose();
        double start = Clock.RealTime;
        Play.Until(() => screens.Asked.Contains(NetworkManager.LostText));
        Engine.Log.Written -= Count;

        // Four attempts in about 20 seconds make some five seconds for each.
        Assert.InRange(Clock.RealTime - start, 19.9, 20.5);
        Assert.Equal(4, attempts);
        // Answers the question with another try, which here leads to the account scene.
        screens.Again();
        Assert.Equal("account scene", screens.Asked[^1]);
    }

    /// <summary>The host had started their machine anew, and the friends' question stayed until somebody pressed.</summary>
    [Fact]
    public void The_question_answers_itself_when_the_lobby_is_back()
    {
        int port = PortThatNobodyGets();
        // The client looks for its lobby at port + 1, while Restart below is given port itself.
        // The two numbers belong together.
        UICommonData.LobbyServerPort = port + 1;
        Server.Dispose();
        Play.Until(() => screens.Asked.Contains(NetworkManager.LostText));
        // While the lobby is away the question must stay; only its return may answer it.
        Play.For(30);
        Assert.DoesNotContain("account scene", screens.Asked);
        Restart(port: port);
        Play.Until(() => screens.Asked.Contains("account scene"), seconds: 6);
    }

    [Fact]
    public void Without_a_network_nothing_is_tried()
    {
        // Set before the cut, so that the link finds no network from its first attempt on.
        Reachability.Pretended = NetworkReachability.None;
        Server.Cut(Player);
        double start = Clock.RealTime;
        Play.Until(() => screens.Asked.Contains(NetworkManager.LostText));
        // The question comes after ten seconds here, not after the 20 that attempts at an absent
        // lobby take.
        Assert.InRange(Clock.RealTime - start, 9.9, 10.5);

        screens.Again();
        // Trying again goes back to waiting and not to the account scene.
        Assert.Equal("show waiting", screens.Asked[^1]);
    }

    [Fact]
    public void A_network_that_comes_back_is_used_at_once()
    {
        Reachability.Pretended = NetworkReachability.None;
        Server.Cut(Player);
        // Four seconds are well within the ten after which the player would be asked.
        Loop.Run(4);
        Reachability.Pretended = NetworkReachability.LocalArea;
        Play.Until(() => !Link.IsReconnecting, seconds: 4);
        Assert.DoesNotContain(NetworkManager.LostText, screens.Asked);
    }

    [Fact]
    public void Another_network_means_another_connection()
    {
        var heard = new List<bool>();
        Link.OnConnectTypeChanged += heard.Add;
        Reachability.Pretended = NetworkReachability.MobileData;
        // The old connection was never cut. The change of network alone makes the link give it up,
        // within about two seconds.
        Play.Until(() => Link.IsReconnecting, seconds: 2.1);
        Assert.Equal([false], heard);
        Assert.Equal(["show waiting"], screens.Asked);
        Play.Until(() => !Link.IsReconnecting, seconds: 2);
    }

    /// <summary>It used to wait for the result for ever, as the link had stopped trying.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_online_match_is_not_disturbed_but_needs_the_lobby_at_its_end(bool comesBack)
    {
        (UICommonData.IsConnectingGameServer, UIFightData.GameState) = (true, GameManager.GameState.Combat);
        int door = UICommonData.LobbyServerPort;
        // Keeps the true port in door and points the client at one where no lobby listens, so
        // every attempt during the match is in vain.
        UICommonData.LobbyServerPort = 1;
        Server.Cut(Player);
        // A minute is three times what it takes until the player is asked outside a match. The
        // link goes on trying and shows nothing.
        Loop.Run(60);
        Assert.Empty(screens.Asked);
        Assert.True(Link.IsReconnecting);

        UIFightData.GameState = GameManager.GameState.Result;
        if (comesBack) UICommonData.LobbyServerPort = door;
        // With the result the usual rules apply again. 21 seconds leave room for the four
        // attempts, after which either the link is back or the question has come.
        Play.Until(() => !Link.IsReconnecting || screens.Asked.Contains(NetworkManager.LostText), seconds: 21);
        Assert.Equal(comesBack, !Link.IsReconnecting);
    }

    [Fact]
    public void A_refused_player_logs_in_anew()
    {
        // The lobby answers the stale token with a code other than 0. The listener in
        // LogInWithToken then calls Reconnect as disconnected, and this ends in the account scene.
        UICommonData.ReconnectToken = "stale";
        Server.Cut(Player);
        Play.Until(() => screens.Asked.Contains("account scene"), seconds: 3);
        Assert.False(Link.IsLogin);
    }

    [Fact]
    public void Two_presses_ask_once_and_a_refusal_is_shown()
    {
        // The delay keeps the first question open while the second is put, which is then turned
        // away with false.
        Server.Knobs.AnswerDelay = 1;
        Assert.True(Redeem());
        Assert.False(Redeem());
        Play.Until(() => ended > 0);
        Play.For(2);
        Assert.Equal((1, 1, 50), (granted, ended, UIPlayerData.BagData.ShopCoin));

        // The first question is over, so the same one is accepted again. The lobby refuses the
        // used code: the question ends, nothing is granted, and the error is shown.
        Assert.True(Redeem());
        Play.Until(() => ended > 1);
        Assert.Equal((1, "error 632"), (granted, string.Join(" ", screens.Asked)));
    }

    [Fact]
    public void Another_question_waits_for_its_turn_even_if_the_first_is_never_answered()
    {
        Server.Knobs.LoseNext(nameof(UseCdkRequest));
        Assert.True(Redeem("NOTHING"));
        // This has the same type as the lost question but another code, so it is accepted and
        // waits. It is sent once the first has been given up, hence one notice and one grant.
        Assert.True(Redeem());
        Play.Until(() => ended == 2, seconds: 20);
        Assert.Equal((1, "View_NoAnswer"), (granted, string.Join(" ", screens.Asked)));
    }

    /// <summary>The gems came at the next login only.</summary>
    [Fact]
    public void What_the_lobby_grants_too_late_is_the_players_all_the_same()
    {
        // The answer comes later than the client waits for one, so the question is first given up
        // with a notice.
        Server.Knobs.AnswerDelay = 16;
        Redeem();
        Play.Until(() => UIPlayerData.BagData.ShopCoin == 50, seconds: 20);
        // The end was told twice, once when the waiting was given up and once with the late
        // answer, so such a handler must bear being called again.
        Assert.Equal((1, 2, "View_NoAnswer"), (granted, ended, string.Join(" ", screens.Asked)));
    }

    [Fact]
    public void Whoever_has_left_a_screen_hears_nothing_of_what_it_asked_in_vain()
    {
        Server.Knobs.LoseNext(nameof(UseCdkRequest));
        var screen = SceneTree.Create("screen");
        Lobby.Ask<UseCdkResponse>(screen.Add<CanvasGroup>(), new UseCdkRequest { Cdk = "KNOCKABOUT" });
        // The question belongs to a component of this screen. With its owner gone, not even the
        // missing answer may be announced.
        screen.Destroy();
        Play.For(16);
        Assert.Empty(screens.Asked);
    }

    [Fact]
    public void Whoever_waits_for_an_answer_hears_that_the_line_was_cut()
    {
        Server.Knobs.LoseNext(nameof(UseCdkRequest));
        Redeem();
        // Gives the question time to leave before the line is cut.
        Play.For(1);
        Server.Cut(Player);
        Play.Until(() => ended > 0);
        Play.Until(() => !Link.IsReconnecting, seconds: 5);
        // The lost request never used up the code, so the same question can succeed after the
        // reconnection.
        Redeem();
        Play.Until(() => granted > 0);
    }

    /// <summary>The button that had asked was out of use for good.</summary>
    [Fact]
    public void Whoever_waits_for_an_answer_hears_of_its_end_though_it_can_not_be_shown()
    {
        Loop.IsStrict = false;
        // The handler for the answer throws, and the one for the end must be called even so.
        // Whatever a screen locks while it asks can therefore be released there.
        Lobby.Ask<UseCdkResponse>(Link, new UseCdkRequest { Cdk = "KNOCKABOUT" }, _ => throw new InvalidDataException("There is no such row"), () => ended++, Told.Not);
        Play.Until(() => ended > 0, seconds: 5);
    }

    /// <summary>
    /// True means that the question was taken on, false that the same one is still under way.
    /// </summary>
    bool Redeem(string code = "KNOCKABOUT") => Lobby.Ask<UseCdkResponse>(Link, new UseCdkRequest { Cdk = code }, _ => granted++, () => ended++, Told.Not);

    /// <summary>What the game does with the answer.</summary>
    void LogInWithToken()
    {
        // Added before the login is sent, so that the answer finds a listener. It stays for the
        // rest of the test and also handles the answers to later reconnections.
        Link.AddProtoListener(nameof(ReconnectResponse), message =>
        {
            var answer = (ReconnectResponse)message;
            if (answer.Code != 0)
            {
                Link.Reconnect(Link.DeltaSinceLastMessage, socketError: true, disconnected: true);
                return;
            }
            // Each answer brings the token for the next reconnection, so it has to be kept before
            // the link counts as logged in.
            UICommonData.ReconnectToken = answer.ReconnectToken;
            Link.IsLogin = true;
            Link.Reconnected();
        });
        Link.LoginWithToken();
        Play.Until(() => Link.IsLogin);
        // Forgets what the login itself has shown, so that tests see only what they cause.
        screens.Asked.Clear();
    }
}
