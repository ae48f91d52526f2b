using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody, while the caster lacks a status.</summary>
public sealed class DetectTypeSelfNotContainsStatus : GateCondition
{
    protected override IEnumerable<HumanController> Find() => EverybodyIf(caster => !caster.ContainStatus(TargetStatus));
}
