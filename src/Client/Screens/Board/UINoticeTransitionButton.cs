/*
 * Keeps the link it is given and, on a click, lets the operating system open it with whatever
 * program is registered for it.
 */
using System.Diagnostics;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Opens a page outside the game.</summary>
public sealed class UINoticeTransitionButton : Component
{
    public UIText buttonText = null!;

    JumpTarget? target;

    public void Open(JumpTarget jump) => (target, buttonText.Text) = (jump, jump.name);

    void OnClickThis()
    {
        if (target is not { IsSafe: true }) return;
        try
        {
            // Dispose lets go of the process handle only; the opened program runs on.
            Process.Start(new ProcessStartInfo(new Uri(target.url).AbsoluteUri) { UseShellExecute = true })?.Dispose();
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or PlatformNotSupportedException)
        {
            Log.Error($"{target.url}: {e.Message}");
        }
    }
}
