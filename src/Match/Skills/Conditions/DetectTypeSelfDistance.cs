using System.Numerics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The caster, when it gets too far from where it cast the skill.</summary>
public sealed class DetectTypeSelfDistance : EdgeCondition
{
    protected override bool Holds(HumanController caster) =>
        Vector3.Distance(caster.Position, executePosition) > SkillText.Number(Row.detectParams);
}
