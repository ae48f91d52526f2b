using System.Collections.Concurrent;
using System.Net;
using Google.Protobuf;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby.Link;

/// <summary>One client's connection, from its arrival until it is gone.</summary>
sealed class Session : SocketListenerImpl
{
    /// <summary>
    /// Seconds. Clients give a silent line up after half of them. What they said into a dead one until then arrives when the network
    /// wakes, if that is soon enough: it says nothing of what they heard.
    /// </summary>
    const double LongestDoubt = 30;

    /// <summary>Seconds. Two signs of life could come in them.</summary>
    const double LongestPause = 16;

    /// <summary>As they came: what they say is read when their turn comes, and takes no more room before.</summary>
    readonly ConcurrentQueue<ReadOnlyMemory<byte>> inbox = [];
    readonly Queue<(double Time, byte[] Frame)> outbox = [];
    readonly Socket socket;
    readonly double arrival = Clock.RealTime;
    Allowance allowance = new(Limits.StrangersBurst, Limits.StrangersPace);
    int waitingBytes;

    public Session(System.Net.Sockets.Socket accepted)
    {
        Address = ((IPEndPoint)accepted.RemoteEndPoint!).Address;
        socket = Socket.Serve(this, accepted, receiveInterval: 0);
        socket.LongestFrame = Limits.StrangersFrame;
        socket.HasEnough = () => waitingBytes > Limits.Waiting;
    }

    /// <summary>From where it comes.</summary>
    public IPAddress Address { get; }

    public bool IsOpen => socket.Connected;

    /// <summary>Hears everything and says nothing, like a server behind a dead router.</summary>
    public bool IsMuted { get; set; }

    /// <summary>Bytes that wait for the lobby or for the client.</summary>
    public int Held => waitingBytes + socket.Held;

    public double LastHeard { get; private set; } = Clock.RealTime;

    /// <summary>The client still speaks on this line, so it has got what was told then. Otherwise the line may have been dead.</summary>
    public bool HasArrived(double toldAt) => LastHeard > toldAt + LongestDoubt;

    /// <summary>The client has been silent since before then, and for longer than a living one ever is: whoever hears something and then closes the game has spoken just before.</summary>
    public bool WasDead(double toldAt) => LastHeard <= toldAt && Clock.RealTime - LastHeard > LongestPause;

    /// <summary>Has logged in at some time.</summary>
    public bool IsKnown { get; private set; }

    /// <summary>Holds a place that it doesn't use.</summary>
    public bool IsLoitering => !IsKnown && Clock.RealTime - arrival > Limits.LoginSeconds;

    /// <summary>From here on it hears the client.</summary>
    public void Begin() => socket.Begin();

    /// <summary>From here on it may say more.</summary>
    /// <param name="allowance">Of whom it belongs to, however many lines they have.</param>
    public void Welcome(Allowance allowance) => (IsKnown, socket.LongestFrame, this.allowance) = (true, Limits.Frame, allowance);

    /// <summary>The player has a newer line: here there is nothing more to say than that it still stands.</summary>
    public void Rest() => socket.LongestFrame = Limits.StrangersFrame;

    /// <summary>The next message, unless the client has said more than its share, or doesn't listen to the answers: then it waits.</summary>
    public bool TryTake(out (string Name, IMessage Message) next)
    {
        next = default;
        if (!inbox.TryPeek(out var frame) || socket.Unsent > Limits.Waiting || !allowance.Take(1 + frame.Length / Limits.UsualBytes)) return false;
        inbox.TryDequeue(out _);
        Interlocked.Add(ref waitingBytes, -Weight(frame));
        LastHeard = Clock.RealTime;
        int room = socket.LongestFrame * Limits.Growth;
        if (LobbyFrames.Read(frame.Span, ref room) is not { } read) return false;
        next = read;
        return true;
    }

    /// <summary>The message may change afterwards: it is written down at once.</summary>
    public void Send(IMessage message) => Send(LobbyFrames.Wrap(message.Descriptor.Name, message));

    public void Send(byte[] frame) => outbox.Enqueue((Clock.RealTime, frame));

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

    /// <summary>The line ends behind these words.</summary>
    public void Close(IMessage lastWords)
    {
        if (IsMuted || !IsKnown) Close();
        else socket.Send(LobbyFrames.Wrap(lastWords.Descriptor.Name, lastWords), closedAfterSend: true);
    }

    /// <summary>Nobody hears any more what it has still to say.</summary>
    public void End()
    {
        Close();
        inbox.Clear();
    }

    public override void ReceivedCallback(Socket client, byte[] data, SocketType type)
    {
        foreach (var frame in LobbyFrames.In(data))
        {
            Interlocked.Add(ref waitingBytes, Weight(frame));
            inbox.Enqueue(frame);
        }
    }

    public override void ReceiveFailedCallback(Exception e, SocketType type) => Close();

    public override void SendFailedCallback(Exception e, SocketType type) => Close();

    static int Weight(ReadOnlyMemory<byte> frame) => Math.Max(Limits.UsualBytes, frame.Length);
}
