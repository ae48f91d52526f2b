using Knockabout.Engine.Sound;

namespace Knockabout.Client.Voice;

/// <summary>Another member of the room, as far as one can hear them.</summary>
sealed class Speaker
{
    const int MostMissing = 3, Forgotten = 50, Pause = 300; // packets, packets, ms

    readonly VoiceReader reader = new();
    ushort next;
    long lastHeard = -Pause;

    public VoiceTrack Track { get; } = new();

    public bool IsMuted { get; set; }

    public bool IsSpeaking => Environment.TickCount64 - lastHeard < Pause;

    /// <summary>Packets may come late, twice or never.</summary>
    public void Hear(ushort number, ReadOnlySpan<byte> packet)
    {
        if (IsMuted) return;
        int missing = (short)(number - next);
        if (missing is < 0 and > -Forgotten) return;
        for (int i = 0; missing <= MostMissing && i < missing; i++) Track.Add(reader.Read([]));
        Track.Add(reader.Read(packet));
        (next, lastHeard) = ((ushort)(number + 1), Environment.TickCount64);
    }
}
