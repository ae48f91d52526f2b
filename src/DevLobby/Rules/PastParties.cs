namespace Knockabout.DevLobby.Rules;

/// <summary>A week of party games as the player has left it. Perhaps only a wrong clock has ended it: then it goes on when it comes back.</summary>
sealed record PastParties(string Week, int Score, int Wins, int Rank, HashSet<int> Gifts, HashSet<int> Won)
{
    const int MostKept = 3;

    /// <summary>From one week to another, which begins with nothing unless the player has been in it before.</summary>
    public static void Change(Player player, string week)
    {
        var past = player.PastParties;
        if (player.PartyWins > 0) past.Add(new(player.PartyWeek, player.PartyScore, player.PartyWins, player.PartyRank, [.. player.PartyGifts], [.. player.PartiesWon]));
        var next = past.Find(known => known.Week == week) ?? new(week, 0, 0, 0, [], []);
        past.Remove(next);
        if (past.Count > MostKept) past.RemoveAt(0);

        (player.PartyScore, player.PartyWins, player.PartyRank) = (next.Score, next.Wins, next.Rank);
        player.PartyGifts.Clear();
        player.PartyGifts.UnionWith(next.Gifts);
        player.PartiesWon.Clear();
        player.PartiesWon.UnionWith(next.Won);
    }
}
