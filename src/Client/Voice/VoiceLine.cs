using System.Buffers.Binary;
using System.Collections.Concurrent;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Sound;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Knockabout.Client.Voice;

/// <summary>The line to a room. Voices travel, and are coded, on threads of their own: none of it waits for the game.</summary>
sealed class VoiceLine : IDisposable
{
    const int Interval = 2, QuietEnough = 250, LastSyllable = 15; // ms, loudness, packets

    readonly NetManager manager;
    readonly ConcurrentDictionary<int, Speaker> speakers = [];
    readonly Action<int?> told;
    readonly VoiceWriter writer = new();
    ushort number;
    int silence = LastSyllable;

    /// <param name="told">The player's number in the room once they are in it, and nothing when the line is gone.</param>
    public VoiceLine(string host, int port, string account, string room, string proof, Action<int?> told)
    {
        this.told = told;
        var place = NetworkTransport.Find(host, port);
        var listener = new EventBasedNetListener();
        listener.NetworkReceiveEvent += (_, reader, _, _) => Receive(reader.GetRemainingBytesSpan());
        listener.PeerDisconnectedEvent += (_, _) => told(null);
        manager = new NetManager(listener) { UnsyncedEvents = true, UpdateTime = Interval, AutoRecycle = true, IPv6Enabled = false };
        manager.Start();
        var words = new NetDataWriter();
        foreach (var word in new[] { account, room, proof }) words.Put(word);
        manager.Connect(place, words);
    }

    public int Member { get; private set; }

    /// <summary>Whether the player hears the others.</summary>
    public bool IsHearing { get; set; }

    /// <summary>Everybody who can be heard at the moment, the player too.</summary>
    public IEnumerable<int> Speaking => speakers.Where(speaker => speaker.Value.IsSpeaking).Select(speaker => speaker.Key).Concat(silence < LastSyllable ? [Member] : []);

    public void Mute(int member, bool isMute) => Of(member).IsMuted = isMute;

    /// <summary>Nobody's silence is sent.</summary>
    public void Say(short[] frames)
    {
        silence = Loudness(frames) < QuietEnough ? Math.Min(silence + 1, LastSyllable) : 0;
        if (silence == LastSyllable || manager.FirstPeer is not { } relay) return;
        var packet = writer.Write(frames);
        var datagram = new byte[sizeof(ushort) + packet.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(datagram, number++);
        packet.CopyTo(datagram.AsSpan(sizeof(ushort)));
        relay.Send(datagram, DeliveryMethod.Unreliable);
        manager.TriggerUpdate();
    }

    public void FallSilent() => silence = LastSyllable;

    public void Dispose()
    {
        manager.Stop(sendDisconnectMessages: true);
        foreach (var speaker in speakers.Values) Audio.Remove(speaker.Track);
    }

    /// <summary>First the player's own number, then who says what.</summary>
    void Receive(ReadOnlySpan<byte> datagram)
    {
        const int head = sizeof(int) + sizeof(ushort);
        if (datagram.Length < sizeof(int)) return;
        int member = BinaryPrimitives.ReadInt32LittleEndian(datagram);
        if (datagram.Length == sizeof(int)) told(Member = member);
        else if (IsHearing && datagram.Length is > head and <= head + VoiceFile.LongestPacket) Of(member).Hear(BinaryPrimitives.ReadUInt16LittleEndian(datagram[sizeof(int)..]), datagram[head..]);
    }

    Speaker Of(int member) => speakers.GetOrAdd(member, _ =>
    {
        var speaker = new Speaker();
        Audio.Add(speaker.Track);
        return speaker;
    });

    static double Loudness(short[] frames)
    {
        double sum = 0;
        foreach (short frame in frames) sum += frame * frame;
        return Math.Sqrt(sum / frames.Length);
    }
}
