using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>What those who only live here did before anybody came: always the same, seen from today.</summary>
static class Past
{
    const int Longest = 40;

    /// <summary>Days in which they play as many matches as a profile shows.</summary>
    const int Busy = 6;

    /// <summary>Where everybody fights for themselves.</summary>
    const int PlayersAlone = 12;

    /// <summary>Some day in the last weeks.</summary>
    public static DateTime Moment(Random chance) => Moment(chance, Longest);

    public static Like Hearts(Random chance)
    {
        var like = new Like();
        foreach (var time in Enumerable.Range(0, chance.Next(1, 5)).Select(_ => Moment(chance)).Order()) like.Add(time);
        return like;
    }

    /// <summary>Whoever stands high has fought for it.</summary>
    public static void Play(Player player, Random chance)
    {
        chance = new(chance.Next()); // seeds that lie side by side bring much the same
        const int matchesPerRank = 25, partiesPerRank = 6;
        Fight(player.Battles, player.Role.PvpLevel * matchesPerRank, chance);
        Fight(player.PartyGames, player.Role.PvpLevel * partiesPerRank, chance);
        player.PartyGames.HightScore = chance.Next(80, 300) / 10f; // as a good match brings
        GoOn(player, chance);
    }

    /// <summary>They have played while nobody looked: the lobby may run for months, or their file may be years old.</summary>
    /// <returns>Whether there was something to make up for.</returns>
    public static bool GoOn(Player player, Random chance)
    {
        ReachLevel(player.Season, SeasonLevel(player.Role.PvpLevel));
        player.Matches.RemoveAll(match => !(Stamp.Read(match.StartTime) <= Clock.Now)); // as a wrong clock said
        double idle = player.Matches.Count > 0 ? (Clock.Now - Stamp.Read(player.Matches[0].StartTime)!.Value).TotalDays : Busy;
        if (idle < 1) return false;
        double days = Math.Min(idle, Busy);
        var played = Enumerable.Range(0, (int)(Records.LongestMemory * days / Busy)).Select(_ => Match(player, days, chance)).ToList();
        foreach (var match in played) Records.Count(player, match);
        player.Matches.InsertRange(0, played.OrderByDescending(match => match.StartTime, StringComparer.Ordinal));
        if (player.Matches.Count > Records.LongestMemory) player.Matches.RemoveRange(Records.LongestMemory, player.Matches.Count - Records.LongestMemory);
        return true;
    }

    /// <summary>A rank can be lost again, a level can't.</summary>
    static void ReachLevel(RoleSeasonView season, int level)
    {
        int running = SeasonInfoStaticData.Current.ID;
        (season.Level, season.TemplateId) = (season.TemplateId == running ? Math.Max(season.Level, level) : level, running);
    }

    /// <summary>
    /// They begin each season with everybody else, the first levels come soonest, and whoever stands high gets on faster; but nobody
    /// rises two levels with one new rank.
    /// </summary>
    static int SeasonLevel(int rank)
    {
        const int slowest = 14;
        var season = SeasonInfoStaticData.Current;
        var start = TableDays.Date(season.startTime);
        return (int)((slowest + rank) * Math.Sqrt((Clock.Now - start) / (TableDays.Date(season.finishTime) - start)));
    }

    static void Fight(BattleOverview sum, int matches, Random chance)
    {
        sum.SumTimes = matches;
        sum.WinTimes = matches * chance.Next(42, 59) / 100;
        sum.LoseTimes = matches - sum.WinTimes;
        (sum.WinMvpTimes, sum.LoseMvpTimes) = (sum.WinTimes / chance.Next(3, 8), sum.LoseTimes / chance.Next(3, 8));
        (sum.SumKillTimes, sum.SumDeadTimes, sum.SumAssistTimes) = (Count(), Count(), Count());

        int Count() => matches * chance.Next(15, 45) / 10;
    }

    /// <summary>Places, victories and the best player belong together as in a real one: party games have a best one on the winners' side only.</summary>
    static BattleResultInfo Match(Player player, double days, Random chance)
    {
        WarType[] games = [WarType.Rank, WarType.Rank, WarType.Rank, WarType.Bounty, WarType.Bomb, WarType.Football, WarType.Point];
        var match = new BattleResultInfo
        {
            PupetId = player.Role.Puppets[chance.Next(player.Role.Puppets.Count)].TemplateId,
            WarType = games[chance.Next(games.Length)],
            Result = chance.Next(2) == 0 ? BattleResult.Win : BattleResult.Lose,
            IsMvp = chance.Next(6) == 0,
            Rank = chance.Next(PlayersAlone),
            KillCount = chance.Next(9),
            DeadCount = chance.Next(7),
            AssistsCount = chance.Next(6),
            StartTime = Stamp.Of(Moment(chance, days)),
        };
        if (match.WarType.IsEachAlone()) (match.Result, match.IsMvp) = (match.Rank < PlayersAlone / 2 ? BattleResult.Win : BattleResult.Lose, match.Rank == 0);
        else if (Parties.IsParty(match.WarType)) match.IsMvp &= match.Result == BattleResult.Win;
        return match;
    }

    static DateTime Moment(Random chance, double days) => Clock.Now.AddDays(-days * chance.NextDouble());
}
