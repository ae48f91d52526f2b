using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

namespace Knockabout.Window;

/// <summary>Habits of the operating systems that a player shouldn't notice.</summary>
public static partial class Machine
{
    const int PrimaryLanguage = 0x3FF, Chinese = 0x04;

    const string LinuxLibrary = "libc.so.6";

    /// <summary>The system's number for the size from which a thing gets pages of its own, and that size in bytes.</summary>
    const int ApartFrom = -3, LargeThing = 1 << 20;

    /// <summary>What Windows and macOS speak, as other systems say it in LANG: "zh_CN". Null where LANG says it.</summary>
    public static string? Language
    {
        get
        {
            if (OperatingSystem.IsWindows()) return (GetUserDefaultUILanguage() & PrimaryLanguage) == Chinese ? "zh_CN" : "en_US";
            return OperatingSystem.IsMacOS() ? Ask("defaults", "read", "-g", "AppleLocale") : null;
        }
    }

    /// <summary>Null where a window can open. Elsewhere its library would end the program without a word.</summary>
    public static string? WhyNoWindow
    {
        get
        {
            if (!OperatingSystem.IsLinux() || PressCounter.CanOpenDisplay) return null;
            return Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } display
                ? $"The display {display} lets no window in: start the game as the user who is logged in there."
                : "There is no display for the game's window here. ./play starts it under a virtual one.";
        }
    }

    /// <summary>
    /// Windows prints in an alphabet of its own, and wakes sleepers only every 15.6 ms, which is too late for a tick. Linux puts
    /// large things among the small ones once some have been given back, where holes stay that nothing else fits into.
    /// </summary>
    public static void Prepare()
    {
        if (KnowsMemory) _ = SetMemory(ApartFrom, LargeThing);
        if (!OperatingSystem.IsWindows()) return;
        Console.OutputEncoding = Encoding.UTF8;
        _ = BeginTimerPeriod(1);
    }

    /// <summary>Linux keeps what was given back for the next time, which after a match may be hundreds of megabytes.</summary>
    public static void ReturnMemory()
    {
        if (KnowsMemory) _ = TrimMemory(0);
    }

    /// <summary>Some small systems have another library.</summary>
    static bool KnowsMemory { get; } = OperatingSystem.IsLinux() && NativeLibrary.TryLoad(LinuxLibrary, out var system) && NativeLibrary.TryGetExport(system, "malloc_trim", out _);

    /// <summary>
    /// From now on the program has nothing to lose: whatever hangs after that time, a sound card, a driver or another thread, ends with it.
    /// </summary>
    public static void EndWithin(uint seconds)
    {
        if (!OperatingSystem.IsWindows()) _ = SetAlarm(seconds); // the system's own, which works even when the runtime is already gone
        else new Thread(() => EndAfter(seconds)) { IsBackground = true }.Start();
    }

    static void EndAfter(uint seconds)
    {
        Thread.Sleep(TimeSpan.FromSeconds(seconds));
        Leave(0);
    }

    /// <summary>Windows ends all other threads first, and then may wait for ever for what one of them held.</summary>
    public static void Leave(int code)
    {
        const int ThisProcess = -1;
        if (OperatingSystem.IsWindows()) _ = TerminateProcess(ThisProcess, code);
    }

    static string? Ask(string program, params string[] words)
    {
        using var asked = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardOutput = true });
        return asked?.StandardOutput.ReadToEnd().Trim();
    }

    [LibraryImport("kernel32")]
    private static partial ushort GetUserDefaultUILanguage();

    [LibraryImport(LinuxLibrary, EntryPoint = "mallopt")]
    private static partial int SetMemory(int what, int value);

    [LibraryImport(LinuxLibrary, EntryPoint = "malloc_trim")]
    private static partial int TrimMemory(nuint left);

    [LibraryImport("libc", EntryPoint = "alarm")]
    private static partial uint SetAlarm(uint seconds);

    [LibraryImport("kernel32")]
    private static partial int TerminateProcess(nint process, int code);

    [LibraryImport("winmm", EntryPoint = "timeBeginPeriod")]
    private static partial uint BeginTimerPeriod(uint milliseconds);
}
