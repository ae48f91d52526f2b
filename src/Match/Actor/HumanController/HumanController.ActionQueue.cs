using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using static Knockabout.Match.Actor.ActionType;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const double generalHumanActionLifeTime = 1;

    /// <summary>Whoever hammers on has read so long why it waits.</summary>
    const double SecondsToReadWhy = 3;

    /// <summary>A button that was pressed a moment too early: it works as soon as it can. The latest one counts.</summary>
    HumanActionRecord? pendingAction;

    /// <summary>The direction is an aim on the ground, for those that need one.</summary>
    public void TriggerAnAction(ActionType inputActionType, Vector2 inputDirection = default)
    {
        if (inputActionType == ActionMain_Punch && ContainStatus(BaseStatus.bsUnconcious)) _humanActor.IncreaseRecoverRate();
        if (inputActionType == ActionMain_Punch && AwaitsFistsForProp) return;
        if (TryTo(inputActionType, inputDirection)) return;
        double waitsSince = pendingAction is { } earlier && earlier.Type == inputActionType ? earlier.WaitsSince : Clock.RealTime;
        pendingAction = new(inputActionType, inputDirection, Clock.RealTime, waitsSince);
    }

    /// <summary>Whether the character is its own master: awake, on its feet or at least falling to them, and free.</summary>
    public bool ConditionStateCheck()
    {
        foreach (var held in targetStatusCached)
            if (held.targetStatus is BaseStatus.bsUnconcious or BaseStatus.bsOffBalance or BaseStatus.nsGettingUp or BaseStatus.bsDead
                or BaseStatus.ssFrozen or BaseStatus.nsEnlarge or BaseStatus.ssBubble) return false;
        return true;
    }

    public bool ConditionStateCheck(BaseStatus statusCmd) => AllowCastingCommand(statusCmd) && ConditionStateCheck();

    /// <summary>Whoever punches on while a prop waits for free hands would never get it out of the pocket.</summary>
    bool AwaitsFistsForProp => IsPunchingProcess() && pendingAction is { } action && PropMeant(action.Type) is { } slot && NeedsHands(slot) && MayUse(slot);

    PackagePropData? PropMeant(ActionType button) => button switch { Action6_ItemSlot1 => packagePropSlot1, Action7_ItemSlot2 => packagePropSlot2, _ => null };

    void UpdateDecisionMaker()
    {
        if (pendingAction is not { } action) return;
        pendingAction = null; // what it does may leave another one waiting
        bool isTooOld = Clock.RealTime - action.TriggeredTime > generalHumanActionLifeTime;
        if (!isTooOld && TryTo(action.Type, action.Direction)) return;
        if (Clock.RealTime - action.WaitsSince > generalHumanActionLifeTime)
        {
            TellWhatWaits(action.Type);
            action = action with { WaitsSince = Clock.RealTime + SecondsToReadWhy };
        }
        if (!isTooOld) pendingAction ??= action;
    }

    /// <summary>Nobody waits for it any more when the fight is over: it would lie over the winners.</summary>
    void TellWhatWaits(ActionType button)
    {
        if (!AllowInput) return;
        if (button == Action8 && EnergyIsFull()) TellWaitingSkill();
        if (ConditionStateCheck() && PropMeant(button) is { } slot && !slot.IsEmptyOrWaitingRefresh()) TellWaitingProp();
    }

    bool TryTo(ActionType action, Vector2 direction)
    {
        switch (action)
        {
            case Action1_JetPackBoosting when Action1JetPackBoostingCondition(): Action1JetPackBoostingExecute(); return true;
            case Action1_Jump when Action1Condition(): Action1Execute(); return true;
            case Action1_QuickJump when Action1QuickJumpCondition(): Action1QuickJumpExecute(); return true;
            case Action2_Grab when Action2_Grab_Condition(): Action2_Grab_Execute(); return true;
            case Action2_ReleaseGrab when Action2_ReleaseGrab_Condition(): Action2_ReleaseGrab_Execute(); return true;
            case Action2_Lift when Action2_LiftCondition(): Action2_LiftExecute(); return true;
            case Action2_ReleaseProp when Action2_ReleasePropCondition(): ReleaseAllPropControllerBaseNew(); return true;
            case Action3_Headbutt when Action3Condition(): Action3Execute(); return true;
            case Action4_Dance when CanLaunch && ConditionStateCheck(BaseStatus.bsDancing): DoDance(); return true;
            case ActionMain_SpinHammer: return true; // it spins by itself while it is held
            case ActionMain_ReleaseGrab when ActionMain_ReleaseGrabCondition(): DoReleaseGrabbedStuff(true, true, throwTarget: true); return true;
            case ActionMain_Punch when ActionMain_PunchCondition(): StartRoutine(DoPunching()); return true;
            case ActionMain_ThrowProp when ActionMain_ThrowPropCondition(): ActionMain_ThrowPropExecute(); return true;
            case ActionMain_KickBall when ConditionStateCheck(): KickBall(); return true;
            case Action6_ItemSlot1 when ActionItemSlotCondition(packagePropSlot1): ActionItemSlotExecute(packagePropSlot1, 1); return true;
            case Action7_ItemSlot2 when ActionItemSlotCondition(packagePropSlot2): ActionItemSlotExecute(packagePropSlot2, 2); return true;
            case Action8 when !_interactionSystem.IsLaunching && Action8Condition(): CastRoleSkill(direction); return true;
            case Action9_SmallSkill when !_interactionSystem.IsLaunching && CanCastSmallSkill(): CastSmallSkill(direction); return true;
            default: return false;
        }
    }

    /// <param name="WaitsSince">The first press of those who hammer the button.</param>
    readonly record struct HumanActionRecord(ActionType Type, Vector2 Direction, double TriggeredTime, double WaitsSince);
}
