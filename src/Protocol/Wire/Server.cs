namespace Knockabout.Protocol.Wire;

/// <summary>A listening end that only writes what happens, to see whether anything gets through.</summary>
public sealed class Server : SocketListenerImpl
{
    static readonly Lazy<Server> instance = new();

    public static Server getInstance() => instance.Value;

    public void Connect(string ipAddress, int port, int backlog) =>
        new Socket(this, ipAddress, port, SocketType.SERVER, backlog: backlog).Listen();
}
