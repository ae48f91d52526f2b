using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>Shapes that melt into one piece of one stuff. A puppet is sewn from several.</summary>
public sealed record Lump(Surface Surface, params Shape[] Shapes)
{
    public Shape[] Shapes { get; } = [.. Shapes.SelectMany(s => s.IsTwin ? [s, s.Mirrored] : new[] { s })];

    /// <summary>Areas of another colour with crisp borders, later ones on top.</summary>
    public Patch[] Patches { get; init; } = [];

    /// <summary>Areas without hair, under clothes and appliqué.</summary>
    public Patch[] Shaved { get; init; } = [];

    /// <summary>Thickness on top of the shapes, for clothes over a body.</summary>
    public float Grow { get; init; }

    /// <summary>The lump is cut off, with a soft edge, below and above these heights.</summary>
    public float From { get; init; } = -9;
    public float To { get; init; } = 9;

    /// <summary>The same for arms: where a sleeve ends, or where the skin below it begins.</summary>
    public float ArmFrom { get; init; } = -9;
    public float ArmTo { get; init; } = 9;

    /// <summary>Hair and the like, left out when a hat is worn.</summary>
    public bool UnderHat { get; init; }

    /// <summary>Seams along the cuts.</summary>
    public Border[] Borders { get; init; } = [];

    /// <summary>Edge length of the mesh's cells; fine things need less.</summary>
    public float Cell { get; init; } = 0.043f;

    /// <summary>Signed distance of a point of the Bind pose, from the given shapes (a bit each) or all.</summary>
    public float Distance(Vector3 point, ulong near = ulong.MaxValue)
    {
        float distance = float.MaxValue, nearest = float.MaxValue, height = 0;
        Bone bone = default;
        for (int i = 0; i < Shapes.Length; i++)
        {
            if ((near >> i & 1) == 0) continue;
            Shape shape = Shapes[i];
            Vector3 rest = Dummy.ToRest(shape.Bone, point);
            float own = shape.Distance(rest);
            distance = Join(distance, own, shape.Melt);
            if (own < nearest) (nearest, height, bone) = (own, rest.Y, shape.Bone);
        }
        distance -= Grow;
        float from = bone.IsArm ? ArmFrom : From, to = bone.IsArm ? ArmTo : To;
        if (from > -9) distance = -Join(-distance, height - from, 0.04f);
        if (to < 9) distance = -Join(-distance, to - height, 0.04f);
        return distance;
    }

    /// <summary>The distance and how it changes, from four samples around the point.</summary>
    public (float Distance, Vector3 Slope) Slope(Vector3 p, ulong near = ulong.MaxValue)
    {
        const float e = 0.003f;
        Vector3 a = new(e, -e, -e), b = new(-e, -e, e), c = new(-e, e, -e), d = new(e, e, e);
        float atA = Distance(p + a, near), atB = Distance(p + b, near), atC = Distance(p + c, near), atD = Distance(p + d, near);
        return ((atA + atB + atC + atD) / 4, (a * atA + b * atB + c * atC + d * atD) / (4 * e * e));
    }

    /// <summary>The shapes, a bit each, that can matter within reach of a point.</summary>
    public ulong Near(Vector3 point, float reach)
    {
        Span<float> distances = stackalloc float[Shapes.Length];
        float nearest = float.MaxValue;
        for (int i = 0; i < Shapes.Length; i++)
        {
            distances[i] = Shapes[i].Distance(Dummy.ToRest(Shapes[i].Bone, point));
            nearest = MathF.Min(nearest, distances[i]);
        }
        ulong near = 0;
        for (int i = 0; i < Shapes.Length; i++)
            if (distances[i] < nearest + 2 * reach + Shapes[i].Melt) near |= 1ul << i;
        return near;
    }

    /// <summary>Whether a patch ends within reach, where the mesh has to be fine.</summary>
    public bool HasBorder(Vector3 point, float reach, ulong near)
    {
        if (Patches.Length == 0) return false;
        Bone bone = NearestBone(point, near);
        Vector3 rest = Dummy.ToRest(bone, point);
        return Array.Exists(Patches, patch => MathF.Abs(patch.Depth(rest, bone)) < reach);
    }

    public (Vector3 Low, Vector3 High) Bounds(float margin)
    {
        Vector3 low = new(9), high = new(-9);
        foreach (Shape shape in Shapes)
            foreach (var (end, radius) in new[] { (shape.A, shape.RadiusA), (shape.B, shape.RadiusB) })
            {
                Vector3 centre = Vector3.Transform(end, Dummy.ToSkin(shape.Bone));
                Vector3 reach = shape.Stretch * radius + new Vector3(Grow + margin);
                low = Vector3.Min(low, centre - reach);
                high = Vector3.Max(high, centre + reach);
            }
        low.Y = MathF.Max(low.Y, From - margin);
        high.Y = MathF.Min(high.Y, To + margin);
        return (low, high);
    }

    Bone NearestBone(Vector3 point, ulong near)
    {
        Bone bone = default;
        float nearest = float.MaxValue;
        for (int i = 0; i < Shapes.Length; i++)
        {
            if ((near >> i & 1) == 0) continue;
            float distance = Shapes[i].Distance(Dummy.ToRest(Shapes[i].Bone, point));
            if (distance < nearest) (nearest, bone) = (distance, Shapes[i].Bone);
        }
        return bone;
    }

    static float Join(float a, float b, float melt)
    {
        float near = MathF.Max(melt - MathF.Abs(a - b), 0) / melt;
        return MathF.Min(a, b) - near * near * melt * 0.25f;
    }
}
