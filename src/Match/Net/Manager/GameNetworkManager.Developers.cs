/*
 * Turns a developer's wish for a prop or a skill into a call on the session's GameManager. A
 * client sends the wish to the host as a message; in another role it is carried out at once. At
 * the receiving end the message handlers go on only while the host's order is a DeveloperOrder,
 * and then use the same two ByHand methods, which drop IDs that the tables don't know.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>What developers order: props and skills out of thin air. Elsewhere only a developer's host obeys.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>
    /// Without a current host, or with another kind of order, this is false and the requests are
    /// dropped without an answer.
    /// </summary>
    static bool ObeysDevelopers => MatchHost.Current?.Order is DeveloperOrder;

    void ListenToDevelopers(bool isOn)
    {
        Hook(ref GameEvents.onRequestServerGenerateProp, OnRequestServerSpawnProp, isOn);
        Hook(ref GameEvents.onRequestServerCastSkill, OnRequestServerCastSkill, isOn);
    }

    void OnRequestServerSpawnProp(int propID)
    {
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerManuallySpawnProp { propID = propID });
        else SpawnPropByHand(propID);
    }

    void OnRequestServerCastSkill(int skillID)
    {
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerCastSkill { skillID = (uint)skillID });
        else CastSkillByHand(HumanData.currentPlayerUID, (uint)skillID);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerManuallySpawnProp)]
    void OnPropWanted(NetworkConnection from, C2SRequestServerManuallySpawnProp request)
    {
        if (ObeysDevelopers) SpawnPropByHand(request.propID);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerCastSkill)]
    void OnSkillWanted(NetworkConnection from, C2SRequestServerCastSkill request)
    {
        // The caster is the guest found by the line that the message came on. A line without a
        // guest, or a guest without a player, casts nothing.
        if (ObeysDevelopers && guests.Find(g => g.Line == from)?.Player is { } player) CastSkillByHand(player.UID, request.skillID);
    }

    void SpawnPropByHand(int propID)
    {
        if (PropStaticData.GetProp(propID) is not null) multiSessionModel.GetGameSession(groupID)?.GameManager?.GenerateProp(propID);
    }

    void CastSkillByHand(string playerUID, uint skillID)
    {
        if (SkillStaticData.GetSkillData(skillID) is not null) multiSessionModel.GetGameSession(groupID)?.GameManager?.ExternalCastSkill(playerUID, skillID);
    }
}
