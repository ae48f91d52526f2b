using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Runtime.CompilerServices;
using Knockabout.Data.Packs;
using Knockabout.DevLobby.Link;
using Knockabout.DevLobby.Rules;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby;

/// <summary>A small lobby on this machine, so that one player has the whole game. Its rules run in the loop's ticks.</summary>
public sealed class DevLobbyServer : IDisposable
{
    const double SaveInterval = 5;
    const double LongestSilence = 30;

    /// <summary>The lobby may share its thread with a game: what would take longer goes on in the next tick.</summary>
    static readonly TimeSpan longestTick = TimeSpan.FromMilliseconds(5);

    /// <summary>Of that.</summary>
    static readonly TimeSpan longestSave = TimeSpan.FromMilliseconds(3);

    readonly ConcurrentQueue<Session> arrivals = [];
    readonly List<Crowd> crowds = [];
    readonly Archive archive;
    readonly Door door;
    readonly AccountDesk desk;
    readonly VoiceRelay relay;
    readonly Greetings greetings;
    readonly IDisposable tick;

    /// <summary>Players are read and neighbours move in while the window opens.</summary>
    readonly Task<PlayerBook> opening;
    readonly Task<Credentials> credentials;
    readonly Task<PackShelf> shelf;
    readonly Task<string> content;

    LobbyRules? lobby;
    Entrance? entrance;
    double lastSave;
    int turn;

    DevLobbyServer(int port, string data, IPAddress address, string packs)
    {
        SocketLog.IsOpen = false;
        archive = new Archive(Path.Combine(data, "lobby"));
        opening = Task.Run(() => PlayerBook.Open(archive));
        greetings = new Greetings(archive);
        credentials = ReadCredentials();
        door = new Door(new IPEndPoint(address, port == 0 ? 0 : port + 1), arrivals.Enqueue);
        shelf = Task.Run(() => PackShelf.Fill(packs, Path.Combine(data, "lobby")));
        content = Equals(address, IPAddress.Loopback) ? Task.FromResult(Assets.Folder) : Task.Run(() => ContentCopy.Make(packs, data));
        relay = new VoiceRelay(address, port);
        desk = new AccountDesk(new IPEndPoint(address, port), door.Port, relay.Port, credentials, shelf, greetings);
        tick = Loop.Add(Phase.Input, Tick);
    }

    public Knobs Knobs { get; } = new();

    /// <summary>The account login over HTTP; its answer tells where the lobby itself listens.</summary>
    public int Port => desk.Port;

    /// <summary>People are in matches that other processes play.</summary>
    public bool HasMatches => lobby?.HasMatches == true;

    /// <summary>Names of those who have to go when somebody ends the lobby with their own game.</summary>
    public IEnumerable<string> GuestsOf(string host) =>
        lobby?.Players.All.Where(player => player is { IsInvented: false, IsOnline: true } && player.Account != host).Select(player => player.Role.Name) ?? [];

    /// <param name="port">The account login's port; the lobby takes the next one. 0 chooses any that are free.</param>
    /// <param name="data">The players are kept below this folder.</param>
    /// <param name="isPublic">Lets players of other machines in.</param>
    /// <param name="packs">What is handed out as updates, a folder each; packs/ if nothing else is named.</param>
    /// <exception cref="FolderInUseException">Another lobby is open there.</exception>
    public static DevLobbyServer Start(int port, string data, bool isPublic = false, string? packs = null) =>
        new(port, data, isPublic ? IPAddress.Any : IPAddress.Loopback, packs ?? Config.INPUT_PATH);

    /// <summary>Breaks a player's connection, as a bad network does.</summary>
    public void Cut(string account) => opening.Result.Find(account)?.Session?.Close();

    /// <summary>The player's connection stays but nothing comes through it any more.</summary>
    public void Mute(string account)
    {
        if (opening.Result.Find(account)?.Session is { } session) session.IsMuted = true;
    }

    /// <summary>Everything that anybody has done, before the end.</summary>
    public void SaveAll()
    {
        if (lobby is null) return; // nobody has been here
        Loop.Guard(opening.Result.SaveAll);
        archive.WriteAll();
    }

    public void Dispose()
    {
        tick.Dispose();
        // First of all what must not be lost: whatever hangs, hangs after it.
        SaveAll();
        archive.Dispose();
        if (lobby is not null) Loop.Guard(lobby.Close);
        desk.Dispose();
        door.Dispose();
        relay.Dispose();
        SayGoodbye([.. crowds.SelectMany(crowd => crowd.Members)]);
    }

    /// <summary>Friends would look at a pinwheel for half a minute before they read that nobody is there.</summary>
    static void SayGoodbye(Session[] sessions)
    {
        const int mostMilliseconds = 200;
        foreach (var session in sessions) session.Close(new LogoutNotify { Reason = LogoutReason.ServerClosed });
        SpinWait.SpinUntil(() => !Array.Exists(sessions, session => session.IsOpen), mostMilliseconds);
        foreach (var session in sessions) session.Close();
    }

    // Compiled for good before the first crowd: otherwise the runtime does that in the midst of a tick, for 10 ms and more.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Tick()
    {
        LocalLine.AwaitClients(door.Port);
        if (arrivals.IsEmpty && !credentials.IsCompleted) return;
        if (lobby is null || entrance is null) (lobby, entrance) = Open();

        long start = Stopwatch.GetTimestamp();
        if (Clock.RealTime - lastSave >= SaveInterval) Save();
        while (arrivals.TryDequeue(out var arrival)) CrowdAt(arrival.Address).Members.Add(arrival);
        ClearDoor();
        Hear(entrance, start);
        lobby.Tick();
        foreach (var crowd in crowds)
        {
            foreach (var session in crowd.Members) session.Flush(Knobs.AnswerDelay);
            crowd.MakeRoom();
            crowd.Members.RemoveAll(IsGone);
        }
        crowds.RemoveAll(crowd => crowd.Members.Count == 0);
    }

    Crowd CrowdAt(IPAddress address)
    {
        if (crowds.Find(crowd => crowd.Members[0].Address.Equals(address)) is { } known) return known;
        crowds.Add(new());
        return crowds[^1];
    }

    /// <summary>A crowd of strangers makes place for others where most of them come from.</summary>
    void ClearDoor()
    {
        var strangers = crowds.Select(crowd => crowd.Members.Where(session => !session.IsKnown).ToList()).ToList();
        int surplus = strangers.Sum(crowd => crowd.Count) - Limits.Strangers;
        if (surplus <= 0) return;
        foreach (var stranger in strangers.MaxBy(crowd => crowd.Count)!.Take(surplus)) stranger.Close();
    }

    async Task<Credentials> ReadCredentials()
    {
        var players = await opening;
        Loop.Guard(() => greetings.Tidy(players.All.Select(player => player.Greeting))); // a file that can't be deleted would keep everybody out
        return new(players.ReadKeyHashes(), players.LastNumber);
    }

    /// <summary>One message from each address in turn, so that whoever asks for much makes nobody else wait.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // as Tick
    void Hear(Entrance entrance, long start)
    {
        for (int silent = 0; silent < crowds.Count;)
        {
            if (Loop.IsLive && Stopwatch.GetElapsedTime(start) > longestTick) return;
            turn = (turn + 1) % crowds.Count;
            silent++;
            if (!crowds[turn].TryTake(out var session, out var next)) continue;
            silent = 0;
            Loop.Guard(() => entrance.Handle(session, next.Name, next.Message));
        }
    }

    (LobbyRules, Entrance) Open()
    {
        var made = new LobbyRules(Knobs, opening.Result, credentials.Result) { PacksVersion = shelf.Result.Version, Content = content.Result, Port = door.Port, Relay = relay, Greetings = greetings };
        Features.Open(made);
        return (made, new Entrance(made));
    }

    bool IsGone(Session session)
    {
        if (session is { IsOpen: true, IsLoitering: false } && Clock.RealTime - session.LastHeard < LongestSilence) return false;
        session.End();
        entrance!.Leave(session);
        return true;
    }

    void Save()
    {
        if (opening.Result.Save(longestSave)) lastSave = Clock.RealTime;
        else if (!archive.IsFull) return;
        archive.Flush();
    }
}
