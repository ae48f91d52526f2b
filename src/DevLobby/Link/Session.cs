using System.Collections.Concurrent;
using Google.Protobuf;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby.Link;

/// <summary>One client's connection, from its arrival until it is gone.</summary>
sealed class Session : SocketListenerImpl
{
    /// <summary>No client has so much to say in a tick: whoever does would keep the lobby from everybody else.</summary>
    const int MostWaiting = 1000;

    readonly ConcurrentQueue<(string Name, IMessage Message)> inbox = [];
    readonly Queue<(double Time, byte[] Frame)> outbox = [];
    readonly Socket socket;

    public Session(System.Net.Sockets.Socket accepted) => socket = Socket.Serve(this, accepted, receiveInterval: 0);

    public bool IsOpen => socket.Connected;

    /// <summary>Hears everything and says nothing, like a server behind a dead router.</summary>
    public bool IsMuted { get; set; }

    public double LastHeard { get; private set; } = Clock.RealTime;

    /// <summary>From here on it hears the client.</summary>
    public void Begin() => socket.Begin();

    public bool TryTake(out (string Name, IMessage Message) next)
    {
        if (!inbox.TryDequeue(out next)) return false;
        LastHeard = Clock.RealTime;
        return true;
    }

    /// <summary>The message may change afterwards: it is written down at once.</summary>
    public void Send(IMessage message) => outbox.Enqueue((Clock.RealTime, LobbyFrames.Wrap(message.Descriptor.Name, message)));

    /// <summary>Lets everything leave that has waited for that long.</summary>
    public void Flush(double delay)
    {
        while (outbox.TryPeek(out var next) && next.Time + delay <= Clock.RealTime)
        {
            outbox.Dequeue();
            if (!IsMuted && IsOpen) socket.Send(next.Frame);
        }
    }

    public void Close() => socket.Close();

    public override void ReceivedCallback(Socket client, byte[] data, SocketType type)
    {
        LobbyFrames.Split(data, (name, message) => inbox.Enqueue((name, message)));
        if (inbox.Count > MostWaiting) Close();
    }

    public override void ReceiveFailedCallback(Exception e, SocketType type) => Close();

    public override void SendFailedCallback(Exception e, SocketType type) => Close();
}
