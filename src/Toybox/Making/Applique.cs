using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>
/// Sews flat shapes and threads onto the front of a head or belly. Points are the standing puppet's x and y;
/// what is added later lies on top of what is there.
/// </summary>
/// <param name="coarse">Half as many corners, for puppets that are far away.</param>
public sealed class Applique(Relief ground, Func<Vector3, Vector3, Surface, Vertex> vertex, MeshBuilder mesh, bool coarse = false)
{
    readonly record struct Dome(Vector2 Centre, Vector2 Radii, float Height);

    /// <summary>Of each layer of felt. Coarse layers need more, or they cut into each other.</summary>
    readonly float thickness = coarse ? 0.005f : 0.0025f;

    readonly List<Dome> domes = [];

    /// <summary>How high the layers lie so far. Whoever goes on beside them sets it back, or the last things would float.</summary>
    public float Lift { get; set; } = coarse ? 0.004f : 0;

    /// <summary>A bulging oval, such as an eye.</summary>
    public void Oval(Vector2 centre, Vector2 radii, float height, Surface surface)
    {
        Fill(centre, angle => centre + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radii, height, surface);
        domes.Add(new(centre, radii, height));
    }

    /// <summary>A shape around a centre; outline takes angles from 0 to 2π.</summary>
    public void Fill(Vector2 centre, Func<float, Vector2> outline, float height, Surface surface)
    {
        Lift += thickness;
        float size = MathF.Max(Vector2.Distance(centre, outline(0)), Vector2.Distance(centre, outline(MathF.PI / 2)));
        int steps = Math.Clamp((int)(size * 300), 9, 28), rings = Math.Clamp((int)(size * 24 + height * 110) + 1, 1, 4);
        if (coarse) (steps, rings) = (Math.Max(steps / 2, 6), (rings + 1) / 2);

        int middle = Add(centre, height, default, 0, surface);
        int[] inner = new int[steps], outer = new int[steps];
        Array.Fill(inner, middle);
        for (int ring = 1; ring <= rings; ring++)
        {
            // Rings lie closer near the edge, where the dome bends.
            float reach = MathF.Sin(ring * MathF.PI / 2 / rings);
            for (int step = 0; step < steps; step++)
            {
                Vector2 edge = outline(step * MathF.Tau / steps);
                outer[step] = Add(Vector2.Lerp(centre, edge, reach), Bulge(reach), edge - centre, Slope(reach), surface);
            }
            for (int step = 0; step < steps; step++)
                mesh.Quad(inner[step], inner[(step + 1) % steps], outer[(step + 1) % steps], outer[step]);
            (inner, outer) = (outer, inner);
        }

        float Bulge(float r) => height * MathF.Sqrt(MathF.Max(1 - r * r, 0)) - (r > 0.999f ? thickness * 2 : 0);
        float Slope(float r) => height * r / MathF.Sqrt(MathF.Max(1 - r * r, 0.02f));
    }

    /// <summary>A round yarn along points, half sunk into the felt.</summary>
    public void Thread(float width, Surface surface, params Vector2[] points)
    {
        int sides = coarse ? 3 : 5;
        Lift += thickness * 0.5f;
        if (coarse && points.Length > 4) points = [.. points.Where((_, i) => i % 2 == 0 || i == points.Length - 1)];
        int last = points.Length - 1;
        int[]? previous = null;
        for (int i = -1; i <= points.Length; i++)
        {
            int at = Math.Clamp(i, 0, last);
            bool cap = i != at;
            var (place, normal) = Ground(points[at]);
            Vector3 ahead = Vector3.Normalize(Ground(points[Math.Min(at + 1, last)]).Place - Ground(points[Math.Max(at - 1, 0)]).Place);
            Vector3 side = Vector3.Normalize(Vector3.Cross(ahead, normal));
            Vector3 centre = place + ahead * (cap ? MathF.Sign(i) * width * 0.4f : 0);
            int[] ring = new int[sides];
            for (int s = 0; s < sides; s++)
            {
                float angle = (s + 0.25f) * MathF.Tau / sides;
                Vector3 outward = side * MathF.Cos(angle) + normal * MathF.Sin(angle);
                float radius = width * 0.5f * (cap ? 0.25f : 1);
                Vector3 direction = cap ? Vector3.Normalize(outward * 0.3f + ahead * MathF.Sign(i)) : outward;
                ring[s] = mesh.Add(vertex(centre + outward * radius, direction, surface));
            }
            for (int s = 0; previous is not null && s < sides; s++)
                mesh.Quad(previous[s], previous[(s + 1) % sides], ring[(s + 1) % sides], ring[s]);
            previous = ring;
        }
    }

    /// <summary>A short flat stitch: one quad a stitch, since there are many.</summary>
    public void Stitch(float width, Surface surface, Vector2 from, Vector2 to)
    {
        Vector2 along = to - from, across = Vector2.Normalize(new(-along.Y, along.X)) * width * 0.5f;
        int Corner(Vector2 point) => Add(point, thickness * 1.5f, default, 0, surface);
        mesh.Quad(Corner(from - across), Corner(to - across), Corner(to + across), Corner(from + across));
    }

    int Add(Vector2 point, float height, Vector2 outward, float slope, Surface surface)
    {
        var (place, normal) = Ground(point);
        Vector3 tilt = new Vector3(outward, 0) / MathF.Max(outward.LengthSquared(), 1e-6f) * slope;
        return mesh.Add(vertex(place + normal * height, normal + tilt, surface));
    }

    /// <summary>The place on top of everything sewn so far, and its normal.</summary>
    (Vector3 Place, Vector3 Normal) Ground(Vector2 point)
    {
        var (place, normal) = ground.At(point);
        float height = Lift;
        Vector3 tilt = default;
        foreach (Dome dome in domes)
        {
            Vector2 unit = (point - dome.Centre) / dome.Radii;
            float inside = 1 - unit.LengthSquared();
            if (inside <= 0) continue;
            height += dome.Height * MathF.Sqrt(inside);
            tilt += new Vector3(unit / dome.Radii, 0) * dome.Height / MathF.Sqrt(MathF.Max(inside, 0.05f));
        }
        return (place + normal * height, Vector3.Normalize(normal + tilt));
    }
}
