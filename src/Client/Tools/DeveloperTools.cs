using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tools;

/// <summary>What opens by a key at any time, and stays when scenes change.</summary>
public static class DeveloperTools
{
    public static void Open()
    {
        UITemplates.Create("EasyDebugConsole");
        UITemplates.Create("DebugOverlay");
    }
}
