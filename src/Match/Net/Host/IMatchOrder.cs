using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>Whoever ordered the match that this process hosts: a lobby, or a developer who wants to try one.</summary>
public interface IMatchOrder
{
    /// <summary>Whether a connection belongs to the account that it names, as far as is known by now.</summary>
    bool Knows(string account, string proof);

    /// <summary>When somebody was last known to be on the way, by <see cref="Clock.RealTime"/>: their machine may load for long.</summary>
    double LastSignOf(string account);

    /// <summary>The arena stands: players may come.</summary>
    void Ready();

    /// <summary>Somebody sees the match and can begin.</summary>
    void Came(string account) { }

    /// <summary>The match is over. The process may end when whoever ordered it has counted the report.</summary>
    void Over(GameReport report);
}
