using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>Where a picture is taken from.</summary>
/// <param name="Degrees">The angle between its upper and its lower edge.</param>
public readonly record struct View(Vector3 Eye, Vector3 Target, float Degrees)
{
    public const float Near = 0.3f, Far = 400;

    public float Slope => MathF.Tan(Degrees * MathF.PI / 360);

    public Vector3 Forward => Vector3.Normalize(Target - Eye);

    public Vector3 Right => Vector3.Normalize(Vector3.Cross(Vector3.UnitY, Forward));

    /// <summary>From places of the world to the picture, with depths from −1 to 1.</summary>
    public Matrix4x4 Matrix(float aspect) =>
        Matrix4x4.CreateLookAtLeftHanded(Eye, Target, Vector3.UnitY) * new Matrix4x4(
            1 / (Slope * aspect), 0, 0, 0,
            0, 1 / Slope, 0, 0,
            0, 0, (Far + Near) / (Far - Near), 1,
            0, 0, -2 * Far * Near / (Far - Near), 0);

    /// <summary>Where a point appears: 0 to 1 from the picture's upper left, with its distance in z, which is negative behind the viewer.</summary>
    public Vector3 Project(Vector3 point, float aspect)
    {
        var seen = Vector4.Transform(point, Matrix(aspect));
        return new(seen.X / seen.W / 2 + 0.5f, 0.5f - seen.Y / seen.W / 2, seen.W);
    }

    /// <summary>The direction in which a place of the picture looks; 0, 0 is its upper left.</summary>
    public Vector3 Ray(Vector2 place, float aspect)
    {
        var up = Vector3.Cross(Forward, Right);
        return Vector3.Normalize(Forward + Right * ((place.X * 2 - 1) * Slope * aspect) + up * ((1 - place.Y * 2) * Slope));
    }
}
