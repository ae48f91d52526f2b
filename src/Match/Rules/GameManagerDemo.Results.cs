using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Asks every tick of the fight whether it is over. Each kind of match has its own rule.</summary>
public sealed partial class GameManagerDemo
{
    public const int Won = 2, Draw = 1, ScoresTell = -1;
    const int Lost = 0;
    const float OfflineTimeToEndGame = 10;

    /// <summary>
    /// So long robots fight on when all players are out and only watch. Then the lead decides; where there is none, the next one does,
    /// or whoever falls first would hardly ever win.
    /// </summary>
    const float SecondsAmongRobots = 30;

    bool isAmongRobots;

    /// <summary>How long one camp has been alone, and how long one has led in overtime.</summary>
    float accumulatedWinCheckTime, leadTime;

    float allPlayerOfflineAccumulatedTime;

    bool IsTimeUp => accumulatedTime >= (IsInSuddenDeath ? totalSuddenDeathDuration : totalCombatTimeDuration);

    void CheckGameResult()
    {
        if (Actors.Count == 0) return;
        switch (recentGameType)
        {
            case GameType.Life: CheckGameResultForGTLife(); break;
            case GameType.Point: CheckGameResultForGTPoint(); break;
            case GameType.TeamLife or GameType.TeamBombMatch or GameType.TeamLife_Noviciate: CheckGameResultForGTTeamLife(); break;
            case GameType.RankingFinalRound: CheckGameResultForGTRankingFinalRound(); break;
            case GameType.TeamBounty or GameType.TeamFootBallMatch: CheckGameResultAtTimeUp(); break;
        }
    }

    void CheckGameResultForSuddenDeath()
    {
        if (Actors.Count == 0) return;
        if (IsLastCampStanding()) return;

        bool isLevel = IsLevel();
        if (recentGameType == GameType.TeamFootBallMatch && !isLevel) Finish(ScoresTell);
        else if (HasTwoCamps && !isAmongRobots && HasLasted(!isLevel, ref leadTime)) Finish(ScoresTell);
        else if (!IsTimeUp) return;
        else if (HasTwoCamps && isLevel && isAmongRobots) StartOvertime();
        else Finish(HasTwoCamps && isLevel ? Draw : ScoresTell);
    }

    void StartOvertime()
    {
        isAmongRobots = false;
        StartCombatSuddenDeath(GroupID, GameSettings.SUDDEN_DEATH_TIME_FOR_TEAMLIFE);
    }

    void CheckGameResultForGTLife()
    {
        int alive = CountAlive();
        if (alive == 0) Finish(Draw);
        else if (HasLasted(alive == 1, ref accumulatedWinCheckTime)) Finish(Won);
        else if (IsTimeUp) Finish(alive == 1 ? Won : Draw);
    }

    void CheckGameResultForGTPoint()
    {
        int goal = UIFightData.GetScoreGoal(GroupID);
        if (IsTimeUp || goal > 0 && Actors.Any(a => a.GetKillScore() >= goal)) Finish(ScoresTell);
    }

    /// <summary>Knock-outs recover here, so sides that are level at the end of the clock get one more minute.</summary>
    void CheckGameResultForGTTeamLife()
    {
        if (IsLastCampStanding()) return;
        isAmongRobots = AreAllPlayersOut();
        if (isAmongRobots) StartCombatSuddenDeath(GroupID, Math.Min(SecondsAmongRobots, SecondsLeft));
        else if (!IsTimeUp) return;
        else if (HasTwoCamps && !IsLevel()) Finish(ScoresTell);
        else StartOvertime();
    }

    void CheckGameResultForGTRankingFinalRound()
    {
        if (CountAlive() == 0) ReviveTheLastTwo();
        else if (HasLasted(CampsAlive() == 1, ref accumulatedWinCheckTime)) Finish(ScoresTell);
        else if (IsTimeUp && IsLevel()) StartCombatSuddenDeath(GroupID, GameSettings.SUDDEN_DEATH_TIME_FOR_RANKING_FINAL_ROUND);
        else if (IsTimeUp) Finish(ScoresTell);
    }

    void CheckGameResultAtTimeUp()
    {
        if (!IsTimeUp) return;
        if (IsLevel()) StartOvertime();
        else Finish(ScoresTell);
    }

    /// <summary>
    /// Where the dead stay dead, a camp that is left alone ends the match at once: whoever fell after that would read that they
    /// come back. When the last ones die together, nobody wins.
    /// </summary>
    bool IsLastCampStanding()
    {
        if (recentGameType is not (GameType.TeamLife or GameType.TeamBombMatch or GameType.TeamLife_Noviciate)) return false;
        int camps = CampsAlive();
        if (camps == 0) Finish(Draw);
        else if (camps == 1) Finish(ScoresTell);
        return IsOver;
    }

    void CheckGamePlayerOffline(float deltaTime)
    {
        if (IsOver || UIFightData.Role != MatchRole.Server) return;
        bool areOffline = GameEvents.AllPlayersAreOffLine?.Invoke(GroupID) ?? false;
        allPlayerOfflineAccumulatedTime = areOffline ? allPlayerOfflineAccumulatedTime + deltaTime : 0;
        if (allPlayerOfflineAccumulatedTime >= OfflineTimeToEndGame) BattleResult(GroupID, "", ScoresTell, isNoReward: true);
    }

    void Finish(int result) => BattleResult(GroupID, "", result, isNoReward: false);

    /// <summary>True once the condition has held for long enough without a break.</summary>
    static bool HasLasted(bool condition, ref float time)
    {
        time = condition ? time + Engine.Scenes.Clock.FrameTime : 0;
        return condition && time >= GameSettings.WIN_CHECK_TIMER;
    }

    /// <summary>Whoever has lost the line and may be back in a moment isn't out: they would come back to a match without time.</summary>
    bool AreAllPlayersOut()
    {
        bool hasPlayers = false;
        foreach (var actor in Actors)
        {
            if (actor.GetAIStage() != 0 && GameEvents.IsPlayerAwaited?.Invoke(GroupID, actor.GetUID()) != true) continue;
            if (IsIn(actor)) return false;
            hasPlayers = true;
        }
        return hasPlayers;
    }

    int CountAlive()
    {
        int alive = 0;
        foreach (var actor in Actors)
            if (IsIn(actor)) alive++;
        return alive;
    }

    /// <summary>Everybody of team 0 is a camp of their own.</summary>
    int CampsAlive()
    {
        int camps = 0;
        HumanActor? previous = null;
        foreach (var actor in Actors)
        {
            if (!IsIn(actor)) continue;
            if (previous is null || !actor.IsTeammateOf(previous)) camps++;
            previous = actor;
        }
        return camps;
    }
}
