using System.Numerics;

namespace Knockabout.Engine.Physics;

/// <summary>What forces ask of vectors.</summary>
public static class Directions
{
    extension(Vector3 v)
    {
        public bool IsAllFinite => float.IsFinite(v.X + v.Y + v.Z);

        /// <summary>Of length 1; nothing stays nothing.</summary>
        public Vector3 Unit => v.Length() is > 1e-5f and var length ? v / length : Vector3.Zero;

        /// <summary>Without its height.</summary>
        public Vector3 Flat => v with { Y = 0 };

        /// <summary>The part of it that lies along another.</summary>
        public Vector3 Along(Vector3 other) => other * (Vector3.Dot(v, other) / MathF.Max(other.LengthSquared(), 1e-12f));
    }

    public static Vector3 Up(float length) => new(0, length, 0);

    /// <summary>From 0 to 180; 0 where one of them has no length.</summary>
    public static float DegreesBetween(Vector3 a, Vector3 b)
    {
        var (first, second) = (a.Unit, b.Unit);
        return first == default || second == default ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(first, second), -1, 1)) * (180 / MathF.PI);
    }
}
