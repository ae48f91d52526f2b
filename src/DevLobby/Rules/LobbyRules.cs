using Google.Protobuf;
using Knockabout.DevLobby.Link;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Calls the rule of every request, on the loop's clock. The features register theirs when they are made.</summary>
sealed class LobbyRules(Knobs knobs, PlayerBook players, Credentials credentials)
{
    const double LongestAbsence = 30;

    readonly Dictionary<string, Action<Player, IMessage>> rules = [];
    readonly PriorityQueue<Action, (double, int)> later = new();

    /// <summary>What was told just now, and whether there is more of it.</summary>
    readonly Dictionary<object, bool> toldJustNow = [];
    int laterCount;

    double knownLead = Lead;

    /// <summary>The wall clock's, over the time that passes.</summary>
    static double Lead => (Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds - Clock.RealTime;

    public Knobs Knobs => knobs;

    public PlayerBook Players => players;

    /// <summary>Those who only live here. There are always the same few, also where thousands come and go.</summary>
    public Player[] Neighbours { get; } = [.. players.All.Where(player => player.IsInvented)];

    public Credentials Credentials => credentials;

    /// <summary>At which clients arrive.</summary>
    public int Port { get; init; }

    /// <summary>Of what the lobby hands out.</summary>
    public int PacksVersion { get; init; }

    /// <summary>The folder that matches read.</summary>
    public required string Content { get; init; }

    public required VoiceRelay Relay { get; init; }

    public required Greetings Greetings { get; init; }

    public Random Chance { get; } = new();

    /// <summary>Other processes play matches for people here.</summary>
    public bool HasMatches { get; set; }

    /// <summary>A player is inside, after a login or a reconnect.</summary>
    public event Action<Player> Entered = _ => { };

    /// <summary>The player's game listens to everything now. Right after a login it would miss what it is told.</summary>
    public event Action<Player> Listening = _ => { };

    /// <summary>A player's connection is gone; perhaps it comes back.</summary>
    public event Action<Player> Lost = _ => { };

    /// <summary>A player has been away for too long: others no longer wait.</summary>
    public event Action<Player> Gone = _ => { };

    /// <summary>A player goes to others: where they have waited alone, nobody is any more.</summary>
    public event Action<Player> CalledAway = _ => { };

    /// <summary>This machine's clock was set while the player is here.</summary>
    public event Action<Player> ClockSet = _ => { };

    /// <summary>Somebody spoke who is no player.</summary>
    public event Action<Session, IMessage> StrangerSpoke = (_, _) => { };

    public event Action<Session> StrangerLeft = _ => { };

    /// <summary>The lobby ends.</summary>
    public event Action Closing = () => { };

    /// <summary>For a team, a room or a question. Games stay open while the lobby starts anew: counted, the next team would be the last one to them.</summary>
    public static string NewId() => $"{Guid.NewGuid():N}";

    /// <summary>For requests that have no answer, or more than one.</summary>
    public void On<TRequest>(Action<Player, TRequest> rule) where TRequest : IMessage =>
        rules[typeof(TRequest).Name] = (player, request) => rule(player, (TRequest)request);

    /// <summary>A refusal becomes an answer with nothing but its code.</summary>
    public void Answer<TRequest, TResponse>(Func<Player, TRequest, TResponse> rule) where TRequest : IMessage where TResponse : IMessage, new() =>
        On<TRequest>((player, request) => player.Send(Try(() => rule(player, request), typeof(TRequest).Name)));

    public void Answer<TRequest, TResponse>() where TRequest : IMessage where TResponse : IMessage, new() =>
        Answer<TRequest, TResponse>((_, _) => new());

    public TResponse Try<TResponse>(Func<TResponse> rule, string request) where TResponse : IMessage, new()
    {
        try
        {
            knobs.ThrowIfRefused(request);
            return rule();
        }
        catch (Refusal refusal)
        {
            return Refused(new TResponse(), refusal.Code);
        }
    }

    public static T Refused<T>(T answer, int code) where T : IMessage
    {
        answer.Descriptor.FindFieldByName("code")?.Accessor.SetValue(answer, code);
        return answer;
    }

    public void After(double seconds, Action action) => later.Enqueue(action, (Clock.RealTime + seconds, laterCount++));

    /// <summary>At once, but what changes within so many seconds after it is told together: whoever fidgets fills nobody's line.</summary>
    public void TellNowAndThen(object about, double seconds, Action tell)
    {
        if (toldJustNow.ContainsKey(about))
        {
            toldJustNow[about] = true;
            return;
        }
        toldJustNow[about] = false;
        After(seconds, () =>
        {
            if (toldJustNow.Remove(about, out bool hasMore) && hasMore) TellNowAndThen(about, seconds, tell);
        });
        tell();
    }

    /// <summary>Whoever only lives here asks in the same way.</summary>
    public void Handle(Player player, IMessage request)
    {
        var name = request.Descriptor.Name;
        if (knobs.IsLost(name)) return;
        if (rules.TryGetValue(name, out var rule)) rule(player, request);
        else Log.ErrorOnce($"The lobby has no answer to {name}");
    }

    public void Enter(Player player) => Tell(Entered, player);

    public void Listen(Player player) => Tell(Listening, player);

    public void CallAway(Player player) => Tell(CalledAway, player);

    public void HearStranger(Session session, IMessage message) => StrangerSpoke(session, message);

    public void LoseStranger(Session session) => StrangerLeft(session);

    public void Close() => Closing();

    public void Lose(Player player)
    {
        Tell(Lost, player);
        AwaitReturn(player);
    }

    /// <summary>From now on: when a match ends, whoever is away from it has as long as anybody else to come back.</summary>
    public void AwaitReturn(Player player)
    {
        int absence = ++player.Absences;
        var awaited = new WeakReference<Player>(player); // a crowd whose accounts are gone already would fill the memory
        After(LongestAbsence, () =>
        {
            if (awaited.TryGetTarget(out var late)) Miss(late, absence);
        });
    }

    /// <summary>Each feature hears of it, whatever the one before made of the player's file: or a row that went from a table would keep them out for good, and a team would wait for ever for whoever has left.</summary>
    static void Tell(Action<Player> features, Player player)
    {
        foreach (var feature in Delegate.EnumerateInvocationList(features)) Loop.Guard(() => feature(player));
    }

    /// <summary>Whoever's match still runs may come back to it, and to the friends with whom they came.</summary>
    void Miss(Player player, int absence)
    {
        if (player.IsOnline || player.Absences != absence) return;
        if (player.Match is { Stage: MatchStage.Fight }) After(LongestAbsence, () => Miss(player, absence));
        else Tell(Gone, player);
    }

    public void Tick()
    {
        FollowClock();
        while (later.TryPeek(out var action, out var due) && due.Item1 <= Clock.RealTime)
        {
            later.Dequeue();
            Loop.Guard(action);
        }
    }

    /// <summary>Games go by the lobby's time, and ask for it once an hour.</summary>
    void FollowClock()
    {
        if (Math.Abs(Lead - knownLead) < 1) return;
        knownLead = Lead;
        foreach (var player in Players.All.Where(player => player.Session is not null))
        {
            player.Send(new SyncTimeResponse { Time = Stamp.Now });
            Tell(ClockSet, player);
        }
    }
}
