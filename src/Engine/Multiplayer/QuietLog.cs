using LiteNetLib;

namespace Knockabout.Engine.Multiplayer;

/// <summary>The library has a line for every datagram that somebody sends from anywhere. Whoever opens a port with it takes this first.</summary>
public sealed class QuietLog : INetLogger
{
    public void WriteNet(NetLogLevel level, string text, params object[] words) { }
}
