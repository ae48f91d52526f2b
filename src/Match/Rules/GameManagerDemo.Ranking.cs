using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Who has won and who comes behind, once the fight is over.</summary>
public sealed partial class GameManagerDemo
{
    static readonly Comparer<HumanActor> byKills = Comparer<HumanActor>.Create((a, b) => HumanActor.SortMatchScoreForPointMatch(a.GetMatchScore(), b.GetMatchScore()));

    /// <summary>Two sides fight; otherwise everybody stands alone, as in party mode.</summary>
    public bool HasTwoCamps => recentGameType is not (GameType.Life or GameType.Point) && Actors.All(a => a.GetTeamID() is 1 or 2);

    /// <summary>The points of team 1 and of all others: what the other side lost, and goals.</summary>
    (int Team1, int Others) CampPoints()
    {
        int team1 = 0, others = 0;
        foreach (var actor in Actors)
        {
            int lost = recentGameType == GameType.TeamBounty ? actor.GetBountyLost() : actor.GetDeathScore();
            int goals = recentGameType == GameType.TeamFootBallMatch ? actor.GetKillScore() : 0;
            bool isTeam1 = actor.GetTeamID() == 1;
            team1 += isTeam1 ? goals : lost;
            others += isTeam1 ? lost : goals;
        }
        return (team1, others);
    }

    bool IsLevel()
    {
        var (team1, others) = CampPoints();
        return team1 == others;
    }

    /// <summary>None for a draw. Where everybody stands alone, each is a camp.</summary>
    Camp winCamp;

    void FindWinners(int battleResult)
    {
        if (UIFightData.IsServerOrLocalGame) SettleResults(battleResult);
        else ShowWinners(battleResult);
    }

    void SettleResults(int battleResult)
    {
        Loop.Guard(CalculateFinalStatisticsScore); // who has won doesn't depend on it
        var winners = RankAll(battleResult);
        winCamp = winners.Count > 0 ? (Camp)winners[0].GetTeamID() : Camp.None;
        foreach (var actor in Actors)
        {
            int result = winners.Count == 0 ? Draw : winners.Contains(actor) ? Won : Lost;
            if (actor.IsLocalPlayer) UIFightData.BattleResult = result;
            GameEvents.onPlayerBattleResult.RaiseAll(GroupID, actor.GetUID(), result);
        }
        ShowVictory(winners);
    }

    /// <summary>The host has settled who won; here the camera only has to find them.</summary>
    void ShowWinners(int ownResult) => ShowVictory(RankAll(ownResult == Draw ? Draw : ScoresTell));

    /// <summary>Where all fight for themselves, places decide who wins; where two sides do, winners come first.</summary>
    List<HumanActor> RankAll(int battleResult)
    {
        RankSurvivors([]);
        var winners = Winners(battleResult);
        if (HasTwoCamps) RankSurvivors(winners);
        return winners;
    }

    /// <summary>Nobody means a draw.</summary>
    List<HumanActor> Winners(int battleResult)
    {
        if (battleResult == Draw) return [];
        var alive = Actors.Where(IsIn).ToList();
        if (recentGameType == GameType.Life) return alive;
        if (recentGameType == GameType.Point) return BetterHalf();
        if (!HasTwoCamps) return [.. alive.OrderBy(a => a.GetMatchScore().deathRank).Take(1)];
        if (!DeadComeBack && CampsAlive() == 1) return [.. Actors.Where(a => a.GetTeamID() == alive[0].GetTeamID())];

        var (team1, others) = CampPoints();
        return team1 == others ? [] : [.. Actors.Where(a => a.GetTeamID() == 1 == team1 > others)];
    }

    List<HumanActor> BetterHalf()
    {
        var ranking = Actors.OrderBy(a => a.GetMatchScore().deathRank).ToList();
        var best = ranking[0];
        bool areEqual = ranking.Count > 1 && ranking.All(a => a.GetKillScore() == best.GetKillScore() && a.GetDeathScore() == best.GetDeathScore());
        return areEqual ? [] : ranking[..Math.Max(ranking.Count / 2, 1)];
    }

    /// <summary>The dead have their places, unless they come back; all others share the first ones by kills.</summary>
    void RankSurvivors(List<HumanActor> winners)
    {
        int rank = 1;
        foreach (var actor in Actors.Where(a => DeadComeBack || IsIn(a)).Order(byKills).OrderByDescending(winners.Contains))
            actor.SetDeathScore(actor.GetDeathScore(), rank++);
    }
}
