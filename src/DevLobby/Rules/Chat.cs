using System.Text.Json;
using System.Text.Json.Nodes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Passes chat on to all whom it concerns, the sender included. Nobody speaks in another's name.</summary>
sealed class Chat
{
    const int Trumpet = 10009;
    const int LongestText = 500;

    static readonly string[] smallTalk =
        ["Anyone for paw ball?", "My hat is gone again.", "Who threw that beehive?", "One more match, then bed.", "Mochi is the best.", "gg!", "Mind the banana peel."];

    readonly LobbyRules lobby;

    public Chat(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.On<SendChatMsgRequest>((player, request) =>
        {
            var answer = lobby.Try(() => Deliver(player, request), nameof(SendChatMsgRequest));
            if (answer.Code != 0) player.Send(answer);
        });
        lobby.After(60, Chatter);
    }

    SyncChatMsgResponse Deliver(Player player, SendChatMsgRequest request)
    {
        var message = new SyncChatMsgResponse { MsgContent = Signed(player, request), ChatChannel = request.ChatChannel, SendTime = Stamp.Now };
        var hearers = Hearers(player, request);
        if (request.ChatChannel == ChatChannel.Broadcast) player.Spend(Trumpet, 1);
        foreach (var hearer in hearers)
            if (hearer != player) hearer.Send(message);
        message.ChangedData = player.TakeChanges();
        player.Send(message);
        return new();
    }

    List<Player> Hearers(Player player, SendChatMsgRequest request)
    {
        switch (request.ChatChannel)
        {
            case ChatChannel.Friendchannel:
                var friend = lobby.Players.Find(request.Receiver) ?? throw new Refusal(Codes.UnknownPlayer);
                if (friend.Blocked.ContainsKey(player.Account)) throw new Refusal(Codes.WantsQuiet);
                if (!friend.Follows.ContainsKey(player.Account) || !player.Follows.ContainsKey(friend.Account)) throw new Refusal(Codes.FriendsOnly);
                return [friend];
            case ChatChannel.Teamchannel:
                return player.Team?.Members ?? throw new Refusal(Codes.TeamGone);
            case ChatChannel.Publicchannel or ChatChannel.Broadcast:
                return [.. lobby.Players.All.Where(other => !other.Blocked.ContainsKey(player.Account))];
            default:
                throw new Refusal(Codes.BadWords);
        }
    }

    static string Signed(Player player, SendChatMsgRequest request)
    {
        if (Parse(request.MsgContent) is not { } record || record["content"]?.ToString() is not { Length: > 0 and < LongestText }) throw new Refusal(Codes.BadWords);
        record["senderID"] = player.Account;
        record["receverID"] = request.Receiver;
        record["senderSex"] = (int)player.Role.Sex;
        record["senderName"] = player.Role.Name;
        record["senderIcon"] = player.Role.HeadImage;
        record["senderIconFrame"] = player.Role.HeadFrame;
        record["rankLevel"] = player.Role.PvpLevel;
        return record.ToJsonString();
    }

    static JsonObject? Parse(string text)
    {
        try
        {
            return JsonNode.Parse(text) as JsonObject;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Now and then somebody who only lives here says something.</summary>
    void Chatter()
    {
        lobby.After(lobby.Chance.Next(60, 240), Chatter);
        var speakers = lobby.Players.All.Where(player => player.IsInvented).ToList();
        var text = new JsonObject { ["content"] = smallTalk[lobby.Chance.Next(smallTalk.Length)] };
        Deliver(speakers[lobby.Chance.Next(speakers.Count)], new() { MsgContent = text.ToJsonString() });
    }
}
