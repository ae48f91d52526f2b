using System.Runtime.InteropServices;
using Knockabout.Engine.Scenes;
using Knockabout.Window;

namespace Knockabout;

/// <summary>
/// Ctrl+C, a closed terminal and a machine that shuts down end the game as the window's cross does, so that everything is saved.
/// If it hangs, it ends after a minute all the same, or with the second signal.
/// </summary>
sealed class Signals : IDisposable
{
    /// <summary>Windows ends the program when a closed console's signal was handled, or after this time.</summary>
    static readonly TimeSpan lastWords = TimeSpan.FromSeconds(5);

    const uint Minute = 60;

    readonly PosixSignalRegistration[] all =
        [.. new[] { PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, End))];

    public void Dispose()
    {
        foreach (var signal in all) signal.Dispose();
    }

    static void End(PosixSignalContext signal)
    {
        signal.Cancel = !Loop.IsOver;
        if (signal.Cancel) Machine.EndWithin(Minute);
        Loop.End();
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT) Thread.Sleep(lastWords); // the program is gone before, with all saved
    }
}
