/*
 * Carries out requests for testing: to start the match, die, respawn, make a prop or cast a skill.
 * Each handler asks DeveloperAt for the sender's player and changes nothing if it gets null, so
 * the condition for all of them stands in one place. AskBack goes the other way: it sends a
 * message to the guests and reports whether one of them is ready.
 */
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>What developers ask of a host that they have started themselves. In a match that a lobby has ordered nobody is heard.</summary>
public sealed partial class MatchServer
{
    bool isToldToStart;

    /// <summary>
    /// Once true, the flag stays true: a later request from somebody else can't clear it.
    /// </summary>
    [NetworkMessageHandler(MessageType.C2SRequestStartSession)]
    void OnRequestStartSession(NetworkConnection from, C2SRequestStartSession request) => isToldToStart |= DeveloperAt(from) is not null;

    [NetworkMessageHandler(MessageType.C2SRequestServerKillSelf)]
    void OnReceiveRequestKillSelf(NetworkConnection from, C2SRequestServerKillSelf request)
    {
        // Works only on the sender's own puppet, so the UID has to match.
        if (DeveloperAt(from) is { } player && request.uniqueID == player.UID) GameEvents.onDebugForcePlayerDead?.Invoke(groupID, player.UID);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerToRespawn)]
    void OnReceiveRequestRespawn(NetworkConnection from, C2SRequestServerToRespawn request)
    {
        if (DeveloperAt(from) is { } player && request.uniqueID == player.UID) NetworkEventManager.onServerRespawnPlayer?.Invoke(groupID, player.UID);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerManuallySpawnProp)]
    void OnReceiveRequestSpawnItem(NetworkConnection from, C2SRequestServerManuallySpawnProp request)
    {
        if (DeveloperAt(from) is not null) match.GenerateProp(request.propID);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerCastSkill)]
    void OnReceiveRequestCastSkill(NetworkConnection from, C2SRequestServerCastSkill request)
    {
        if (DeveloperAt(from) is { } player) match.CastSkill(player.UID, request.skillID);
    }

    /// <summary>Lets everybody log in again, for the next match. False if nobody is there.</summary>
    internal bool AskBack()
    {
        ToReady(new S2CGameRefreshed { groupID = groupID });
        return guests.Exists(g => g.IsReady);
    }

    /// <summary>
    /// Null without a DeveloperOrder, for an unknown line and for somebody who only watches.
    /// </summary>
    GameMultiSesssionModel.CurrentPlayer? DeveloperAt(NetworkConnection line) =>
        MatchHost.Current?.Order is DeveloperOrder ? guests.Find(g => g.Line == line)?.Player : null;
}
