using Knockabout.Game.Actor;

namespace Knockabout.Game.Skills;

/// <summary>The others who have a status.</summary>
public sealed class DetectTypeNotSelfContainsStatus : GateCondition
{
    protected override IEnumerable<HumanController> Find() => Others.Where(h => h.ContainStatus(TargetStatus));
}
