using System.Numerics;

namespace Knockabout.Game.Skills;

/// <summary>The vector sums that skills are written in. Nothing here ever divides by zero.</summary>
public static class Directions
{
    /// <summary>Length 1, or zero for a vector too short to have a direction.</summary>
    public static Vector3 Unit(Vector3 v) => v.Length() is > 0.00001f and var length ? v / length : Vector3.Zero;

    public static Vector3 Flat(Vector3 v) => new(v.X, 0, v.Z);

    public static Vector3 Up(float length) => new(0, length, 0);

    /// <summary>Degrees from 0 to 180; 0 where one of them has no length.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        float lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * 180 / MathF.PI;
    }

    /// <summary>The part of a that lies along b.</summary>
    public static Vector3 Along(Vector3 a, Vector3 b) => b.LengthSquared() is > 0 and var square ? b * (Vector3.Dot(a, b) / square) : Vector3.Zero;
}
