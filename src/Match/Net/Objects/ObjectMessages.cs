using System.Numerics;
using Knockabout.Engine.Multiplayer;
using static Knockabout.Match.Net.NetworkBaseExtension;

namespace Knockabout.Match.Net;

/// <summary>Numbers of what the objects of a match say to their likenesses, below those of <see cref="MessageType"/>.</summary>
public static class ObjectMessageType
{
    public const short Gone = 1, RemoteCall = 2, Spawn = 3, Command = 5, States = 8, Look = 9, ArenaTime = 10;
}

/// <summary>Something has appeared, made from a template. The text says whose it is.</summary>
public sealed class ObjectSpawn : MessageBase
{
    public uint netID;
    public string asset = "", data = "";
    public Vector3 position, rotation;

    public override short msgType => ObjectMessageType.Spawn;

    public override void Serialize(NetworkWriter writer)
    {
        writer.WritePacked(netID);
        writer.Write(asset);
        writer.Write(position);
        writer.Write(rotation);
        writer.Write(data);
    }

    public override void Deserialize(NetworkReader reader) =>
        (netID, asset, position, rotation, data) = (reader.ReadPacked(), reader.ReadString(), reader.ReadVector(), reader.ReadVector(), reader.ReadString());
}

public sealed class ObjectGone : MessageBase
{
    public uint netID;

    public override short msgType => ObjectMessageType.Gone;

    public override void Serialize(NetworkWriter writer) => writer.WritePacked(netID);

    public override void Deserialize(NetworkReader reader) => netID = reader.ReadPacked();
}

/// <summary>Where everything is that has moved.</summary>
sealed class ObjectStates : CustomMessageBase
{
    public float serverTime;

    /// <summary>Those that didn't fit are left here when it is written, for the next.</summary>
    public List<ObjectState> states = [];

    public override short msgType => ObjectMessageType.States;

    protected override void Fields(MessageFields fields) => fields.Float(ref serverTime).Fitting(states);
}

/// <summary>How far the arena's timetable is. It goes by ticks, of which a busy host leaves some out, so the match's clock doesn't tell.</summary>
sealed class ArenaTime : CustomMessageBase
{
    public float serverTime, seconds;

    public override short msgType => ObjectMessageType.ArenaTime;

    protected override void Fields(MessageFields fields) => fields.Float(ref serverTime).Float(ref seconds);
}

/// <summary>
/// Where an object is. This host always tells all of it, since what is lost isn't sent again; another may leave out what
/// hasn't changed, which is then no number here.
/// </summary>
sealed class ObjectState : IBitSerializable
{
    const byte X = 0x01, Y = 0x04, Z = 0x10, Turned = 0x02, Everything = X | Y | Z | Turned;

    public uint netID;
    public Vector3 position, rotation;

    public void Serialize(BitPacker packer)
    {
        packer.WriteUInt(netID);
        packer.WriteByte(Everything);
        foreach (float part in (ReadOnlySpan<float>)[position.X, position.Y, position.Z]) packer.Write(16, (ushort)Yuf_Float2Short_Pos(part));
        foreach (float part in (ReadOnlySpan<float>)[rotation.X, rotation.Y, rotation.Z]) packer.Write(16, (ushort)Yuf_Float2short_Rot(part));
    }

    public void Deserialize(BitPacker packer)
    {
        netID = packer.ReadUInt();
        byte told = packer.ReadByte();
        position = new(Part(X), Part(Y), Part(Z));
        rotation = new(Part(Turned), Part(Turned), Part(Turned));

        float Part(byte flag) => (told & flag) != 0 ? Yuf_short2Float((short)packer.Read(16)) : float.NaN;
    }
}

/// <summary>How an object looks by now: another toy, blinking, grown, or with a part switched on.</summary>
sealed class ObjectLook : CustomMessageBase
{
    /// <summary>Exactly 1 for nearly all.</summary>
    static readonly CompressorFloat scales = new(0, 16, 1 / 64f);

    public uint netID;
    public Look look = new("", true, false, false, 1, 0);

    /// <param name="Toy">Empty for what is no toy.</param>
    /// <param name="Parts">A bit for each of its children that is on.</param>
    public readonly record struct Look(string Toy, bool IsSeen, bool IsBurning, bool IsLoaded, float Scale, uint Parts);

    public override short msgType => ObjectMessageType.Look;

    protected override void Fields(MessageFields fields)
    {
        var (toy, isSeen, isBurning, isLoaded, scale, parts) = look;
        fields.UInt(ref netID).Ascii(ref toy).Bool(ref isSeen).Bool(ref isBurning).Bool(ref isLoaded).Float(ref scale, scales).UInt(ref parts);
        look = new(toy, isSeen, isBurning, isLoaded, scale, parts);
    }
}

/// <summary>Lets an object do something at the other end.</summary>
abstract class ObjectCall : MessageBase
{
    public uint call, netID;
    public Action<NetworkWriter>? write;
    public NetworkReader arguments = new(default);

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(call);
        writer.WritePacked(netID);
        write?.Invoke(writer);
    }

    public override void Deserialize(NetworkReader reader)
    {
        (call, netID) = (reader.ReadUInt32(), reader.ReadPacked());
        arguments = reader;
    }
}

/// <summary>From a player's device to their puppet.</summary>
sealed class CommandCall : ObjectCall
{
    public override short msgType => ObjectMessageType.Command;
}

/// <summary>From an object at the host to its likenesses.</summary>
sealed class RemoteCall : ObjectCall
{
    public override short msgType => ObjectMessageType.RemoteCall;
}
