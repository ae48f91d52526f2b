/*
 * Steps a damped spring once a call and keeps its velocity between calls, so each moving point
 * needs a Damper of its own, in a field that isn't readonly.
 */
using System.Numerics;

namespace Knockabout.Match.Presentation;

/// <summary>Brings a point to its aim as a damped spring does: it never shoots past.</summary>
public struct Damper
{
    Vector3 velocity;

    public Vector3 Step(Vector3 current, Vector3 target, float smoothTime, float deltaTime)
    {
        if (smoothTime <= 0)
        {
            velocity = default;
            return target;
        }
        float omega = 2 / smoothTime, x = omega * deltaTime;
        // Stands in for e^-x: x = 0.1 gives about 0.905.
        float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var change = current - target;
        var push = (velocity + omega * change) * deltaTime;
        velocity = (velocity - omega * push) * decay;
        var next = target + (change + push) * decay;
        // Short of the aim the step counts; past it, the point rests there.
        if (Vector3.Dot(target - current, next - target) <= 0) return next;
        velocity = default;
        return target;
    }
}
