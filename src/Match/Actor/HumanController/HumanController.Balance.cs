using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Falls over, out of the air too, and gets up after a while. Sleepers lie already.</summary>
    public void SetIsOffBalance(float getUpDelayTime, bool forceTransition = false)
    {
        if (!AllowCastingCommand(BaseStatus.bsOffBalance) || (!forceTransition && ContainStatus(BaseStatus.bsUnconcious))) return;
        JetPackBoosting = false;
        _ragdollControl.SetRootBehaviourToOffBalanceWithGettingUpDelay(getUpDelayTime);
    }
}
