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

    const float Spare = 0.04f, Stuck = 0.01f, Highest = 2;

    Collider? between;
    Routine? step;

    /// <summary>Told now and then what solid things are between the two, the nearest to the hips first. Whoever is caught on one the next time, too, steps onto it.</summary>
    public void ComeOffFrom(ReadOnlySpan<RayHit> hits)
    {
        if (step is { IsOver: false }) return;
        bool isCaught = false;
        foreach (var hit in hits) isCaught |= hit.Collider == between;
        between = isCaught || hits.IsEmpty ? null : hits[0].Collider;
        if (isCaught) step = StartRoutine(StepOnto(hits[0], [.. hits.ToArray().Select(h => h.Collider).Distinct()]));
    }

    /// <summary>A low edge that has stopped the ball. A lifted ball has nothing to roll on, so it gets the speed that takes it there.</summary>
    public void StepUpTo(RayHit top, Vector3 speed)
    {
        if (step is { IsOver: false }) return;
        foreach (var muscle in muscles) muscle.body.Velocity += speed;
        ball.Velocity += speed;
        step = StartRoutine(StepOnto(top, [top.Collider]));
    }

    /// <summary>Without weight on them the things may come after their guest. Where floors overlap, one would hold the ball under the other.</summary>
    IEnumerator StepOnto(RayHit hit, Collider[] things)
    {
        foreach (var thing in things) Pass(thing, true);
        float before = float.NegativeInfinity;
        for (int tick = 0; tick < TicksOfAStep; tick++)
        {
            if (PhysicsQueries.Ray(muscles[0].Position, -Vector3.UnitY, Highest, Layers.Mask("Ground"), out var under) && things.Contains(under.Collider)) hit = under;
            float height = hit.Point.Y + MuscleTable.All.Ball.Radius * ball.Owner.Scale.X + Spare - ball.Position.Y;
            if (height > Spare && ball.Position.Y <= before + Stuck) Lift(ball, Vector3.UnitY * (height * Haste)); // what it touched before still holds it
            before = ball.Position.Y;
            Rise(height * Haste / Clock.Step);
            yield return null;
        }
        Rise(0);
        foreach (var thing in things) Pass(thing, false);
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
