using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody who has the point of the cast in view: angle and length of the view.</summary>
public sealed class DetectTypeInTargetEyeCone : VolumeCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = Reach(Everybody.Where(Sees), []);
        PlayParticleEffect();
        return true;
    }

    bool Sees(HumanController human)
    {
        var (axis, offset) = (human.HeadFront() * Params[1], executePosition - human.HeadPoint());
        return Directions.DegreesBetween(axis, offset) < Params[0] && offset.Along(axis).Length() < Params[1];
    }
}
