/*
 * Turns values into a stream of bits, held in 32-bit chunks, and back, with one cursor for writing
 * and one for reading. The typed methods here come down to Write and Read, which handle values
 * that straddle two chunks. A sender writes its fields and then calls Pack for the bytes; a
 * receiver hands those to Unpack, which replaces whatever was held, and reads the fields. Asking
 * for more bits than are left throws an InvalidDataException.
 */
using System.Text;

namespace Knockabout.Engine.Multiplayer;

/// <summary>
/// Packs the fields of a message bit by bit: a flag takes one bit, a small number eight. The stream carries no names or
/// kinds, so writer and reader must agree on the order. Its last bit is always 1 and tells where it ends.
/// </summary>
public sealed partial class BitPacker
{
    const int DEFAULT_CAPACITY = 8;

    uint[] m_Chunks;
    int m_ReadPos, m_WritePos;

    /// <param name="capacity">Of 32 bits each, to begin with.</param>
    public BitPacker(int capacity = DEFAULT_CAPACITY) => m_Chunks = new uint[capacity];

    public int PackedBits => m_WritePos;
    public bool IsFinished => m_ReadPos == m_WritePos;
    int BitsLeft => m_WritePos - m_ReadPos;

    /// <summary>
    /// Old bits stay in the chunks; Write masks them off as it goes over them.
    /// </summary>
    public void Clear() => (m_ReadPos, m_WritePos) = (0, 0);

    /// <summary>
    /// Takes up to 32 bits, lowest first. Bits of the value above numBits aren't cut off here, but
    /// the next Write overwrites them.
    /// </summary>
    public void Write(int numBits, uint value)
    {
        int chunk = m_WritePos / 32, shift = m_WritePos % 32;
        // The chunk after the current one must exist too, as it is written even when nothing
        // spills over.
        if (chunk + 1 >= m_Chunks.Length) Array.Resize(ref m_Chunks, m_Chunks.Length * 2 + 1);
        m_Chunks[chunk] = (m_Chunks[chunk] & ((1u << shift) - 1)) | (value << shift);
        // C# treats a shift by 32 as one by 0, so without the special case a value at shift 0
        // would land here again. At shift 8, the top 8 of 32 bits come here.
        m_Chunks[chunk + 1] = shift == 0 ? 0 : value >> (32 - shift);
        m_WritePos += numBits;
    }

    public uint Read(int numBits)
    {
        if (numBits > BitsLeft) throw new InvalidDataException($"{numBits} bits are wanted and {BitsLeft} are left");
        int chunk = m_ReadPos / 32, shift = m_ReadPos % 32;
        // Two chunks side by side keep 32 bits whole after a shift of up to 31.
        ulong both = m_Chunks[chunk] | (chunk + 1 < m_Chunks.Length ? (ulong)m_Chunks[chunk + 1] << 32 : 0);
        m_ReadPos += numBits;
        return (uint)((both >> shift) & ((1ul << numBits) - 1));
    }

    /// <summary>What the reading would bring, without going on.</summary>
    public T Peek<T>(Func<BitPacker, T> read)
    {
        int place = m_ReadPos;
        var value = read(this);
        m_ReadPos = place;
        return value;
    }

    public void WriteBool(bool value) => Write(1, value ? 1u : 0);

    public bool ReadBool() => Read(1) != 0;

    public void WriteByte(byte value) => Write(8, value);

    public byte ReadByte() => (byte)Read(8);

    public void WriteUInt(uint value) => WriteULong(value);

    /// <summary>
    /// Five units carry 35 bits, so a number beyond 32 bits makes the checked cast throw an
    /// OverflowException.
    /// </summary>
    public uint ReadUInt() => checked((uint)ReadUnits(5));

    /// <summary>Small numbers are short, negative ones, too: 0, -1, 1, -2 become 0, 1, 2, 3.</summary>
    public void WriteInt(int value) => WriteUInt((uint)((value << 1) ^ (value >> 31)));

    /// <summary>
    /// Unfolds what WriteInt folded: 3 gives 1 ^ -1 = -2. The var pattern matches always and just
    /// names the code, so the 0 is never returned.
    /// </summary>
    public int ReadInt() => ReadUInt() is var code ? (int)(code >> 1) ^ -(int)(code & 1) : 0;

    /// <summary>Seven bits in a unit; the eighth tells that another follows.</summary>
    public void WriteULong(ulong value)
    {
        // 300 becomes 0xAC, which is 44 with the eighth bit set, and then 2; ReadUnits adds up 44
        // + 2 * 128.
        for (; value > 0x7F; value >>= 7) Write(8, (uint)(value & 0x7F) | 0x80);
        Write(8, (uint)value);
    }

    public ulong ReadULong() => ReadUnits(10);

    public void WriteLong(long value) => WriteULong((ulong)((value << 1) ^ (value >> 63)));

    public long ReadLong() => ReadULong() is var code ? (long)(code >> 1) ^ -(long)(code & 1) : 0;

    public void WriteFloat(float value) => Write(32, BitConverter.SingleToUInt32Bits(value));

    public float ReadFloat() => BitConverter.UInt32BitsToSingle(Read(32));

    public void WriteDouble(double value)
    {
        ulong bits = BitConverter.DoubleToUInt64Bits(value);
        Write(32, (uint)bits);
        Write(32, (uint)(bits >> 32));
    }

    /// <summary>
    /// Operands are evaluated from left to right, so the low half is read first, as WriteDouble
    /// wrote it.
    /// </summary>
    public double ReadDouble() => BitConverter.UInt64BitsToDouble(Read(32) | (ulong)Read(32) << 32);

    public void WriteBytes(ReadOnlySpan<byte> value)
    {
        foreach (byte part in value) WriteByte(part);
    }

    public byte[] ReadBytes(int numBytes)
    {
        // Checked before the array is made, so a wrong length can't ask for a huge one.
        if (numBytes < 0 || numBytes > BitsLeft / 8) throw new InvalidDataException($"{numBytes} bytes are wanted and {BitsLeft / 8} are left");
        var bytes = new byte[numBytes];
        for (int i = 0; i < numBytes; i++) bytes[i] = ReadByte();
        return bytes;
    }

    public void WriteStringASCII(string value) => WriteString(value, Encoding.ASCII);

    public string ReadStringASCII() => ReadString(Encoding.ASCII);

    public void WriteStringUTF8(string value) => WriteString(value, Encoding.UTF8);

    public string ReadStringUTF8() => ReadString(Encoding.UTF8);

    /// <summary>A list's length, which can't be greater than what is left to read.</summary>
    public int ReadCount() =>
        ReadInt() is var count && count >= 0 && count <= BitsLeft ? count : throw new InvalidDataException($"No list has {count} parts here");

    /// <summary>The bits with the one that ends them, as whole bytes.</summary>
    public byte[] Pack()
    {
        // The end bit joins the stream and moves the write cursor, so Pack comes after the last
        // field. Three bits 101 become 1101, the byte 13, and Unpack finds Log2(13) = 3 bits
        // again.
        Write(1, 1);
        var bytes = new byte[(m_WritePos + 7) / 8];
        for (int i = 0; i < bytes.Length; i++) bytes[i] = (byte)(m_Chunks[i / 4] >> (8 * (i % 4)));
        return bytes;
    }

    public void Unpack(ReadOnlySpan<byte> buffer)
    {
        if (buffer.Length == 0 || buffer[^1] == 0) throw new InvalidDataException("Packed bits without an end");
        if (buffer.Length / 4 >= m_Chunks.Length) m_Chunks = new uint[buffer.Length / 4 + 1];
        // The loop below only adds bits with |=, so leftovers would mix with the new ones.
        Array.Clear(m_Chunks);
        for (int i = 0; i < buffer.Length; i++) m_Chunks[i / 4] |= (uint)buffer[i] << (8 * (i % 4));
        (m_ReadPos, m_WritePos) = (0, 8 * (buffer.Length - 1) + int.Log2(buffer[^1]));
    }

    ulong ReadUnits(int most)
    {
        ulong value = 0;
        for (int unit = 0; unit < most; unit++)
        {
            uint bits = Read(8);
            value |= (ulong)(bits & 0x7F) << (7 * unit);
            if (bits < 0x80) return value;
        }
        throw new InvalidDataException("A number doesn't end");
    }

    void WriteString(string value, Encoding encoding)
    {
        byte[] bytes = encoding.GetBytes(value);
        // Counts encoded bytes, not characters, because ReadBytes needs just that.
        WriteUInt((uint)bytes.Length);
        WriteBytes(bytes);
    }

    /// <summary>
    /// Capping the length keeps the cast from turning negative; ReadBytes then rejects what is too
    /// long.
    /// </summary>
    string ReadString(Encoding encoding) => encoding.GetString(ReadBytes((int)Math.Min(ReadUInt(), int.MaxValue)));
}
