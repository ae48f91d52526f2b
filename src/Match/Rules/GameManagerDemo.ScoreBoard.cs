using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>What the fight screens show of the scores, and the moment when the match gets tense.</summary>
public sealed partial class GameManagerDemo
{
    const float BoardInterval = 1;
    const int FewAlive = 2;

    readonly List<HumanActor.MatchScore> scoreList = [];
    bool isScoreBoardOld;
    bool gameIsInClimax, isVictoryNear;
    float scoreBoardAge;

    /// <summary>Renewed when a score changed, and once a second for screens that opened since.</summary>
    void UpdateScoreBoard(float deltaTime)
    {
        scoreBoardAge += deltaTime;
        bool isDue = scoreBoardAge >= BoardInterval;
        if (!isScoreBoardOld && !isDue) return;
        ShowScores();
        if (!IsInCombat) return;
        CheckGameInClimax();
        if (isDue) TellWhoNearlyWins(); // often two fall at once, and it is over
    }

    /// <summary>Each death is a point for the other side.</summary>
    void ShowScores()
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
        PassCrown(); // whoever comes back may lead again
        FightEvents.OnUpdateScores.RaiseAll(scoreList);
        FightEvents.onUpdateTeamScore.RaiseAll(blue, red);
    }

    /// <summary>Where everybody fights for themselves, the first on the board wears the crown. Falls cost points, but not the lead.</summary>
    void CrownFirst()
    {
        if (scoreList.Count == 0 || scoreList[0].killScore <= 0) return;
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
        _ => HasTwoCamps ? LargestSide * Lives : 0,
    };

    void CheckGameInClimax()
    {
        if (gameIsInClimax) return;
        gameIsInClimax = accumulatedTime >= totalCombatTimeDuration - GameSettings.GAME_TIME_FOR_CLIMAX
            || (DeadComeBack ? UIFightData.ScoreGoal > 0 && scoreList.Exists(s => s.killScore >= UIFightData.ScoreGoal - GameSettings.TEAM_NEAR_VICTORY_REST_POINT_THRESHOLD) : CountAlive() <= FewAlive);
        if (!gameIsInClimax) return;
        GameEvents.onGameEnterClimax?.Invoke(GroupID);
        FightEvents.OnGameEnterClimax.RaiseAll();
    }

    /// <summary>Said once: a side has a single fall to go, and the other more than that. While the last one flies it may be over before anybody has read it.</summary>
    void TellWhoNearlyWins()
    {
        if (isVictoryNear || !IsAuthority || DeadComeBack || !HasTwoCamps) return;
        int blue = LivesOf(Camp.Blue), red = LivesOf(Camp.Red);
        var (ahead, behind) = blue > red ? (Camp.Blue, Camp.Red) : (Camp.Red, Camp.Blue);
        isVictoryNear = Math.Min(blue, red) == 1 && blue != red && Actors.Any(a => a.GetTeamID() == (int)behind && LivingBody(a) is { } body && CameraManager.IsOnStage(body));
        if (isVictoryNear) GameEvents.onTeamNearVictoryInfo?.Invoke(GroupID, (int)ahead, 1);
    }

    int LivesOf(Camp side) => Actors.Where(a => a.GetTeamID() == (int)side && IsIn(a)).Sum(a => LivesOf(a) - a.GetDeathScore());
}
