using System.Numerics;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Match.Net;

/// <summary>Takes a message's fields one after the other, and writes or reads them.</summary>
public sealed class MessageFields(bool isReading)
{
    /// <summary>With these a message fits into one datagram.</summary>
    const int BytesOfList = 900;

    public BitPacker Packer { get; } = new();

    public MessageFields Bool(ref bool value)
    {
        if (isReading) value = Packer.ReadBool();
        else Packer.WriteBool(value);
        return this;
    }

    public MessageFields Byte(ref byte value)
    {
        if (isReading) value = Packer.ReadByte();
        else Packer.WriteByte(value);
        return this;
    }

    public MessageFields Int(ref int value)
    {
        if (isReading) value = Packer.ReadInt();
        else Packer.WriteInt(value);
        return this;
    }

    /// <summary>Of a greater number only the low 16 bits arrive.</summary>
    public MessageFields Short(ref short value)
    {
        int whole = value;
        Int(ref whole);
        value = unchecked((short)whole);
        return this;
    }

    public MessageFields UInt(ref uint value)
    {
        if (isReading) value = Packer.ReadUInt();
        else Packer.WriteUInt(value);
        return this;
    }

    /// <summary>What is no number would spread through everything that reckons with it.</summary>
    public MessageFields Float(ref float value)
    {
        if (!isReading) Packer.WriteFloat(value);
        else if (Packer.ReadFloat() is var read && float.IsFinite(read)) value = read;
        else throw new InvalidDataException("No finite number");
        return this;
    }

    public MessageFields Float(ref float value, CompressorFloat compressor)
    {
        if (isReading) value = compressor.Read(Packer);
        else compressor.Write(Packer, value);
        return this;
    }

    public MessageFields Vector(ref Vector3 value) => Float(ref value.X).Float(ref value.Y).Float(ref value.Z);

    public MessageFields Colour(ref Vector4 value) => Float(ref value.X).Float(ref value.Y).Float(ref value.Z).Float(ref value.W);

    public MessageFields Ascii(ref string value)
    {
        if (isReading) value = Packer.ReadStringASCII();
        else Packer.WriteStringASCII(value);
        return this;
    }

    public MessageFields Utf8(ref string value)
    {
        if (isReading) value = Packer.ReadStringUTF8();
        else Packer.WriteStringUTF8(value);
        return this;
    }

    public MessageFields Bytes(ref byte[] value)
    {
        if (isReading) value = Packer.ReadBytes(Packer.ReadCount());
        else
        {
            Packer.WriteInt(value.Length);
            Packer.WriteBytes(value);
        }
        return this;
    }

    /// <summary>A moment travels as the seconds that have passed since, because every process has a clock of its own.</summary>
    public MessageFields Age(ref float createTime)
    {
        float age = (float)Clock.RealTime - createTime;
        Float(ref age);
        if (isReading) createTime = age;
        return this;
    }

    /// <summary>The number of parts, then each.</summary>
    public MessageFields List<T>(ref List<T> list, Func<T?, T> part)
    {
        if (!isReading)
        {
            Packer.WriteInt(list.Count);
            foreach (var one in list) part(one);
            return this;
        }
        list = [];
        for (int left = Packer.ReadCount(); left > 0; left--) list.Add(part(default));
        return this;
    }

    /// <summary>As many parts as a datagram takes. Once written they leave the list, and another message can take the others.</summary>
    public MessageFields Fitting<T>(List<T> list) where T : IBitSerializable, new()
    {
        if (isReading) list.AddRange(Packer.ReadAll<T>());
        else list.RemoveRange(0, Packer.WriteAllToSize(BytesOfList, list));
        return this;
    }

    public MessageFields Names(ref List<string> names) => List(ref names, name =>
    {
        name ??= "";
        Ascii(ref name);
        return name;
    });

    public MessageFields Killers(ref List<ActorEvents.KillerInfo> killers) => List(ref killers, killer =>
    {
        var (uid, type, param) = killer ?? new("", 0, "");
        Ascii(ref uid).Int(ref type).Ascii(ref param);
        return new(uid, type, param);
    });
}
