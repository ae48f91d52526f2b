/*
 * Ties this match's handlers to the static event hubs and unties them again. Listen passes isOn
 * down to the helper lists, and each entry hands it to Hook, so one list serves both directions
 * and the two can't drift apart. Client and server events often share a handler, which then tells
 * the roles apart by UIFightData.IsServerOrLocalGame. Flow events move RecentGameState, player
 * events settle deaths, scores and cameras, and practice events change the supplies and the dummy.
 */
using Knockabout.Match.Events;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Rules;

/// <summary>What the rules listen to. Several matches share the hubs, so each handler looks at the group or the player.</summary>
public sealed partial class GameManagerDemo
{
    protected override void Listen(bool isOn)
    {
        ListenToFlow(isOn);
        ListenToPlayers(isOn);
        ListenToPractice(isOn);
        ListenToFeats(isOn);
        // OnGamePlayerDead raises this event itself, near its end and only on a server or in a
        // local game, so ShowFeelings runs there after the death has been scored.
        Hook(ref GameEvents.onGamePlayerDead, ShowFeelings, isOn);
        ListenToServer(isOn);
    }

    void ListenToFlow(bool isOn)
    {
        Hook(ref NetworkEventManager.onClientGameRefresh, ChangeToPreparation, isOn);
        Hook(ref NetworkEventManager.onClientStartToCountDown, ChangeToCountDown, isOn);
        Hook(ref NetworkEventManager.onServerStartToCountDown, ChangeToCountDown, isOn);
        Hook(ref NetworkEventManager.onClientGameStarted, StartCombat, isOn);
        Hook(ref NetworkEventManager.onServerGameStarted, StartCombat, isOn);
        Hook(ref NetworkEventManager.onClientStartSuddenDeath, StartCombatSuddenDeath, isOn);
        Hook(ref NetworkEventManager.onClientPlayerBattleResult, BattleResult, isOn);
        // The handler only casts the number and sets the state; it resets no players, clocks or
        // input as the other steps do.
        Hook(ref NetworkEventManager.OnServerForceChangeClientGameState, ForceChangeToGameState, isOn);
        Hook(ref NetworkEventManager.onClientSyncCombatTime, OnSyncCombatTimeToPlayer, isOn);
        // The lambda captures nothing but this instance, so the delegates of two calls compare
        // equal; capturing a local would break a removal that goes by equality.
        Hook(ref GameEvents.GetMapName, () => MapName, isOn);
        Hook(ref GameEvents.onPlayerFootballMatchScoreAGoal, OnPlayerFootballMatchScoreAGoal, isOn);
        Hook(ref GameEvents.onLevelTreasureGot, OnLevelTreasureGot, isOn);
    }

    void ListenToPlayers(bool isOn)
    {
        // Both death events end in one handler: a server or local game works out for itself
        // whether the player returns, elsewhere the canRevive that came with the event decides.
        Hook(ref ActorEvents.OnActorDead, OnGamePlayerDead, isOn);
        Hook(ref NetworkEventManager.onClientGamePlayerDead, OnGamePlayerDead, isOn);
        Hook(ref NetworkEventManager.onServerRespawnPlayer, RespawnPlayer, isOn);
        Hook(ref NetworkEventManager.onClientGamePlayerRespawn, RespawnPlayer, isOn);
        Hook(ref NetworkEventManager.onClientGamePlayerScoreChange, OnGamePlayerScoreChange, isOn);
        Hook(ref NetworkEventManager.onClientActorSetNetID, OnActorSetNetID, isOn);
        Hook(ref ActorEvents.OnActorSetNetID, OnActorSetNetID, isOn);
        Hook(ref ActorEvents.OnActorReportTransform, OnActorReportTransform, isOn);
        Hook(ref ActorEvents.OnCheckActorPositionOutOfBound, OnCheckActorPositionOutOfBound, isOn);
        Hook(ref ActorEvents.OnLocalPlayerBindPlayer, OnLocalPlayerBindPlayer, isOn);
        Hook(ref ActorEvents.OnBindCamera, OnBindCamera, isOn);
        Hook(ref NetworkEventManager.onClientRegisteredSpawnPointPosition, OnRegisteredSpawnPointPosition, isOn);
        Hook(ref NetworkEventManager.onClientCameraFocusOnTargetPlayer, OnClientCameraFocusOnTargetPlayer, isOn);
        Hook(ref FightEvents.OnChangeCameraTarget, OnChangeCameraTarget, isOn);
        Hook(ref FightEvents.OnCameraLostTarget, OnCameraLostTarget, isOn);
    }

    void ListenToPractice(bool isOn)
    {
        // This request and the debug kill carry a group to compare. The other practice requests
        // carry none, so their handlers check IsInPractice instead.
        Hook(ref GameEvents.onServerStartLocalPractice, ChangeToLocalPractice, isOn);
        Hook(ref GameEvents.OnLocalPracticePlayerCharacterIDChanged, OnLocalPracticePlayerCharacterIDChanged, isOn);
        Hook(ref GameEvents.OnLocalPracticePropIDChanged, OnLocalPracticePropIDChanged, isOn);
        Hook(ref GameEvents.onLocalPracticeKillTargetPlayer, OnLocalPracticeKillTargetPlayer, isOn);
        Hook(ref GameEvents.OnLocalPracticeChangeNPCAIState, OnLocalPracticeChangeNPCAIState, isOn);
        Hook(ref GameEvents.onDebugForcePlayerDead, OnDebugForcePlayerDead, isOn);
    }
}
