using System.Text.Json;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.DevLobby.Rules;

/// <summary>What they say. The texts are keys, as the lobby doesn't know in which language somebody reads.</summary>
partial class Company
{
    const int RanksOfMetal = 3;

    /// <summary>For half an hour or so: nobody is a Crystal at seven and a Legend at a quarter past.</summary>
    const int MostWhoRest = 12;

    /// <summary>Those whose rank changed last.</summary>
    readonly Queue<Player> justMoved = [];

    /// <summary>The first kind of which a message has a word.</summary>
    static readonly (string Kind, string[] Words)[] topics =
    [
        ("Thanks", ["thank", "thx", "谢"]),
        ("Play", ["play", "match", "game", "team", "玩", "一局", "组队", "开黑"]),
        ("Hello", ["hello", "hi", "hey", "morning", "你好", "嗨", "在吗"]),
        ("Question", ["?", "？"]),
    ];

    /// <summary>Everybody hears what is said to all, but one answer is enough.</summary>
    IMessage? lastSaid;

    bool hasAnswered, isAboutToSpeak;

    /// <summary>By kind.</summary>
    readonly Dictionary<string, Queue<int>> turns = [];

    void Listen(Player neighbour, SyncChatMsgResponse message)
    {
        if (message == lastSaid) return;
        lastSaid = message;
        if (Parse(message.MsgContent) is not { } said || lobby.Players.Find($"{said["senderID"]}") is not { IsInvented: false } speaker) return;
        if (message.ChatChannel == ChatChannel.Friendchannel) Later(2, 6, () => Answer(neighbour, speaker, $"{said["content"]}"));
        else if (message.ChatChannel == ChatChannel.Publicchannel) AnswerToAll();
    }

    void Answer(Player neighbour, Player friend, string text)
    {
        if (neighbour.Match is not null)
        {
            Later(5, 10, () => Answer(neighbour, friend, text));
            return;
        }
        var topic = TopicOf(text);
        if (topic == "Play" && !AreFree(neighbour, friend)) topic = "Rest"; // the other answers promise an invitation
        Say(neighbour, ChatChannel.Friendchannel, friend.Account, topic);
        if (topic != "Play") return;
        invitations.Expect(neighbour, friend);
        Later(3, 3, () => Invite(neighbour, friend));
    }

    /// <summary>Every second time.</summary>
    void AnswerToAll()
    {
        hasAnswered = !hasAnswered;
        if (hasAnswered) SpeakSoon("World", 3, 8);
    }

    /// <summary>Once for all who have just come or spoken, or a crowd would make them chatter without end.</summary>
    void SpeakSoon(string kind, double soonest, double latest)
    {
        if (isAboutToSpeak) return;
        isAboutToSpeak = true;
        Later(soonest, latest, () =>
        {
            isAboutToSpeak = false;
            if (lobby.Knobs.IsLively) SayToAll(ChatChannel.Publicchannel, kind);
        });
    }

    internal static string TopicOf(string text)
    {
        var words = text.ToLowerInvariant().Split(' ', ',', '.', '!');
        return topics.FirstOrDefault(topic => topic.Words.Any(word => char.IsAsciiLetter(word[0]) ? words.Any(said => said.TrimEnd('?', 's') == word) : text.Contains(word))).Kind ?? "Rest";
    }

    void Chatter() => SayToAll(ChatChannel.Publicchannel, "Talk");

    void BlowTrumpet() => SayToAll(ChatChannel.Broadcast, "Trumpet");

    void SayToAll(ChatChannel channel, string kind)
    {
        if (AnyOf(Awake) is not { } speaker) return;
        if (channel == ChatChannel.Broadcast) speaker.Gain(ItemStaticData.TrumpetID, 1);
        Say(speaker, channel, "", kind);
    }

    void Say(Player speaker, ChatChannel channel, string receiver, string kind) =>
        lobby.Handle(speaker, new SendChatMsgRequest { ChatChannel = channel, Receiver = receiver, MsgContent = Body($"Company_{kind}{NextLine(kind)}") });

    /// <summary>All lines take turns, always in the same order: the last ones can still be read in the chat.</summary>
    int NextLine(string kind)
    {
        if (!turns.TryGetValue(kind, out var lines))
        {
            int[] all = [.. Enumerable.Range(1, int.MaxValue).TakeWhile(line => UITexts.Has($"Company_{kind}{line}"))];
            lobby.Chance.Shuffle(all);
            turns[kind] = lines = new(all);
        }
        int next = lines.Dequeue();
        lines.Enqueue(next);
        return next;
    }

    /// <summary>Somebody gets the first rank of a metal, and everybody hears of it.</summary>
    void RiseToMetal()
    {
        if (Rise(neighbour => neighbour.Role.PvpLevel % RanksOfMetal == 0) is not { } climber) return;
        var news = new SyncChatMsgResponse
        {
            ChatChannel = ChatChannel.Systembroadcast, SendTime = Stamp.Now, MsgContent = Body($"Company_News{climber.Role.PvpLevel}", climber.Role.Name),
        };
        Player.Tell(People, news);
    }

    /// <summary>Or the news would end after some weeks, or tell of the same few for ever.</summary>
    void RiseWithinMetal() => Rise(neighbour => neighbour.Role.PvpLevel % RanksOfMetal > 0);

    /// <summary>For each who rises somebody falls, or most would come to have the same ranks. Never several at once: they may be friends, side by side in a list.</summary>
    Player? Rise(Func<Player, bool> mayRise)
    {
        if (!People.Any()) return null; // in a lobby that runs day and night nobody would recognise them in the evening
        var idle = Awake.Where(neighbour => neighbour is { Team: null, Match: null, Room: null } && !justMoved.Contains(neighbour)).ToList(); // nobody sinks beside a friend with whom they have just won
        if (AnyOf(idle.Where(neighbour => mayRise(neighbour) && GradingStaticData.GetGradingByID(neighbour.Role.PvpLevel + 1) is not null)) is not { } climber) return null;
        Move(climber, 1);
        if (AnyOf(idle.Where(neighbour => neighbour != climber && neighbour.Role.PvpLevel > 1)) is { } unlucky) Move(unlucky, -1);
        return climber;

        void Move(Player neighbour, int by)
        {
            justMoved.Enqueue(neighbour);
            if (justMoved.Count > MostWhoRest) justMoved.Dequeue();
            neighbour.Role.PvpLevel += by;
            (neighbour.BestRank, neighbour.IsChanged) = (Math.Max(neighbour.BestRank, neighbour.Role.PvpLevel), true);
        }
    }

    /// <param name="name">For the text's {0}.</param>
    static string Body(string key, string? name = null) => new JsonObject
    {
        ["content"] = LanguageStaticData.GetInformationByCode(key).Replace("{0}", name),
        ["textKey"] = name is null ? key : $"{key}|{name}",
    }.ToJsonString();

    static JsonNode? Parse(string text)
    {
        try
        {
            return JsonNode.Parse(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
