using System.Numerics;
using System.Runtime.InteropServices;

namespace Knockabout.Toybox.Making;

/// <summary>Collects triangles. Place moves whatever is added next.</summary>
public sealed class MeshBuilder
{
    readonly List<Vertex> vertices = [];
    readonly List<ushort> indices = [];
    Matrix4x4 place = Matrix4x4.Identity;
    Matrix4x4 normalPlace = Matrix4x4.Identity;
    Vector4 grain = new(0, 1, 2, 3);

    public int Vertices => vertices.Count;
    public int Triangles => indices.Count / 3;

    public Matrix4x4 Place
    {
        get => place;
        set
        {
            place = value;
            Matrix4x4.Invert(value, out Matrix4x4 inverse);
            normalPlace = Matrix4x4.Transpose(inverse);
            grain = new(0, MainAxis(value.M11, value.M12, value.M13), MainAxis(value.M21, value.M22, value.M23), MainAxis(value.M31, value.M32, value.M33));
        }
    }

    public MeshBuilder In(Matrix4x4 place)
    {
        Place = place;
        return this;
    }

    public int Add(Vertex vertex)
    {
        CheckRoom(1);
        vertex.Position = Vector3.Transform(vertex.Position, place);
        vertex.Normal = Vector3.Normalize(Vector3.TransformNormal(vertex.Normal, normalPlace));
        if (vertex.Finish.W < Surface.Mirror) vertex.Finish.W = grain[(int)vertex.Finish.W];
        vertices.Add(vertex);
        return vertices.Count - 1;
    }

    /// <summary>Whoever is about to make many asks before they take the memory for it.</summary>
    public void CheckRoom(long more)
    {
        if (vertices.Count + more > ushort.MaxValue + 1) throw new InvalidOperationException("A mesh holds 65,536 vertices; split this one.");
    }

    /// <summary>Turns the triangle to the side of its normals, so that callers need not care for winding.</summary>
    public void Triangle(int a, int b, int c)
    {
        Vector3 front = Vector3.Cross(vertices[b].Position - vertices[a].Position, vertices[c].Position - vertices[a].Position);
        if (Vector3.Dot(front, vertices[a].Normal + vertices[b].Normal + vertices[c].Normal) < 0) (b, c) = (c, b);
        WoundTriangle(a, b, c);
    }

    /// <summary>A quad whose corners go round the front anticlockwise. Slivers have no side to turn to.</summary>
    public void WoundQuad(int a, int b, int c, int d)
    {
        WoundTriangle(a, b, c);
        WoundTriangle(a, c, d);
    }

    void WoundTriangle(int a, int b, int c)
    {
        if (a == b || b == c || c == a) return;
        indices.Add((ushort)a);
        indices.Add((ushort)b);
        indices.Add((ushort)c);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>A sheet of rows × columns quads, each with one surface, so that stripes stay crisp.</summary>
    public void Sheet(int rows, int columns, Func<int, int, (Vector3 Position, Vector3 Normal)> point, Func<int, int, Surface> surface)
    {
        CheckRoom((rows + 1L) * (columns + 1));
        // Quads of the same surface share their corners.
        (int Vertex, Surface Surface)[] corners = new (int, Surface)[(rows + 1) * (columns + 1)];
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                Surface s = surface(row, column);
                Quad(Corner(row, column), Corner(row, column + 1), Corner(row + 1, column + 1), Corner(row + 1, column));
                int Corner(int r, int c)
                {
                    ref var corner = ref corners[r * (columns + 1) + c];
                    if (corner.Surface == s) return corner.Vertex;
                    var (position, normal) = point(r, c);
                    corner = (Add(new Vertex(position, normal, s)), s);
                    return corner.Vertex;
                }
            }
    }

    /// <summary>Copies what another builder has made to the present place.</summary>
    public void Add(MeshBuilder other)
    {
        int first = vertices.Count;
        foreach (Vertex vertex in other.vertices) Add(vertex);
        foreach (ushort index in other.indices) indices.Add((ushort)(first + index));
    }

    /// <summary>Copies what another builder has made onto a bone of its own, which will place it.</summary>
    public void Add(MeshBuilder other, int bone)
    {
        int first = vertices.Count;
        vertices.AddRange(other.vertices);
        foreach (ref Vertex vertex in CollectionsMarshal.AsSpan(vertices)[first..]) vertex.Bones = (uint)bone;
        foreach (ushort index in other.indices) indices.Add((ushort)(first + index));
    }

    /// <summary>Swaps colours, for another look of the same thing.</summary>
    public MeshBuilder Dye((uint From, uint To)[] dyes)
    {
        if (dyes.Length == 0) return this;
        foreach (ref Vertex vertex in CollectionsMarshal.AsSpan(vertices))
            (vertex.Colour, vertex.Paint) = (Dyed(vertex.Colour), Dyed(vertex.Paint));
        return this;

        Colour Dyed(Colour colour)
        {
            foreach (var (from, to) in dyes)
                if (from == colour.Digits) return Colour.Rgb(to) with { A = colour.A };
            return colour;
        }
    }

    /// <summary>Toys are made face to face, with x towards their left; the game has it on their right.</summary>
    public Mesh BuildToy() => Build(new(-1, 1, 1));

    /// <summary>Arenas are made from the seats, with z towards the audience; the game has it away from them.</summary>
    public Mesh BuildScenery() => Build(new(1, 1, -1));

    Mesh Build(Vector3 mirror)
    {
        foreach (ref Vertex vertex in CollectionsMarshal.AsSpan(vertices)) (vertex.Position, vertex.Normal) = (vertex.Position * mirror, vertex.Normal * mirror);
        return new([.. vertices], [.. indices]);
    }

    /// <summary>1 to 3 for the axis that a direction follows most.</summary>
    static float MainAxis(float x, float y, float z) =>
        MathF.Abs(x) >= MathF.Max(MathF.Abs(y), MathF.Abs(z)) ? 1 : MathF.Abs(y) >= MathF.Abs(z) ? 2 : 3;
}
