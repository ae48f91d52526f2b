using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>The front of a head or belly as a height map: quick to ask for places to sew things onto.</summary>
public sealed class Relief(IReadOnlyList<Lump> lumps)
{
    const float Step = 0.02f;

    readonly Dictionary<(int, int), (float Depth, Vector3 Normal)> samples = [];

    /// <summary>The frontmost place at x and y of the standing puppet, and its normal.</summary>
    public (Vector3 Place, Vector3 Normal) At(Vector2 point)
    {
        Vector2 grid = point / Step;
        int x = (int)MathF.Floor(grid.X), y = (int)MathF.Floor(grid.Y);
        float u = grid.X - x, v = grid.Y - y;
        var (depth00, normal00) = Sample(x, y);
        var (depth10, normal10) = Sample(x + 1, y);
        var (depth01, normal01) = Sample(x, y + 1);
        var (depth11, normal11) = Sample(x + 1, y + 1);
        float depth = float.Lerp(float.Lerp(depth00, depth10, u), float.Lerp(depth01, depth11, u), v);
        Vector3 normal = Vector3.Lerp(Vector3.Lerp(normal00, normal10, u), Vector3.Lerp(normal01, normal11, u), v);
        return (new(point, depth), Vector3.Normalize(normal));
    }

    (float Depth, Vector3 Normal) Sample(int x, int y)
    {
        if (samples.TryGetValue((x, y), out var sample)) return sample;
        Vector3 p = new(x * Step, y * Step, 0.6f);
        Lump nearest = lumps[0];
        for (int i = 0; i < 24 && p.Z > 0; i++)
        {
            float distance = float.MaxValue;
            foreach (Lump lump in lumps)
            {
                float own = lump.Distance(p);
                if (own < distance) (distance, nearest) = (own, lump);
            }
            if (distance < 0.0005f) break;
            p.Z -= distance;
        }
        return samples[(x, y)] = (p.Z, Vector3.Normalize(nearest.Slope(p).Slope));
    }
}
