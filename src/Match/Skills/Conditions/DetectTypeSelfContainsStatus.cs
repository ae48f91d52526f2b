using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody, while the caster has a status; joined to another condition it gates that one's targets.</summary>
public sealed class DetectTypeSelfContainsStatus : GateCondition
{
    protected override IEnumerable<HumanController> Find() => EverybodyIf(caster => caster.ContainStatus(TargetStatus));
}
