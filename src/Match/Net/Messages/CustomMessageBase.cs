using Knockabout.Engine.Multiplayer;

namespace Knockabout.Match.Net;

/// <summary>
/// A message between a match and its players. Each names its fields once, in the order in which they travel, for writing
/// and reading alike.
/// </summary>
public abstract class CustomMessageBase : MessageBase
{
    static readonly MessageFields writing = new(isReading: false), reading = new(isReading: true);

    /// <summary>The match.</summary>
    public uint groupID;

    /// <summary>Whom it is about, by the short number that the match has given them; see <see cref="ClientGameSessionModel"/>.</summary>
    public byte playerSessionID;

    public sealed override void Serialize(NetworkWriter writer)
    {
        writing.Packer.Clear();
        Fields(writing.UInt(ref groupID).Byte(ref playerSessionID));
        writer.Write(writing.Packer.Pack());
    }

    public sealed override void Deserialize(NetworkReader reader)
    {
        reading.Packer.Unpack(reader.ReadToEnd());
        Fields(reading.UInt(ref groupID).Byte(ref playerSessionID));
    }

    protected abstract void Fields(MessageFields fields);
}
