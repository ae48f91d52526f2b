using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;
using static Knockabout.Match.Actor.ActionType;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Buttons 1 to 3 and the main one; the others know only presses.</summary>
    readonly HeldButton jumpButton = new(PlayerConstSettings.START_TO_BOOSTING_TIME), grabButton = new(), headButton = new(PlayerConstSettings.START_TO_DUCK_TIME), mainButton = new();

    /// <summary>
    /// Whoever presses the grab button with somebody over their head means to throw, also by a slow press. Nor does a hold mean
    /// anything else to sleepers, or with a weapon in the hands.
    /// </summary>
    bool isTapAnyhow;

    /// <summary>For whatever begins something. In any case a button that is held is down, and one that is let go is up.</summary>
    bool TakesInput => initialized && AllowInput;

    public void HumanActorAction1Down() => jumpButton.IsDown = true;

    /// <summary>A press jumps, or switches the jet pack. A longer hold was to run; any hold pulls up whoever hangs.</summary>
    public void HumanActorAction1Up()
    {
        if (!jumpButton.IsDown) return;
        jumpButton.IsDown = false;
        if (TakesInput && (IsGrabbing() && CanClimb() ? !jumpButton.IsHeld : jumpButton.IsPressed)) TriggerAnAction(WearsJetPack ? Action1_JetPackBoosting : Action1_Jump);
    }

    public void HumanActorAction2Down()
    {
        if (!grabButton.IsDown) isTapAnyhow = ContainStatus(bsLifting) || ContainStatus(bsUnconcious) || HoldsWeapon;
        grabButton.IsDown = true;
    }

    public void HumanActorAction2Up() => grabButton.IsDown = false;

    /// <summary>A tap on the grab button: reach, let go, or fight sleep.</summary>
    public void Action2Function()
    {
        if (!TakesInput) return;
        if (grabButton.IsHeld && !isTapAnyhow)
        {
            if (grabButton.IsPressed) _interactionSystem.ReachAsForATap();
        }
        else if (ContainStatus(bsUnconcious)) _humanActor.IncreaseRecoverRate();
        else if (HoldsWeapon) TriggerAnAction(Action2_ReleaseProp);
        else if (GetAlternativeSkillInfo(ssChangeKeyMapButtonGrab) is { alternativeSkillID: > 0 } skill) CastAlternativeSkill(skill, _humanActor._inputDirection);
        else if (IsGrabbing()) TriggerAnAction(Action2_ReleaseGrab);
        else if (!_interactionSystem.recentlyGrabRelease) TriggerAnAction(Action2_Grab);
    }

    public void HumanActorAction3Down() => headButton.IsDown = true;

    public void HumanActorAction3Up() => headButton.IsDown = false;

    /// <summary>A press of the head-butt button. A longer hold was to duck; a firm press only looked so.</summary>
    public void CmdHumanActorAction3()
    {
        if (!TakesInput || !headButton.IsPressed) return;
        duckLeft = 0;
        TriggerAnAction(Action3_Headbutt);
    }

    public void CmdHumanActorAction4() => Ask(Action4_Dance);

    public void CmdHumanActorAction6() => Ask(Action6_ItemSlot1);

    public void CmdHumanActorAction7() => Ask(Action7_ItemSlot2);

    public void HumanActorMainActionUp() => mainButton.IsDown = false;

    /// <summary>The main button does what the hands are ready for, and without anything else it punches.</summary>
    public void HumanActorMainActionDown()
    {
        if (!TakesInput) return;
        mainButton.IsDown = true;
        if (mainButton.IsHeld) return;
        if (GetAlternativeSkillInfo(ssChangeKeyMapButtonMain) is { alternativeSkillID: > 0 } skill)
        {
            if (MayDropMine()) CastAlternativeSkill(skill, _humanActor._inputDirection);
        }
        else if (ContainStatus(ssControlBall)) TriggerAnAction(ActionMain_KickBall);
        else if (ContainStatus(ssHoldHammer)) TriggerAnAction(ActionMain_SpinHammer);
        else if (IsGrabbing() || IsLeftHandLifting || IsRightHandLifting) TriggerAnAction(ActionMain_ReleaseGrab);
        else TriggerAnAction(ActionMain_Punch);
    }

    public bool WearsJetPack => ContainStatus(ssJetPack) || ContainStatus(ssJetPackS);

    public bool HoldsWeapon => ContainStatus(ssHoldHammer) || ContainStatus(ssHoldGun) || ContainStatus(ssHoldRocket);

    void Ask(ActionType action)
    {
        if (TakesInput) TriggerAnAction(action);
    }

    void ForgetButtons()
    {
        jumpButton.IsDown = grabButton.IsDown = headButton.IsDown = mainButton.IsDown = IsUsingItemAnalogStick = false;
        Inputindex = 0;
    }
}
