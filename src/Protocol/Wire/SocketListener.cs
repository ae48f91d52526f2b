namespace Knockabout.Protocol.Wire;

public enum SocketType
{
    CLIENT,
    SERVER,
}

/// <summary>What a socket reports, from any thread.</summary>
public interface SocketListener
{
    /// <summary>Receiving begins when this has ended.</summary>
    Task OpenCallback(SocketType type);

    void OpenFailedCallback(Exception e, SocketType type);
    void SendCallback(SocketType type);
    void SendFailedCallback(Exception e, SocketType type);

    /// <summary>Hands over one or more whole frames.</summary>
    void ReceivedCallback(Socket client, byte[] data, SocketType type);

    void ReceiveFailedCallback(Exception e, SocketType type);
    void DisconnectedCallback(SocketType type);
    void DisconnectFailedCallback(Exception e, SocketType type);
}
