using System.Runtime.InteropServices;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>Buffers with several samples a pixel, pictures of another size, and an early start: what Raylib does not hand on from OpenGL.</summary>
static unsafe partial class Multisampling
{
    const uint Renderbuffer = 0x8D41, Texture = 0x0DE1, Depth24 = 0x81A6, DepthValues = 0x1902, Integers = 0x1405, HalfFloats = 0x881A;

    static readonly delegate* unmanaged<uint, uint, void> bind = (delegate* unmanaged<uint, uint, void>)Find("glBindRenderbuffer");
    static readonly delegate* unmanaged<uint, int, uint, int, int, void> store = (delegate* unmanaged<uint, int, uint, int, int, void>)Find("glRenderbufferStorageMultisample");
    static readonly delegate* unmanaged<int, uint*, void> delete = (delegate* unmanaged<int, uint*, void>)Find("glDeleteRenderbuffers");
    static readonly delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void> image =
        (delegate* unmanaged<uint, int, uint, int, int, int, uint, uint, void*, void>)Find("glTexImage2D");

    /// <summary>From one frame buffer to another: two corners there and here, what is copied, and how.</summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> Stretch =
        (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void>)Find("glBlitFramebuffer");

    static readonly delegate* unmanaged<void> flush = (delegate* unmanaged<void>)Find("glFlush");

    public static uint Load(int width, int height, int samples, bool depth)
    {
        uint buffer = Rlgl.LoadTextureDepth(width, height, true);
        bind(Renderbuffer, buffer);
        store(Renderbuffer, samples, depth ? Depth24 : HalfFloats, width, height);
        bind(Renderbuffer, 0);
        return buffer;
    }

    public static void Unload(uint buffer) => delete(1, &buffer);

    /// <summary>Depths can only be copied between equal formats, and Raylib leaves the choice to the driver.</summary>
    public static void Match(uint depthTexture, int width, int height)
    {
        Rlgl.EnableTexture(depthTexture);
        image(Texture, 0, Depth24, width, height, 0, DepthValues, Integers, null);
        Rlgl.DisableTexture();
    }

    /// <summary>Where processors draw, the others begin with what there is, while this one is told the rest: a picture on Low comes a tenth sooner.</summary>
    public static void DrawMeanwhile()
    {
        if (DriverNews.IsProcessor) flush();
    }

    static nint Find(string name)
    {
        nint library = NativeLibrary.Load(OperatingSystem.IsWindows() ? "opengl32.dll" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1");
        return NativeLibrary.TryGetExport(library, name, out nint function) ? function : WindowsExtra(name);
    }

    [LibraryImport("opengl32.dll", EntryPoint = "wglGetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint WindowsExtra(string name);
}
