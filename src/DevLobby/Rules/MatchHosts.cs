using Google.Protobuf;
using Knockabout.DevLobby.Link;
using Knockabout.Engine;

namespace Knockabout.DevLobby.Rules;

/// <summary>Starts a process for each match and hears what it says: who may enter, and how the match ended.</summary>
sealed class MatchHosts
{
    readonly LobbyRules lobby;
    readonly Dictionary<MatchHost, Match> running = [];

    public MatchHosts(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.StrangerSpoke += Hear;
        lobby.StrangerLeft += Lose;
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
        if (lobby.Knobs.MatchProgram is not { } program) return;
        match.Host = MatchHost.Start(program, lobby.Port, lobby.Knobs.FirstMatchPort);
        if (match.Host is { } host) running[host] = match;
        lobby.HasMatches = running.Count > 0;
        if (match.Host is null) lobby.After(0, () => Died(match));
    }

    /// <summary>Its players may still be looking at the winner.</summary>
    public void Dismiss(Match match)
    {
        const double farewell = 5;
        if (match.Host is not { } host) return;
        lobby.After(farewell, () =>
        {
            if (running.Remove(host)) host.Dispose();
            lobby.HasMatches = running.Count > 0;
        });
    }

    void Hear(Session session, IMessage message)
    {
        var (host, match) = running.FirstOrDefault(entry => entry.Key.Session == session);
        switch (message)
        {
            case VerifyRequest request when host is null:
                Answer(session, running.Keys.Any(started => started.Admit(session, request)));
                break;
            case VerifyRequest request:
                Answer(session, MayEnter(match, request.VerifyCode));
                break;
            case GameReadyRequest when host is not null:
                host.IsReady = true;
                break;
            case GameOverRequest { Report: { } report } when host is not null && report.GameId == match.Id:
                Answer(session, true);
                Over(match, report);
                break;
        }
    }

    /// <summary>"account proof": whoever knows the player's secret for this match is the player.</summary>
    static bool MayEnter(Match match, string claim) =>
        claim.Split(' ') is [var account, var proof] && match.Seats.Find(seat => seat.Player.Account == account) is { Player: var player } && player.Proves(match.Id, proof);

    static void Answer(Session session, bool isGranted) => session.Send(new CommonResponse { Code = isGranted ? 0 : Codes.UnknownTicket });

    void Lose(Session session)
    {
        var (host, match) = running.FirstOrDefault(entry => entry.Key.Session == session);
        if (host is null || match.Seats.Count == 0) return;
        Log.Error($"The host of match {match.Id} is gone");
        Died(match);
    }
}
