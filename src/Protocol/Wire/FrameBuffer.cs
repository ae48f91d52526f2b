using System.Buffers.Binary;
using Knockabout.Engine;

namespace Knockabout.Protocol.Wire;

/// <summary>
/// Gathers received bytes until they are whole frames. A frame is its length in four bytes, lowest first, and as many bytes.
/// </summary>
public sealed class FrameBuffer
{
    public const int HeadSize = 4;

    /// <summary>Far above the largest message. A longer one is a broken or hostile peer.</summary>
    public const int LongestFrame = 16 << 20;

    const int UsualSize = 4096;

    /// <summary>What this peer may send at once.</summary>
    public int Longest { get; set; } = LongestFrame;

    byte[] bytes = new byte[UsualSize];
    int filled;
    int whole;

    public bool HasFrames => whole > 0;

    public int Size => filled;

    /// <summary>Bytes of memory, whatever is in them.</summary>
    public int Room => bytes.Length;

    /// <summary>Where the next bytes go; never empty. A long frame gets just the room that it needs.</summary>
    public Memory<byte> Free
    {
        get
        {
            if (filled == bytes.Length) Array.Resize(ref bytes, HasFrames ? bytes.Length * 2 : HeadSize + BinaryPrimitives.ReadInt32LittleEndian(bytes));
            return bytes.AsMemory(filled);
        }
    }

    /// <summary>Counts bytes that were written to <see cref="Free"/>.</summary>
    public void Add(int count)
    {
        filled += count;
        while (filled - whole >= HeadSize)
        {
            int length = BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(whole));
            if (length > Longest) throw new InvalidDataException($"A frame of {length} bytes");
            if (length < 0)
            {
                Log.ErrorOnce("A frame of negative length was dropped");
                filled = whole;
                return;
            }
            if (filled - whole - HeadSize < length) return;
            whole += HeadSize + length;
        }
    }

    /// <summary>Takes the whole frames out and keeps the beginning of the next one.</summary>
    public byte[] TakeFrames()
    {
        var frames = whole == bytes.Length ? bytes : bytes[..whole];
        var rest = bytes.AsSpan(whole, filled - whole);
        var room = bytes.Length > UsualSize || frames == bytes ? new byte[Math.Max(UsualSize, rest.Length)] : bytes;
        rest.CopyTo(room);
        (bytes, filled, whole) = (room, rest.Length, 0);
        return frames;
    }
}
