/*
 * Takes orders given on this machine and, by the role in UIFightData, either sends them to the
 * host or hands them to the rules here. ListenToOrders hooks the request methods to their events;
 * they act in this manager's group, and where a player is needed, for the local one. An emoticon
 * goes out as a message in any role, and its handler shows the sticker on the sender's puppet.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>Props and skills that a developer orders out of thin air: done here, or asked of the host.</summary>
public sealed partial class GameNetworkManager
{
    void ListenToOrders(bool isOn)
    {
        Hook(ref GameEvents.onRequestServerGenerateProp, OnRequestServerSpawnProp, isOn);
        Hook(ref GameEvents.onRequestServerCastSkill, OnRequestServerCastSkill, isOn);
        // There is no local branch here: the request goes to SendToHost whatever the role.
        Hook(ref FightEvents.OnRequestToStartServer, () => SendToHost(new C2SRequestStartSession { groupID = groupID }), isOn);
        Hook(ref FightEvents.OnRequestToRespawn, OnRequestServerToRespawn, isOn);
        Hook(ref FightEvents.OnRequestToFall, OnRequestServerKillSelf, isOn);
    }

    public void OnRequestServerPlayEmoticonExpression(int sticker) => SendToHost(new C2SRequestServerPlayEmoticonExpression
    {
        groupID = groupID, playerSessionID = ClientGameSessionModel.ClientGetCIDFromUID(HumanData.currentPlayerUID), UID = HumanData.currentPlayerUID, expressionID = sticker,
    });

    [NetworkMessageHandler(MessageType.C2SRequestServerPlayEmoticonExpression)]
    void OnReceivePlayEmoticonExpression(NetworkConnection from, C2SRequestServerPlayEmoticonExpression request)
    {
        // The guest on this line and the UID in the message must agree, or nothing is shown. A
        // player without a puppet is passed over.
        if (guests.Find(g => g.Line == from)?.Player is { } player && request.UID == player.UID) HumanData.GetHumanController(groupID, player.UID)?.ShowSticker(request.expressionID);
    }

    void OnRequestServerToRespawn()
    {
        // The audience is asked about before the role, because a viewer needs a different message
        // from a client who plays.
        if (UIFightData.IsAudience) SendToHost(new C2SRequestSpawnPlayer { groupID = groupID, uniqueID = HumanData.currentPlayerUID });
        else if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerToRespawn { groupID = groupID, uniqueID = HumanData.currentPlayerUID });
        else NetworkEventManager.onServerRespawnPlayer?.Invoke(groupID, HumanData.currentPlayerUID);
    }

    void OnRequestServerKillSelf()
    {
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerKillSelf { groupID = groupID, uniqueID = HumanData.currentPlayerUID });
        else GameEvents.onDebugForcePlayerDead?.Invoke(groupID, HumanData.currentPlayerUID);
    }

    void OnRequestServerSpawnProp(int propID)
    {
        // A client sends the ID as it is; the table is asked where the order is carried out, here
        // or in SpawnPropByHand.
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerManuallySpawnProp { propID = propID });
        else if (PropStaticData.GetProp(propID) is not null) multiSessionModel.GetGameSession(groupID)?.GameManager?.GenerateProp(propID);
    }

    void OnRequestServerCastSkill(int skillID)
    {
        if (UIFightData.Role == MatchRole.Client) SendToHost(new C2SRequestServerCastSkill { skillID = (uint)skillID });
        else multiSessionModel.GetGameSession(groupID)?.GameManager?.ExternalCastSkill(HumanData.currentPlayerUID, (uint)skillID);
    }
}
