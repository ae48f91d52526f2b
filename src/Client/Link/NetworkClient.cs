using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Link;

/// <summary>
/// One player's connection to the lobby. Any number of them can live side by side; whoever owns one pumps it each tick.
/// Socket threads only decode and queue: listeners run inside the pump.
/// </summary>
public sealed partial class NetworkClient : ConnectListener
{
    const int ReceiveInterval = 200;
    const int PingInterval = 8000;

    static readonly byte[] pingFrame = LobbyFrames.Wrap(nameof(Ping), new Ping());

    readonly Lock gate = new();
    readonly List<NetError> errors = [];
    NCClient? client;
    Action<SocketType>? onClientConnectSuccess;
    volatile bool isReady;

    /// <summary>Called in the pump after an error; the owner makes another connection.</summary>
    public Action<NetError>? ConnectionLost { get; set; }

    /// <summary>Gets the time from the last keep-alive to its answer, in milliseconds, on a socket thread.</summary>
    public Action<int>? DelayMeasured { get; set; }

    public bool ClientReady => isReady;

    /// <summary>By <see cref="Clock.RealTime"/>, as the next one: a clock that is set, or a machine that sleeps, says nothing of the lobby.</summary>
    public double LastMessageTime { get; set; } = Clock.RealTime;

    public double PingSendTime { get; private set; } = Clock.RealTime;

    public void StartClient(string ip, int port)
    {
        Log.Info($"StartClient:{ip}:{port}");
        SocketLog.IsOpen = false;
        LastMessageTime = PingSendTime = Clock.RealTime;
        client = new NCClient { Pinged = () => PingSendTime = Clock.RealTime };
        client.SetPingData(pingFrame);
        client.Connect(ip, port, this, ReceiveInterval, PingInterval);
    }

    /// <summary>Called on a socket thread as soon as a connection stands.</summary>
    public void AddNetworkListeners(Action<SocketType> onConnectSuccess) => onClientConnectSuccess = onConnectSuccess;

    public void CloseClient()
    {
        isReady = false;
        client?.Close();
        client = null;
    }

    /// <summary>Lets the tick wait for what a lobby in this very process has sent.</summary>
    public void AwaitArrivals() => client?.AwaitArrivals();

    public int GetErrorCount()
    {
        lock (gate) return errors.Count;
    }

    public void ClearError()
    {
        lock (gate) errors.Clear();
    }

    /// <summary>Reports the first error; one new connection answers them all.</summary>
    public void PrintError()
    {
        if (Take(errors) is not [var first, ..]) return;
        Log.Error(first.ErrorLog());
        ConnectionLost?.Invoke(first);
    }

    void ConnectListener.OnConnectSuccess(SocketType type)
    {
        isReady = true;
        onClientConnectSuccess?.Invoke(type);
    }

    void ConnectListener.OnError(Exception e, SocketError errorCode, SocketType type)
    {
        lock (gate) errors.Add(new NetError(errorCode, e.Message));
    }
}
