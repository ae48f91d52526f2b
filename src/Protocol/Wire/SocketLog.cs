using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Protocol.Wire;

/// <summary>The transport's own chatter, for whoever looks for a fault in it.</summary>
public static class SocketLog
{
    public static bool IsOpen { get; set; } = true;

    public static void Info(string text)
    {
        if (IsOpen) Log.Info(Stamped(text));
    }

    public static void Error(string text)
    {
        if (IsOpen) Log.Error(Stamped(text));
    }

    static string Stamped(string text) => $"{Clock.Now:yyyy-MM-dd HH:mm:ss}:{text}";
}
