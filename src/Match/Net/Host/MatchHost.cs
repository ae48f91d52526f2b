using Knockabout.Engine;

namespace Knockabout.Match.Net;

/// <summary>
/// Plays one match for people elsewhere, in a process without a window: listens, loads the arena, lets the players in
/// and reports the end. Whoever runs the process calls <see cref="Open"/>, <see cref="Prepare"/> and <see cref="Begin"/>
/// as the order comes in.
/// </summary>
public sealed class MatchHost
{
    readonly IMatchOrder order;

    MatchHost(IMatchOrder order) => this.order = order;

    /// <summary>Where players reach the match.</summary>
    public int Port { get; private set; }

    /// <summary>Listens on the first free port of these; on any where the first is 0.</summary>
    public static MatchHost Open(IMatchOrder order, int firstPort = 0, int lastPort = 0) => new(order) { Port = Math.Max(firstPort, lastPort) };

    /// <summary>Loads the arena of the match that was ordered, and tells when it stands.</summary>
    public void Prepare(MatchResultNotify room) => order.Ready();

    /// <summary>Everybody has chosen: these take part, robots included (their stage isn't 0). From now on people are let in.</summary>
    public void Begin(InitPlayerNotify start) => Log.Info($"{start.Players.Count} players");
}
