namespace Knockabout.DevLobby.Rules;

/// <summary>What a match brings.</summary>
sealed class Results(Lobby lobby)
{
    /// <summary>A report for a match that nobody has played, with the rules' own numbers.</summary>
    public GameReport Invent(Match match)
    {
        const int goal = 10;
        var camps = match.Seats.Select(seat => seat.Camp).Distinct().ToArray();
        var winner = lobby.Knobs.Winner != Camp.None ? lobby.Knobs.Winner : camps[lobby.Chance.Next(camps.Length)];
        var report = new GameReport { GameId = match.Id, WinCamp = winner, Duration = (int)(lobby.Knobs.FightSeconds * 1000) };
        foreach (var side in match.Seats.GroupBy(seat => seat.Camp))
        {
            int left = side.Key == winner ? goal : lobby.Chance.Next(goal);
            foreach (var seat in side)
            {
                int kills = seat == side.Last() ? left : lobby.Chance.Next(left + 1);
                left -= kills;
                report.RecordsMap[seat.Player.Account] = new RoleBattleRecord
                {
                    Account = seat.Player.Account, RoleName = seat.Player.Role.Name, PupetId = seat.PuppetId, Camp = seat.Camp, Kill = kills, Score = kills,
                };
            }
        }
        var best = report.RecordsMap.Values.Where(record => record.Camp == winner).MaxBy(record => record.Kill)!;
        best.Mvp = true;
        report.MvpPlayer = match.Seats.First(seat => seat.Player.Account == best.Account).Start;
        return report;
    }

    public void Give(Player player, WarType type, GameReport report)
    {
        player.Count(type, report);
        player.Send(new GameOverNotify { Report = report, Type = type, Reward = new(), ChangedData = player.TakeChanges() });
    }
}
