/*
 * Finds characters by the distance of their spine point from executePosition, so an arm alone
 * inside the radius doesn't count.
 */
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody and everything within a radius, the caster too.</summary>
public class DetectTypeSphere : VolumeCondition
{
    protected virtual IEnumerable<HumanController> Candidates => Everybody;

    protected override bool EvaluateImpl(out Found found)
    {
        float radius = Params[0] * GetDetectParamModifier(0);
        found = Reach(Candidates.Where(h => IsNear(h.SpinePoint(), radius)), PropsWhere(p => IsNear(p, radius)));
        DetectTypeGizmo.Current?.DrawSphere(executePosition, radius, Ink);
        PlayParticleEffect();
        // True even when nobody is inside: Evaluate calls RemoveStatus only then, and those who
        // left must lose their statuses.
        return true;
    }
}
