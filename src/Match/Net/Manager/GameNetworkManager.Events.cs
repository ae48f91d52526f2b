/*
 * Connects the events of the match to this manager. Listen hands one flag to five groups of hooks,
 * so that the same lists serve for switching on and off. The flow hooks lead to the steps of the
 * match, the robot hooks to the group's AINavigationManager, the prop hooks mostly to its
 * PropSpawnManager, and the orders to the rules. Inline handlers that look up a group's manager do
 * nothing where it is missing, or answer with 0 or an empty collection.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>What the rules, puppets, props and screens ask of the match's network layer.</summary>
public sealed partial class GameNetworkManager
{
    void Listen(bool isOn)
    {
        ListenToFlow(isOn);
        ListenToProps(isOn);
        ListenToEffects(isOn);
        ListenToRobots(isOn);
        ListenToOrders(isOn);
    }

    void ListenToFlow(bool isOn)
    {
        Hook(ref GameEvents.onCountDown, OnGameStartCountDown, isOn);
        Hook(ref GameEvents.onAdjustNavmesh, OnAdjustNavmesh, isOn);
        Hook(ref GameEvents.onGamePlayerDead, OnGamePlayerDead, isOn);
        Hook(ref GameEvents.onGamePlayerRespawn, OnGamePlayerRespawn, isOn);
        Hook(ref GameEvents.onSpecialKillEvent, kill => NetworkEventManager.onClientSpecialKillEvent?.Invoke(kill), isOn);
        Hook(ref GameEvents.onLocalBattleCompleteRequest, OnLocalBattleCompleteRequest, isOn);
        // The state travels as an int, and a group without a GameManager answers 0, so the caller
        // can't tell that from the state whose value is 0. The game type below works the same way.
        Hook(ref GameEvents.GetTargetSessionGameState, groupID => (int)(GameManagerOf(groupID)?.RecentGameState ?? 0), isOn);
        Hook(ref GameEvents.GetTargetSessionGameType, groupID => (int)(GameManagerOf(groupID)?.recentGameType ?? 0), isOn);
        // Only the player goes on; the group and the expression are dropped.
        Hook(ref EffectEvents.onPlayEmoticonExpression, (_, player, _) => ActorEvents.OnEmoticon?.Invoke(player), isOn);
        Hook(ref GameEvents.OnChangeTargetPlayerCharacterID, OnChangePlayerCharacterID, isOn);
        Hook(ref NetworkEventManager.OnChangeSpawnPointForFootballMatch, (groupID, side) => PlacesOf(groupID)?.ChangeSpawnPoint(side), isOn);
    }

    void ListenToRobots(bool isOn)
    {
        // The manager is looked up when the event fires, not when the hook is set, so the hooks
        // may be there before CreateSpawnManagers has filled the dictionary.
        Hook(ref NetworkEventManager.onAgentAdded, (groupID, agent) => aiNavigationManagers.GetValueOrDefault(groupID)?.AddAgent(agent), isOn);
        Hook(ref NetworkEventManager.onAgentRemoved, (groupID, agent) => aiNavigationManagers.GetValueOrDefault(groupID)?.RemoveAgent(agent), isOn);
        Hook(ref NetworkEventManager.onAddAgentNavigationMask, (groupID, area) => aiNavigationManagers.GetValueOrDefault(groupID)?.AddAINavigationMask(area), isOn);
        Hook(ref NetworkEventManager.onRemoveAgentNavigationMask, (groupID, area) => aiNavigationManagers.GetValueOrDefault(groupID)?.RemoveAILayerMask(area), isOn);
    }

    void ListenToProps(bool isOn)
    {
        Hook(ref GameEvents.onPropGenerated, OnPropGenerated, isOn);
        Hook(ref GameEvents.onTryToGenerateBoxProp, OnTryToGenerateBoxProp, isOn);
        Hook(ref GameEvents.onTryToGenerateBoxPowerProp, OnTryToGenerateBoxPowerProp, isOn);
        Hook(ref GameEvents.onCreatePropPrefab, (groupID, player, propID, propUID) => PropsOf(groupID)?.PrepareProp(player, propUID, propID), isOn);
        // CreateProp makes the same call to learn which prop to build; here the answer is dropped,
        // and only the call's effect on the manager counts.
        Hook(ref GameEvents.onDiscardPropPrefab, (groupID, player, _, propUID) => PropsOf(groupID)?.TakeProp(player, propUID), isOn);
        Hook(ref GameEvents.onUsePropAndCreatePrefabNew, OnUsePropAndCreatePrefabNew, isOn);
        Hook(ref GameEvents.onUsePropAndCreatePrefabAtPosition, OnUsePropAndCreatePrefabAtPosition, isOn);
        Hook(ref GameEvents.onPropControllerBaseRemoved, (groupID, propUID) => PropsOf(groupID)?.RemoveProp(propUID), isOn);
        // The spread gives the caller a collection of its own, so that props may come and go while
        // it is being read.
        Hook(ref GameEvents.GetAllPropControllerBasesInTargetGroup, groupID => [.. PropsOf(groupID)?.Props ?? []], isOn);
        Hook(ref GameEvents.GetNextPropID, groupID => PropsOf(groupID)?.GetNextPropID() ?? 0, isOn);
        Hook(ref NetworkEventManager.OnSpawnLevelTreasure, OnSpawnLevelTreasure, isOn);
    }

    /// <summary>What a developer wants out of thin air.</summary>
    void ListenToOrders(bool isOn)
    {
        Hook(ref GameEvents.onRequestServerGenerateProp, GenerateProp, isOn);
        Hook(ref GameEvents.onRequestServerCastSkill, skill => CastSkill(HumanData.currentPlayerUID, (uint)skill), isOn);
        // This event and the next carry no arguments, so they act on this manager's own group and
        // the local player.
        Hook(ref FightEvents.OnRequestToRespawn, () => NetworkEventManager.onServerRespawnPlayer?.Invoke(groupID, HumanData.currentPlayerUID), isOn);
        Hook(ref FightEvents.OnRequestToFall, () => GameEvents.onDebugForcePlayerDead?.Invoke(groupID, HumanData.currentPlayerUID), isOn);
    }

    internal void GenerateProp(int propID)
    {
        // An ID without a row in the prop table is dropped before it reaches the rules.
        if (PropStaticData.GetProp(propID) is not null) GameManagerOf(groupID)?.GenerateProp(propID);
    }

    internal void CastSkill(string playerUID, uint skillID) => GameManagerOf(groupID)?.ExternalCastSkill(playerUID, skillID);
}
