/*
 * Narrows the moving sphere to rivals it hasn't hit yet, remembering their UIDs in everHit for as
 * long as this condition lives.
 */
using System.Numerics;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Skills;

/// <summary>A flying ball that hits each rival once, and only some of them at a time.</summary>
public sealed class DetectTypeMoveSphereAndOnlyTriggerOnce : DetectTypeMoveSphere
{
    readonly HashSet<string> everHit = [];

    protected override float Scale => GetDetectParamModifier(0);

    protected override Vector3 Aim(HumanController caster) => targetPosDir == Vector3.Zero ? caster.BodyFront() : targetPosDir;

    protected override bool EvaluateImpl(out Found found)
    {
        // A negative limit means no limit: -1 lets all through, 2 takes two rivals, 0 takes none.
        int most = (int)Params[5] < 0 ? int.MaxValue : (int)Params[5];
        HumanController[] hit = [.. Others.Where(h => !everHit.Contains(h.GetActorUID()) && Touches(h)).Take(most)];
        // Only those within the limit are remembered; the others can still be hit at a later
        // evaluation.
        everHit.UnionWith(hit.Select(h => h.GetActorUID()));
        found = Reach(hit, PropsWhere(p => IsNear(p, Radius)));
        return true;
    }
}
