using System.Text.Json.Serialization;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>The latest matches, the newest first.</summary>
    public List<BattleResultInfo> Matches { get; init; } = [];

    [JsonIgnore]
    public int LostInARow => Matches.TakeWhile(match => match.Result == BattleResult.Lose).Count();

    public BattleOverview Battles { get; init; } = new();

    public BattleOverview PartyGames { get; init; } = new();

    public int BestRank { get; set; }
}

/// <summary>What players have done so far, for their profiles.</summary>
sealed class Records
{
    /// <summary>Matches that a profile can show.</summary>
    public const int LongestMemory = 20;

    public Records(LobbyRules lobby)
    {
        Player Find(string account) => lobby.Players.Find(account) ?? throw new Refusal(Codes.UnknownPlayer);
        lobby.Answer<GetUserGameInfoRequest, GetUserGameInfoResponse>((_, request) => new() { GameInfo = Summary(Find(request.Account)) });
        lobby.Answer<GetBattleRecordRequest, GetBattleRecordResponse>((_, request) => new() { Records = { Find(request.Account).Matches } });
    }

    public static BattleResultInfo Add(Player player, WarType type, GameReport report, BattleResult result)
    {
        var own = report.RecordsMap[player.Account];
        var match = new BattleResultInfo { PupetId = own.PupetId, IsMvp = own.Mvp, Result = result, WarType = type, StartTime = Stamp.In(TimeSpan.FromMilliseconds(-report.Duration)) };
        player.Matches.Insert(0, match);
        if (player.Matches.Count > LongestMemory) player.Matches.RemoveAt(LongestMemory);
        Count(SumOf(player, type), own, result);
        AddFigures(player, match, own);
        return match;
    }

    /// <summary>Of whoever has left a match they are known only when it ends.</summary>
    public static void AddFigures(Player player, BattleResultInfo match, RoleBattleRecord own)
    {
        (match.KillCount, match.AssistsCount, match.DeadCount, match.Score, match.Rank) = (own.Kill, own.Assists, own.Dead, own.Score, own.Rank);
        var sum = SumOf(player, match.WarType);
        sum.SumKillTimes += own.Kill;
        sum.SumDeadTimes += own.Dead;
        sum.SumAssistTimes += own.Assists;
        sum.HightScore = Math.Max(sum.HightScore, own.Score);
        player.IsChanged = true;
    }

    static BattleOverview SumOf(Player player, WarType type) => Parties.IsParty(type) ? player.PartyGames : player.Battles;

    static void Count(BattleOverview sum, RoleBattleRecord own, BattleResult result)
    {
        sum.SumTimes++;
        if (result == BattleResult.Win) sum.WinTimes++;
        if (result == BattleResult.Lose) sum.LoseTimes++;
        if (result == BattleResult.Draw) sum.DogfallTimes++;
        if (own.Mvp && result == BattleResult.Win) sum.WinMvpTimes++;
        if (own.Mvp && result == BattleResult.Lose) sum.LoseMvpTimes++;
    }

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
