using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The caster, once each time it loses a status that it had.</summary>
public sealed class DetectTypeSelfNotContainsStatusOnce : GateCondition
{
    bool hadStatus;

    protected override IEnumerable<HumanController> Find() => CasterIf(caster =>
    {
        bool hasStatus = caster.ContainStatus(TargetStatus);
        bool lostIt = hadStatus && !hasStatus;
        hadStatus = hasStatus;
        return lostIt;
    });
}
