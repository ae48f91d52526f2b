using Google.Protobuf;
using Knockabout.DevLobby.Link;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Starts a process for each match and hears what it says: who may enter, and how the match ended.</summary>
sealed class MatchHosts
{
    const double SignInterval = 3;

    /// <summary>Seconds between two starts. Each keeps the machine busy for a while, also when nobody wants that match any more.</summary>
    const double StartPause = 0.1;

    readonly LobbyRules lobby;
    readonly Dictionary<MatchHost, Match> running = [];

    /// <summary>They get a process as soon as there is a place for it.</summary>
    readonly List<Match> waiting = [];

    double nextStart;

    public MatchHosts(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.StrangerSpoke += Hear;
        lobby.StrangerLeft += Lose;
        lobby.Entered += player =>
        {
            if (player.Match is { } match) TellProofs(match, player);
        };
        lobby.Closing += () =>
        {
            foreach (var host in running.Keys) host.Dispose();
        };
    }

    /// <summary>A match is over, and this is its report.</summary>
    public event Action<Match, GameReport> Over = (_, _) => { };

    /// <summary>A match can't go on.</summary>
    public event Action<Match> Died = _ => { };

    /// <summary>Without a program that plays matches, the lobby makes up how they end.</summary>
    public void Start(Match match)
    {
        if (lobby.Knobs.MatchProgram is null) return;
        waiting.Add(match);
        StartWaiting();
    }

    public bool IsWaiting(Match match) => waiting.Contains(match);

    /// <summary>Everybody has chosen. From now on the host lets them in.</summary>
    public void Begin(Match match)
    {
        foreach (var seat in match.Seats)
            if (!seat.Player.IsInvented) TellProofs(match, seat.Player);
        match.Host?.Send(match.FightView);
        lobby.After(SignInterval, () => Announce(match));
    }

    /// <summary>A machine may need minutes to load the match: its host waits while the player's line to the lobby stands.</summary>
    void Announce(Match match)
    {
        foreach (var seat in match.Seats)
            if (seat is { IsRobot: false, Player.IsOnline: true }) TellProofs(match, seat.Player);
        if (match.Seats.Count > 0) lobby.After(SignInterval, () => Announce(match));
    }

    /// <summary>After a whole match its players may still be looking at the winner; any other ends at once.</summary>
    public void Dismiss(Match match)
    {
        const double farewell = 5;
        if (match.Host is not { } host) return;
        if (host.HasReported) lobby.After(farewell, () => End(host));
        else End(host);
    }

    /// <summary>
    /// Whoever has many accounts could fill the machine with matches. So each address leaves as many places free as it has, which
    /// nobody notices before there are dozens of matches, and those go first who have the fewest.
    /// </summary>
    void StartWaiting()
    {
        waiting.RemoveAll(match => match.Seats.Count == 0);
        if (Clock.RealTime < nextStart || running.Keys.Count(host => host.Port == 0) >= Math.Max(1, Environment.ProcessorCount / 2)) return;
        if (waiting.MinBy(PlacesTaken) is not { } next || PlacesTaken(next) >= lobby.Knobs.MostMatches - running.Count) return;
        nextStart = Clock.RealTime + StartPause;
        lobby.After(StartPause, StartWaiting);
        Start(next, lobby.Knobs.MatchProgram!);
    }

    int PlacesTaken(Match match) => running.Keys.Count(host => Equals(host.Orderer, match.Orderer));

    void Start(Match match, string program)
    {
        waiting.Remove(match);
        match.Host = MatchHost.Start(program, lobby.Content, lobby.Port, lobby.Knobs.FirstMatchPort, match.Orderer);
        if (match.Host is { } host) running[host] = match;
        else lobby.After(0, () => Died(match));
        lobby.HasMatches = running.Count > 0;
    }

    void End(MatchHost host)
    {
        if (running.Remove(host)) host.Dispose();
        lobby.HasMatches = running.Count > 0;
        StartWaiting();
    }

    void Hear(Session session, IMessage message)
    {
        var (host, match) = running.FirstOrDefault(entry => entry.Key.Session == session);
        switch (message)
        {
            case VerifyRequest request when host is null:
                Answer(session, running.Keys.Any(started => started.Admit(session, request)));
                StartWaiting();
                break;
            case GameReadyRequest when host is not null:
                host.IsReady = true;
                break;
            case PlayerCameNotify { Account: var account } when match?.Seats.Find(seat => seat.Player.Account == account) is { } seat:
                seat.HasCome = true;
                break;
            case GameOverRequest { Report: { } report } when host is not null && report.GameId == match.Id:
                Answer(session, true);
                host.HasReported = true;
                Over(match, report);
                break;
        }
    }

    /// <summary>Whoever knows one of them is the player. So the host has nothing to ask, whoever knocks there.</summary>
    static void TellProofs(Match match, Player player) =>
        match.Host?.Send(new VerifyRequest { VerifyCode = string.Join(' ', player.Tokens.Select(token => MatchProof.Of(token, match.Id)).Prepend(player.Account)) });

    static void Answer(Session session, bool isGranted) => session.Send(new CommonResponse { Code = isGranted ? 0 : Codes.UnknownTicket });

    void Lose(Session session)
    {
        var (host, match) = running.FirstOrDefault(entry => entry.Key.Session == session);
        if (host is null || match.Seats.Count == 0) return;
        Log.Error($"The host of match {match.Id} is gone");
        Died(match);
    }
}
