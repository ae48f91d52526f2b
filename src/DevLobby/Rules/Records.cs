/*
 * Remembers each player's latest matches and keeps running totals, one set for parties and one for
 * all other matches, which profiles then show. Add enters a match and counts both its result and
 * its figures. These are counted apart because a forfeited match is entered with empty figures,
 * and Results passes the real ones to AddFigures when the fight ends.
 */
using System.Text.Json.Serialization;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>The latest matches, the newest first.</summary>
    public List<BattleResultInfo> Matches { get; init; } = [];

    /// <summary>
    /// Anything but a loss ends the row, a draw too: lost, lost, draw, lost gives 2.
    /// </summary>
    [JsonIgnore]
    public int LostInARow => Matches.TakeWhile(match => match.Result == BattleResult.Lose).Count();

    /// <summary>
    /// Goes on counting for matches that have dropped out of the list above.
    /// </summary>
    public BattleOverview Battles { get; init; } = new();

    public BattleOverview PartyGames { get; init; } = new();

    /// <summary>
    /// The highest PvpLevel reached. Results raises it and compares with it to give a colour's gift
    /// only once.
    /// </summary>
    public int BestRank { get; set; }
}

/// <summary>What players have done so far, for their profiles.</summary>
sealed class Records
{
    /// <summary>Matches that a profile can show.</summary>
    public const int LongestMemory = 20;

    public Records(LobbyRules lobby)
    {
        // Both requests may ask about anybody, so the one who asks is ignored.
        Player Find(string account) => lobby.Players.Find(account) ?? throw new Refusal(Codes.UnknownPlayer);
        lobby.Answer<GetUserGameInfoRequest, GetUserGameInfoResponse>((_, request) => new() { GameInfo = Summary(Find(request.Account)) });
        lobby.Answer<GetBattleRecordRequest, GetBattleRecordResponse>((_, request) => new() { Records = { Find(request.Account).Matches } });
    }

    /// <summary>
    /// The report must have a record for the player, or the lookup throws before anything is
    /// changed.
    /// </summary>
    public static BattleResultInfo Add(Player player, WarType type, GameReport report, BattleResult result)
    {
        var own = report.RecordsMap[player.Account];
        // The start is now less the duration, which the report gives in milliseconds.
        var match = new BattleResultInfo { PupetId = own.PupetId, IsMvp = own.Mvp, Result = result, WarType = type, StartTime = Stamp.In(TimeSpan.FromMilliseconds(-report.Duration)) };
        player.Matches.Insert(0, match);
        // Only one is added at a time, so removing one is enough to keep the limit.
        if (player.Matches.Count > LongestMemory) player.Matches.RemoveAt(LongestMemory);
        CountResult(player, match);
        AddFigures(player, match, own);
        return match;
    }

    /// <summary>Of whoever has left a match they are known only when it ends.</summary>
    public static void AddFigures(Player player, BattleResultInfo match, RoleBattleRecord own)
    {
        (match.KillCount, match.AssistsCount, match.DeadCount, match.Score, match.Rank) = (own.Kill, own.Assists, own.Dead, own.Score, own.Rank);
        // Adds to the totals without taking back earlier figures, so a second call for the same
        // match is right only if the first had zeros, as after a forfeit.
        CountFigures(player, match);
    }

    /// <summary>One that nobody has played, with all its figures.</summary>
    public static void Count(Player player, BattleResultInfo match)
    {
        // The match goes into the totals only, not into the list of latest matches.
        CountResult(player, match);
        CountFigures(player, match);
    }

    static BattleOverview SumOf(Player player, WarType type) => Parties.IsParty(type) ? player.PartyGames : player.Battles;

    static void CountFigures(Player player, BattleResultInfo match)
    {
        var sum = SumOf(player, match.WarType);
        sum.SumKillTimes += match.KillCount;
        sum.SumDeadTimes += match.DeadCount;
        sum.SumAssistTimes += match.AssistsCount;
        // The best of all matches, not a sum.
        sum.HightScore = Math.Max(sum.HightScore, match.Score);
        player.IsChanged = true;
    }

    /// <summary>
    /// Must run once for each match. A draw with an MVP counts for neither of the MVP totals.
    /// </summary>
    static void CountResult(Player player, BattleResultInfo match)
    {
        var sum = SumOf(player, match.WarType);
        sum.SumTimes++;
        if (match.Result == BattleResult.Win) sum.WinTimes++;
        if (match.Result == BattleResult.Lose) sum.LoseTimes++;
        if (match.Result == BattleResult.Draw) sum.DogfallTimes++;
        if (match is { IsMvp: true, Result: BattleResult.Win }) sum.WinMvpTimes++;
        if (match is { IsMvp: true, Result: BattleResult.Lose }) sum.LoseMvpTimes++;
    }

    /// <summary>
    /// Puppets with an expiry time are left out, and so are skins that aren't collectable. The best
    /// rank is never shown below the present one.
    /// </summary>
    static UserGameInfo Summary(Player player) => new()
    {
        Account = player.Account,
        HeadImage = player.Role.HeadImage,
        HeadBorder = player.Role.HeadFrame,
        PuppetCount = player.Role.Puppets.Count(puppet => puppet.ExpireTime == ""),
        PuppetSkinCount = player.Role.PuppetSkins.Count(skin => RoleSkinStaticData.IsCollectable(RoleSkinStaticData.GetRoleSkinByID(skin.TemplateId))),
        RankLevel = player.Role.PvpLevel,
        RankStar = player.Role.PvpStar,
        RankMaxLevel = Math.Max(player.BestRank, player.Role.PvpLevel),
        MatchOverview = player.Battles,
        EntertainmentOverview = player.PartyGames,
    };
}
