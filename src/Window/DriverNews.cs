/*
 * Listens to the window library's log while the window opens. ListenWhile installs Hear as the log
 * callback, runs the opening, then takes it out again. Hear picks the renderer's name out of the
 * lines, which IsProcessor later compares with known software renderers, or ends the program
 * through GiveUp.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Knockabout.Window;

/// <summary>
/// What the window's library says while it opens the window: only there it tells who draws. Where nobody can, it ends the program
/// a moment later without a word, so this says why.
/// </summary>
static unsafe class DriverNews
{
    const string NoDriver = "GLFW: Error: 65542", OldDriver = "GLFW: Error: 65543", RendererLine = "> Renderer:";

    static readonly string[] processors = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic", "Basic Render"];

    public static string Renderer { get; private set; } = "";

    public static bool IsProcessor => Array.Exists(processors, name => Renderer.Contains(name, StringComparison.OrdinalIgnoreCase));

    public static void ListenWhile(Action open)
    {
        // Information lines must pass while the window opens, or a renderer line of that level
        // would never reach Hear.
        Raylib.SetTraceLogLevel(TraceLogLevel.Info);
        Raylib.SetTraceLogCallback(&Hear);
        open();
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* values)
    {
        var line = Logging.GetLogMessage((nint)text, (nint)values);
        // Only a line with the mark exactly once splits in two: "> Renderer: llvmpipe" gives
        // "llvmpipe". Other lines leave the name as it was.
        if (line.Split(RendererLine) is [_, var name]) Renderer = name.Trim();
        if (line.StartsWith(OldDriver, StringComparison.Ordinal))
            GiveUp("this machine's driver has only an older one: update it, or let the processor draw by LIBGL_ALWAYS_SOFTWARE=1 ./play");
        if (line.StartsWith(NoDriver, StringComparison.Ordinal))
            GiveUp("there is none on this display: install libgl1 and libgl1-mesa-dri, or play at the machine itself if this is a remote desktop");
        // The lowered level lets more lines in, so those below a warning are heard but not
        // printed.
        if (level >= (int)TraceLogLevel.Warning) Console.WriteLine(line);
    }

    static void GiveUp(string why)
    {
        Console.Error.WriteLine($"The game draws with OpenGL 3.3, and {why}.");
        Environment.Exit(1);
    }
}
