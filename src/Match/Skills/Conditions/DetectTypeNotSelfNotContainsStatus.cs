using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The others who lack a status.</summary>
public sealed class DetectTypeNotSelfNotContainsStatus : GateCondition
{
    protected override IEnumerable<HumanController> Find() => Others.Where(h => !h.ContainStatus(TargetStatus));
}
