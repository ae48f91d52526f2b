/*
 * Picks the others who are meant and stand in the fan, and hands them to Finish with its axis.
 */
namespace Knockabout.Match.Skills;

/// <summary>A flat fan: body part, angle, length, and whom: 1 rivals, 2 team-mates, else all.</summary>
public sealed class DetectTypeTargetVolumeFan : AimedCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        // The prop's aim counts only while its stick is in use; otherwise the fan follows the
        // body's front.
        bool aimsProp = caster.IsUsingItemAnalogStick && caster.PropAim().LengthSquared() > 0;
        // The axis carries the reach in its length: a unit aim, length 4 and modifier 1.5 give 6.
        var axis = (aimsProp ? caster.PropAim() : caster.BodyFront()) * Params[2] * GetDetectParamModifier(0);
        float angle = Params[1] * GetDetectParamModifier(1);
        return Finish(Others.Where(h => IsMeant(caster, h) && IsInFan(h, axis, angle)), axis, out found);
    }
}
