using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Events;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Net;

/// <summary>Keeps for each player what they have to hear again when they come back after a lost line.</summary>
public sealed partial class MatchServer
{
    readonly Dictionary<string, CustomMessagePlayerInfo> playerMessageListDic = [];

    void KeepMessages(bool isOn)
    {
        Hook(ref GameEvents.onSendMessageSequenceID, _ => SendSequenceIDToAllPlayer(), isOn);
        Hook(ref GameEvents.onGamePlayerDead, (_, player, _, _) => MessagesOf(player).ForgetButtons(), isOn);
    }

    CustomMessagePlayerInfo MessagesOf(string playerUID)
    {
        if (!playerMessageListDic.TryGetValue(playerUID, out var kept)) playerMessageListDic[playerUID] = kept = new();
        return kept;
    }

    /// <summary>To all, and later to those people who are away at the moment or still on the way in.</summary>
    void ToGroupAndKeep(CustomMessageBase message)
    {
        ToReady(message);
        foreach (var player in match.multiSessionModel.GetPlayersInSession(groupID))
            if (player.Entry.aiStage == 0 || taken.ContainsValue(player)) MessagesOf(player.UID).Add(message);
    }

    /// <summary>How a button of the player looks from now on.</summary>
    void ToButton(string playerUID, int button, CustomMessageBase message, float lasts = 0)
    {
        MessagesOf(playerUID).SetButton(button, About(playerUID, message), lasts);
        ToOwner(playerUID, message);
    }

    void RestoreCachedMessage(Guest guest)
    {
        foreach (var message in MessagesOf(guest.Player!.UID).Missed()) guest.Line.Send(message);
    }

    void SendSequenceIDToAllPlayer()
    {
        foreach (var guest in guests)
            if (guest is { IsReady: true, Player: { } player })
                guest.Line.Send(new S2CSendMessageSequenceID { groupID = groupID, playerSessionID = player.CID, messageSequenceID = MessagesOf(player.UID).sequenceID });
    }

    [NetworkMessageHandler(MessageType.C2SClientResponseMessageSequenceID)]
    void OnServerReceiveResponseMessageSequenceID(NetworkConnection from, C2SClientResponseMessageSequenceID response)
    {
        if (guests.Find(g => g.Line == from)?.Player is { } player) MessagesOf(player.UID).ClientResponese(response.messageSequenceID);
    }
}
