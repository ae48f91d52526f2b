using Google.Protobuf.Reflection;

namespace Knockabout.Protocol;

/// <summary>
/// Looks at a message before it is read. Two kinds of field don't exist: the parser passes over them and reads what follows wrongly.
/// And a few bytes can become hundreds of times as many in memory.
/// </summary>
static class WireCheck
{
    const int DeepestNesting = 64;

    /// <summary>Bytes that a message takes at least, a field, and the smallest packed number.</summary>
    const int Message = 200, Field = 40, Number64 = 8;

    /// <param name="room">Less by what the message will take.</param>
    public static void Check(MessageDescriptor type, ReadOnlySpan<byte> data, ref int room, int depth = 0)
    {
        if (depth > DeepestNesting) throw new InvalidDataException($"{type.Name} is nested too deeply");
        room -= Message;
        while (data.Length > 0)
        {
            ulong tag = Number(ref data);
            switch ((int)tag & 7)
            {
                case 0: Number(ref data); break;
                case 1: Take(ref data, 8); break;
                case 2: Inside(type, (int)(tag >> 3), Take(ref data, Number(ref data)), ref room, depth); break;
                case 5: Take(ref data, 4); break;
                default: throw new InvalidDataException($"{type.Name} has a field of no known kind");
            }
            room -= Field;
            if (room < 0) throw new InvalidDataException($"There is no room for {type.Name}");
        }
    }

    static void Inside(MessageDescriptor type, int number, ReadOnlySpan<byte> data, ref int room, int depth)
    {
        var field = type.FindFieldByNumber(number);
        if (field?.FieldType == FieldType.Message) Check(field.MessageType, data, ref room, depth + 1);
        else room -= data.Length * (field?.IsPacked == true ? Number64 : sizeof(char));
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
