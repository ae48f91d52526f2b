using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

namespace Knockabout.Window;

/// <summary>Habits of the operating systems that a player shouldn't notice.</summary>
public static partial class Machine
{
    const int PrimaryLanguage = 0x3FF, Chinese = 0x04;

    /// <summary>What Windows and macOS speak, as other systems say it in LANG: "zh_CN". Null where LANG says it.</summary>
    public static string? Language
    {
        get
        {
            if (OperatingSystem.IsWindows()) return (GetUserDefaultUILanguage() & PrimaryLanguage) == Chinese ? "zh_CN" : "en_US";
            return OperatingSystem.IsMacOS() ? Ask("defaults", "read", "-g", "AppleLocale") : null;
        }
    }

    /// <summary>Windows prints in an alphabet of its own, and wakes sleepers only every 15.6 ms, which is too late for a tick.</summary>
    public static void Prepare()
    {
        if (!OperatingSystem.IsWindows()) return;
        Console.OutputEncoding = Encoding.UTF8;
        _ = BeginTimerPeriod(1);
    }

    /// <summary>Linux keeps what was given back for the next time, which after a match may be hundreds of megabytes.</summary>
    public static void ReturnMemory()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out var system) && NativeLibrary.TryGetExport(system, "malloc_trim", out _)) _ = TrimMemory(0);
    }

    static string? Ask(string program, params string[] words)
    {
        using var asked = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardOutput = true });
        return asked?.StandardOutput.ReadToEnd().Trim();
    }

    [LibraryImport("kernel32")]
    private static partial ushort GetUserDefaultUILanguage();

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int TrimMemory(nuint left);

    [LibraryImport("winmm", EntryPoint = "timeBeginPeriod")]
    private static partial uint BeginTimerPeriod(uint milliseconds);
}
