/*
 * Wraps a frame buffer for drawing away from the window. One constructor gives it textures that
 * shaders can read, the other render buffers with several samples a pixel, whose content has to go
 * through CopyTo into a plain target first. Begin or Clear sends the drawing here, and
 * CopyToWindow leaves the window's own frame buffer bound.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>A picture to draw into, with a colour texture, a depth texture or both.</summary>
sealed unsafe partial class Target : IDisposable
{
    const int Nearest = 0x2600, Linear = 0x2601, MinFilter = 0x2801, MagFilter = 0x2800, WrapS = 0x2802, WrapT = 0x2803, ClampToEdge = 0x812F;
    const uint ReadFrom = 0x8CA8, DrawInto = 0x8CA9;
    const int Colours = 0x4000, Depths = 0x100;

    readonly uint buffer, colourSamples;

    public int Width { get; }
    public int Height { get; }
    /// <summary>
    /// Stays 0 with several samples a pixel, where the colours lie in a render buffer instead.
    /// </summary>
    public uint Colour { get; }
    /// <summary>
    /// Stays 0 without a depth texture, also with several samples a pixel.
    /// </summary>
    public uint Depth { get; }

    public Target(int width, int height, PixelFormat format, bool depth)
    {
        (Width, Height) = (width, height);
        buffer = Rlgl.LoadFramebuffer();
        Colour = LoadTexture(null, width, height, format);
        Rlgl.FramebufferAttach(buffer, Colour, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (depth)
        {
            // The false asks for a texture instead of a render buffer, so that a shader can read
            // the depths.
            Depth = Rlgl.LoadTextureDepth(width, height, false);
            Multisampling.Match(Depth, width, height);
            Rlgl.FramebufferAttach(buffer, Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }
        if (!Rlgl.FramebufferComplete(buffer)) throw new DriverException("this kind of picture");
    }

    /// <summary>A picture with several samples a pixel, which only CopyTo can read.</summary>
    public Target(int width, int height, int samples)
    {
        (Width, Height) = (width, height);
        buffer = Rlgl.LoadFramebuffer();
        colourSamples = Multisampling.Load(width, height, samples, depth: false);
        Rlgl.FramebufferAttach(buffer, colourSamples, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Renderbuffer, 0);
        // The id of the depths needn't be kept, because UnloadFramebuffer finds what is attached
        // as depth and deletes it.
        Rlgl.FramebufferAttach(buffer, Multisampling.Load(width, height, samples, depth: true), FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        if (!Rlgl.FramebufferComplete(buffer)) throw new DriverException("several samples a pixel");
    }

    /// <summary>A texture that is smooth when stretched and ends at its edges.</summary>
    public static uint LoadTexture(void* pixels, int width, int height, PixelFormat format)
    {
        // Null pixels only reserve the memory. There is a single mipmap level, which is enough for
        // a filter that uses no mipmaps.
        uint texture = Rlgl.LoadTexture(pixels, width, height, format, 1);
        Rlgl.TextureParameters(texture, MinFilter, Linear);
        Rlgl.TextureParameters(texture, MagFilter, Linear);
        Rlgl.TextureParameters(texture, WrapS, ClampToEdge);
        Rlgl.TextureParameters(texture, WrapT, ClampToEdge);
        return texture;
    }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(buffer);
        // The viewport doesn't belong to the frame buffer, so it has to follow each change of
        // target.
        Rlgl.Viewport(0, 0, Width, Height);
    }

    public void Clear()
    {
        // Clearing reaches only the frame buffer that is bound.
        Begin();
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
    }

    /// <summary>Copies colours and depths to a picture of the same size.</summary>
    public void CopyTo(Target other, bool colours = true)
    {
        // Both bindings remain after the copy, so whoever draws next has to call Begin first.
        Rlgl.BindFramebuffer(ReadFrom, buffer);
        Rlgl.BindFramebuffer(DrawInto, other.buffer);
        // The rectangles are equal because OpenGL doesn't stretch depths smoothly, nor pictures
        // with several samples at all.
        Blit(0, 0, Width, Height, 0, 0, Width, Height, colours ? Colours | Depths : Depths);
    }

    public void CopyToWindow(int width, int height)
    {
        Rlgl.BindFramebuffer(ReadFrom, buffer);
        Rlgl.BindFramebuffer(DrawInto, 0);
        // At equal size each pixel is taken as it is. From 1280×720 to 1920×1080 the colours are
        // blended.
        Multisampling.Stretch(0, 0, Width, Height, 0, 0, width, height, Colours, (width, height) == (Width, Height) ? Nearest : Linear);
        Rlgl.DisableFramebuffer();
    }

    /// <summary>The colours, rows from the bottom. The caller unloads them.</summary>
    public Image Read() =>
        Raylib.LoadImageFromTexture(new Texture2D { Id = Colour, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });

    /// <summary>Raylib lets go of the depth texture together with the frame buffer.</summary>
    public void Dispose()
    {
        Rlgl.UnloadFramebuffer(buffer);
        if (Colour != 0) Rlgl.UnloadTexture(Colour);
        if (colourSamples != 0) Multisampling.Unload(colourSamples);
    }

    /// <summary>Raylib-cs has lost this function's parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int mask);
}
