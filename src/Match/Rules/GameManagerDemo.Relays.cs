/*
 * Passes what NetworkEventManager reports on to whatever shows it. ListenToServer hooks or unhooks
 * the whole set at once. Messages about one puppet go through InMyGroup, which drops those of
 * another match; those for buttons, slots and notices go to FightEvents, and those for the view to
 * the current camera. Fx states take a longer way through OnChangePlayerFxState, because what may
 * be seen depends on whose side the viewer is on.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Rules;

/// <summary>Hands what an authority says about effects, buttons and the camera to the puppet or screen that shows it.</summary>
public sealed partial class GameManagerDemo
{
    /// <summary>
    /// Hooking and unhooking run through the same lines, so a handler added here is covered both
    /// ways. The lambdas use only their arguments and this object. One that captured isOn or
    /// another local would get a new closure at each call, and the delegate given for unhooking
    /// would no longer equal the hooked one.
    /// </summary>
    void ListenToServer(bool isOn)
    {
        Hook(ref NetworkEventManager.onChangePlayerFxState, OnChangePlayerFxState, isOn);
        Hook(ref NetworkEventManager.onChangePlayerSkillFxPrefab, fx => InMyGroup(fx.groupID, fx.playerUID)?
            .PlayerSkillFxPrefabChanged(fx.fxPrefabName, fx.bindTarget, fx.isShow, fx.showTime, fx.createTimeDelta), isOn);
        Hook(ref NetworkEventManager.onSetFxPrefabChildEnability, fx => InMyGroup(fx.groupID, fx.actorID)?
            .OnSetFxPrfabChildEnability(fx.actorID, fx.effectID, fx.childName, fx.enability), isOn);
        // Without a controller the assignment is skipped, just as the calls above are.
        Hook(ref NetworkEventManager.onSetPlayerShowIndicator, (group, player, show) => InMyGroup(group, player)?.IsWayShown = show, isOn);
        Hook(ref NetworkEventManager.onSetPlayerPunchGrabTargetMark, (group, player, mark) => InMyGroup(group, player)?.SetPlayerPunchGrabTargetMark(mark), isOn);

        Hook(ref NetworkEventManager.onClientSpecialKillEvent, kill => FightEvents.OnAddSpecialKillEvent?.Invoke(kill), isOn);
        Hook(ref NetworkEventManager.onStartBtnCoolDown, (button, seconds) => FightEvents.OnButtCoolDown?.Invoke(button, seconds), isOn);
        Hook(ref NetworkEventManager.onChangeBtnState, (button, state, seconds) =>
            FightEvents.ChangeFightButtonState?.Invoke((BaseStatus)button, (ButtonState)state, seconds), isOn);
        Hook(ref NetworkEventManager.onSetBtnImage, (status, keyMap) => FightEvents.ChangeFightButton?.Invoke((BaseStatus)status, keyMap), isOn);
        Hook(ref NetworkEventManager.onShowItemAnalogStick, (show, cancel, indicator) => FightEvents.OnShowItemAnalogStick?.Invoke(show, cancel, indicator), isOn);
        Hook(ref NetworkEventManager.onSetItemSlotData, (slot, prop, propUID) => FightEvents.OnChangePropSlot?.Invoke(slot, prop, propUID), isOn);
        Hook(ref NetworkEventManager.onSetItemSlotShowCoolDown, (slot, show, seconds) => FightEvents.OnSetItemSlotRefreshCoolDown?.Invoke(slot, show, seconds), isOn);
        Hook(ref NetworkEventManager.onSetPlayerAmmuNum, (_, _, left, most) => FightEvents.OnAmmunitionChanged?.Invoke(left, most), isOn);
        Hook(ref NetworkEventManager.onShowProgressBarOnBtn, (group, _, button, show) =>
        {
            // Only the group is compared; the player's id is discarded.
            if (group == GroupID) FightEvents.OnShowProgressBarOnJumpBtn?.Invoke(button, show);
        }, isOn);
        Hook(ref NetworkEventManager.onUpdateProgressBarOnBtn, (group, _, button, progress) =>
        {
            if (group == GroupID) FightEvents.OnUpdateProgressBarOnJumpBtn?.Invoke(button, progress);
        }, isOn);
        Hook(ref NetworkEventManager.OnSetWakeUpWarningGameObject, show => FightEvents.OnSetWakeUpWarningVisibility?.Invoke(show), isOn);
        Hook(ref NetworkEventManager.onClientPowerPropSpawnInfo, (type, seconds) => FightEvents.OnPowerPropSpawnInfo?.Invoke(type, seconds), isOn);
        Hook(ref NetworkEventManager.onTeamNearVictoryInfo, (team, missing) => FightEvents.OnTeamNearVictoryInfo?.Invoke(team, missing), isOn);

        Hook(ref NetworkEventManager.onClientShakeCamera, (_, _, seconds) => CameraManager.Current?.ShakeCamera(seconds), isOn);
        Hook(ref NetworkEventManager.onClientCameraOffset, (_, _, offset) => CameraManager.Current?.SetAdditionalCameraOffset(offset), isOn);
        Hook(ref NetworkEventManager.onClientPlayerStaminaChange, (group, player, change) => ActorEvents.OnActorStaminaChanged?.Invoke(group, player, change), isOn);
    }

    /// <summary>
    /// Null stands both for another match and for a player without a controller, so callers need
    /// just one null check. The group is compared first, which spares the lookup for foreign
    /// messages.
    /// </summary>
    HumanController? InMyGroup(uint groupID, string playerUID) =>
        groupID == GroupID ? HumanData.GetHumanController(groupID, playerUID) : null;

    /// <summary>Team mates see each other's cloak half, and nobody sees a rival's blindness.</summary>
    void OnChangePlayerFxState(EffectEvents.ChangePlayerFxInfo fx)
    {
        if (InMyGroup(fx.groupID, fx.playerUID) is not { } controller) return;
        var state = (FxState)fx.stateEnum;
        // A player without data matches neither pattern and so counts as a rival.
        bool isFriend = HumanData.GetPlayerData(fx.playerUID, GroupID) is { IsLocalPlayer: true } or { IsOnPlayersSide: true };
        if (state == FxState.Blind && !isFriend) return;
        // Switching off passes through here as well as switching on, so a team mate's cloak ends
        // under the same state it began with: Invis becomes HalfInvis whatever showFx says. A
        // rival's stays Invis.
        if (state == FxState.Invis && isFriend) state = FxState.HalfInvis;
        controller.Get<HumanFxController>()?.ChangeToFxState((uint)state, fx.showFx, fx.extraParam, fx.createTimeDelta);
    }
}
