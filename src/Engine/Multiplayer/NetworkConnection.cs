using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Knockabout.Engine.Multiplayer;

/// <summary>The line to one other process. What is sent in a tick leaves together at its end.</summary>
public sealed class NetworkConnection
{
    /// <summary>Larger datagrams may not get through at first.</summary>
    const int MostAtOnce = 1000;
    const int PingsToCompare = 10;

    /// <summary>Seconds in which two pings at least would have come.</summary>
    const float Hiccup = 0.6f;

    /// <summary>Messages at once, and then in a tick. A device says five at most, but a busy host may miss ticks, and a bad line brings all at once.</summary>
    const int Burst = 500, Pace = 10;

    /// <summary>What can't be read costs the host far more than it costs the guest.</summary>
    const int CostOfNonsense = 50;

    readonly NetPeer peer;
    readonly NetworkWriter[] waiting = [.. Enumerable.Range(0, Channel.Count).Select(_ => new NetworkWriter())];
    readonly Queue<int> pings = new();
    readonly ReliableStream stream = new();
    int allowance = Burst;
    float silenceBeforeTheEnd;

    internal NetworkConnection(NetPeer peer) => this.peer = peer;

    internal bool IsAt(IPEndPoint place) => peer.Port == place.Port && peer.Address.Equals(place.Address);

    /// <summary>Who sits at the other end, as they were let in; empty for a host.</summary>
    public string Account { get; internal set; } = "";

    /// <summary>They have come to this process, not the other way round.</summary>
    internal bool IsGuest { get; set; }
    public bool IsConnected => peer.ConnectionState == ConnectionState.Connected;

    /// <summary>Milliseconds there and back. Of the last ones the shortest, since a lost word looks like a long way.</summary>
    public int RoundTrip => pings.Count > 0 ? pings.Min() : 0;

    /// <summary>Milliseconds that a message would take now: a line that has fallen silent isn't as quick as it was.</summary>
    public int Delay => SecondsOfSilence > Hiccup ? (int)(1000 * SecondsOfSilence) : RoundTrip;

    public float SecondsOfSilence => silenceBeforeTheEnd + peer.TimeSinceLastPacket / 1000;

    public void Send(MessageBase message, byte channel = Channel.Reliable)
    {
        if (!IsConnected) return;
        int before = waiting[channel].Length;
        waiting[channel].Write(message);
        KeepWithinOneDatagram(channel, before);
    }

    /// <summary>A message, or several, that were written already, for instance for a whole group.</summary>
    public void Send(ReadOnlySpan<byte> written, byte channel = Channel.Reliable)
    {
        if (!IsConnected) return;
        int before = waiting[channel].Length;
        waiting[channel].Write(written);
        KeepWithinOneDatagram(channel, before);
    }

    /// <summary>The library counts the silence anew from here.</summary>
    /// <param name="why">The key of a text that the other side reads; without one it may come back by itself.</param>
    public void Disconnect(string why = "")
    {
        if (IsConnected) silenceBeforeTheEnd = SecondsOfSilence;
        var words = new NetDataWriter();
        if (why != "") words.Put(why);
        peer.Disconnect(words);
    }

    /// <summary>A message that makes no sense was heard.</summary>
    public void NoteNonsense() => allowance -= CostOfNonsense;

    /// <returns>The messages that a datagram brings.</returns>
    internal ReadOnlyMemory<byte> Open(ReadOnlySpan<byte> datagram, byte channel) => channel switch
    {
        Channel.Reliable => stream.Hear(datagram),
        Channel.Echo => stream.HearAgain(datagram),
        _ => datagram.ToArray(),
    };

    /// <summary>Whether a guest may say one thing more. Whoever talks without end would keep the others waiting, and has to go.</summary>
    internal bool MaySpeak()
    {
        if (!IsGuest || allowance-- > 0) return true;
        peer.Disconnect();
        return false;
    }

    /// <summary>Once a tick.</summary>
    internal void LetSpeak()
    {
        if (allowance > 0) allowance = Math.Min(Burst, allowance + Pace);
    }

    internal void Flush()
    {
        byte[] echo = stream.Say(waiting[Channel.Reliable].Written);
        if (IsConnected && echo.Length > 0) Send(echo, Channel.Echo, DeliveryMethod.Sequenced);
        for (byte channel = 0; channel < Channel.Echo; channel++) Flush(channel, waiting[channel].Length);
    }

    internal void NotePing(int milliseconds)
    {
        pings.Enqueue(milliseconds);
        if (pings.Count > PingsToCompare) pings.Dequeue();
    }

    void KeepWithinOneDatagram(byte channel, int before)
    {
        if (channel != Channel.Reliable && before > 0 && waiting[channel].Length > MostAtOnce) Flush(channel, before);
    }

    void Flush(byte channel, int length)
    {
        if (length == 0) return;
        var bytes = waiting[channel].Written;
        if (IsConnected) Send(bytes[..length], channel, channel == Channel.Reliable ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Sequenced);
        byte[] rest = bytes[length..].ToArray();
        waiting[channel].Clear();
        waiting[channel].Write(rest);
    }

    void Send(ReadOnlySpan<byte> bytes, byte channel, DeliveryMethod way)
    {
        int most = peer.GetMaxSinglePacketSize(way);
        for (; way == DeliveryMethod.ReliableOrdered && bytes.Length > most; bytes = bytes[most..]) peer.Send(bytes[..most], channel, way);
        peer.Send(bytes, channel, way);
    }
}
