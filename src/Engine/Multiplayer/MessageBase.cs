namespace Knockabout.Engine.Multiplayer;

/// <summary>What two processes of a match say to each other. The number tells the other side what it is.</summary>
public abstract class MessageBase
{
    public abstract short msgType { get; }

    public abstract void Serialize(NetworkWriter writer);

    /// <summary>Throws where the bytes don't make such a message.</summary>
    public abstract void Deserialize(NetworkReader reader);
}
