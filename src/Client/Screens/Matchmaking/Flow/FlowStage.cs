using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The steps of the way into a match. The number is the hundreds of <see cref="EGameType"/>.</summary>
public enum FlowPhase
{
    Lobby = 0,
    Team = 1,
    Search = 2,
    Confirm = 3,
    Pick = 4,
    Load = 5,
    Fight = 6,

    /// <summary>Lessons, practice and matches against robots, in which the lobby has no say.</summary>
    OwnMachine = 10,
}

/// <summary>Which stage a step is, by the kind of match. Everybody asks here; nobody adds or takes hundreds.</summary>
public static class FlowStage
{
    const int Rivals = 2, EachAlone = 3, Unnamed = 1;

    public static EGameType Of(FlowPhase phase, WarType type, bool hasTeam) => phase switch
    {
        FlowPhase.Team when !hasTeam => EGameType.Lobby,
        FlowPhase.Team or FlowPhase.Search or FlowPhase.Confirm => (EGameType)((int)phase * 100 + (hasTeam ? TeamMode(type) : AloneMode(type))),
        FlowPhase.OwnMachine => EGameType.LocalGame,
        FlowPhase.Lobby => EGameType.Lobby,
        _ => (EGameType)((int)phase * 100 + 1),
    };

    public static FlowPhase PhaseOf(EGameType stage) => stage > EGameType.SpecialFlow ? FlowPhase.OwnMachine : (FlowPhase)((int)stage / 100);

    static int AloneMode(WarType type) => type.IsEachAlone() ? EachAlone : Rivals;

    static int TeamMode(WarType type) => type switch
    {
        WarType.Free => 12,
        WarType.Rank or WarType.RankNoviciate => 13,
        WarType.Bounty => 14,
        WarType.Bomb => 15,
        WarType.Football => 16,
        _ => Unnamed,
    };
}
