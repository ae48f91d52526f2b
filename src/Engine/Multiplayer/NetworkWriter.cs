using System.Buffers.Binary;
using System.Numerics;
using System.Text;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Multiplayer;

/// <summary>Writes messages, one behind the other, as bytes: each with its length, its number and its body.</summary>
public sealed class NetworkWriter
{
    const int Head = 4;

    byte[] bytes = new byte[1024];
    int start;

    public int Length { get; private set; }

    public ReadOnlySpan<byte> Written => bytes.AsSpan(0, Length);

    public void Clear() => Length = 0;

    /// <summary>Of the messages that have come to their end.</summary>
    internal static int LengthOfWhole(ReadOnlySpan<byte> stream)
    {
        int whole = 0;
        while (stream.Length - whole >= Head && Head + BinaryPrimitives.ReadUInt16LittleEndian(stream[whole..]) is var size && stream.Length - whole >= size) whole += size;
        return whole;
    }

    /// <summary>None is written where the message fails, or is too long for its own length to be told: what stands behind it could never be read.</summary>
    public void Write(MessageBase message)
    {
        start = Length;
        Write((ushort)0);
        Write(message.msgType);
        bool isWhole = Loop.Guard(() => message.Serialize(this));
        int size = Length - start - Head;
        if (isWhole && size <= ushort.MaxValue)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(start), (ushort)size);
            return;
        }
        Length = start;
        if (isWhole) Log.ErrorOnce($"{message.GetType().Name} is too long to be sent: {size} bytes");
    }

    public void Write(byte value) => Room(1)[0] = value;

    public void Write(bool value) => Write((byte)(value ? 1 : 0));

    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Room(2), value);

    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Room(2), value);

    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Room(4), value);

    public void Write(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Room(4), value);

    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Room(4), value);

    public void Write(Vector3 value)
    {
        Write(value.X);
        Write(value.Y);
        Write(value.Z);
    }

    public void Write(ReadOnlySpan<byte> value) => value.CopyTo(Room(value.Length));

    public void Write(string value)
    {
        int size = Encoding.UTF8.GetByteCount(value);
        Write(checked((ushort)size));
        Encoding.UTF8.GetBytes(value, Room(size));
    }

    /// <summary>Small numbers take one byte.</summary>
    public void WritePacked(uint value)
    {
        for (; value > 0x7F; value >>= 7) Write((byte)(value | 0x80));
        Write((byte)value);
    }

    Span<byte> Room(int size)
    {
        if (Length + size > bytes.Length) Array.Resize(ref bytes, Math.Max(2 * bytes.Length, Length + size));
        Length += size;
        return bytes.AsSpan(Length - size, size);
    }
}
