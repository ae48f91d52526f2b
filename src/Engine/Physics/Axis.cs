using System.Numerics;

namespace Knockabout.Engine.Physics;

/// <summary>An axis of an object.</summary>
public enum Axis { X, Y, Z }

static class AxisTurns
{
    /// <summary>Takes y, along which the solver's long shapes lie, to the axis.</summary>
    public static Quaternion FromY(this Axis axis) => axis switch
    {
        Axis.X => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2),
        Axis.Z => Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
        _ => Quaternion.Identity,
    };

    public static float LargestPart(this Vector3 v) => MathF.Max(v.X, MathF.Max(v.Y, v.Z));
}
