using TcpSocket = System.Net.Sockets.Socket;

namespace Knockabout.Protocol.Wire;

/// <summary>One end of a connection that carries whole frames. It serves once: after a close, make another.</summary>
public sealed partial class Socket
{
    readonly string ip;
    readonly int port;
    readonly SocketType type;
    readonly int receiveInterval;
    readonly int backlog;

    SocketListener? listenner;
    TcpSocket? socket;
    LocalLine? line;
    volatile bool connected;
    bool isServerEnd;

    public Socket(SocketListener listener, string ip, int port, SocketType type, int receiveInterval = 200, int backlog = -1)
    {
        (listenner, this.ip, this.port, this.type, this.receiveInterval, this.backlog) = (listener, ip, port, type, receiveInterval, backlog);
        Pause.FollowLoop();
    }

    public bool Connected => connected;

    /// <summary>Lets a tick wait for what a server in this very process has sent.</summary>
    public void AwaitArrivals() => line?.AwaitServer();

    public void Close()
    {
        var (closing, told) = (Interlocked.Exchange(ref socket, null), Interlocked.Exchange(ref listenner, null));
        connected = false;
        line?.Close(isServerEnd);
        if (closing is null) return;
        try
        {
            if (closing.Connected) closing.Shutdown(System.Net.Sockets.SocketShutdown.Both);
            told?.DisconnectedCallback(type);
        }
        catch (System.Net.Sockets.SocketException e)
        {
            SocketLog.Error(e.Message);
        }
        catch (Exception e)
        {
            told?.DisconnectFailedCallback(e, type);
        }
        finally
        {
            // Waits for whatever is under way, on a busy machine for long: nobody else has to.
            ThreadPool.UnsafeQueueUserWorkItem(_ => closing.Dispose(), null);
        }
    }
}
