using System.Runtime.InteropServices;

namespace Knockabout.Window;

/// <summary>
/// The window's library knows only how the mouse is when it looks, once for each picture. The X server tells of every press,
/// also of one that was over before the next look. Elsewhere nobody counts.
/// </summary>
static unsafe partial class PressCounter
{
    const string X = "libX11.so.6", Input = "libXi.so.6";
    const int AllPointers = 1, GenericEvent = 35, RawPress = 15, LeftButton = 1;

    [StructLayout(LayoutKind.Sequential)]
    struct Mask
    {
        public int Device, Length;
        public byte* Bits;
    }

    [StructLayout(LayoutKind.Sequential, Size = 192)]
    struct Event
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public uint Cookie;
        public Press* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Press
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public nint Time;
        public int Device, Source, Button;
    }

    static int total;

    /// <summary>Of the left button, in whatever window.</summary>
    public static int Total => Volatile.Read(ref total);

    public static bool CanOpenDisplay
    {
        get
        {
            if (!NativeLibrary.TryLoad(X, out _) || XOpenDisplay(0) is var display && display == 0) return false;
            _ = XCloseDisplay(display);
            return true;
        }
    }

    public static void Begin()
    {
        if (OperatingSystem.IsLinux()) new Thread(Count) { IsBackground = true, Name = "Mouse presses" }.Start();
    }

    static void Count()
    {
        try
        {
            if (XOpenDisplay(0) is var display && display != 0 && Ask(display)) Listen(display);
        }
        catch (DllNotFoundException)
        {
            // Then a very quick click may get lost.
        }
    }

    static bool Ask(nint display)
    {
        // From 2.1 on they are also told while a window has the mouse to itself.
        int major = 2, minor = 1;
        if (XIQueryVersion(display, ref major, ref minor) != 0) return false;
        var bits = stackalloc byte[] { 0, 1 << (RawPress - 8) };
        var mask = new Mask { Device = AllPointers, Length = 2, Bits = bits };
        XISelectEvents(display, XDefaultRootWindow(display), &mask, 1);
        return true;
    }

    static void Listen(nint display)
    {
        Event next;
        while (true)
        {
            XNextEvent(display, &next);
            if (next.Type != GenericEvent || XGetEventData(display, &next) == 0) continue;
            if (next.Kind == RawPress && next.Data->Button == LeftButton) Interlocked.Increment(ref total);
            XFreeEventData(display, &next);
        }
    }

    [LibraryImport(X)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(X)]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport(X)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X)]
    private static partial int XNextEvent(nint display, Event* next);

    [LibraryImport(X)]
    private static partial int XGetEventData(nint display, Event* next);

    [LibraryImport(X)]
    private static partial void XFreeEventData(nint display, Event* next);

    [LibraryImport(Input)]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport(Input)]
    private static partial int XISelectEvents(nint display, nint window, Mask* masks, int count);
}
