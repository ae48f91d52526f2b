/*
 * Holds while the caster stands on the ground outside a jump, or in one under ssAutoJumpUp;
 * EdgeCondition reports only the change to that state.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The caster, when it lands.</summary>
public sealed class DetectTypeSelfGrounded : EdgeCondition
{
    protected override bool Holds(HumanController caster) =>
        caster.IsGrounded(ignoreGroundCheckDelay: true)
        && (!caster.IsDoingJump || caster.ContainStatus(BaseStatus.ssAutoJumpUp));
}
