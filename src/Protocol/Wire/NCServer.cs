/*
 * Opens one listening Socket and passes what it reports to a ConnectListener, after the base class
 * has logged it. Data and transfer errors come from the accepted end, which Socket.Listen creates
 * with this same object as its listener. Connect has to run before any callback, because they use
 * the listener without a check.
 */
namespace Knockabout.Protocol.Wire;

/// <summary>A listening end for one client. Answer it through the socket that comes with each delivery.</summary>
public sealed class NCServer : SocketListenerImpl
{
    ConnectListener connectListener = null!;

    public void Connect(string ipAddress, int port, ConnectListener listener, int backlog)
    {
        // Set before Listen, which can call back before it returns: an address that can't be
        // parsed leads straight to OpenFailedCallback.
        connectListener = listener;
        new Socket(this, ipAddress, port, SocketType.SERVER, backlog: backlog).Listen();
    }

    /// <summary>
    /// The socket accepts its client only after this has ended, so success here means an open port,
    /// not a client.
    /// </summary>
    public override async Task OpenCallback(SocketType type)
    {
        await base.OpenCallback(SocketType.SERVER);
        connectListener.OnConnectSuccess(SocketType.SERVER);
    }

    public override void OpenFailedCallback(Exception e, SocketType type)
    {
        base.OpenFailedCallback(e, SocketType.SERVER);
        connectListener.OnError(e, SocketError.ConnectFailed, SocketType.SERVER);
    }

    /// <summary>
    /// The accepted end reports itself as CLIENT, so the type is replaced by SERVER for the log and
    /// the listener.
    /// </summary>
    public override void ReceivedCallback(Socket client, byte[] data, SocketType type)
    {
        base.ReceivedCallback(client, data, SocketType.SERVER);
        connectListener.OnReceivedSuccess(client, data, SocketType.SERVER);
    }

    public override void ReceiveFailedCallback(Exception e, SocketType type)
    {
        base.ReceiveFailedCallback(e, SocketType.SERVER);
        connectListener.OnError(e, SocketError.ReceivedFailed, SocketType.SERVER);
    }

    public override void SendFailedCallback(Exception e, SocketType type)
    {
        base.SendFailedCallback(e, SocketType.SERVER);
        connectListener.OnError(e, SocketError.SendFailed, SocketType.SERVER);
    }

    public override void DisconnectFailedCallback(Exception e, SocketType type)
    {
        base.DisconnectFailedCallback(e, SocketType.SERVER);
        connectListener.OnError(e, SocketError.CloseFailed, SocketType.SERVER);
    }
}
