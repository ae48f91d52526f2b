using System.Text;

namespace Knockabout.Protocol.Wire;

/// <summary>A connection that only writes what happens and keeps trying, to see whether a server can be reached.</summary>
public sealed class Client : SocketListenerImpl
{
    static readonly Lazy<Client> instance = new();

    string ipAddress = "";
    int port;
    int retryConnectInterval;
    int receiveInterval;
    Socket? socket;

    public static Client getInstance() => instance.Value;

    /// <summary>A negative interval makes one attempt only.</summary>
    public void Connect(string ipAddress, int port, int retryConnectInterval, int receiveInterval = 200)
    {
        (this.ipAddress, this.port, this.retryConnectInterval, this.receiveInterval) = (ipAddress, port, retryConnectInterval, receiveInterval);
        Open();
    }

    /// <summary>Ends the attempts, too.</summary>
    public void Close()
    {
        socket?.Close();
        socket = null;
    }

    public void Send(string msg) => socket?.Send(Encoding.UTF8.GetBytes(msg));

    public override void OpenFailedCallback(Exception e, SocketType type)
    {
        base.OpenFailedCallback(e, type);
        Retry();
    }

    public override void SendFailedCallback(Exception e, SocketType type)
    {
        base.SendFailedCallback(e, type);
        socket?.Close();
        Retry();
    }

    void Open()
    {
        socket = new Socket(this, ipAddress, port, SocketType.CLIENT, receiveInterval);
        socket.Connect();
    }

    async void Retry()
    {
        if (retryConnectInterval < 0 || socket is not { } lost) return;
        await Pause.For(Math.Max(1, retryConnectInterval));
        if (socket != lost) return; // closed or opened anew meanwhile
        SocketLog.Error("尝试连接服务器");
        Open();
    }
}
