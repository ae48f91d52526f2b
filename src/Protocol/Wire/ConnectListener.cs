namespace Knockabout.Protocol.Wire;

public enum SocketError
{
    ConnectFailed,
    SendFailed,
    ReceivedFailed,
    CloseFailed,
}

/// <summary>What the user of a connection hears of it, from any thread.</summary>
public interface ConnectListener
{
    void OnConnectSuccess(SocketType type);
    void OnReceivedSuccess(Socket client, byte[] data, SocketType type);
    void OnError(Exception e, SocketError errorCode, SocketType type);
}
