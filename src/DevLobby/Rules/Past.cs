using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>What those who only live here did before anybody came: always the same, seen from today.</summary>
static class Past
{
    const int Longest = 40;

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
        player.Season.Level = chance.Next(2, 30);
        Fight(player.Battles, player.Role.PvpLevel * matchesPerRank, chance);
        Fight(player.PartyGames, player.Role.PvpLevel * partiesPerRank, chance);
        player.PartyGames.HightScore = chance.Next(Parties.MostInvented);
        player.Matches.AddRange(Enumerable.Range(0, Records.LongestMemory).Select(_ => Match(player, chance)).OrderByDescending(match => match.StartTime, StringComparer.Ordinal));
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

    static BattleResultInfo Match(Player player, Random chance)
    {
        const int days = 6;
        WarType[] games = [WarType.Rank, WarType.Rank, WarType.Rank, WarType.Bounty, WarType.Bomb, WarType.Football, WarType.Point];
        return new()
        {
            PupetId = player.Role.Puppets[chance.Next(player.Role.Puppets.Count)].TemplateId,
            WarType = games[chance.Next(games.Length)],
            Result = chance.Next(2) == 0 ? BattleResult.Win : BattleResult.Lose,
            IsMvp = chance.Next(6) == 0,
            Rank = chance.Next(12),
            KillCount = chance.Next(9),
            DeadCount = chance.Next(7),
            AssistsCount = chance.Next(6),
            StartTime = Stamp.Of(Moment(chance, days)),
        };
    }

    static DateTime Moment(Random chance, int days) => Clock.Now.AddDays(-days * chance.NextDouble());
}
