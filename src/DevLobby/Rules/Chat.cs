using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.DevLobby.Link;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>What friends have written while the player was away.</summary>
    public List<SyncChatMsgResponse> Unheard { get; init; } = [];

    /// <summary>What friends have written to the player since something was last heard on that line: if it is dead, nobody has read it.</summary>
    [JsonIgnore]
    public List<(Session Line, double Time, SyncChatMsgResponse Message)> Uncertain { get; } = [];

    /// <summary>What the player has said lately. After a gap in the line their game says again what it has heard no answer to.</summary>
    [JsonIgnore]
    public List<Saying> Said { get; } = [];

    /// <summary>What the player may still say, by channel.</summary>
    [JsonIgnore]
    public Dictionary<ChatChannel, Allowance> Breath { get; } = [];
}

/// <summary>What the player was answered, and under which number their game says it again.</summary>
sealed record Saying(SyncChatMsgResponse Answer)
{
    public string Number { get; set; } = "";
}

/// <summary>Passes chat on to all whom it concerns, the sender included. Nobody speaks in another's name, too much or too rudely.</summary>
sealed class Chat
{
    /// <summary>For a friend who is away.</summary>
    const int MostUnheard = 50;

    /// <summary>After that a gap in the line has led to a new login.</summary>
    static readonly TimeSpan longestGap = TimeSpan.FromMinutes(1);

    /// <summary>What everybody hears from one address.</summary>
    readonly Shares choruses = new(_ => new(burst: 10, pace: 1));

    /// <summary>Each trumpet runs over everybody's screen for a quarter of a minute: of all together there are no more than one can read.</summary>
    readonly Shares fanfares = new(address => address.Equals(Limits.Everywhere) ? new(burst: 5, pace: 1 / 15.0) : new(burst: 3, pace: 1 / 60.0));
    readonly LobbyRules lobby;

    public Chat(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.On<SendChatMsgRequest>((player, request) =>
        {
            var answer = lobby.Try(() => Deliver(player, request), nameof(SendChatMsgRequest));
            if (answer.Code != 0) player.Send(answer);
        });
        lobby.Lost += TakeBack;
        lobby.Listening += CatchUp;
    }

    SyncChatMsgResponse Deliver(Player player, SendChatMsgRequest request)
    {
        var said = Signed(player, request);
        // Games take the same words with the same time for a message that comes once more.
        var message = new SyncChatMsgResponse { MsgContent = said.ToJsonString(), ChatChannel = request.ChatChannel, SendTime = Stamp.Unique() };
        if (WasSaid(player, request, message, out var number)) return new();
        var hearers = Hearers(player, request);
        Pace(player, request.ChatChannel);
        if (request.ChatChannel == ChatChannel.Broadcast) player.Spend(ItemStaticData.TrumpetID, 1);
        if (request.ChatChannel == ChatChannel.Friendchannel) TellFriend(hearers.Single(), message);
        else Player.Tell(hearers.Where(hearer => hearer != player && !player.KeepsApartFrom(hearer)), message);
        Invitations.Hear(player, $"{said["content"]}");
        player.Said.RemoveAll(known => !Stamp.IsWithin(longestGap, known.Answer.SendTime));
        player.Said.Add(new(message.Clone()) { Number = number });
        message.ChangedData = player.TakeChanges();
        player.Send(message);
        return new();
    }

    /// <summary>Answers once more what the player says again after a gap in the line. Only that has a number, and the time of the last words that came back: before it they may have said the same.</summary>
    static bool WasSaid(Player player, SendChatMsgRequest request, SyncChatMsgResponse message, out string number)
    {
        var record = JsonNode.Parse(request.MsgContent)!;
        string again = number = $"{record["msgID"]}", heard = $"{record["sendTime"]}";
        var known = again == "" ? null : player.Said.Find(known => (known.Number == "" || known.Number == again)
            && (known.Answer.ChatChannel, known.Answer.MsgContent) == (message.ChatChannel, message.MsgContent) && string.CompareOrdinal(known.Answer.SendTime, heard) > 0);
        if (known is null) return false;
        known.Number = again;
        player.Send(known.Answer);
        return true;
    }

    IEnumerable<Player> Hearers(Player player, SendChatMsgRequest request)
    {
        switch (request.ChatChannel)
        {
            case ChatChannel.Friendchannel:
                var friend = lobby.Players.Find(request.Receiver) ?? throw new Refusal(Codes.UnknownPlayer);
                if (friend.Blocked.ContainsKey(player.Account)) throw new Refusal(Codes.WantsQuiet);
                if (!friend.Follows.ContainsKey(player.Account) || !player.Follows.ContainsKey(friend.Account)) throw new Refusal(Codes.FriendsOnly);
                return [friend];
            case ChatChannel.Teamchannel:
                return player.Team?.Members ?? player.Room?.People ?? throw new Refusal(Codes.TeamGone);
            case ChatChannel.Publicchannel when !player.IsInvented && !lobby.Knobs.LetsNewcomersSpeak && !KnowsTheWorld(player):
                throw new Refusal(Codes.NotOpenYet);
            case ChatChannel.Broadcast when player.Count(ItemStaticData.TrumpetID) == 0:
                throw new Refusal(Codes.NotOwned);
            case ChatChannel.Publicchannel or ChatChannel.Broadcast:
                return lobby.Players.All;
            default:
                throw new Refusal(Codes.BadWords);
        }
    }

    /// <summary>After a few matches; the client asks the same table.</summary>
    static bool KnowsTheWorld(Player player) => RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(Matches.MatchesOf(player), LimitedFunctions.PublicChat, out _);

    void Pace(Player player, ChatChannel channel)
    {
        bool isForAll = channel is not (ChatChannel.Friendchannel or ChatChannel.Teamchannel);
        if (!player.Breath.TryGetValue(channel, out var breath)) player.Breath[channel] = breath = isForAll ? new(burst: 1, pace: 0.2) : new(burst: 5, pace: 1);
        if (!breath.Take() || isForAll && player.Address is { } address && !choruses.Take(address)) throw new Refusal(Codes.Later);
        if (channel == ChatChannel.Broadcast && player.Address is { } home && !(fanfares.Take(home) && fanfares.Take(Limits.Everywhere))) throw new Refusal(Codes.Later);
    }

    static void TellFriend(Player friend, SyncChatMsgResponse message)
    {
        friend.Send(message);
        if (!friend.IsOnline) KeepForLater(friend, message.Clone());
        else if (friend.Session is { } line) Doubt(friend, line, message.Clone());
    }

    static void Doubt(Player friend, Session line, SyncChatMsgResponse message)
    {
        friend.Uncertain.RemoveAll(told => told.Line.HasArrived(told.Time));
        friend.Uncertain.Add((line, Clock.RealTime, message));
    }

    /// <summary>Their line is gone, perhaps for longer than it seemed. Games drop what they have read already.</summary>
    static void TakeBack(Player player)
    {
        foreach (var told in player.Uncertain.Where(told => told.Line != player.Session && !told.Line.HasArrived(told.Time))) KeepForLater(player, told.Message);
        player.Uncertain.RemoveAll(told => told.Line != player.Session);
    }

    /// <summary>Whoever has written most makes room for the others.</summary>
    static void KeepForLater(Player friend, SyncChatMsgResponse message)
    {
        friend.Unheard.Add(message);
        if (friend.Unheard.Count > MostUnheard) friend.Unheard.Remove(friend.Unheard.GroupBy(WriterOf).MaxBy(letters => letters.Count())!.First());
        friend.IsChanged = true;
    }

    static string WriterOf(SyncChatMsgResponse message) => $"{JsonNode.Parse(message.MsgContent)!["senderID"]}";

    static void CatchUp(Player player)
    {
        TakeBack(player);
        if (player is not { IsOnline: true, Session: { } line, Unheard.Count: > 0 }) return;
        foreach (var message in player.Unheard)
        {
            player.Send(message);
            Doubt(player, line, message);
        }
        player.Unheard.Clear();
        player.IsChanged = true;
    }

    /// <summary>Of what the client says only the words count; who says them is known here.</summary>
    static JsonObject Signed(Player player, SendChatMsgRequest request)
    {
        if (Parse(request.MsgContent) is not var (said, text) || ChatText.IsEmpty(text)) throw new Refusal(Codes.BadWords);
        if (!player.IsInvented) Weigh(text, request.ChatChannel);
        var record = new JsonObject
        {
            ["senderID"] = player.Account,
            ["receverID"] = request.Receiver,
            ["content"] = text,
            ["senderSex"] = (int)player.Role.Sex,
            ["senderName"] = player.Role.Name,
            ["senderIcon"] = player.Role.HeadImage,
            ["senderIconFrame"] = player.Role.HeadFrame,
            ["level"] = player.Season.Level,
            ["rankLevel"] = player.Role.PvpLevel,
        };
        if (player.IsInvented && said["textKey"] is { } key) record["textKey"] = key.DeepClone();
        return record;
    }

    /// <summary>What the lobby's own people say was written with care, and may be longer.</summary>
    static void Weigh(string text, ChatChannel channel)
    {
        if (channel == ChatChannel.Broadcast ? ChatText.Width(text) > ChatText.WidestTrumpet : ChatText.Length(text) > ChatText.Longest) throw new Refusal(Codes.TooMuch);
        if (SensitiveWordsStaticData.CheckSensitiveWords(text)) throw new Refusal(Codes.BadWords);
    }

    /// <summary>Null for a record that says nothing, says it twice or has half a letter in it.</summary>
    static (JsonObject Record, string Text)? Parse(string content)
    {
        try
        {
            var record = JsonNode.Parse(content, documentOptions: new() { AllowDuplicateProperties = false }) as JsonObject;
            return record?["content"] is JsonValue words && words.TryGetValue<string>(out var text) ? (record, text) : null;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return null;
        }
    }
}
