namespace Knockabout.Match.Setup;

/// <summary>What this process is in the running match. Settled once, when the match starts.</summary>
public enum MatchRole
{
    /// <summary>Shows what an authority elsewhere reports.</summary>
    Client,

    /// <summary>Runs the match for the player in front of it.</summary>
    Hosted,

    /// <summary>Runs matches for players elsewhere.</summary>
    Server,
}
