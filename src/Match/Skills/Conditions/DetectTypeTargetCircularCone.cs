/*
 * Tests rivals' body parts and light props against an upright funnel whose foot is a circle round
 * executePosition. Follow lets it go along with the caster's body part sideways, but keeps its
 * height.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>A funnel round the caster that opens upwards: body part, angle from upright, radius at its foot.</summary>
public sealed class DetectTypeTargetCircularCone : AimedCondition
{
    protected override Vector3 Follow(HumanController caster, Vector3 part) => part with { Y = executePosition.Y };

    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is null) return false;
        found = Reach(Others.Where(h => h.MuscleBodies().Any(b => IsInside(b.Position))), LightPropsWhere(IsInside));
        DetectTypeGizmo.Current?.DrawSphere(executePosition, Params[2], Ink);
        PlayParticleEffect(Vector3.UnitY);
        return !found.IsEmpty;
    }

    bool IsInside(Vector3 point)
    {
        var (angle, radius) = (Params[1], Params[2]);
        var flat = (point - executePosition).Flat;
        var rim = executePosition + flat.Unit * radius;
        // Over the foot any height counts, even below it. Further out the angle is taken from the
        // nearest point of the rim: with radius 2 and angle 45, a point 3 out and 2 up is 1 beyond
        // the rim, about 27 degrees, and inside; one 5 out is about 56 degrees, and outside.
        return flat.Length() <= radius || Directions.DegreesBetween(Vector3.UnitY, point - rim) < angle;
    }
}
