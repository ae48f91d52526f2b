using System.Net.Sockets;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>
/// Plays one match for people elsewhere, in a process without a window: listens, loads the arena, lets the players in
/// and reports the end. Whoever runs the process calls <see cref="Open"/>, <see cref="Prepare"/> and <see cref="Begin"/>
/// as the order comes in; the match itself is the scene's <see cref="MatchServer"/>.
/// </summary>
public sealed class MatchHost : IDisposable
{
    const string Scene = "MatchHost";

    /// <summary>Ticks in which whoever has just come back to the lobby becomes known here, too. Of seconds several may pass at once while the match begins.</summary>
    const int Patience = 100;
    const int MostWaiting = 1000;

    readonly Queue<(NetworkRequest Request, long Until)> waiting = new();
    readonly IDisposable[] steps;

    MatchHost(IMatchOrder order)
    {
        Order = order;
        Transport = new((from, type, message) => Match?.Receive(from, type, message));
        Transport.Asked += Ask;
        Transport.Disconnected += (line, _) => Match?.OnGuestGone(line);
        steps = [Loop.Add(Phase.Input, Transport.Poll), Loop.Add(Phase.Input, AskAgain), Loop.Add(Phase.End, () => Match?.TellWorld()), Loop.Add(Phase.End, Transport.Flush)];
    }

    /// <summary>The match of this process; none where it plays for itself.</summary>
    public static MatchHost? Current { get; private set; }

    /// <summary>Where players reach the match.</summary>
    public int Port => Transport.Port;

    /// <summary>None while its scene is being loaded.</summary>
    static MatchServer? Match => GameNetworkManager.Current?.Server;

    internal IMatchOrder Order { get; }
    internal NetworkTransport Transport { get; }
    internal MatchResultNotify Room { get; private set; } = new();

    /// <summary>None before everybody has chosen.</summary>
    internal InitPlayerNotify? Start { get; private set; }

    /// <summary>Listens on the first free port of these; on any where the first is 0.</summary>
    public static MatchHost Open(IMatchOrder order, int firstPort = 0, int lastPort = 0)
    {
        var host = new MatchHost(order);
        if (!host.Transport.Listen(firstPort, lastPort)) throw new SocketException((int)SocketError.AddressAlreadyInUse);
        return Current = host;
    }

    /// <summary>Loads the arena of the match that was ordered, and tells when it stands.</summary>
    public void Prepare(MatchResultNotify room)
    {
        (Room, Start) = (room, null);
        UIFightData.GameType = EGameType.Fight;
        SceneTree.Load(Scene);
    }

    /// <summary>Everybody has chosen: these take part, robots included (their stage isn't 0). From now on people are let in.</summary>
    public void Begin(InitPlayerNotify start) => (Start, UIFightData.Players) = (start, [.. start.Players]);

    public void Dispose()
    {
        foreach (var step in steps) step.Dispose();
        Transport.Dispose();
        if (Current == this) Current = null;
    }

    /// <summary>Whoever is known never stands in the queue. When strangers fill it, those leave who have waited longest: a player becomes known at once.</summary>
    void Ask(NetworkRequest request)
    {
        if (request.Version != MatchVersion.Own) request.Refuse("Match_019");
        else if (Knows(request)) LetIn(request);
        else
        {
            if (waiting.Count == MostWaiting) waiting.Dequeue().Request.Refuse("Match_018");
            waiting.Enqueue((request, Clock.Frame + Patience));
        }
    }

    /// <summary>Who they are may be told before who plays: whoever came in between would only watch.</summary>
    bool Knows(NetworkRequest request) => Start is not null && Order.Knows(request.Account, request.Proof);

    /// <summary>Each has one line. With a hundred they could say a hundred times as much. The older one hears why, or it would come back and throw this one out.</summary>
    void LetIn(NetworkRequest request)
    {
        foreach (var older in Transport.Connections.Where(line => line.Account == request.Account && !request.IsFrom(line)).ToList()) older.Disconnect("Lab_LogoutInfo");
        request.Accept();
    }

    void AskAgain()
    {
        for (int left = waiting.Count; left > 0; left--)
        {
            var (request, until) = waiting.Dequeue();
            if (Knows(request)) LetIn(request);
            else if (Clock.Frame < until) waiting.Enqueue((request, until));
            else request.Refuse("Match_018");
        }
    }
}
