using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Those ahead of the caster who look back at it: distance, how far they must have turned, how far off they may stand.</summary>
public sealed class DetectTypeEyeCone : VolumeCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        var gaze = caster.HeadFront();
        found = Reach(Others.Where(LooksBack), []);
        PlayParticleEffect();
        return found.Targets.Count > 0;

        bool LooksBack(HumanController other)
        {
            var offset = other.SpinePoint() - caster.SpinePoint();
            return offset.Length() < Params[0]
                && Directions.DegreesBetween(gaze, other.HeadFront()) > Params[1]
                && Directions.DegreesBetween(caster.MoveDirection(), offset) <= Params[2];
        }
    }
}
