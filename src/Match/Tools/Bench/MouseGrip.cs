/*
 * While pointer 0 is down, OnUpdate casts a ray through it: Take notes the first movable body it
 * meets, and Drag then pulls that body towards the same distance along the ray in each frame.
 * Lifting the pointer lets go.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Tools;

/// <summary>Pulls whatever the pointer has taken by a rubber band.</summary>
public sealed class MouseGrip : Component
{
    const float LongestReach = 60, Pull = 8, Most = 4, LimpFor = 0.5f;

    /// <summary>
    /// The grip is in the body's own space, so it stays on the same spot when the body turns.
    /// </summary>
    Body? held;
    Vector3 grip;
    float distance;

    protected override void OnUpdate()
    {
        if (Stage.Camera is not { } camera || !Devices.PointersDown.TryGetValue(0, out var pointer))
        {
            held = null;
            return;
        }
        var (view, screen) = (camera.View(1), Devices.ScreenSize);
        var way = view.Ray(pointer / screen, screen.X / screen.Y);
        // A body destroyed in the grip stays noted, so nothing else is taken until the pointer is
        // lifted.
        if (held is null) Take(view.Eye, way);
        else if (held.Exists()) Drag(view.Eye + way * distance);
    }

    void Take(Vector3 eye, Vector3 way)
    {
        if (!PhysicsQueries.Ray(eye, way, LongestReach, PhysicsQueries.AllLayers, out var hit) || hit.Collider.Body is not { Kinematic: false } body) return;
        (held, distance, grip) = (body, hit.Distance, body.Owner.ToLocal(hit.Point));
    }

    /// <summary>By the speed that is missing. A puppet goes limp in the hand, and all of it comes along.</summary>
    void Drag(Vector3 goal)
    {
        var point = held!.Owner.ToWorld(grip);
        var push = (goal - point) * Pull - held.VelocityAt(point);
        // Limits the change of speed: half a metre from a resting point already gives 0.5 * 8 = 4,
        // and farther away it stays 4.
        push = push.Unit * MathF.Min(push.Length(), Most);
        if (held.Get<Muscle>()?.puppet.humanControl is { } puppet)
        {
            puppet.SetIsOffBalance(LimpFor);
            puppet.AddForceOnAllRigidbody(push / 4, ForceMode.VelocityChange, onlyOnce: false);
        }
        held.AddForce2(push, ForceMode.VelocityChange, onlyOnce: false);
    }
}
