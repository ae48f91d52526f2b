/*
 * Runs the client end of a connection: Connect builds a Socket that reports back to the callbacks
 * here, and they log each event and hand successes, data and errors on to the listener through
 * Tell. Close shuts that gate by clearing the listener under the lock that Tell takes. The ping
 * loop starts when the socket has opened, shortly before the listener hears of it, and ends once
 * the connection is gone.
 */
namespace Knockabout.Protocol.Wire;

/// <summary>A connection to a server, with its keep-alive. Serves one attempt; for the next, make another.</summary>
public sealed class NCClient : SocketListenerImpl
{
    /// <summary>
    /// Guards the listener while it is being called. The lock can be entered again by the thread
    /// that holds it, so a listener may call Close from inside its own callback.
    /// </summary>
    readonly Lock telling = new();
    Socket? socket;
    ConnectListener? connectListener;
    int pingInterval;
    byte[] pingData = [];

    /// <summary>Called after every keep-alive, from another thread.</summary>
    public Action? Pinged { get; set; }

    /// <summary>The bytes of one keep-alive; without them none is sent. Set them before <see cref="Connect"/>.</summary>
    public void SetPingData(byte[] data) => pingData = data;

    public void Connect(string ipAddress, int port, ConnectListener listener, int receiveInterval, int pingInterval)
    {
        (connectListener, this.pingInterval) = (listener, pingInterval);
        socket = new Socket(this, ipAddress, port, SocketType.CLIENT, receiveInterval);
        // The fields must be set by now, since the callbacks use them and a failure can arrive
        // before this call returns.
        socket.Connect();
    }

    public void Send(byte[] msg)
    {
        if (socket is { Connected: true }) socket.Send(msg);
    }

    /// <summary>
    /// Without a connection this returns false and reports nothing; when a write fails, the
    /// listener hears an error as well.
    /// </summary>
    public bool SendSync(byte[] msg) => socket is { Connected: true } && socket.SendSync(msg);

    public void AwaitArrivals() => socket?.AwaitArrivals();

    /// <summary>From here on the listener hears nothing more, whatever is still under way.</summary>
    public void Close()
    {
        lock (telling) connectListener = null;
        socket?.Close();
    }

    public override async Task OpenCallback(SocketType type)
    {
        await base.OpenCallback(SocketType.CLIENT);
        _ = Ping();
        // The socket reads nothing until this method ends, so with a receiveInterval of 200 the
        // first read comes about 300 ms after opening.
        await socket!.Rest(100);
        Tell(listener => listener.OnConnectSuccess(SocketType.CLIENT));
    }

    public override void OpenFailedCallback(Exception e, SocketType type)
    {
        SocketLog.Info($"{Name} 连接服务器失败： {e.Message}");
        Tell(listener => listener.OnError(e, SocketError.ConnectFailed, SocketType.CLIENT));
    }

    public override void ReceivedCallback(Socket client, byte[] data, SocketType type)
    {
        base.ReceivedCallback(client, data, SocketType.CLIENT);
        Tell(listener => listener.OnReceivedSuccess(client, data, SocketType.CLIENT));
    }

    public override void ReceiveFailedCallback(Exception e, SocketType type)
    {
        base.ReceiveFailedCallback(e, SocketType.CLIENT);
        Tell(listener => listener.OnError(e, SocketError.ReceivedFailed, SocketType.CLIENT));
        socket?.Close();
    }

    public override void SendFailedCallback(Exception e, SocketType type)
    {
        base.SendFailedCallback(e, SocketType.CLIENT);
        Tell(listener => listener.OnError(e, SocketError.SendFailed, SocketType.CLIENT));
        // Closing makes the socket forget its listener, so the receive that breaks off as a result
        // isn't reported as a second error.
        socket?.Close();
    }

    public override void DisconnectedCallback(SocketType type) => SocketLog.Info($" 关闭客户端成功{Name}");

    public override void DisconnectFailedCallback(Exception e, SocketType type)
    {
        base.DisconnectFailedCallback(e, SocketType.CLIENT);
        Tell(listener => listener.OnError(e, SocketError.CloseFailed, SocketType.CLIENT));
    }

    string Name => socket?.GetHashCode().ToString() ?? "NoSocket";

    async Task Ping()
    {
        while (pingData.Length > 0 && socket is { Connected: true })
        {
            // The pause comes first, so an interval of 5000 sends the first keep-alive after about
            // five seconds. The connection may end meanwhile, which is why Send checks it again.
            await Pause.For(pingInterval);
            Send(pingData);
            Tell(_ => Pinged?.Invoke());
        }
    }

    /// <summary>
    /// Calls run one at a time with the lock held, so a slow listener also holds up a Close from
    /// another thread.
    /// </summary>
    void Tell(Action<ConnectListener> call)
    {
        lock (telling)
            if (connectListener is { } listener) call(listener);
    }
}
