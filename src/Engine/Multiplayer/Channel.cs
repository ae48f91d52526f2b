namespace Knockabout.Engine.Multiplayer;

/// <summary>How messages travel. Nothing waits on one channel for what was lost on another.</summary>
public static class Channel
{
    /// <summary>All arrive, in their order.</summary>
    public const byte Reliable = 0;

    /// <summary>Only the newest counts; what was lost or overtaken is gone. Each takes one datagram a tick.</summary>
    public const byte Newest1 = 1, Newest2 = 2, Newest3 = 3;

    /// <summary>What the reliable one has said a moment ago; see <see cref="ReliableStream"/>.</summary>
    internal const byte Echo = 4;

    internal const byte Count = 5;
}
