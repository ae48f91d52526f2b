using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>
/// Which match this is and where it stands. An authority runs one for each group; a client has one that follows
/// what its server reports.
/// </summary>
public abstract partial class GameManager : Component
{
    GameState state;

    public GameType recentGameType;
    public bool isAudience;

    public uint GroupID { get; private set; }

    /// <summary>Every set is announced to the fight screens, also of the same state.</summary>
    public GameState RecentGameState
    {
        get => state;
        set
        {
            state = UIFightData.GameState = value;
            FightEvents.OnChangeFightState.RaiseAll(state, recentGameType);
        }
    }

    protected string MapName { get; private set; } = "";

    /// <summary>In these kinds of match death is only a pause.</summary>
    protected bool DeadComeBack => recentGameType is GameType.Point or GameType.TeamBounty or GameType.TeamFootBallMatch or GameType.LocalPractice;

    /// <summary>This very process decides who lives and who wins.</summary>
    protected bool IsAuthority { get; private set; }

    public void InitForPlayer(uint groupID, GameType gameType, string mapName = "")
    {
        MapName = mapName;
        Begin(groupID, gameType);
        isAudience = UIFightData.IsAudience = false;
        RecentGameState = GameState.Preparation;
    }

    public virtual void InitForAudience(uint groupID, GameType gameType, string mapName = "")
    {
        MapName = mapName;
        Begin(groupID, gameType);
        isAudience = UIFightData.IsAudience = true;
        RecentGameState = GameState.Spectator;
    }

    public virtual void Init(uint groupID, GameType gameType, string mapName, bool isAuthority)
    {
        (MapName, IsAuthority) = (mapName, isAuthority);
        Begin(groupID, gameType);
    }

    /// <summary>Who is dead sees the match as a spectator.</summary>
    public GameState GetClientGameState(string playerUID)
    {
        if (HumanData.GetPlayerData(playerUID, GroupID) is not { } player)
        {
            Log.Error($"No player {playerUID} in group {GroupID}");
            return state;
        }
        return (state, player.GetIsDead()) switch
        {
            (GameState.Combat, true) => IsIn(player) ? GameState.CombatSpectator : GameState.CombatSpectatorAndCannotRevive,
            (GameState.CombatSuddenDeath, true) => IsIn(player) ? GameState.CombatSuddenDeathSpectator : GameState.CombatSuddenDeathSpectatorAndCannotRevive,
            _ => state,
        };
    }

    /// <summary>By which rules a match runs that the lobby knows under another name.</summary>
    public static GameType TypeOf(WarType type) => type switch
    {
        WarType.Bounty => GameType.TeamBounty,
        WarType.Bomb => GameType.TeamBombMatch,
        WarType.RankNoviciate => GameType.TeamLife_Noviciate,
        WarType.Football => GameType.TeamFootBallMatch,
        WarType.Point => GameType.Point,
        _ => GameType.TeamLife,
    };

    /// <summary>Seconds of combat.</summary>
    public static uint GetCombatTime(GameType gameType) => gameType switch
    {
        GameType.Point => GameSettings.GAME_TIME_FOR_POINT,
        GameType.TeamLife or GameType.TeamLife_Noviciate => GameSettings.GAME_TIME_FOR_TEAMLIFE,
        GameType.RankingFinalRound => GameSettings.GAME_TIME_FOR_RANKING_FINAL_ROUND,
        GameType.TeamBounty => GameSettings.GAME_TIME_FOR_TEAM_BOUNTY,
        GameType.TeamBombMatch => GameSettings.GAME_TIME_FOR_TEAM_BOMB,
        GameType.TeamFootBallMatch => GameSettings.GAME_TIME_FOR_TEAM_FOOTBALL_MATCH,
        _ => GameSettings.GAME_TIME,
    };

    /// <summary>On the stage, or soon there again.</summary>
    public abstract bool IsIn(HumanActor actor);

    /// <summary>Adds or removes every hook of the match on the event hubs.</summary>
    protected abstract void Listen(bool isOn);

    protected override void OnDestroy() => Listen(false);

    protected virtual void Begin(uint groupID, GameType gameType)
    {
        recentGameType = UIFightData.RecentGameType = gameType;
        GroupID = groupID;
        Listen(true);
    }
}
