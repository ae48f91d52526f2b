using System.Numerics;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using static Knockabout.Match.Net.NetworkBaseExtension;

namespace Knockabout.Match.Net;

/// <summary>
/// How a puppet stands: where its hips are and how its first thirteen parts are turned. The others follow from these, and
/// so do all places. The mask tells what is in it.
/// </summary>
public sealed class S2C_PosMsg : MessageBase
{
    public const int Parts = 13;
    public const ushort Whole = HasPlace | (1 << Parts) - 1;
    public const ushort HasPlace = 1 << 15;

    /// <summary>What whoever is far off has to see move at all times.</summary>
    public const int Hips = 0, Chest = 9;
    public const ushort Trunk = HasPlace | 1 << Hips | 1 << Chest;

    public byte playerSessionID;
    public ushort sysc_Bits_bool = Whole;
    public Vector3 father_Pos;

    /// <summary>Degrees about each axis.</summary>
    public readonly Vector3[] ALl_Rot = new Vector3[Parts];

    public override short msgType => MessageType.S2C_PosMsg;

    public bool HasPosition => (sysc_Bits_bool & HasPlace) != 0;

    public bool bit_test(int index) => (sysc_Bits_bool >> index & 1) != 0;

    public Quaternion TurnOf(int part) => Turns.FromAngles(ALl_Rot[part]);

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(playerSessionID);
        writer.Write(sysc_Bits_bool);
        if (HasPosition) Write(writer, father_Pos, Yuf_Float2Short_Pos);
        for (int i = 0; i < Parts; i++)
            if (bit_test(i)) Write(writer, ALl_Rot[i], Yuf_Float2short_Rot);
    }

    public override void Deserialize(NetworkReader reader)
    {
        (playerSessionID, sysc_Bits_bool) = (reader.ReadByte(), reader.ReadUInt16());
        if (HasPosition) father_Pos = Read(reader);
        for (int i = 0; i < Parts; i++)
            if (bit_test(i)) ALl_Rot[i] = Read(reader);
    }

    internal static void Write(NetworkWriter writer, Vector3 value, Func<float, short> pack)
    {
        writer.Write(pack(value.X));
        writer.Write(pack(value.Y));
        writer.Write(pack(value.Z));
    }

    internal static Vector3 Read(NetworkReader reader) =>
        new(Yuf_short2Float(reader.ReadInt16()), Yuf_short2Float(reader.ReadInt16()), Yuf_short2Float(reader.ReadInt16()));
}
