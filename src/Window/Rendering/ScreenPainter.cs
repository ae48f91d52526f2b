/*
 * Draws a list of quads over a finished target, one call for each batch of quads with the same
 * texture. Indices are written once for the largest number of quads, while corners are uploaded at
 * every Paint. Painted textures are copied to the graphics card when a batch first needs them,
 * updated when their version changes and dropped once they are gone. Paint expects four corners
 * for each quad, in order around it, and colours multiplied by their alpha.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Ui;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>Paints the screens' quads over a picture.</summary>
sealed unsafe class ScreenPainter : IDisposable
{
    /// <summary>
    /// Four corners each make 64,000, which still fits the 16 bits of an index; more than 16,384
    /// quads would not.
    /// </summary>
    const int Float = 0x1406, Byte = 0x1401, MostQuads = 16_000;

    readonly record struct Copy(uint Texture, int Version);

    /// <summary>
    /// Owns the textures on the card, each with the version of the pixels it was filled from.
    /// </summary>
    readonly Dictionary<UITexture, Copy> textures = [];
    readonly List<UITexture> gone = [];
    readonly ShaderProgram shader = new("quad.vs", "quad.fs", []);
    readonly uint array, vertexBuffer, indexBuffer;

    public ScreenPainter()
    {
        var corners = new ushort[MostQuads * 6];
        // Quad 1 has the corners 4 to 7 and gets the indices 4, 5, 6, 4, 6, 7.
        for (int i = 0; i < MostQuads; i++) ((ReadOnlySpan<ushort>)[(ushort)(i * 4), (ushort)(i * 4 + 1), (ushort)(i * 4 + 2), (ushort)(i * 4), (ushort)(i * 4 + 2), (ushort)(i * 4 + 3)]).CopyTo(corners.AsSpan(i * 6));
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        vertexBuffer = Rlgl.LoadVertexBuffer(null, MostQuads * 4 * sizeof(UIVertex), true);
        fixed (ushort* data = corners) indexBuffer = Rlgl.LoadVertexBufferElement(data, corners.Length * sizeof(ushort), false);
        Attribute(0, 2, Float, 0);
        Attribute(1, 2, Float, 8);
        Attribute(2, 4, Byte, 16);
        Rlgl.DisableVertexArray();
    }

    public void Paint(UIDrawList list, Target target)
    {
        // Comes before the early return, so that textures are freed even while no screen is shown.
        DropUnused();
        var corners = list.Corners;
        if (corners.Length == 0) return;
        // Cut at a whole number of quads, to stay within the buffer.
        if (corners.Length > MostQuads * 4) corners = corners[..(MostQuads * 4)];

        target.Begin();
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableColorBlend();
        Rlgl.EnableVertexArray(array);
        fixed (UIVertex* data = corners) Rlgl.UpdateVertexBuffer(vertexBuffer, data, corners.Length * sizeof(UIVertex), 0);
        Rlgl.EnableVertexBufferElement(indexBuffer);
        shader.Use();
        shader.Set("size", new Vector2(target.Width, target.Height));
        shader.SetTexture("picture", 0);
        for (int i = 0; i < list.Batches.Count; i++)
        {
            var batch = list.Batches[i];
            // A batch that reaches past the cut ends the painting, rather than being drawn with
            // corners that were not uploaded.
            if (batch.First + batch.Count > corners.Length) break;
            Rlgl.EnableTexture(CopyOf(batch.Texture));
            // Four corners become six indices: a batch of 12 corners from corner 8 on starts at
            // index 12 and draws 18.
            Rlgl.DrawVertexArrayElements(batch.First / 4 * 6, batch.Count / 4 * 6, null);
        }
        Rlgl.DisableVertexArray();
        // Blending and culling are put back; the depth test stays off, and the renderer turns it
        // on itself.
        Rlgl.DisableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        foreach (var copy in textures.Values) Rlgl.UnloadTexture(copy.Texture);
        textures.Clear();
        shader.Dispose();
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }

    uint CopyOf(UITexture painted)
    {
        // This points into the dictionary itself, so nothing may be added or removed until the
        // last use of it. An unknown texture gets an empty entry, filled below.
        ref var copy = ref CollectionsMarshal.GetValueRefOrAddDefault(textures, painted, out bool isKnown);
        if (isKnown && copy.Version == painted.Version) return copy.Texture;
        fixed (byte* pixels = painted.Pixels)
        {
            // The copy is overwritten in place and keeps its size, so a painted texture must not
            // change its width or height between versions.
            if (isKnown) Rlgl.UpdateTexture(copy.Texture, 0, 0, painted.Width, painted.Height, PixelFormat.UncompressedR8G8B8A8, pixels);
            else copy = copy with { Texture = Target.LoadTexture(pixels, painted.Width, painted.Height, PixelFormat.UncompressedR8G8B8A8) };
        }
        copy = copy with { Version = painted.Version };
        return copy.Texture;
    }

    void DropUnused()
    {
        // Gathered first and removed after, so the dictionary doesn't change while its keys are
        // walked.
        foreach (var painted in textures.Keys)
            if (painted.IsGone) gone.Add(painted);
        foreach (var painted in gone)
        {
            Rlgl.UnloadTexture(textures[painted].Texture);
            textures.Remove(painted);
        }
        gone.Clear();
    }

    static void Attribute(uint index, int size, int type, int offset)
    {
        // Only the colour's bytes are normalized to 0 to 1. Offsets of 0, 8 and 16 must match the
        // fields of UIVertex.
        Rlgl.SetVertexAttribute(index, size, type, type == Byte, sizeof(UIVertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
