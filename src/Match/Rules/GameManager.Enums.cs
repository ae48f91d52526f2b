/*
 * Names the phases and kinds of a match and the kills that count as special. GetClientGameState
 * derives the four combat spectator states for a dead player from Combat or CombatSuddenDeath,
 * while an audience starts in Spectator.
 */
namespace Knockabout.Match.Rules;

public abstract partial class GameManager
{
    /// <summary>Where a match stands. A spectator's states say whether the watcher still comes back.</summary>
    public enum GameState
    {
        Preparation = 0,
        CountDown = 1,
        LocalPractice = 2,
        Combat = 3,
        CombatSuddenDeath = 4,
        CombatSpectator = 5,
        CombatSpectatorAndCannotRevive = 6,
        CombatSuddenDeathSpectator = 7,
        CombatSuddenDeathSpectatorAndCannotRevive = 8,
        PreResult = 9,
        Result = 10,
        Spectator = 11,
    }

    public enum GameType
    {
        Life = 0,
        Point = 1,
        TeamLife = 2,
        RankingFinalRound = 3,
        TeamBounty = 4,
        TeamBombMatch = 5,
        TeamLife_Noviciate = 6,
        TeamFootBallMatch = 7,
        LocalPractice = 8,
    }

    /// <summary>Kills that everybody hears of.</summary>
    public enum SpecialKillEvent
    {
        /// <summary>
        /// CombatStatistics uses these numbers as indexes into an array as long as the enum, so
        /// they must run from 0 without gaps.
        /// </summary>
        ContinuousKill4 = 0,
        ContinuousKill5 = 1,
        ContinuousKill6 = 2,
        ContinuousKill7 = 3,
        StopContinousKill = 4,
        FastContinousKill2 = 5,
        FastContinousKill3 = 6,
        FirstBlood = 7,
    }
}
