using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Seconds for which a duck outlasts its button.</summary>
    float duckLeft;

    /// <summary>What holding a button does, tick by tick; then the action that waits, and who hurt the character.</summary>
    void ActionDown_Update()
    {
        float time = Clock.FrameTime;
        UpdateBoost(time);
        grabButton.Pass(time, AllowInput);
        mainButton.Pass(time, AllowInput);
        headButton.Pass(time, AllowInput);
        UpdateDuck(time);
        UpdateLiftSelf();
        UpdateGrabHold();
        UpdateDecisionMaker();
        RefreshHitters();
        CountDeeds();
    }

    /// <summary>With a jet pack on the button only switches that, however long it is pressed.</summary>
    void UpdateBoost(float time)
    {
        if (!WearsJetPack || !jumpButton.IsDown) jumpButton.Pass(time, AllowInput);
        if (jumpButton.IsHeld && !WearsJetPack) IsBoosting = true;
        else if (brain is { } robot && robot.IsAIEnabled()) HumanActoractionPressing(1, robot.WantsToSprint);
        else if (jumpButton.IsDown || jumpButton.ReleasedFor > PlayerConstSettings.STOP_BOOSTING_TIME) HumanActoractionPressing(1, false);
    }

    void UpdateDuck(float time)
    {
        if (ContainStatus(bsPrepareThrowProp)) headButton.HeldFor = 0;
        if (headButton.IsHeld)
        {
            duckLeft = PlayerConstSettings.STOP_DUCK_TIME;
            if (!ContainStatus(bsDuck) && !ContainStatus(bsHandStand) && ConditionStateCheck(bsDuck)) AddStatus(IsGrabbing() ? bsHandStand : bsDuck);
        }
        else if (duckLeft > 0 && !headButton.IsDown) duckLeft -= time;
        else
        {
            if (ContainStatus(bsDuck)) _interactionSystem.Ramp(0.6f);
            RemoveStatus(bsDuck);
            RemoveStatus(bsHandStand);
        }
    }

    /// <summary>Holding the jump button while hanging pulls the character up.</summary>
    void UpdateLiftSelf() => SetBaseStatus(bsLiftSelf, jumpButton.IsHeld && IsGrabbing() && CanClimb()
        && !ContainStatus(bsPrepareThrowProp) && !ContainStatus(bsGrabJump) && ConditionStateCheck(bsLiftSelf));

    /// <summary>Holding the grab button keeps reaching, and lifts what the hands have found.</summary>
    void UpdateGrabHold()
    {
        if (_interactionSystem.isDoingContinousGrab && !grabButton.IsDown) StopContinousGrabStuff();
        if (!grabButton.IsHeld || ContainStatus(bsPrepareThrowProp)) return;
        if (IsGrabbing())
        {
            if (Action2_LiftCondition()) Action2_LiftExecute();
        }
        else if (!IsReaching && _interactionSystem.throwDelay <= 0 && ConditionStateCheck(bsTryGrab))
        {
            isTapAnyhow = false; // sleepers wake with the button down, and keep what they take with it
            FrameScheduler.Run(DoGrabStuff(isHeld: true));
        }
    }

    /// <summary>Whoever holds the character, or set it on fire, stays its hitter while that lasts.</summary>
    void RefreshHitters()
    {
        _humanActor.MarkAllContinuousInfo();
        _humanActor.SetGrabberToHitter();
        foreach (var status in PlayerConstSettings.allDangerousStatusList)
            if (FindAddStatusObject(status) is { } held) _humanActor.SetHitter(held.casterID, status.ToString(), held.hitType, held.hitTypeParam ?? "");
        _humanActor.MarkAllMarkedContinuousInfoOutOfDate();
    }
}
