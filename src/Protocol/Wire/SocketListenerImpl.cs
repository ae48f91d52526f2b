/*
 * Answers each SocketListener callback with one log line, worded by the SocketType passed in.
 * Server uses it unchanged, while NCClient and NCServer override callbacks to forward events and
 * mostly call the base to keep the line.
 */
namespace Knockabout.Protocol.Wire;

/// <summary>Writes a line for everything that happens to a socket.</summary>
public class SocketListenerImpl : SocketListener
{
    /// <summary>
    /// The finished task lets the socket go on at once. An override that awaits holds back
    /// receiving on a client and accepting on a server.
    /// </summary>
    public virtual Task OpenCallback(SocketType type)
    {
        SocketLog.Info(type == SocketType.CLIENT ? " 连接服务器成功" : " 打开监听成功");
        return Task.CompletedTask;
    }

    public virtual void OpenFailedCallback(Exception e, SocketType type) =>
        SocketLog.Info((type == SocketType.CLIENT ? " 连接服务器失败： " : " 打开监听失败： ") + e.Message);

    /// <summary>
    /// Follows each message that Socket.Send has written out; SendSync answers by its return value
    /// instead.
    /// </summary>
    public virtual void SendCallback(SocketType type) =>
        SocketLog.Info(type == SocketType.CLIENT ? " 向服务器发送消息成功" : " 向客户端发送消息成功");

    public virtual void SendFailedCallback(Exception e, SocketType type) =>
        SocketLog.Info((type == SocketType.CLIENT ? " 向服务器发送消息失败： " : " 向客户端发送消息失败： ") + e.Message);

    public virtual void ReceivedCallback(Socket client, byte[] data, SocketType type) =>
        SocketLog.Info(type == SocketType.CLIENT ? " 接受服务器消息成功" : " 接受客户端消息成功");

    /// <summary>
    /// Also comes when the other end simply closes, as an EndOfStreamException.
    /// </summary>
    public virtual void ReceiveFailedCallback(Exception e, SocketType type) =>
        SocketLog.Info((type == SocketType.CLIENT ? " 接受服务器消息失败： " : " 接受客户端消息失败： ") + e.Message);

    public virtual void DisconnectedCallback(SocketType type) =>
        SocketLog.Info(type == SocketType.CLIENT ? " 关闭客户端成功" : " 关闭服务端成功");

    public virtual void DisconnectFailedCallback(Exception e, SocketType type) =>
        SocketLog.Info((type == SocketType.CLIENT ? " 关闭客户端失败： " : " 关闭服务端失败： ") + e.Message);
}
