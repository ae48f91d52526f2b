/*
 * Draws each debug line as a flat quad of two triangles, whose corners are rebuilt and uploaded at
 * every draw. Draw sets the shader and the depth state, then calls DrawAll twice: for lines that
 * things can hide, and for those that show through everything. Both calls use the same corner list
 * and the same buffer, each overwriting what the one before left there.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>Draws developers' lines into the scene, those that hide behind things first.</summary>
sealed unsafe class LinePainter : IDisposable
{
    const int Float = 0x1406, Byte = 0x1401, MostLines = 20_000;

    readonly ShaderProgram shader;
    readonly uint array, buffer;
    readonly List<Corner> corners = [];

    /// <summary>
    /// The fields' order and sizes are what the attributes rely on: position at byte 0, other end
    /// at 12, colour at 24.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    readonly record struct Corner(Vector3 Position, Vector3 OtherEnd, Colour Colour);

    public LinePainter(Depot depot)
    {
        shader = depot.Shader("line.vs", "line.fs");
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        // Empty at first and marked as dynamic; it has room for 120,000 corners, six for each
        // line.
        buffer = Rlgl.LoadVertexBuffer(null, MostLines * 6 * sizeof(Corner), true);
        Attribute(0, 3, Float, 0);
        Attribute(1, 3, Float, 12);
        Attribute(2, 4, Byte, 24);
        Rlgl.DisableVertexArray();
    }

    public void Draw(ReadOnlySpan<DebugLines.Line> lines, View view, int width, int height)
    {
        // Lines beyond the limit are dropped, as the upload would otherwise run past the buffer's
        // end.
        if (lines.Length > MostLines) lines = lines[..MostLines];
        shader.Use();
        shader.Set("camera", view.Matrix((float)width / height));
        shader.Set("size", new Vector2(width, height));
        // A quad may turn either face to the camera, depending on which way its line runs.
        Rlgl.DisableBackfaceCulling();
        // Lines are tested against the scene's depths but leave none of their own, so they don't
        // hide one another.
        Rlgl.DisableDepthMask();
        DrawAll(lines, hasDepth: true);
        Rlgl.DisableDepthTest();
        DrawAll(lines, hasDepth: false);
        // Depth and culling go back to what the renderer's other steps expect.
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
    }

    void DrawAll(ReadOnlySpan<DebugLines.Line> lines, bool hasDepth)
    {
        corners.Clear();
        foreach (ref readonly var line in lines)
            if (line.HasDepth == hasDepth) Add(line);
        // With no corners there is nothing to upload or draw, and the buffer keeps its old
        // content.
        if (corners.Count == 0) return;
        Rlgl.EnableVertexArray(array);
        fixed (Corner* data = CollectionsMarshal.AsSpan(corners)) Rlgl.UpdateVertexBuffer(buffer, data, corners.Count * sizeof(Corner), 0);
        Rlgl.DrawVertexArray(0, corners.Count);
    }

    /// <summary>Seen from its other end, a line's left is its right.</summary>
    void Add(in DebugLines.Line line)
    {
        // Alpha tells the shader the side, 255 for left and 0 for right, so a line's own alpha is
        // lost.
        Colour left = line.Colour with { A = 255 }, right = line.Colour with { A = 0 };
        // Because left and right swap at the far end, a and d lie on one side and b and c on the
        // other. Round the quad they go a, b, c, d, which gives the triangles a-b-c and a-c-d.
        Corner a = new(line.From, line.To, left), b = new(line.From, line.To, right), c = new(line.To, line.From, left), d = new(line.To, line.From, right);
        corners.AddRange([a, b, c, a, c, d]);
    }

    static void Attribute(uint index, int size, int type, int offset)
    {
        Rlgl.SetVertexAttribute(index, size, type, type == Byte, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}
