namespace Knockabout.Engine.Multiplayer;

/// <summary>
/// What is reliable goes as one stream of bytes, cut anywhere: the library would keep as much of long messages as somebody
/// begins. What gets lost it says again after more than two round trips, and all that follows waits so long. So each byte
/// goes along again in the next ticks, and whichever comes first counts.
/// </summary>
sealed class ReliableStream
{
    const int TicksToRepeat = 3, MostToRepeat = 500, SizeOfPlace = 4;

    /// <summary>What each of the last ticks has said.</summary>
    readonly Queue<byte[]> saidLately = new();

    /// <summary>How many bytes were said, have come the usual way, and were heard at all.</summary>
    uint said, arrived, heard;
    byte[] unfinished = [];

    /// <summary>Once a tick.</summary>
    /// <returns>What to send again: a place in the stream, and the bytes from there on. None in silence, or while a whole match is being told.</returns>
    public byte[] Say(ReadOnlySpan<byte> now)
    {
        int length = saidLately.Sum(bytes => bytes.Length);
        byte[] echo = length is 0 or > MostToRepeat ? [] : [.. BitConverter.GetBytes(said - (uint)length), .. saidLately.SelectMany(bytes => bytes)];
        said += (uint)now.Length;
        saidLately.Enqueue(now.ToArray());
        if (saidLately.Count > TicksToRepeat) saidLately.Dequeue();
        return echo;
    }

    /// <returns>All messages that are whole by now and weren't heard before.</returns>
    public ReadOnlyMemory<byte> Hear(ReadOnlySpan<byte> bytes)
    {
        arrived += (uint)bytes.Length;
        return Continue(arrived - (uint)bytes.Length, bytes);
    }

    public ReadOnlyMemory<byte> HearAgain(ReadOnlySpan<byte> echo) =>
        echo.Length < SizeOfPlace ? default : Continue(BitConverter.ToUInt32(echo), echo[SizeOfPlace..]);

    ReadOnlyMemory<byte> Continue(uint place, ReadOnlySpan<byte> bytes)
    {
        int known = (int)(heard - place);
        if (known < 0 || known >= bytes.Length) return default;
        heard += (uint)(bytes.Length - known);
        byte[] all = [.. unfinished, .. bytes[known..]];
        int whole = NetworkWriter.LengthOfWhole(all);
        unfinished = all[whole..];
        return all.AsMemory(0, whole);
    }
}
