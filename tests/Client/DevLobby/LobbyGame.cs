using System.Diagnostics;
using System.Net.NetworkInformation;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>A lobby in a folder of its own, and players who can do what a client's code can.</summary>
public abstract class LobbyGame : FreshGame
{
    /// <summary>So long a client waits for any sign of the lobby before it takes another line.</summary>
    protected const double SecondsInSilence = 17;

    readonly string folder = Directory.CreateTempSubdirectory("lobby").FullName;

    protected LobbyGame()
    {
        Folders.Data = folder;
        Preferences.Reload();
        UIDataManager.ResetData();
        Server = Open();
    }

    /// <summary>Where the lobby keeps its players.</summary>
    protected string Players => Path.Combine(folder, "lobby");

    protected DevLobbyServer Server { get; private set; }

    protected Guest LogIn(string speaks = "")
    {
        var guest = new Guest(Server.Port);
        guest.LogIn(speaks: speaks);
        return guest;
    }

    /// <summary>By an invitation, to which they say yes.</summary>
    /// <param name="wantsPeace">From everybody else's questions.</param>
    protected static void JoinTeam(Guest host, Guest friend, bool wantsPeace = false)
    {
        host.Send(new InvitePlayerRequest { Account = friend.Account.account });
        friend.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true, RefuseInMinitues = wantsPeace });
    }

    protected static void JoinRoom(Guest host, Guest friend)
    {
        host.Send(new InvitePlayerForRoomRequest { Account = friend.Account.account });
        friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
    }

    /// <param name="meanwhile">What happens to the players' folder while the lobby is closed.</param>
    protected void Restart(Action<string>? meanwhile = null, int port = 0, string? packs = null)
    {
        Server.Dispose();
        meanwhile?.Invoke(Players);
        Server = Open(port, packs);
    }

    /// <summary>Below those that the system gives to whoever knocks: else one of them could sit on the lobby's own.</summary>
    protected static int PortThatNobodyGets()
    {
        var taken = IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Select(place => place.Port).ToHashSet();
        int port = Random.Shared.Next(10_000, 30_000);
        while (taken.Contains(port) || taken.Contains(port + 1)) port++;
        return port;
    }

    /// <summary>The lobby starts this very program once more, which only hands on its secret: the test plays the host.</summary>
    protected Guest StartHost(Guest player, out Process process)
    {
        (Server.Knobs.MatchProgram, Server.Knobs.IsOnline) = (Environment.ProcessPath, true);
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        Play.For(0.2);
        (process, var secret) = StandIn.Find(player.Account.port);
        var host = new Guest(0).Enter(player.Account);
        Assert.NotEqual(0, host.Ask<CommonResponse>(new VerifyRequest { VerifyCode = "guessed", Port = 7777 }).Code);
        Assert.Equal(0, host.Ask<CommonResponse>(new VerifyRequest { VerifyCode = secret, Port = 7777 }).Code);
        return host;
    }

    /// <summary>Matches may be over as soon as a test says so.</summary>
    /// <param name="packs">What a lobby for friends hands out.</param>
    DevLobbyServer Open(int port = 0, string? packs = null)
    {
        var opened = DevLobbyServer.Start(port, folder, isPublic: packs is not null, packs);
        opened.Knobs.ShortestMatch = 0;
        opened.Knobs.LetsNewcomersSpeak = true;
        return opened;
    }

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}

/// <summary>A client without a game: it sends, and keeps all that it hears.</summary>
public sealed class Guest(int port) : IDisposable
{
    readonly Queue<IMessage> heard = [];
    readonly List<IMessage> all = [];
    NetworkClient client = new();
    IDisposable? pump;

    public AccountResponse Account { get; private set; } = null!;

    public string Token { get; private set; } = "";

    public RoleInitView Role { get; private set; } = null!;

    public void LogIn(AccountResponse? known = null, string inviter = "", string speaks = "", string version = "") => Assert.Equal(0, TryToLogIn(known, inviter, speaks, version));

    /// <returns>The lobby's code.</returns>
    public int TryToLogIn(AccountResponse? known = null, string inviter = "", string speaks = "", string version = "")
    {
        Register(known);
        Connect();
        var answer = Ask<LoginResponse>(new LoginRequest
        {
            Account = Account.account, Pwd = Account.sessionId, SdkCode = "12", SdkVersion = speaks, ClientVersion = version, AttachData = { [(int)LoginAttachKey.InviteCode] = inviter },
        });
        (Token, Role) = (answer.ReconnectToken, answer.RoleData);
        return answer.Code;
    }

    /// <summary>Only at the web's door; the lobby itself hasn't seen the player yet.</summary>
    public void Register(AccountResponse? known = null)
    {
        var body = known is null ? "{\"register\":\"1\"}" : Util.ToJson(new { known.account, known.key });
        FrameScheduler.Run(WebRequestManager.PostMethodToUrlCoroutine($"http://127.0.0.1:{port}/login", body, 5,
            (_, response) => Account = Util.ToObject<AccountResponse>(response!.Text)!));
        Play.Until(() => Account is not null);
    }

    /// <summary>Comes to the door and says nothing.</summary>
    public Guest Enter(AccountResponse lobby)
    {
        Account = lobby;
        Connect();
        return this;
    }

    /// <summary>The same player on another machine.</summary>
    public Guest With(string token) => new(port) { Account = Account, Token = token, Role = Role };

    /// <param name="elsewhere">Somebody who is in a lobby that was started anew.</param>
    public ReconnectResponse Reconnect(Guest? elsewhere = null)
    {
        if (elsewhere is not null) Account.port = elsewhere.Account.port;
        Connect();
        var answer = Ask<ReconnectResponse>(new ReconnectRequest { Account = Account.account, ReconnectToken = Token });
        if (answer.Code == 0) Token = answer.ReconnectToken;
        return answer;
    }

    /// <summary>The connection broke, from whichever side.</summary>
    public bool IsCutOff => client.GetErrorCount() > 0;

    public void Send(IMessage message) => client.SendMessage(message.Descriptor.Name, message);

    public T Ask<T>(IMessage request) where T : IMessage
    {
        Send(request);
        return Hear<T>();
    }

    /// <summary>The next message of that kind; what came before it is forgotten.</summary>
    public T Hear<T>(double withinSeconds = 30) where T : IMessage
    {
        T? found = default;
        Play.Until(() =>
        {
            while (found is null && heard.TryDequeue(out var next))
            {
                all.Add(next);
                if (next is T wanted) found = wanted;
            }
            return found is not null;
        }, withinSeconds, typeof(T).Name);
        return found!;
    }

    /// <summary>All that was listened to since the connection stands.</summary>
    public IEnumerable<T> All<T>() where T : IMessage => all.OfType<T>();

    public T Last<T>() where T : IMessage => All<T>().Last();

    /// <summary>Of the last answer of that kind.</summary>
    public int Code(Type answer) => (int)answer.GetProperty("Code")!.GetValue(all.FindLast(answer.IsInstanceOfType))!;

    public void Dispose()
    {
        client.CloseClient();
        pump?.Dispose();
    }

    void Connect()
    {
        Dispose();
        heard.Clear();
        client = new NetworkClient();
        foreach (var name in LobbyMessages.Names) client.AddProtoListener(name, message => heard.Enqueue((IMessage)message));
        client.StartClient("127.0.0.1", Account.port);
        pump = Loop.Add(Phase.Messages, () =>
        {
            client.AwaitArrivals();
            client.ExcuteMessages();
        });
        Play.Until(() => client.ClientReady);
    }
}
