using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float SecondsToReachUp = 0.05f;

    Routine? doLiftCoroutineHandle;

    bool Action2_LiftCondition() => _interactionSystem.HoldsLoad() && IsGrounded() && _interactionSystem.LiftTimer <= 0
        && !ContainStatus(bsPrepareThrowProp) && !ContainStatus(bsLifting) && ConditionStateCheck(bsLifting);

    void Action2_LiftExecute() => doLiftCoroutineHandle = FrameScheduler.Run(DoLift());

    IEnumerator DoLift()
    {
        for (; _interactionSystem.LiftTimer < SecondsToReachUp + CharacterInteraction.SecondsToRaise; _interactionSystem.LiftTimer += Clock.Step)
        {
            LiftArm(true);
            LiftArm(false);
            yield return null;
        }
        _interactionSystem.LiftTimer = 0;
        if (IsGrabbing()) AddStatus(bsLifting);
    }

    void LiftArm(bool isLeft)
    {
        float raised = _interactionSystem.LiftTimer - SecondsToReachUp;
        if (raised < 0) _interactionSystem.UpdateLiftReady(isLeft);
        else _interactionSystem.UpdateLifting(isLeft, raised, CharacterInteraction.SecondsToRaise);
    }

    void StopLifting()
    {
        doLiftCoroutineHandle?.Stop();
        _interactionSystem.LiftTimer = 0;
        IsLeftHandLifting = IsRightHandLifting = false;
        RemoveStatus(bsLifting);
    }
}
