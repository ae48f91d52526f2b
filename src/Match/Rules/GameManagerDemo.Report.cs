/*
 * Builds the lobby's report from the actors' scores and the combat statistics.
 * CalculateFinalStatisticsScore has to run first, as SettleResults has it do, since the records
 * copy FinalScore and the best players are chosen by it; winCamp must be settled by then, too.
 * BuildReport makes one record for each actor, then marks the best: by place in a Point match,
 * otherwise by score within each camp.
 */
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Sums the match up for the lobby.</summary>
public sealed partial class GameManagerDemo
{
    /// <summary>Unix time in milliseconds.</summary>
    long gameReportBeginTime;

    /// <summary>Milliseconds, overtime included.</summary>
    int gameReportDuration;
    /// <summary>
    /// Added to accumulatedTime when a box is asked for, so that the time handed over includes the
    /// fight before overtime.
    /// </summary>
    float combatTimeBeforeSuddenDeath;

    /// <summary>Seconds after the end, when the winners stand there in new bodies.</summary>
    GameReport BuildReport(bool isOvertime, bool isNoReward)
    {
        NoteTies();
        var report = new GameReport
        {
            WinCamp = winCamp, IsOvertime = isOvertime, IsNoReward = isNoReward, BeginTime = gameReportBeginTime, Duration = gameReportDuration,
        };
        // Both ways of choosing the best read this map, so it must be full before they run.
        foreach (var actor in Actors) report.RecordsMap[actor.GetUID()] = BuildRoleBattleRecord(actor);
        if (recentGameType == GameType.Point) RankPlayers(report);
        else ChooseBestPlayers(report);
        return report;
    }

    void CalculateFinalStatisticsScore()
    {
        // The team's sums come first because each player's score is worked out against them: with
        // 3 and 5 kills, both are given 8.
        foreach (var team in playerUIDCombatStatisticsDic.Values.GroupBy(s => s.TeamID))
        {
            int kills = team.Sum(s => s.Kills);
            float damage = team.Sum(s => s.DamageDealt);
            foreach (var player in team) player.CalculateFinalScore(kills, damage, recentGameType == GameType.TeamFootBallMatch);
        }
    }

    RoleBattleRecord BuildRoleBattleRecord(HumanActor actor)
    {
        // An actor without statistics gets fresh ones, so that nobody is missing from the map.
        var statistics = GetCombatStatistics(actor.GetUID()) ?? new CombatStatistics(actor);
        // The fields below are set on a clone, not on the record the statistics keep.
        var record = statistics.Record.Clone();
        record.RoleName = actor.GetUserName();
        record.Kill = actor.GetKillScore();
        record.Assists = actor.GetCoopKillScore();
        record.Dead = actor.GetDeathScore();
        record.BountyLost = actor.GetBountyLost();
        record.Score = statistics.FinalScore;
        record.IsFirstBlood = statistics.HadFirstBlood;
        return record;
    }

    void RankPlayers(GameReport report)
    {
        foreach (var actor in Actors)
        {
            var record = report.RecordsMap[actor.GetUID()];
            // Places count from 1, ranks in the report from 0: deathRank 1 becomes rank 0 and Mvp,
            // deathRank 3 becomes rank 2.
            record.Rank = actor.GetMatchScore().deathRank - 1;
            record.Mvp = record.Rank == 0;
        }
    }

    /// <summary>The best of each side, who must have done something, and have been better than somebody if they lost; where they fight for points or everybody stands alone, only the winners'.</summary>
    void ChooseBestPlayers(GameReport report)
    {
        bool isWinnersOnly = !HasTwoCamps || recentGameType is GameType.TeamBounty or GameType.TeamBombMatch or GameType.TeamFootBallMatch;
        var best = report.RecordsMap.Values.GroupBy(r => r.Camp).Select(camp => camp.MaxBy(r => r.Score)!).ToList();
        // Suppose camp 1 wins a TeamLife match of two against two: the best loser is marked as
        // well if they scored above 0. A loser without team mates isn't, but in a draw they could
        // be.
        foreach (var record in best) record.Mvp = record.Score > 0 && (record.Camp == winCamp || !isWinnersOnly && (winCamp == Camp.None || !IsAlone(record)));
        // A draw usually leaves no winning camp to find, so the highest score of all decides.
        // Unlike the mark above, this doesn't ask for a score above 0.
        var star = best.Find(r => r.Camp == winCamp) ?? best.MaxBy(r => r.Score);
        report.MvpPlayer = UIFightData.Players.LastOrDefault(p => p.Account == star?.Account);

        // The count includes the record itself, so 1 means no team mates.
        bool IsAlone(RoleBattleRecord record) => report.RecordsMap.Values.Count(other => other.Camp == record.Camp) == 1;
    }
}
