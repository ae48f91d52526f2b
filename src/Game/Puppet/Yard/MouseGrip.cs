/*
 * While pointer 0 is down, each frame casts a ray from the camera through it, which first takes a
 * body and then pulls it towards the point at the same distance along the ray. A null held means
 * that the next frame may take something; lifting the pointer or losing the camera resets it.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Puppet;

/// <summary>Pulls whatever the pointer has taken by a rubber band.</summary>
public sealed class MouseGrip : Component
{
    const float LongestReach = 60, Pull = 12, Most = 3;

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
        // A body destroyed while held is not null, so nothing new is taken until the pointer is
        // lifted.
        if (held is null) Take(view.Eye, way);
        else if (held.Exists()) Drag(view.Eye + way * distance);
    }

    void Take(Vector3 eye, Vector3 way)
    {
        if (!PhysicsQueries.Ray(eye, way, LongestReach, PhysicsQueries.AllLayers, out var hit) || hit.Collider.Body is not { Kinematic: false } body) return;
        (held, distance, grip) = (body, hit.Distance, body.Owner.ToLocal(hit.Point));
    }

    /// <summary>By the speed that is missing, so that a hand and a whole puppet follow alike.</summary>
    void Drag(Vector3 goal)
    {
        var point = held!.Owner.ToWorld(grip);
        // At rest, a goal 0.1 away asks for a speed of 1.2; one 1 away asks for 12 and is cut to
        // 3.
        var push = (goal - point) * Pull - held.VelocityAt(point);
        held.AddForce2(push.Unit * MathF.Min(push.Length(), Most), ForceMode.VelocityChange, onlyOnce: false);
    }
}
