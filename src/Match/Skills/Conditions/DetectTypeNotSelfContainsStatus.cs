using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The others who have a status.</summary>
public sealed class DetectTypeNotSelfContainsStatus : GateCondition
{
    protected override IEnumerable<HumanController> Find() => Others.Where(h => h.ContainStatus(TargetStatus));
}
