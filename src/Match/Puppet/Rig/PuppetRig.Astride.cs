using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>A see-saw that comes down between hips and ball would hold its puppet for good.</summary>
public sealed partial class PuppetRig
{
    /// <summary>A step of a single tick would look like a jerk.</summary>
    const int TicksOfAStep = 10;

    /// <summary>Part of the height that is left, gone in a tick.</summary>
    const float Haste = 0.3f;

    const float Spare = 0.04f, Highest = 2;

    Collider? between;
    Routine? step;

    /// <summary>Told now and then what solid thing is between the two, if any. Whoever is caught on it the next time, too, steps onto it.</summary>
    public void ComeOffFrom(RayHit? hit)
    {
        if (step is { IsOver: false }) return;
        bool isCaught = hit is not null && hit.Value.Collider == between;
        between = isCaught ? null : hit?.Collider;
        if (isCaught) step = StartRoutine(StepOnto(hit!.Value));
    }

    /// <summary>Without weight on it the thing may come after its guest.</summary>
    IEnumerator StepOnto(RayHit hit)
    {
        var thing = hit.Collider;
        Pass(thing, true);
        for (int tick = 0; tick < TicksOfAStep; tick++)
        {
            if (PhysicsQueries.Ray(muscles[0].Position, -Vector3.UnitY, Highest, Layers.Mask("Ground"), out var under) && under.Collider == thing) hit = under;
            float height = hit.Point.Y + MuscleTable.All.Ball.Radius * ball.Owner.Scale.X + Spare - ball.Position.Y;
            Rise(height * Haste / Clock.Step);
            yield return null;
        }
        Rise(0);
        Pass(thing, false);
    }

    void Rise(float speed)
    {
        foreach (var muscle in muscles) muscle.body.Velocity = muscle.body.Velocity with { Y = speed };
        ball.Velocity = ball.Velocity with { Y = speed };
    }

    void Pass(Collider thing, bool isOpen)
    {
        if (!thing.Exists()) return;
        IgnoreCollisionsForAllRigidbody(thing, isOpen);
        ball.Get<Collider>()!.IgnoreCollision(thing, isOpen);
    }
}
