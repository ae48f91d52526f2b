/*
 * Turns bytes back into the values that NetworkWriter wrote, which must be read in the same order,
 * since nothing in them names a type. Each read goes through Take, which checks the size and moves
 * the one shared position on. NetworkTransport catches the InvalidDataException and gives up the
 * datagram or the request.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Knockabout.Engine.Multiplayer;

/// <summary>Reads what came from another process, and throws rather than read beyond its end.</summary>
public sealed class NetworkReader(ReadOnlyMemory<byte> bytes)
{
    int place;

    public int Left => bytes.Length - place;

    public byte ReadByte() => Take(1)[0];

    public bool ReadBool() => ReadByte() != 0;

    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));

    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));

    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));

    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));

    /// <summary>Nobody has a use for what is no number.</summary>
    public float ReadSingle() =>
        BinaryPrimitives.ReadSingleLittleEndian(Take(4)) is var value && float.IsFinite(value) ? value : throw new InvalidDataException("No finite number");

    public Vector3 ReadVector() => new(ReadSingle(), ReadSingle(), ReadSingle());

    public string ReadString() => Encoding.UTF8.GetString(Take(ReadUInt16()));

    /// <summary>
    /// Seven bits a byte, lowest first, until a byte below 0x80: 0xAC 0x02 gives 44 + (2 &lt;&lt;
    /// 7) = 300.
    /// </summary>
    public uint ReadPacked()
    {
        uint value = 0;
        for (int shift = 0; shift < 35; shift += 7)
        {
            byte unit = ReadByte();
            value |= (uint)(unit & 0x7F) << shift;
            if (unit < 0x80) return value;
        }
        throw new InvalidDataException("A packed number doesn't end");
    }

    public ReadOnlySpan<byte> ReadToEnd() => Take(Left);

    /// <summary>A message of its own within this one.</summary>
    public NetworkReader ReadPart(int size)
    {
        // Moves past the part before it is read, so however much of it the new reader uses, this
        // one stands at the next message.
        Take(size);
        return new(bytes.Slice(place - size, size));
    }

    ReadOnlySpan<byte> Take(int size)
    {
        // Checked before the place moves, so a failed read takes nothing.
        if (size < 0 || size > Left) throw new InvalidDataException($"{size} bytes are wanted and {Left} are left");
        place += size;
        return bytes.Span.Slice(place - size, size);
    }
}
