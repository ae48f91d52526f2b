using Google.Protobuf.Reflection;

namespace Knockabout.Protocol;

/// <summary>Finds the two kinds of field that don't exist; the parser passes over them and reads what follows wrongly.</summary>
static class WireCheck
{
    const int DeepestNesting = 64;

    public static void Check(MessageDescriptor type, ReadOnlySpan<byte> data, int depth = 0)
    {
        if (depth > DeepestNesting) throw new InvalidDataException($"{type.Name} is nested too deeply");
        while (data.Length > 0)
        {
            ulong tag = Number(ref data);
            switch ((int)tag & 7)
            {
                case 0: Number(ref data); break;
                case 1: Take(ref data, 8); break;
                case 2: Inside(type, (int)(tag >> 3), Take(ref data, Number(ref data)), depth); break;
                case 5: Take(ref data, 4); break;
                default: throw new InvalidDataException($"{type.Name} has a field of no known kind");
            }
        }
    }

    static void Inside(MessageDescriptor type, int number, ReadOnlySpan<byte> data, int depth)
    {
        if (type.FindFieldByNumber(number) is { FieldType: FieldType.Message } field) Check(field.MessageType, data, depth + 1);
    }

    static ulong Number(ref ReadOnlySpan<byte> data)
    {
        ulong value = 0;
        for (int i = 0; i < 10 && i < data.Length; i++)
        {
            value |= (ulong)(data[i] & 0x7F) << (7 * i);
            if (data[i] >= 0x80) continue;
            data = data[(i + 1)..];
            return value;
        }
        throw new InvalidDataException("A number has no end");
    }

    static ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> data, ulong count)
    {
        if (count > (ulong)data.Length) throw new InvalidDataException("A field runs past the end");
        var taken = data[..(int)count];
        data = data[(int)count..];
        return taken;
    }
}
