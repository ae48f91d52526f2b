using System.Numerics;
using Knockabout.Engine.Multiplayer;
using static Knockabout.Match.Net.NetworkBaseExtension;

namespace Knockabout.Match.Net;

/// <summary>Numbers of what the objects of a match say to their likenesses, below those of <see cref="MessageType"/>.</summary>
public static class ObjectMessageType
{
    public const short Gone = 1, RemoteCall = 2, Spawn = 3, Command = 5, State = 8, Look = 9;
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

/// <summary>
/// Where an object is. This host always tells all of it, since what is lost isn't sent again; another may leave out what
/// hasn't changed, which is then no number here.
/// </summary>
sealed class ObjectState : MessageBase
{
    const byte DirtyMask = 1, X = 0x01, Y = 0x04, Z = 0x10, Turned = 0x02, Everything = X | Y | Z | Turned;

    public uint netID;
    public Vector3 position, rotation;
    public float serverTime;

    public override short msgType => ObjectMessageType.State;

    public override void Serialize(NetworkWriter writer)
    {
        writer.WritePacked(netID);
        writer.WritePacked(0);
        writer.WritePacked(DirtyMask);
        writer.Write(Everything);
        S2C_PosMsg.Write(writer, position, Yuf_Float2Short_Pos);
        S2C_PosMsg.Write(writer, rotation, Yuf_Float2short_Rot);
        writer.Write(serverTime);
    }

    public override void Deserialize(NetworkReader reader)
    {
        netID = reader.ReadPacked();
        reader.ReadPacked();
        byte told = reader.ReadPacked() == 0 ? (byte)0 : reader.ReadByte();
        position = new(Part(X), Part(Y), Part(Z));
        rotation = new(Part(Turned), Part(Turned), Part(Turned));
        serverTime = reader.ReadSingle();

        float Part(byte flag) => (told & flag) != 0 ? Yuf_short2Float(reader.ReadInt16()) : float.NaN;
    }
}

/// <summary>How an object looks by now: another toy, blinking, grown, or with a part switched on.</summary>
sealed class ObjectLook : MessageBase
{
    public uint netID;
    public Look look = new("", true, false, false, 1, 0);

    /// <param name="Toy">Empty for what is no toy.</param>
    /// <param name="Parts">A bit for each of its children that is on.</param>
    public readonly record struct Look(string Toy, bool IsSeen, bool IsBurning, bool IsLoaded, float Scale, uint Parts);

    public override short msgType => ObjectMessageType.Look;

    public override void Serialize(NetworkWriter writer)
    {
        writer.WritePacked(netID);
        writer.Write(look.Toy);
        writer.Write(look.IsSeen);
        writer.Write(look.IsBurning);
        writer.Write(look.IsLoaded);
        writer.Write(look.Scale);
        writer.Write(look.Parts);
    }

    public override void Deserialize(NetworkReader reader) =>
        (netID, look) = (reader.ReadPacked(),
        new(reader.ReadString(), reader.ReadBool(), reader.ReadBool(), reader.ReadBool(), reader.ReadSingle(), reader.ReadUInt32()));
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
