/*
 * Converts between angles in degrees, quaternions, directions and matrices. Angles turn about z
 * first, then x, then y, and ToAngles undoes just that order, so it must change together with
 * FromAngles. Look and Between build turns from directions instead.
 */
using System.Numerics;

namespace Knockabout.Engine.Scenes;

/// <summary>Turns in a world with x to the right, y up and z forward.</summary>
public static class Turns
{
    const float ToDegrees = 180 / MathF.PI;

    public static Quaternion FromAngles(Vector3 degrees)
    {
        var radians = degrees / ToDegrees;
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    public static Quaternion FromAngles(float x, float y, float z) => FromAngles(new Vector3(x, y, z));

    /// <summary>Degrees from 0 to 360 that give the same turn through <see cref="FromAngles(Vector3)"/>.</summary>
    public static Vector3 ToAngles(Quaternion q)
    {
        // Rounding may carry this slightly past 1, where Asin gives NaN.
        float sine = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        bool isSteep = MathF.Abs(sine) > 0.99999f;
        float x = MathF.Asin(sine);
        // Near 90 degrees up or down, y and z turn about the same axis and can't be told apart, so
        // y takes all: 90, 30, 10 comes back as about 90, 20, 0.
        float y = isSteep ? 2 * MathF.Atan2(q.Y, q.W) : MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        float z = isSteep ? 0 : MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return new Vector3(Positive(x), Positive(y), Positive(z));
    }

    /// <summary>Turns z towards a direction and keeps y up as far as it goes.</summary>
    public static Quaternion Look(Vector3 direction, Vector3? up = null)
    {
        if (direction.LengthSquared() < 1e-12f) return Quaternion.Identity;
        var z = Vector3.Normalize(direction);
        var x = Vector3.Cross(up ?? Vector3.UnitY, z);
        // Straight up or down the cross product vanishes; x then stays to the right, and looking
        // up tips y to (0, 0, -1).
        x = x.LengthSquared() < 1e-8f ? Vector3.UnitX : Vector3.Normalize(x);
        var y = Vector3.Cross(z, x);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)));
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        var (a, b) = (Vector3.Normalize(from), Vector3.Normalize(to));
        float dot = Vector3.Dot(a, b);
        if (dot < -0.99999f)
        {
            var side = MathF.Abs(a.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY;
            return Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.Cross(a, side)), MathF.PI);
        }
        // The sine and 1 + cosine, normalized, give the half angle without trigonometry. Opposite
        // directions make both zero, hence the case above.
        return Quaternion.Normalize(new Quaternion(Vector3.Cross(a, b), 1 + dot));
    }

    public static Matrix4x4 Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        // Scaling the rows stretches along the object's own axes, before rotation and position
        // apply.
        var place = Matrix4x4.CreateFromQuaternion(rotation);
        (place.M11, place.M12, place.M13) = (place.M11 * scale.X, place.M12 * scale.X, place.M13 * scale.X);
        (place.M21, place.M22, place.M23) = (place.M21 * scale.Y, place.M22 * scale.Y, place.M23 * scale.Y);
        (place.M31, place.M32, place.M33) = (place.M31 * scale.Z, place.M32 * scale.Z, place.M33 * scale.Z);
        place.Translation = position;
        return place;
    }

    static float Positive(float radians)
    {
        float degrees = radians * ToDegrees;
        if (degrees < 0) degrees += 360;
        // A tiny negative angle plus 360 rounds to exactly 360, which becomes 0 here.
        return degrees >= 360 ? 0 : degrees;
    }
}
