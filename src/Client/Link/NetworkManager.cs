using System.Collections;
using Google.Protobuf;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

/// <summary>The game's one link to the lobby: every request leaves and every answer arrives here, across all scenes.</summary>
public sealed partial class NetworkManager : ComponentSingleton<NetworkManager>
{
    NetworkClient client = null!;
    Action sendLoginMessage = () => { };
    Routine? loginRoutine;
    IDisposable? pump;

    /// <summary>Set once, before the first login.</summary>
    public static ILinkScreens Screens { get; set; } = null!;

    /// <summary>Raised when the connection breaks before the lobby has accepted the player.</summary>
    public event Action<NetError> LoginFailed = _ => { };

    /// <summary>While it is set, the link watches over itself and reconnects.</summary>
    public bool IsLogin { get; set; }

    /// <summary>Without a connection, messages are dropped without a word.</summary>
    public bool IsConnected => client.ClientReady;

    public NetworkState State { get; private set; } = null!;

    public int NetDelay => State.Exists() ? State.Delay : 99999;

    /// <summary>Seconds since the last keep-alive was sent.</summary>
    public float DeltaSinceLastMessage => (float)(Clock.RealTime - client.PingSendTime);

    public static void S_SendMessage(string messageType, IMessage message) => Instance.SendMessage(messageType, message);

    public static void S_AddProtoListener(string messageType, FunctionCallback function) => Instance.AddProtoListener(messageType, function);

    public static void S_RemoveProtoListener(string messageType, FunctionCallback function) => Instance.RemoveProtoListener(messageType, function);

    public void SendMessage(string messageType, IMessage message) => client.SendMessage(messageType, message);

    public void AddProtoListener(string messageType, FunctionCallback function) => client.AddProtoListener(messageType, function);

    public void RemoveProtoListener(string messageType, FunctionCallback function) => client.RemoveProtoListener(messageType, function);

    public void AddProtoListener<T>(Action<T> function) where T : IMessage => client.AddProtoListener(function);

    public void RemoveProtoListener<T>(Action<T> function) where T : IMessage => client.RemoveProtoListener(function);

    /// <summary>Connects anew and sends the login as soon as the connection stands.</summary>
    public void LoginLobby(Action sendLogin)
    {
        client.CloseClient();
        sendLoginMessage = sendLogin;
        loginRoutine?.Stop();
        loginRoutine = StartRoutine(Login());
        ConnetClient();
    }

    public void ConnetClient() => client.StartClient(UICommonData.LobbyServerIP, UICommonData.LobbyServerPort);

    public void CloseConnect()
    {
        client.CloseClient();
        loginRoutine?.Stop();
        Lobby.DropQuestions();
    }

    /// <summary>Also forgets every listener and all that waits to be handled.</summary>
    public void CloseNet()
    {
        CloseConnect();
        client = MakeClient();
    }

    protected override void OnCreate()
    {
        State = Owner.Add<NetworkState>();
        client = MakeClient();
        reachability = Reachability.Current;
        Owner.KeepAcrossScenes();
        pump = Loop.Add(Phase.Messages, Watch);
    }

    protected override void OnQuit() => client.CloseClient();

    protected override void OnDestroy()
    {
        CloseConnect();
        pump?.Dispose();
    }

    NetworkClient MakeClient() => new()
    {
        ConnectionLost = error =>
        {
            if (!IsLogin) LoginFailed(error);
            Reconnect(DeltaSinceLastMessage, socketError: true, disconnected: false);
        },
        DelayMeasured = delay => State.Delay = delay,
        OnSendSyncMessage = name => UIEvents.OnSendSyncMessage?.Invoke(name),
        OnGetSyncMessage = name => UIEvents.OnGetSyncMessage?.Invoke(name),
    };

    IEnumerator Login()
    {
        (reachability, look) = (Reachability.Current, null);
        while (!client.ClientReady) yield return null;
        State.StartPing(NetworkState.State.Lobby);
        sendLoginMessage();
    }
}
