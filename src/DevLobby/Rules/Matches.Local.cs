using System.Text.Json.Serialization;
using Google.Protobuf;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    byte[]? lastResult;

    /// <summary>The match that the client hosts itself, until it reports the end.</summary>
    public LocalBattleNotify? LocalMatch { get; set; }

    /// <summary>The puppet is chosen: from here on, whoever leaves their own match leaves a fight.</summary>
    [JsonIgnore]
    public bool HasEnteredLocal { get; set; }

    /// <summary>Whose own match somebody who only lives here plays in, or did last.</summary>
    [JsonIgnore]
    public Player? Host { get; set; }

    bool IsVisiting => Host is { IsOnline: true, LocalMatch: { } match } && match.Players.Any(fighter => fighter.Account == Account);

    public WarType LocalMatchType { get; set; }

    public string LocalMatchStart { get; set; } = "";

    /// <summary>A match during which the player had to log in anew. Its end still counts.</summary>
    public LocalBattleNotify? LeftMatch { get; set; }

    /// <summary>What the player was told of the last match. Read, it would take more memory than all the rest of them.</summary>
    public GameOverNotify? LastResult
    {
        get => lastResult is null ? null : GameOverNotify.Parser.ParseFrom(lastResult);
        set => lastResult = value?.ToByteArray();
    }

    /// <summary>Who logs in is in no match any more.</summary>
    public void LeaveLocalMatch() => (LeftMatch, LocalMatch) = (LocalMatch ?? LeftMatch, null);
}

partial class Matches
{
    const int LocalSeconds = 15;

    /// <summary>For the only one in it who doesn't play by themselves.</summary>
    void BeginLocal(Match match)
    {
        var player = match.Seats.Find(seat => !seat.Player.IsInvented)!.Player;
        if (match.SceneId == 0) ChoosePlace(match);
        FillUp(match);
        NoteFriends(match);
        match.Seats.ForEach(match.ChooseFor);
        match.Enter(MatchStage.Confirm, LocalSeconds);
        (player.LocalMatchType, player.LocalMatchStart, player.LeftMatch) = (match.Type, Stamp.Now, null);
        player.LetDowns = Math.Max(0, player.LetDowns - 1);
        player.IsChanged = true;
        player.HasEnteredLocal = false;
        player.LocalMatch = new LocalBattleNotify
        {
            ConfirmInfo = match.ConfirmView,
            SceneId = match.SceneId,
            WaitEnterBattleSeconds = LocalSeconds,
            Players = { match.Fighters },
        };
        foreach (var seat in match.Seats.Where(seat => seat is { Player.IsInvented: true, IsBorrowed: false })) seat.Player.Host = player;
        player.Send(player.LocalMatch);
    }

    /// <summary>The line may have been dead when the order left, or when the player called the match off. Their game knows which.</summary>
    static void OrderAgain(Player player)
    {
        if (player is { Match: null, LocalMatch: { } order }) player.Send(order);
    }

    /// <summary>Counts like leaving a match with others. Whoever only changes their mind before the fight has lost nothing.</summary>
    static void GiveUpLocal(Player player)
    {
        if (player is { HasEnteredLocal: true, LocalMatch: { } match })
            Results.Forfeit(player, player.LocalMatchType, match.Players.First(fighter => fighter.Account == player.Account).PuppetId);
        player.LocalMatch = null;
    }

    /// <summary>Counts a match once, only with the people who were in it, and not before it can be over. Who reports its end again has missed the answer.</summary>
    void EndLocal(Player player, LocalBattleCompleteRequest request)
    {
        if (request.Report is not { } report) return;
        Reports.Restrain(report);
        if (player.LastResult is { } told && told.Report.Equals(report)) player.Send(Again(told));
        if ((player.LocalMatch ?? player.LeftMatch) is not { } match) return;
        var known = match.Players.Select(p => p.Account).ToHashSet();
        if (!report.RecordsMap.ContainsKey(player.Account) || report.RecordsMap.Keys.Any(account => !known.Contains(account))) return;
        if (Stamp.IsWithin(TimeSpan.FromSeconds(lobby.Knobs.ShortestMatch), player.LocalMatchStart)) return;
        player.LocalMatch = player.LeftMatch = null;
        results.Give(player, player.LocalMatchType, report);
    }

    /// <summary>Whoever has to ask has come back since, and knows what they own now: what was new when the match ended may be yesterday's.</summary>
    static GameOverNotify Again(GameOverNotify told)
    {
        const int buff = (int)RoleSeasonProperty.SeasonPropertyExpBuff;
        var changes = told.ChangedData;
        told.ChangedData = new();
        if (changes.SeasonMap.TryGetValue(buff, out var doubled)) told.ChangedData.SeasonMap[buff] = doubled;
        return told;
    }
}
