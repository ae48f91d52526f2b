/*
 * Uploads a mesh once, when constructed, and draws it from then on without touching the mesh
 * again. The vertex array remembers both buffers and the layout of a vertex, so a draw only has to
 * bind it. Dispose frees all three, after which no draw may follow.
 */
using Knockabout.Engine.Drawing;
using Raylib_cs;
using Mesh = Knockabout.Engine.Drawing.Mesh;

namespace Knockabout.Window.Rendering;

/// <summary>A mesh's copy on the graphics card.</summary>
sealed unsafe class GpuMesh : IDisposable
{
    const int Float = 0x1406, Byte = 0x1401;

    readonly uint array, vertexBuffer, indexBuffer;
    readonly int indexCount, plushCount;

    /// <summary>When it was last drawn, on the game's clock.</summary>
    public double LastUse { get; set; }

    public GpuMesh(Mesh mesh)
    {
        (indexCount, plushCount) = (mesh.Indices.Length, mesh.PlushIndices);
        // The array must be bound before the buffers are loaded, as it records the index buffer
        // and the attributes set while it is bound.
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Vertex* data = mesh.Vertices)
            vertexBuffer = Rlgl.LoadVertexBuffer(data, mesh.Vertices.Length * sizeof(Vertex), false);
        fixed (ushort* data = mesh.Indices)
            indexBuffer = Rlgl.LoadVertexBufferElement(data, mesh.Indices.Length * sizeof(ushort), false);

        // The offset grows with each attribute, through 12, 24, 40, 44, 48 and 52 to 56 bytes.
        // Order and sizes must follow the fields of Vertex.
        int offset = 0;
        Attribute(0, 3, Float, false, ref offset);
        Attribute(1, 3, Float, false, ref offset);
        Attribute(2, 4, Float, false, ref offset);
        Attribute(3, 4, Byte, true, ref offset);
        Attribute(4, 4, Byte, true, ref offset);
        // Not normalized, so the shader reads whole numbers from 0 to 255 here, and 0 to 1 from
        // the other bytes.
        Attribute(5, 4, Byte, false, ref offset);
        Attribute(6, 4, Byte, true, ref offset);
        Rlgl.DisableVertexArray();
    }

    /// <summary>
    /// Plush indices have to come first in the mesh, because the shorter draw also starts at index
    /// 0.
    /// </summary>
    public void Draw(bool onlyPlush = false)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElements(0, onlyPlush ? plushCount : indexCount, null);
    }

    public void DrawMany(int count)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArrayElementsInstanced(0, indexCount, null, count);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(vertexBuffer);
        Rlgl.UnloadVertexBuffer(indexBuffer);
    }

    static void Attribute(uint index, int size, int type, bool normalized, ref int offset)
    {
        Rlgl.SetVertexAttribute(index, size, type, normalized, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
        offset += size * (type == Float ? 4 : 1);
    }
}
