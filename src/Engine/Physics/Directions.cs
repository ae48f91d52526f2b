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
    }

    /// <summary>From 0 to 180.</summary>
    public static float DegreesBetween(Vector3 a, Vector3 b) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(a.Unit, b.Unit), -1, 1)) * (180 / MathF.PI);
}
