using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Setup;

/// <summary>
/// One match, and all that is known only while it lasts. Each match has a new one, so nobody has to clear anything:
/// what belongs to a match is a field here.
/// </summary>
public sealed class Bout
{
    Bout(MatchKind kind) => (Kind, Role) = (kind, RoleIn(kind));

    /// <summary>The match being played or shown; between matches one of no kind.</summary>
    public static Bout Current { get; private set; } = new(MatchKind.None);

    public MatchKind Kind { get; }

    /// <summary>Follows from the kind. Only tests set it alone.</summary>
    public MatchRole Role { get; internal set; }

    /// <summary>By which rules it is played.</summary>
    public GameManager.GameType GameType { get; internal set; }

    public GameManager.GameState GameState { get; internal set; }

    public int ScoreGoal { get; internal set; }

    /// <summary>2 won, 1 draw, 0 lost, -1 for whoever only watches.</summary>
    public int BattleResult { get; internal set; }

    /// <summary>The player takes part, and the match isn't decided yet.</summary>
    public bool IsInGame { get; set; }

    /// <summary>The player only watches.</summary>
    public bool IsAudience { get; internal set; }

    /// <summary>The fight buttons take input.</summary>
    public bool IsButtonActive { get; internal set; }

    /// <summary>What the match of a group is played for, and how many seconds a hit counts towards a kill in it.</summary>
    internal Dictionary<uint, (int ScoreGoal, float TimeThreshold)> Groups { get; } = [];

    /// <summary>Of each group, ordered by team.</summary>
    internal Dictionary<uint, List<HumanActor>> Actors { get; } = [];

    internal List<HumanData.ActorTransformData> Bodies { get; } = [];

    /// <summary>When the next robot may show a sticker just to tease.</summary>
    internal double RobotsTeaseFrom { get; set; }

    /// <summary>Which player the short numbers of the messages mean.</summary>
    public List<ClientGameSessionModel.CIDToUID> Numbers { get; internal set; } = [];

    /// <summary>Whoever brings a match into the scene begins it, and ends it when it takes the match away.</summary>
    public static void Begin(MatchKind kind) => Current = new(kind);

    public static void End() => Begin(MatchKind.None);

    static MatchRole RoleIn(MatchKind kind) => kind switch
    {
        MatchKind.Served => MatchRole.Server,
        MatchKind.None or MatchKind.Online => MatchRole.Client,
        _ => MatchRole.Hosted,
    };
}
