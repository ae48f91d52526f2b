using Knockabout.Engine.Multiplayer;

namespace Knockabout.Match.Net;

/// <summary>A message with a plain head: whole bytes, nothing packed. Hosts without a lobby introduce the players in this way.</summary>
public abstract class KDRMessageBase : MessageBase
{
    public uint groupID;
    public byte playerSessionID;

    public sealed override void Serialize(NetworkWriter writer)
    {
        writer.Write(groupID);
        writer.Write(playerSessionID);
        CustomSerialize(writer);
    }

    public sealed override void Deserialize(NetworkReader reader)
    {
        (groupID, playerSessionID) = (reader.ReadUInt32(), reader.ReadByte());
        CustomDeserialize(reader);
    }

    protected abstract void CustomSerialize(NetworkWriter writer);

    protected abstract void CustomDeserialize(NetworkReader reader);
}
