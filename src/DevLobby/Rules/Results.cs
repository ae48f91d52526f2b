using System.Text.Json.Serialization;
using Knockabout.Data.Tables;
using Knockabout.DevLobby.Link;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>What matches have brought of each limited currency on <see cref="EarnedDay"/>.</summary>
    public Dictionary<int, int> Earned { get; init; } = [];

    public string EarnedDay { get; set; } = "";

    /// <summary>A match ended while the player's connection was gone.</summary>
    [JsonIgnore]
    public GameOverNotify? MissedResult { get; set; }

    /// <summary>How it ended. Whoever only comes back after a new login reads it in a letter.</summary>
    public BattleResult? MissedOutcome { get; set; }

    /// <summary>The line on which the player was told of the last match that others played, too, and when.</summary>
    [JsonIgnore]
    public (Session Line, double Time)? ResultTold { get; set; }

    /// <summary>Those of the last match to whom the player hasn't said yet that they did well.</summary>
    [JsonIgnore]
    public HashSet<string> Unpraised { get; set; } = [];
}

/// <summary>What a match brings, by the tables.</summary>
sealed class Results
{
    const int WinCoins = 40, LossCoins = 20;
    const int Experience = 20, WinExperience = 10;
    const int SeasonExperience = 60, WinSeasonExperience = 40;

    readonly LobbyRules lobby;
    readonly Chests chests;
    readonly Parties parties;

    public Results(LobbyRules lobby, Chests chests, Parties parties)
    {
        (this.lobby, this.chests, this.parties) = (lobby, chests, parties);
        lobby.Entered += ReturnToTop;
    }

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
        RoleBattleRecord[] ranking = [.. report.RecordsMap.Values.OrderByDescending(record => record.Camp == winner).ThenByDescending(record => record.Kill)];
        foreach (var (place, record) in ranking.Index()) record.Rank = place;
        ranking[0].Mvp = true;
        report.MvpPlayer = match.Fighters.First(player => player.Account == ranking[0].Account);
        return report;
    }

    public void Give(Player player, WarType type, GameReport report)
    {
        var outcome = OutcomeFor(player.Account, type, report);
        bool isWon = outcome == BattleResult.Win, isFirst = player.Role.BattleTimesMap.Count == 0;
        player.Count(type, outcome);
        Records.Add(player, type, report, outcome);
        foreach (var account in report.RecordsMap.Keys)
            if (account != player.Account) player.Meet(account, report);
        player.Unpraised = [.. report.RecordsMap.Keys];
        Loop.Guard(() => CountDeeds(player, type, report, isWon));

        var reward = new GameReward();
        if (isFirst) player.Gain(ItemStaticData.FirstParcelID, 1); // before a chest that was won: the guide looks for it in the first place
        if (!report.IsNoReward) Loop.Guard(() => Pay(player, type, outcome, reward)); // whoever reports the match again would only count it twice
        var told = player.LastResult = new GameOverNotify { Report = report, Type = type, Reward = reward, ChangedData = player.TakeChanges() };
        if (player.Session is null) (player.MissedResult, player.MissedOutcome) = (told, outcome);
        player.Send(told);
    }

    /// <summary>Where everybody fights alone, the better half wins.</summary>
    static BattleResult OutcomeFor(string account, WarType type, GameReport report)
    {
        var own = report.RecordsMap[account];
        bool isWon = type.IsEachAlone() ? own.Rank < report.RecordsMap.Count / 2 : own.Camp == report.WinCamp;
        return report.WinCamp == Camp.None ? BattleResult.Draw : isWon ? BattleResult.Win : BattleResult.Lose;
    }

    void Pay(Player player, WarType type, BattleResult outcome, GameReward reward)
    {
        bool isWon = outcome == BattleResult.Win;
        Earn(player, 1, isWon ? WinCoins : LossCoins, reward);
        Earn(player, 2, SeasonExperience + (isWon ? WinSeasonExperience : 0), reward);
        if (player.HasBuff(ItemStaticData.SeasonExpID)) player.Set(RoleSeasonProperty.SeasonPropertyExpBuff, 1); // as much again, which the result tells apart
        GainExperience(player, Experience + (isWon ? WinExperience : 0));
        if (type is WarType.Rank or WarType.RankNoviciate) reward.RankView = ChangeRank(player, outcome);
        if (Parties.IsParty(type)) parties.Count(player, type, outcome, reward);
        if (isWon) reward.ChestItemId = chests.Win(player);
    }

    /// <summary>As much as the day still allows; a magnet doubles it. Whoever gets no more reads why.</summary>
    static void Earn(Player player, int limitId, int count, GameReward reward)
    {
        var limit = RestrictCurrencyStaticData.GetRestrictCurrency(limitId)!;
        var today = $"{Clock.Now:yyyyMMdd}";
        if (player.EarnedDay != today) player.Earned.Clear();
        player.EarnedDay = today;

        int earned = player.Earned.GetValueOrDefault(limitId);
        if (player.HasBuff(limit.restrictItem)) count *= 2;
        count = Math.Clamp(limit.restrictNum - earned, 0, count);
        reward.LimitedItems.Add(new LimitedRewardView { LimitId = limitId, ChangeNum = count, TotalNum = earned + count });
        if (count == 0) return;
        player.Earned[limitId] = earned + count;
        player.Gain(limit.restrictItem, count);
        if (RewardListStaticData.GetRewardListByName("Match").Find(row => row.itemID == limit.restrictItem) is { } gift) reward.Items[gift.ID] = count;
    }

    static void GainExperience(Player player, int count)
    {
        var role = player.Role;
        role.Exp += count;
        while (LevelExpStaticData.GetNextLevelExp(role.Level) is > 0 and var next && role.Exp >= next) role.Level++;
        player.Set(RoleProperty.Exp, $"{role.Exp}");
        player.Set(RoleProperty.Level, $"{role.Level}");
    }

    /// <summary>A victory brings a star; a full row of them the next rank, whose first one of a colour has its gift. A draw changes nothing.</summary>
    static RankChangeView ChangeRank(Player player, BattleResult outcome)
    {
        var role = player.Role;
        var view = new RankChangeView { OldLevel = role.PvpLevel, OldStar = role.PvpStar };
        var grade = GradingStaticData.GetGradingByID(role.PvpLevel)!;
        role.PvpStar += outcome switch { BattleResult.Win => 1, BattleResult.Lose => -grade.loseStar, _ => 0 };
        if (role.PvpStar > grade.levelStar)
            (role.PvpLevel, role.PvpStar) = GradingStaticData.GetGradingByID(role.PvpLevel + 1) is { } next ? (next.ID, 1) : (grade.ID, grade.levelStar);
        if (role.PvpStar < 0 && GradingStaticData.GetGradingByID(role.PvpLevel - 1) is { loseStar: > 0 } lower) (role.PvpLevel, role.PvpStar) = (lower.ID, lower.levelStar - 1);
        role.PvpStar = Math.Max(0, role.PvpStar);

        if (role.PvpLevel > player.BestRank)
        {
            var colour = GradingStaticData.GetBigGradingByID(role.PvpLevel);
            if (colour is not null && colour != GradingStaticData.GetBigGradingByID(player.BestRank)) player.Give(colour.giftType1, colour.giftID1, colour.giftNum1);
            player.BestRank = role.PvpLevel;
            player.OnOwned();
        }
        (view.NewLevel, view.NewStar) = (role.PvpLevel, role.PvpStar);
        return view;
    }

    /// <summary>Whoever leaves a ranked fight has lost it: nobody who is behind would stay otherwise.</summary>
    /// <returns>What their profile says of it.</returns>
    public static BattleResultInfo? Forfeit(Player player, WarType type, int puppet)
    {
        if (type is not (WarType.Rank or WarType.RankNoviciate)) return null;
        ChangeRank(player, BattleResult.Lose);
        var match = Records.Add(player, type, new() { RecordsMap = { [player.Account] = new() { PupetId = puppet } } }, BattleResult.Lose);
        player.Send(new SyncFriendResponse { FriendInfo = new() { Account = player.Account, RankLevel = player.Role.PvpLevel, RankStar = player.Role.PvpStar } }); // no result tells them
        return match;
    }

    /// <summary>Whoever has left a fight gets nothing for it, but may look how it ended, and thank the others.</summary>
    public static void TellLeaver(Seat seat, WarType type, GameReport report)
    {
        if (seat.ForfeitedMatch is { } match) Records.AddFigures(seat.Player, match, report.RecordsMap[seat.Player.Account]);
        if (seat.Player is not { Match: null, LocalMatch: null }) return; // the next one counts by now, and older games would leave it
        seat.Player.Unpraised.UnionWith(report.RecordsMap.Keys);
        seat.Player.Send(new GameOverNotify { Report = report, Type = type });
    }

    /// <summary>Legends once rose to a rank that doesn't exist.</summary>
    static void ReturnToTop(Player player)
    {
        if (GradingStaticData.GetGradingByID(player.Role.PvpLevel) is not null) return;
        var top = GradingStaticData.Instance.Data[^1];
        (player.Role.PvpLevel, player.Role.PvpStar, player.BestRank) = (top.ID, top.levelStar, top.ID);
    }

    static void CountDeeds(Player player, WarType type, GameReport report, bool isWon)
    {
        var own = report.RecordsMap[player.Account];
        var friends = report.RecordsMap.Keys.Where(player.CameWith.Contains).ToList();
        bool haveWon = isWon && friends.Exists(friend => OutcomeFor(friend, type, report) == BattleResult.Win);
        bool isStar = own.Mvp && (isWon || report.MvpPlayer?.Account == player.Account); // a draw has one, too
        // The score also has treasures, goals and own goals among its kills and deaths.
        player.Counter(
        [
            new("Match"), new("Win", isWon ? 1 : 0, own.JumpTimes == 0 ? "Quiet" : ""), new("TeamMatch", friends.Count > 0 ? 1 : 0), new("TeamWin", haveWon ? 1 : 0),
            new("Party", Parties.IsParty(type) ? 1 : 0, isWon ? "Won" : ""),
            new("Kill", own.KilledPuppetIdList.Count), new("Assist", own.Assists), new("Fall", own.Falls), new("Star", isStar ? 1 : 0), new("FirstKill", own.IsFirstBlood ? 1 : 0),
            new("DoubleKill", own.DoubleKillNum), new("TripleKill", own.TripleKillNum), new("HeadKill", own.HeadKillTimes), new("HeadHit", own.HeadbutHitTimes),
            new("TakeProp", own.GetPropNum), new("UseProp", own.ItemUsedTimesMap.Values.Sum()), new("SkillKill", own.SkillKilledTimesMap.Where(kill => IsGreat(kill.Key)).Sum(kill => kill.Value)),
            new("Jump", own.JumpTimes), new("Emoticon", own.UsedEmoticonTimes), new("Dance", (int)own.DanceTime), new("Sprint", (int)own.BoostingDistance),
            .. own.PropHitTimesMap.Select(hits => new Deed("PropHit", hits.Value, $"{hits.Key}")),
            .. own.KilledPuppetIdList.CountBy(puppet => puppet).Take(Reports.MostKinds).SelectMany(KillsOf),
            .. own.Secrets.Distinct().Select(secret => new Deed("Secret", 1, secret)),
            new("Secret", isWon && own.GetPropNum == 0 && own.ItemUsedTimesMap.Count == 0 ? 1 : 0, "EmptyHanded"),
        ]);
    }

    static IEnumerable<Deed> KillsOf(KeyValuePair<int, int> puppet) => [new("KillRole", puppet.Value, $"{puppet.Key}"), new("Secret", puppet.Value, $"{puppet.Key}{Clock.Now.DayOfWeek}")];

    /// <summary>Quick tricks are skills, too.</summary>
    static bool IsGreat(int skill) => RoleStaticData.Instance.Data.Any(role => role.skillID == skill);
}
