using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>What the fight screens show of the scores, and the moment when the match gets tense.</summary>
public sealed partial class GameManagerDemo
{
    const float BoardInterval = 1;
    const int FewAlive = 2;

    readonly List<HumanActor.MatchScore> scoreList = [];
    bool isScoreBoardOld;
    bool gameIsInClimax;
    float scoreBoardAge;

    /// <summary>Renewed when a score changed, and once a second for screens that opened since.</summary>
    void UpdateScoreBoard(float deltaTime)
    {
        scoreBoardAge += deltaTime;
        if (!isScoreBoardOld && scoreBoardAge < BoardInterval) return;
        var (red, blue) = ShowScores();
        if (IsInCombat) CheckGameInClimax(red, blue);
    }

    /// <summary>Each death is a point for the other side.</summary>
    (int Red, int Blue) ShowScores()
    {
        (isScoreBoardOld, scoreBoardAge) = (false, 0);
        int red = 0, blue = 0;
        scoreList.Clear();
        foreach (var actor in Actors)
        {
            scoreList.Add(actor.GetMatchScore());
            if (actor.GetTeamID() == HumanData.currentPlayerTeamID) red += actor.GetDeathScore();
            else blue += actor.GetDeathScore();
        }
        scoreList.Sort(recentGameType == GameType.Point ? HumanActor.SortMatchScoreForPointMatch : ByPlace);
        if (recentGameType == GameType.Point) CrownFirst();
        FightEvents.OnUpdateScores?.Invoke(scoreList);
        FightEvents.onUpdateTeamScore?.Invoke(blue, red);
        return (red, blue);
    }

    /// <summary>Where everybody fights for themselves, the first on the board wears the crown.</summary>
    void CrownFirst()
    {
        if (scoreList.Count == 0 || scoreList[0].score <= 0) return;
        for (int i = 0; i < scoreList.Count; i++) HumanData.GetHumanController(GroupID, scoreList[i].playerUID)?.ResetCrown(i);
    }

    /// <summary>The dead stand in the order of their places, below the living; those by their kills.</summary>
    int ByPlace(HumanActor.MatchScore a, HumanActor.MatchScore b)
    {
        int byPlace = DeadComeBack ? 0 : a.deathRank.CompareTo(b.deathRank), byKills = b.killScore.CompareTo(a.killScore);
        return byPlace != 0 ? byPlace : byKills != 0 ? byKills : a.deathScore.CompareTo(b.deathScore);
    }

    /// <summary>What the screens call the goal: kills that win, or how many of a side have to fall.</summary>
    int GoalToShow(int scoreGoal) => recentGameType switch
    {
        GameType.Point => scoreGoal,
        GameType.TeamBounty or GameType.TeamFootBallMatch => 0,
        _ => HasTwoCamps ? Actors.GroupBy(a => a.GetTeamID()).Max(team => team.Count()) : 0,
    };

    void CheckGameInClimax(int redScore, int blueScore)
    {
        if (gameIsInClimax) return;
        int threshold = UIFightData.ScoreGoal - GameSettings.TEAM_NEAR_VICTORY_REST_POINT_THRESHOLD;
        bool isTense = (DeadComeBack ? UIFightData.ScoreGoal > 0 && Math.Max(redScore, blueScore) >= threshold : CountAlive() <= FewAlive)
            || accumulatedTime >= totalCombatTimeDuration - GameSettings.GAME_TIME_FOR_CLIMAX;
        if (!isTense) return;

        gameIsInClimax = true;
        int missing = UIFightData.ScoreGoal - Math.Max(redScore, blueScore);
        if (IsAuthority && DeadComeBack && HasTwoCamps && missing > 0 && missing <= GameSettings.TEAM_NEAR_VICTORY_REST_POINT_THRESHOLD)
            GameEvents.onTeamNearVictoryInfo?.Invoke(GroupID, (int)(redScore > blueScore ? Camp.Red : Camp.Blue), missing);
        GameEvents.onGameEnterClimax?.Invoke(GroupID);
        FightEvents.OnGameEnterClimax?.Invoke();
    }
}
