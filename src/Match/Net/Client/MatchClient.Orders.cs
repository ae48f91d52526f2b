/*
 * Turns what the controls and screens ask for into messages to the host. ListenToOrders ties the
 * handlers to static events or takes them off again, and they all end in SendToHost, some by way
 * of SendAsPlayer. Nothing in the match is changed here: what comes of an order is heard from the
 * host.
 */
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>What the player wants of their puppet, and of the match.</summary>
public sealed partial class MatchClient
{
    void ListenToOrders(bool isOn)
    {
        Hook(ref InputCommands.Given, SendCommand, isOn);
        Hook(ref EffectEvents.onSendPlayEmoticonExpression, OnRequestServerPlayEmoticonExpression, isOn);
        Hook(ref FightEvents.OnRequestToRespawn, OnRequestServerToRespawn, isOn);
        // A developer's host only does the rest.
        Hook(ref FightEvents.OnRequestToStartServer, () => SendToHost(new C2SRequestStartSession { groupID = groupID }), isOn);
        Hook(ref FightEvents.OnRequestToFall, () => SendToHost(new C2SRequestServerKillSelf { groupID = groupID, uniqueID = HumanData.currentPlayerUID }), isOn);
        Hook(ref GameEvents.onRequestServerGenerateProp, OnRequestServerSpawnProp, isOn);
        Hook(ref GameEvents.onRequestServerCastSkill, OnRequestServerCastSkill, isOn);
    }

    void SendCommand(uint command, Action<NetworkWriter> write)
    {
        // Only this command starts the clock that NoteAnswer reads; others leave it running. A
        // press at 10.00 answered at 10.08 gives an AnswerTime of 0.08, shown as 80 ms.
        if (command == InputCommands.InputAction) pressedAt = Clock.RealTime;
        SendToHost(new CommandCall { call = command, write = write });
    }

    void OnRequestServerPlayEmoticonExpression(int expressionID) =>
        SendAsPlayer(new C2SRequestServerPlayEmoticonExpression { UID = HumanData.currentPlayerUID, expressionID = expressionID });

    /// <summary>Whoever only watches asks for a place.</summary>
    void OnRequestServerToRespawn() => SendToHost(UIFightData.IsAudience
        ? new C2SRequestSpawnPlayer { groupID = groupID, uniqueID = HumanData.currentPlayerUID }
        : new C2SRequestServerToRespawn { groupID = groupID, uniqueID = HumanData.currentPlayerUID });

    void OnRequestServerSpawnProp(int propID) => SendAsPlayer(new C2SRequestServerManuallySpawnProp { propID = propID });

    void OnRequestServerCastSkill(int skillID) => SendAsPlayer(new C2SRequestServerCastSkill { skillID = (uint)skillID });

    /// <summary>
    /// Fills in the group and the session number, so callers set only what is special to their
    /// message. The mapping has to know the current player's UID by then.
    /// </summary>
    void SendAsPlayer(CustomMessageBase message)
    {
        (message.groupID, message.playerSessionID) = (groupID, ClientGameSessionModel.ClientGetCIDFromUID(HumanData.currentPlayerUID));
        SendToHost(message);
    }
}
