using System.Collections.Concurrent;
using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>What a camera beside the window's sees at one moment, as something that things can wear.</summary>
/// <param name="Pixels">Rows from the bottom.</param>
public sealed record Snapshot(int Width, int Height, Colour[] Pixels)
{
    static readonly ConcurrentQueue<(Camera Camera, Action<Snapshot> Deliver)> asked = [];

    /// <summary>Whoever draws the window takes it after its next picture.</summary>
    public static void Ask(Camera camera, Action<Snapshot> deliver) => asked.Enqueue((camera, deliver));

    public static bool TryTakeOrder(out (Camera Camera, Action<Snapshot> Deliver) order) => asked.TryDequeue(out order);

    /// <summary>The same thing with the picture on its front. Meshes know no places on a picture, so it fills the box around them.</summary>
    public Mesh On(Mesh mesh)
    {
        var size = Vector3.Max(mesh.High - mesh.Low, new(0.001f));
        var fine = Refined(mesh, size);
        foreach (ref var vertex in fine.Vertices.AsSpan())
        {
            var place = (vertex.Position - mesh.Low) / size;
            int x = (int)((1 - place.X) * (Width - 1)), y = (int)(place.Y * (Height - 1)); // whoever stands before it sees its x from right to left
            (vertex.Colour, vertex.Paint, vertex.Finish) = (Pixels[y * Width + x], Pixels[y * Width + x], default);
        }
        return fine;
    }

    /// <summary>Halves the widest triangle of the front until none is wider than a pixel, or the mesh has no more room.</summary>
    Mesh Refined(Mesh mesh, Vector3 size)
    {
        var vertices = mesh.Vertices.ToList();
        var middles = new Dictionary<(int, int), int>();
        var triangles = new PriorityQueue<(int A, int B, int C), float>();
        for (int i = 0; i < mesh.Indices.Length; i += 3) Add(mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
        while (vertices.Count < Mesh.MostVertices && triangles.TryPeek(out var widest, out float width) && width < -1)
        {
            triangles.Dequeue();
            int middle = Middle(widest.A, widest.B);
            Add(widest.C, widest.A, middle);
            Add(widest.B, widest.C, middle);
        }
        return new Mesh([.. vertices], [.. triangles.UnorderedItems.SelectMany(t => (ushort[])[(ushort)t.Element.A, (ushort)t.Element.B, (ushort)t.Element.C])]);

        // Its longest side comes first.
        void Add(int a, int b, int c)
        {
            var (ab, bc, ca) = (Pixels(a, b), Pixels(b, c), Pixels(c, a));
            float longest = MathF.Max(ab, MathF.Max(bc, ca));
            triangles.Enqueue(longest == ab ? (a, b, c) : longest == bc ? (b, c, a) : (c, a, b), vertices[a].Normal.Z > 0 ? -longest : 0);
        }

        float Pixels(int a, int b)
        {
            var way = (vertices[a].Position - vertices[b].Position) / size;
            return new Vector2(way.X * Width, way.Y * Height).Length();
        }

        int Middle(int a, int b)
        {
            if (middles.TryGetValue((Math.Min(a, b), Math.Max(a, b)), out int known)) return known;
            var (from, to) = (vertices[a], vertices[b]);
            from.Position = (from.Position + to.Position) / 2;
            from.Normal = Vector3.Normalize(from.Normal + to.Normal);
            vertices.Add(from);
            return middles[(Math.Min(a, b), Math.Max(a, b))] = vertices.Count - 1;
        }
    }
}
