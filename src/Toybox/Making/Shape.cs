using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>
/// A piece of stuffing on a bone, in the coordinates of the standing puppet: an egg, a box or a cone with round ends.
/// </summary>
public sealed record Shape(Bone Bone, Vector3 A, Vector3 B, float RadiusA, float RadiusB, Vector3 Stretch)
{
    /// <summary>How softly it melts into the shapes before it, in metres.</summary>
    public float Melt { get; init; } = 0.05f;

    /// <summary>Above 0 it is a box with edges of this radius.</summary>
    public float Round { get; init; }

    public static Shape Ball(Bone bone, float x, float y, float z, float radius) => Egg(bone, x, y, z, radius, radius, radius);

    public static Shape Egg(Bone bone, float x, float y, float z, float radiusX, float radiusY, float radiusZ) =>
        new(bone, new(x, y, z), new(x, y, z), 1, 1, new(radiusX, radiusY, radiusZ));

    /// <summary>A box from its middle to its sides.</summary>
    public static Shape Box(Bone bone, float x, float y, float z, float halfX, float halfY, float halfZ, float round) =>
        Egg(bone, x, y, z, halfX, halfY, halfZ) with { Round = round };

    public static Shape Cone(Bone bone, Vector3 a, float radiusA, Vector3 b, float radiusB) => new(bone, a, b, radiusA, radiusB, Vector3.One);

    /// <summary>Flattens along z (or thins along x for fins), keeping its middle.</summary>
    public Shape Flat(float z, float x = 1) => this with { Stretch = new(x, 1, z) };

    public Shape Soft(float melt) => this with { Melt = melt };

    /// <summary>There is a second one on the other side.</summary>
    public Shape Twin => this with { IsTwin = true };

    public bool IsTwin { get; init; }

    public Shape Mirrored => this with { Bone = Bone.Mirror, A = A with { X = -A.X }, B = B with { X = -B.X } };

    /// <summary>Signed distance, a little short where the shape is stretched.</summary>
    public float Distance(Vector3 point)
    {
        if (Round > 0) return BoxDistance(point - A);
        if (A == B) return EggDistance(point - A);
        Vector3 p = (point - A) / Stretch, axis = (B - A) / Stretch;
        float thinnest = MathF.Min(Stretch.X, MathF.Min(Stretch.Y, Stretch.Z));
        return RoundCone(p, axis, RadiusA, RadiusB) * thinnest;
    }

    float BoxDistance(Vector3 p)
    {
        Vector3 outside = Vector3.Abs(p) - Stretch + new Vector3(Round);
        float deepest = MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z));
        return Vector3.Max(outside, Vector3.Zero).Length() + MathF.Min(deepest, 0) - Round;
    }

    float EggDistance(Vector3 p)
    {
        Vector3 unit = p / Stretch;
        float outward = unit.Length();
        float distance = outward * (outward - 1) / MathF.Max((unit / Stretch).Length(), 1e-6f);
        if (outward >= 1) return distance;
        // Inside a flat egg the near side counts, not the far end.
        float thinnest = MathF.Min(Stretch.X, MathF.Min(Stretch.Y, Stretch.Z));
        return MathF.Max(distance, -thinnest * MathF.Sqrt(1 - outward * outward));
    }

    static float RoundCone(Vector3 p, Vector3 axis, float radiusA, float radiusB)
    {
        float length2 = axis.LengthSquared(), difference = radiusA - radiusB;
        float slant2 = length2 - difference * difference, inverse = 1 / length2;
        float y = Vector3.Dot(p, axis), z = y - length2;
        float x2 = (p * length2 - axis * y).LengthSquared();
        float y2 = y * y * length2, z2 = z * z * length2;
        float k = MathF.Sign(difference) * difference * difference * x2;
        if (MathF.Sign(z) * slant2 * z2 > k) return MathF.Sqrt(x2 + z2) * inverse - radiusB;
        if (MathF.Sign(y) * slant2 * y2 < k) return MathF.Sqrt(x2 + y2) * inverse - radiusA;
        return (MathF.Sqrt(x2 * slant2 * inverse) + y * difference) * inverse - radiusA;
    }
}
