namespace Knockabout.Protocol;

/// <summary>Recorded words: packets of 20 ms, each after a byte that tells its length.</summary>
public static class VoiceFile
{
    public const float PacketSeconds = 0.02f, LongestSeconds = 10.5f;

    public const int LongestPacket = 200, LongestFile = 65536;

    public static byte[] Write(IEnumerable<byte[]> packets) => [.. packets.SelectMany(packet => packet.Prepend((byte)packet.Length))];

    /// <summary>Null for anything else than such a file.</summary>
    public static List<byte[]>? Read(ReadOnlySpan<byte> file)
    {
        var packets = new List<byte[]>();
        while (file.Length > 0)
        {
            int length = file[0];
            if (length is 0 or > LongestPacket || length >= file.Length) return null;
            packets.Add(file.Slice(1, length).ToArray());
            file = file[(length + 1)..];
        }
        return packets.Count > 0 ? packets : null;
    }

    /// <summary>0 for anything else than such a file.</summary>
    public static float SecondsOf(ReadOnlySpan<byte> file) => (Read(file)?.Count ?? 0) * PacketSeconds;
}
