/*
 * Finds others with a body part inside a cone that starts a little ahead of and above the followed
 * part. It points along the prop's aim if there is one, else along the look.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>A cone along the caster's look: body part, angle, length.</summary>
public sealed class DetectTypeTargetCone : AimedCondition
{
    protected override Vector3 Follow(HumanController caster, Vector3 part) => part + caster.LookDirection() / 2 + Vector3.UnitY / 3;

    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        var axis = (caster.PropAim().LengthSquared() > 0 ? caster.PropAim() : caster.LookDirection()) * Params[2];
        return Finish(Others.Where(h => h.MuscleBodies().Any(b => IsInside(b.Position - executePosition))), axis, out found);

        // The angle is measured from the axis, so it is half the opening. Length is compared along
        // the axis, which makes the far end flat: with length 5 and angle 30, a part 4.5 ahead and
        // 2.4 aside is inside, though 5.1 away.
        bool IsInside(Vector3 offset) => Directions.DegreesBetween(axis, offset) < Params[1] && offset.Along(axis).Length() < axis.Length();
    }
}
