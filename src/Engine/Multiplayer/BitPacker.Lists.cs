namespace Knockabout.Engine.Multiplayer;

/// <summary>Writes and reads itself as a part of a list.</summary>
public interface IBitSerializable
{
    void Serialize(BitPacker bitPacker);

    void Deserialize(BitPacker bitPacker);
}

public sealed partial class BitPacker
{
    const int BitsOfCount = 8, MostTogether = byte.MaxValue;

    /// <summary>How many of them, and each; as many as there is room for, and at least one. Tells their number.</summary>
    public int WriteAllToSize<T>(int maxTotalBytes, IReadOnlyList<T> collection) where T : IBitSerializable
    {
        int begin = m_WritePos, count = 0;
        Write(BitsOfCount, 0);
        for (; count < collection.Count && count < MostTogether; count++)
        {
            int before = m_WritePos;
            collection[count].Serialize(this);
            if (count == 0 || m_WritePos <= 8 * maxTotalBytes) continue;
            m_WritePos = before;
            break;
        }
        Insert(begin, BitsOfCount, (uint)count);
        return count;
    }

    public IEnumerable<T> ReadAll<T>() where T : IBitSerializable, new()
    {
        for (uint left = Read(BitsOfCount); left > 0; left--)
        {
            var one = new T();
            one.Deserialize(this);
            yield return one;
        }
    }

    /// <summary>Into bits that were written as 0.</summary>
    void Insert(int position, int numBits, uint value)
    {
        for (int i = 0; i < numBits; i++) m_Chunks[(position + i) / 32] |= (value >> i & 1) << (position + i) % 32;
    }
}
