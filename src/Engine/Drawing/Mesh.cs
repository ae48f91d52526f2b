using System.Numerics;
using System.Runtime.CompilerServices;

namespace Knockabout.Engine.Drawing;

/// <summary>Triangles as data. It never changes, so a window uploads it once, when it is first drawn.</summary>
public sealed class Mesh
{
    /// <summary>Indices are 16 bits wide.</summary>
    public const int MostVertices = 65_536;

    public Vertex[] Vertices { get; }
    public ushort[] Indices { get; }

    /// <summary>So many of the first indices belong to plush, which gets a pile of short hair.</summary>
    public int PlushIndices { get; }

    /// <summary>Water, which is drawn after what one sees through it.</summary>
    public bool IsWater { get; }

    /// <summary>The corners of the box around it.</summary>
    public Vector3 Low { get; } = new(float.MaxValue);
    public Vector3 High { get; } = new(float.MinValue);

    /// <summary>Bytes.</summary>
    public long Size => (long)Vertices.Length * Unsafe.SizeOf<Vertex>() + (long)Indices.Length * sizeof(ushort);

    public int Triangles => Indices.Length / 3;

    public Mesh(Vertex[] vertices, ushort[] indices)
    {
        if (vertices.Length > MostVertices) throw new ArgumentException($"A mesh holds {MostVertices} vertices; split this one.");
        (Vertices, Indices) = (vertices, indices);
        foreach (ref readonly var vertex in vertices.AsSpan()) (Low, High) = (Vector3.Min(Low, vertex.Position), Vector3.Max(High, vertex.Position));
        IsWater = vertices.Length > 0 && vertices[0].Finish.W >= Surface.Mirror;
        PlushIndices = SortPlushFirst();
    }

    int SortPlushFirst()
    {
        var bare = new List<ushort>();
        int count = 0;
        for (int i = 0; i < Indices.Length; i += 3)
        {
            if (!IsHairy(i) && !IsHairy(i + 1) && !IsHairy(i + 2)) bare.AddRange(Indices.AsSpan(i, 3));
            else
                for (int corner = 0; corner < 3; corner++) Indices[count++] = Indices[i + corner];
        }
        bare.CopyTo(Indices, count);
        return count;

        bool IsHairy(int index) => Vertices[Indices[index]].IsHairy;
    }
}
