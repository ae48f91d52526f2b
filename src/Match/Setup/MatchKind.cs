namespace Knockabout.Match.Setup;

/// <summary>Which match this is. Settled when it begins.</summary>
public enum MatchKind
{
    /// <summary>There is no match.</summary>
    None,
    Lesson,
    Practice,

    /// <summary>Against eleven robots, for the party level on this machine. The lobby doesn't know of it.</summary>
    Party,

    /// <summary>Ordered by the lobby, played here against robots.</summary>
    Robots,

    /// <summary>Played elsewhere and shown here.</summary>
    Online,

    /// <summary>Played here for people elsewhere.</summary>
    Served,
}
