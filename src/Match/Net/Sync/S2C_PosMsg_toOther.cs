using System.Numerics;
using Knockabout.Engine.Multiplayer;
using static Knockabout.Match.Net.NetworkBaseExtension;

namespace Knockabout.Match.Net;

/// <summary>
/// Where the trunk of somebody's puppet is, for those who see it from afar. Devices take it from any host; this one says the
/// same by <see cref="S2C_PosMsg.Trunk"/>, in little more than half the bytes.
/// </summary>
public sealed class S2C_PosMsg_toOther : MessageBase
{
    public byte playerSessionID;
    public Vector3 muscle0_pos, muscle0_rot, spine_pos, spine_rot, ball_pos, ball_rot;

    public override short msgType => MessageType.S2C_PosMsg_toOther;

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(playerSessionID);
        foreach (var (place, turn) in (ReadOnlySpan<(Vector3, Vector3)>)[(muscle0_pos, muscle0_rot), (spine_pos, spine_rot), (ball_pos, ball_rot)])
        {
            S2C_PosMsg.Write(writer, place, Yuf_Float2Short_Pos);
            S2C_PosMsg.Write(writer, turn, Yuf_Float2short_Rot);
        }
    }

    public override void Deserialize(NetworkReader reader)
    {
        playerSessionID = reader.ReadByte();
        (muscle0_pos, muscle0_rot) = (S2C_PosMsg.Read(reader), S2C_PosMsg.Read(reader));
        (spine_pos, spine_rot) = (S2C_PosMsg.Read(reader), S2C_PosMsg.Read(reader));
        (ball_pos, ball_rot) = (S2C_PosMsg.Read(reader), S2C_PosMsg.Read(reader));
    }
}
