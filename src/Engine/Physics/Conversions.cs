/*
 * Carries vectors and quaternions between the solver's types and the platform's by reinterpreting
 * their bits, which needs equal sizes, or BitCast throws, and the same order of parts.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Jitter2.LinearMath;

namespace Knockabout.Engine.Physics;

/// <summary>The solver's vectors lie in memory as the platform's do.</summary>
static class Conversions
{
    public static Vector3 ToPlain(this JVector v) => Unsafe.BitCast<JVector, Vector3>(v);
    public static JVector ToJitter(this Vector3 v) => Unsafe.BitCast<Vector3, JVector>(v);
    public static Quaternion ToPlain(this JQuaternion q) => Unsafe.BitCast<JQuaternion, Quaternion>(q);
    public static JQuaternion ToJitter(this Quaternion q) => Unsafe.BitCast<Quaternion, JQuaternion>(q);
}
