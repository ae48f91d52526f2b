using System.Numerics;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Puppet;

/// <summary>Pushes that act for the whole frame, or at once and only once.</summary>
public static class PhysicsOptiExtentions
{
    public static void AddForce2(this Body body, Vector3 force, ForceMode mode, bool onlyOnce) => LongLastingActions.AddForce(body, force, mode, onlyOnce);

    public static void AddForceAtPosition2(this Body body, Vector3 force, Vector3 position, ForceMode mode, bool onlyOnce) =>
        LongLastingActions.AddForceAtPosition(body, force, position, mode, onlyOnce);

    public static void AddTorque2(this Body body, Vector3 torque, ForceMode mode, bool onlyOnce) => LongLastingActions.AddTorque(body, torque, mode, onlyOnce);

    /// <summary>Turns an axis of a body towards a direction. The longer the direction, the stronger.</summary>
    /// <param name="stability">How far the body's own spin is looked ahead, so that it doesn't overshoot.</param>
    /// <param name="speed">The torque grows with its square.</param>
    public static void AlignToVector(this Body body, Vector3 alignmentVector, Vector3 targetVector, float stability, float speed,
        Vector3 angularVelocity, bool onlyOnce = false)
    {
        if (speed == 0) return;
        float spin = angularVelocity.Length();
        var soon = spin < 1e-6f ? alignmentVector
            : Vector3.Transform(alignmentVector, Quaternion.CreateFromAxisAngle(angularVelocity / spin, body.AngularVelocity.Length() * stability / speed));
        body.AddTorque2(Vector3.Cross(soon, targetVector * 10) * speed * speed, ForceMode.Force, onlyOnce);
    }
}
