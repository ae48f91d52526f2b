using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tools;

/// <summary>What developers have switched on.</summary>
public sealed class QGDebugManager : QGSingleton<QGDebugManager>
{
    /// <summary>A line names the keys.</summary>
    public bool m_ShowHelp;
}
