/*
 * Gathers the body parts of the living others who are meant, keeps those in the fan, and picks the
 * owner of the one closest to the axis. Distance from the caster plays no part in the choice.
 */
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Skills;

/// <summary>The one in a flat fan, of those who are meant, who is nearest to its middle line.</summary>
public sealed class DetectTypeTargetVolumeOne : AimedCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        var aim = caster.PropAim().LengthSquared() > 0 ? caster.PropAim() : caster.MoveDirection();
        var axis = aim * Params[2] * GetDetectParamModifier(0);
        float angle = Params[1] * GetDetectParamModifier(1);
        var inFan = LivingOthers.Where(h => IsMeant(caster, h)).SelectMany(h => h.MuscleBodies().Select(b => (Human: h, Offset: b.Position - executePosition)))
            .Where(part => IsInFan(part.Offset, axis, angle));
        // Taking away the share along the axis leaves the sideways distance, so a hand 0.2 off the
        // line beats a nearer rival's hip 0.5 off. An empty fan gives a default pair whose Human
        // is null.
        var nearest = inFan.OrderBy(part => (part.Offset - part.Offset.Along(axis)).LengthSquared()).FirstOrDefault().Human;
        return Finish(nearest is null ? [] : [nearest], axis, out found);
    }
}
