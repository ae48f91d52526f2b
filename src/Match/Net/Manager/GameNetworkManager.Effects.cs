/*
 * Passes events of the match on to the client-side events that the screen listens to. What
 * concerns one player goes through IsMyOwn; the team's near victory and the coming power prop need
 * only a local game or tutorial, and the kick-off is passed on without a condition.
 */
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>Of what concerns one player only, a match on this machine shows its own player's share.</summary>
public sealed partial class GameNetworkManager
{
    void ListenToEffects(bool isOn)
    {
        Hook(ref GameEvents.onSendCameraOffset, (group, player, offset) =>
        {
            if (IsMyOwn(group, player)) NetworkEventManager.onClientCameraOffset?.Invoke(group, player, offset);
        }, isOn);
        Hook(ref GameEvents.onSendShakeCamera, (group, player, seconds) =>
        {
            if (IsMyOwn(group, player)) NetworkEventManager.onClientShakeCamera?.Invoke(group, player, seconds);
        }, isOn);
        Hook(ref GameEvents.onSendCameraFocusOntargetPlayer, (group, player, side) =>
        {
            if (IsMyOwn(group, player)) NetworkEventManager.onClientCameraFocusOnTargetPlayer?.Invoke(group, player, side);
        }, isOn);
        Hook(ref EffectEvents.onShowPlayerDirectionIndicator, (group, player, show) =>
        {
            if (IsMyOwn(group, player)) NetworkEventManager.onSetPlayerShowIndicator?.Invoke(group, player, show);
        }, isOn);
        Hook(ref EffectEvents.onSetPlayerPunchGrabTargetMark, (group, player, target, mark) =>
        {
            // The player serves only as the filter; the event that follows gets the group, the
            // target and the mark.
            if (IsMyOwn(group, player)) NetworkEventManager.onSetPlayerPunchGrabTargetMark?.Invoke(group, target, mark);
        }, isOn);
        Hook(ref GameEvents.onTeamNearVictoryInfo, (_, team, missing) =>
        {
            if (UIFightData.IsLocalGameOrTutorial) NetworkEventManager.onTeamNearVictoryInfo?.Invoke(team, missing);
        }, isOn);
        Hook(ref GameEvents.onPowerPropAboutToSpawn, _ =>
        {
            // The time is the one that OnTryToGenerateBoxProp waits before it puts the box down,
            // so the notice and the arrival keep step.
            if (UIFightData.IsLocalGameOrTutorial) NetworkEventManager.onClientPowerPropSpawnInfo?.Invoke(0, GameSettings.POWER_PROP_SPAWN_EFFECT_TIME);
        }, isOn);
        Hook(ref GameEvents.onStartKickBall, _ => FightEvents.OnStartKickBall?.Invoke(), isOn);
    }

    /// <summary>
    /// Where IsLocalGameOrTutorial is false, this is false even for the local player, and the hooks
    /// that ask it pass nothing on.
    /// </summary>
    static bool IsMyOwn(uint groupID, string playerUID) => UIFightData.IsLocalGameOrTutorial && HumanData.IsLocalPlayer(groupID, playerUID);
}
