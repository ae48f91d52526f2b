using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The caster, once each time it loses a status that it had.</summary>
public sealed class DetectTypeSelfNotContainsStatusOnce : GateCondition
{
    bool hadStatus;

    /// <summary>A weapon may be put down again before anybody asks.</summary>
    protected override void PostInit()
    {
        base.PostInit();
        hadStatus = Caster?.ContainStatus(TargetStatus) == true;
    }

    protected override IEnumerable<HumanController> Find() => CasterIf(caster =>
    {
        bool hasStatus = caster.ContainStatus(TargetStatus);
        bool lostIt = hadStatus && !hasStatus;
        hadStatus = hasStatus;
        return lostIt;
    });
}
