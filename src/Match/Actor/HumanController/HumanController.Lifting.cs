/*
 * Runs a lift as a routine and keeps its handle, so that StopLifting can break it off midway and
 * clear both arm flags and bsLifting.
 */
using Knockabout.Engine.Scenes;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    Routine? doLiftCoroutineHandle;

    bool Action2_LiftCondition() => _interactionSystem.HoldsLoad() && IsGrounded() && _interactionSystem.LiftTimer <= 0
        && !ContainStatus(bsPrepareThrowProp) && !ContainStatus(bsLifting) && ConditionStateCheck(bsLifting);

    void Action2_LiftExecute() => doLiftCoroutineHandle = FrameScheduler.Run(_interactionSystem.DoLift());

    internal void StopLifting()
    {
        // Null until a first lift has begun; the rest is cleared all the same.
        doLiftCoroutineHandle?.Stop();
        _interactionSystem.StopLifting();
        IsLeftHandLifting = IsRightHandLifting = false;
        RemoveStatus(bsLifting);
    }
}
