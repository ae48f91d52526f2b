using System.Text.Json.Serialization;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>The match that the client hosts itself, until it reports the end.</summary>
    [JsonIgnore]
    public LocalBattleNotify? LocalMatch { get; set; }

    [JsonIgnore]
    public WarType LocalMatchType { get; set; }

    /// <summary>What the player was told of the last match.</summary>
    [JsonIgnore]
    public GameOverNotify? LastResult { get; set; }
}

partial class Matches
{
    const int LocalSeconds = 15;

    /// <summary>For the only one in it who doesn't play by themselves.</summary>
    void BeginLocal(Match match)
    {
        var player = match.Seats.Find(seat => !seat.Player.IsInvented)!.Player;
        ChoosePlace(match);
        FillUp(match);
        foreach (var seat in match.Seats) seat.PuppetId = match.FavouriteOf(seat);
        match.Enter(MatchStage.Confirm, LocalSeconds);
        player.LocalMatchType = match.Type;
        player.LocalMatch = new LocalBattleNotify
        {
            ConfirmInfo = match.ConfirmView,
            SceneId = match.SceneId,
            WaitEnterBattleSeconds = LocalSeconds,
            Players = { match.Fighters },
        };
        player.Send(player.LocalMatch);
    }

    /// <summary>Counts a match once, and only with the people who were in it. Who reports its end again has missed the answer.</summary>
    void EndLocal(Player player, LocalBattleCompleteRequest request)
    {
        if (player.LastResult is { } told && told.Report.Equals(request.Report)) player.Send(told);
        if (player.LocalMatch is not { } match || request.Report is not { } report) return;
        var known = match.Players.Select(p => p.Account).ToHashSet();
        if (!report.RecordsMap.ContainsKey(player.Account) || report.RecordsMap.Keys.Any(account => !known.Contains(account))) return;
        player.LocalMatch = null;
        results.Give(player, player.LocalMatchType, report);
    }

    void Like(Player player, GoodJobRequest request)
    {
        player.Send(new GoodJobResponse { Target = request.Target });
        lobby.Players.Find(request.Target)?.Send(new GoodJobNotify { FromAccount = player.Account, ToAccount = request.Target });
    }
}
