/*
 * Turns the beginning and end of a status into effects on the puppet, the buttons, the screen and
 * the match events. Three switches do this, one for a status that begins and a pair for one that
 * is added or removed, and a status without a case passes through without effect. What the adding
 * switch turns on, such as stiffness, locked hands or a button picture, the removing switch mostly
 * turns off again, so a change to one side usually needs its counterpart. ChangeButton, LockHands
 * and the two event helpers serve both sides.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What follows when a status begins or ends.</summary>
public sealed partial class HumanController
{
    /// <summary>
    /// Resets the timers that belong to a phase as it starts, so that getting up or losing balance
    /// counts from zero and not from what the last time left behind.
    /// </summary>
    void OnStatusBegins(BaseStatus status)
    {
        switch (status)
        {
            case bsRun: _interactionSystem.BeginRun(); break;
            case nsGettingUp: _ragdollControl.currentRebalanceTimer = 0; break;
            case bsOffBalance: _ragdollControl.unbalanceTimer = 0; break;
            // Lifting is announced only if at least one hand holds something; with both hands
            // empty the guard fails and nothing happens.
            case bsLifting when _interactionSystem.leftHandGrabbedCIT.Exists() || _interactionSystem.rightHandGrabbedCIT.Exists():
                GameEvents.onPlayerLift?.Invoke(GetActorGroupID(), GetActorUID());
                break;
        }
    }

    /// <summary>
    /// The parameter matters only to the three key map statuses, where it becomes the key map for
    /// ChangeButton.
    /// </summary>
    void OnSkillAdded(BaseStatus status, string statusParam)
    {
        switch (status)
        {
            case bsUnconcious: OnSetWakeUpWarningVisibility(true); ShowStunEffect(); break;
            case bsDuck: GameEvents.onPlayerDuck?.Invoke(GetActorGroupID(), GetActorUID(), true); break;
            case bsHandStand: GameEvents.onPlayerHandStand?.Invoke(GetActorGroupID(), GetActorUID(), true); break;
            case bsPrepareThrowProp: SetIsShowingItemAnalogStick(true); break;
            case ssFrozen: BecomeStiff(FxState.Frozen); break;
            case ssSlowAction: BecomeStiff(FxState.Petrified); break;
            case ssConfuse: IsSpinningHammer = false; break;
            case ssChangeKeyMapButtonMain or ssChangeKeyMapButtonJump or ssChangeKeyMapButtonGrab: ChangeButton(status, statusParam); break;
            case ssHoldHammer: ChangeBtnImage(ssChangeKeyMapButtonMain, Hammer); break;
            case ssPowerUp: LockHands(true); break;
            case ssFire: StartPlayerFireFx(); break;
            // For a jet pack this shows the ring only if JetPackBoosting is already true, as the
            // refresh asks for that or ssAutoJumpUp and not for the jet pack status.
            case ssAutoJumpUp or ssJetPack or ssJetPackS: RefreshDirectionIndicatorVisibility(); break;
            case ssImmunity: ShowImmunityEffect(PlayerConstSettings.IMMUNITY_TIME); break;
            // Friction 0 combined by minimum stays 0 on any ground, so the body slides. While
            // ssPluged is held, UpdatingSpecialStatePhysics leaves the ball's grip alone and
            // doesn't undo this.
            case ssPluged: StartChangeFriction(0); OnSkillFxAdded("FxPrefab/Fx_State_Magnet", "HumanController", AddStatusObject.NoLimit); break;
            case ssCameraOffset: SendCameraOffset(); break;
        }
    }

    /// <summary>
    /// Expects the status to be out of targetStatusCached by now: the refresh for ssAutoJumpUp asks
    /// ContainStatus, and would keep the ring if the status were still listed.
    /// </summary>
    void OnSkillRemoved(BaseStatus status)
    {
        switch (status)
        {
            case bsUnconcious: OnSetWakeUpWarningVisibility(false); HideStunEffect(); break;
            case bsDuck: GameEvents.onPlayerDuck?.Invoke(GetActorGroupID(), GetActorUID(), false); break;
            case bsHandStand: GameEvents.onPlayerHandStand?.Invoke(GetActorGroupID(), GetActorUID(), false); break;
            case bsTryGrab: _interactionSystem.tryGrabLeft = _interactionSystem.tryGrabRight = false; break;
            case bsBeenGrabbed: BreakFree(SecondsOfFreedom); break;
            case bsGrabbing: LetGoOfEverything(); break;
            case bsPrepareThrowProp: PutBombAway(); break;
            case ssFrozen: BecomeSoft(FxState.Frozen); break;
            case ssSlowAction: BecomeSoft(FxState.Petrified); break;
            case ssEnlarge: _puppet.DelayedRestoreToNormalSize(); break;
            // Ends like the other two buttons, with an empty key map, but first puts the
            // ammunition counters out of date.
            case ssChangeKeyMapButtonMain: ForceOutOfDateForAllShowBtnID(SkillCounter.Ammunition); ChangeButton(status, ""); break;
            case ssChangeKeyMapButtonJump or ssChangeKeyMapButtonGrab: ChangeButton(status, ""); break;
            case ssInvisible: CancelPlayerInvisible(); break;
            case ssPowerUp: LockHands(false); break;
            case ssChangeFriction: CancelChangeFriction(); break;
            case ssFire: CancelPlayerFire(); break;
            case ssAutoJumpUp: RefreshDirectionIndicatorVisibility(); break;
            case ssHoldHammer: DropWeapon(status); IsSpinningHammer = false; ChangeBtnImage(ssChangeKeyMapButtonMain, ""); break;
            case ssHoldGun or ssHoldRocket: DropWeapon(status); break;
            case ssSkillDance: _extraSkillDanceDamage = 0; DoStopSkillAnimationPose(); break;
            case ssBlind: CancelPlayerBlind(); DestroyAllStickyHats(); break;
            case ssImmunity: HideImmunityEffect(); break;
            // Boosting has to be cleared before the refresh, which reads it; the other way round
            // the ring would stay.
            case ssJetPack or ssJetPackS: JetPackBoosting = false; RefreshDirectionIndicatorVisibility(); break;
            case ssBubble: CancelPlayerBubble(); break;
            // Takes back friction and effect under the same prefab and target names with which
            // they were added; the plug may be missing, and then only these two are undone.
            case ssPluged: CancelChangeFriction(); OnSkillFxRemoved("FxPrefab/Fx_State_Magnet", "HumanController"); plug?.DestroyMe(); break;
            case ssControlBall: SetIsShowingItemAnalogStick(false); ChangeBtnImage(ssChangeKeyMapButtonMain, ""); break;
            case ssCameraOffset: SendCameraOffset(); break;
        }
    }

    /// <summary>A skill that is aimed brings the stick for it.</summary>
    void ChangeButton(BaseStatus button, string keyMap)
    {
        ChangeBtnImage(button, keyMap);
        PrepareChangeKeyMapDic(button, keyMap);
        // The jump and grab buttons get their picture and key map and are done; only the main
        // button decides about the stick.
        if (button != ssChangeKeyMapButtonMain) return;
        // Without a skill the stick goes. A catchBtnEvent of 0 shows it with false as second
        // argument, 2 shows it with true, and a negative one leaves the stick as it was.
        if (GetAlternativeSkillInfo(button) is not { } skill) SetIsShowingItemAnalogStick(false, false);
        else if (skill.catchBtnEvent >= 0) SetIsShowingItemAnalogStick(true, skill.catchBtnEvent == 2, skill.indicatorString);
    }

    /// <summary>Strong fists don't bend at the wrist.</summary>
    void LockHands(bool isLocked)
    {
        // Unlocking sets both hands to Limited, whatever their joints had before they were locked.
        foreach (var hand in (ReadOnlySpan<Puppet.Muscle>)[_interactionSystem.leftHand, _interactionSystem.rightHand])
            hand.joint.AngularMotion = isLocked ? Engine.Physics.JointMotion.Locked : Engine.Physics.JointMotion.Limited;
    }

    /// <summary>
    /// Sent both when the offset begins and when it ends, with no flag to tell which; the listener
    /// has only GetCameraOffset to go by.
    /// </summary>
    void SendCameraOffset() => GameEvents.onSendCameraOffset?.Invoke(GetActorGroupID(), GetActorUID(), GetCameraOffset);

    /// <summary>A ring on the ground shows where a flier is.</summary>
    void RefreshDirectionIndicatorVisibility() =>
        EffectEvents.onShowPlayerDirectionIndicator?.Invoke(GetActorGroupID(), GetActorUID(), JetPackBoosting || ContainStatus(ssAutoJumpUp));
}
