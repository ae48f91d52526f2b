/*
 * Chooses the recorder for the operating system once, when created, and passes Open and Close on
 * to it; a missing native library turns into a false from Open.
 */
using Knockabout.Engine;
using Knockabout.Engine.Sound;

namespace Knockabout.Window;

/// <summary>This machine's microphone. Whatever goes wrong with it counts as having none.</summary>
public sealed class Microphone : IMicrophone
{
    readonly IMicrophone own = OperatingSystem.IsWindows() ? new WindowsMicrophone() : OperatingSystem.IsMacOS() ? new MacMicrophone() : new LinuxMicrophone();

    public bool Open(Action<short[]> heard)
    {
        try
        {
            // Native libraries are only looked up at the first call into them, so their absence
            // shows here and not in the constructor.
            return own.Open(heard);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.ErrorOnce($"No microphone can be used here: {e.Message}");
            return false;
        }
    }

    public void Close() => own.Close();
}
