using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public int PartyScore { get; set; }
    public int PartyWins { get; set; }

    /// <summary>The Monday to which <see cref="PartyWins"/> and <see cref="PartyGifts"/> belong.</summary>
    public string PartyWeek { get; set; } = "";

    public HashSet<int> PartyGifts { get; init; } = [];
}

/// <summary>The party games: which are open, the week's gifts and the ranking.</summary>
sealed class Parties
{
    const int WinScore = 20, LossScore = -8;

    /// <summary>Places and what they bring: a row of the reward list.</summary>
    static readonly (int Rank, int Reward, int Count)[] tiers = [(1, 142, 100), (10, 142, 50), (50, 141, 1000), (100, 141, 500)];

    readonly LobbyRules lobby;

    public Parties(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<EntertainmentViewRequest, EntertainmentViewResponse>((player, _) => View(player));
        lobby.Answer<ReceiveEntertainmentWeeklyRewardRequest, ReceiveEntertainmentWeeklyRewardResponse>((player, request) =>
        {
            RenewWeek(player);
            var row = EntertainmentWinRewardStaticData.GetEntertainmentWinRewardByID(request.Id) ?? throw new Refusal(Codes.EventOver);
            if (player.PartyWins < row.rewardPara) throw new Refusal(Codes.NotDone);
            if (!player.PartyGifts.Add(row.ID)) throw new Refusal(Codes.TakenAlready);
            player.Give(row.gameRewardList);
            return new() { Id = row.ID, ChangeData = player.TakeChanges() };
        });
        lobby.Answer<EntertainmentRankRequest, EntertainmentRankResponse>(Ranking);
        lobby.Answer<ReceiveEntertainmentRankRewardRequest, ReceiveEntertainmentRankRewardResponse>((_, _) => new()
        {
            Awards = { tiers.Select(tier => new EntertainmentRankAwardView { Rank = tier.Rank, RewardId = tier.Reward, Count = tier.Count }) },
        });
    }

    public static bool IsParty(WarType type) => EntertainmentStaticData.GetEntertainmentByType((int)type) is not null;

    /// <summary>Party games have their days, and take some puff.</summary>
    public static void Admit(Player player, WarType type)
    {
        if (EntertainmentStaticData.GetEntertainmentByType((int)type) is not { } row) return;
        bool isOpen = Util.ToNumbers(row.availableDay).Contains(Days.Number(Clock.Now))
            && TimeSpan.Parse(row.statTime) <= Clock.Now.TimeOfDay && Clock.Now.TimeOfDay <= TimeSpan.Parse(row.finishTime);
        if (!isOpen) throw new Refusal(Codes.ClosedToday);
        if (player.Count(Items.Stamina) < 1) throw new Refusal(Codes.NoStamina);
    }

    /// <summary>Counts a party game and tells by how much the score has changed.</summary>
    public static int Count(Player player, WarType type, bool isWon)
    {
        RenewWeek(player);
        if (player.Count(Items.Stamina) > 0) player.Spend(Items.Stamina, 1);
        int change = Math.Max(-player.PartyScore, isWon ? WinScore : LossScore);
        player.PartyScore += change;
        if (!isWon) return change;
        if (player.PartyWins++ == 0 && EntertainmentStaticData.GetEntertainmentByType((int)type) is { } row) player.Gain(row.firstWinID, row.firstWinNumber);
        return change;
    }

    static EntertainmentViewResponse View(Player player)
    {
        RenewWeek(player);
        return new()
        {
            Score = player.PartyScore,
            WinCount = player.PartyWins,
            WeeklyRewards =
            {
                EntertainmentWinRewardStaticData.Instance.Data.Select(row =>
                    new EntertainmentWeeklyRewardView { Id = row.ID, Num = row.rewardPara, Received = player.PartyGifts.Contains(row.ID) }),
            },
            SubViews =
            {
                EntertainmentStaticData.Instance.Data.Select(row => new SubEntertainmentView
                {
                    Id = row.ID, Type = (WarType)row.type, ValidWeekDays = row.availableDay, BeginTimes = row.statTime, EndTimes = row.finishTime, Tag = row.tag, IsTeam = row.isTeam,
                }),
            },
        };
    }

    EntertainmentRankResponse Ranking(Player player, EntertainmentRankRequest request)
    {
        var best = lobby.Players.All.Where(other => other.PartyScore > 0).OrderByDescending(other => other.PartyScore).ToList();
        return new()
        {
            Players =
            {
                best.Skip(Math.Max(0, request.StartLine)).Take(request.Offset).Select(other =>
                    new PlayerEntertainmentRankView { Account = other.Account, Name = other.Role.Name, Icon = other.Role.HeadImage, Score = other.PartyScore }),
            },
            Scores = { tiers.Select(tier => new RankScoreView { Rank = tier.Rank, Score = best.ElementAtOrDefault(tier.Rank - 1)?.PartyScore ?? 0 }) },
        };
    }

    static void RenewWeek(Player player)
    {
        var week = $"{Days.WeekStart(Clock.Now):yyyyMMdd}";
        if (player.PartyWeek == week) return;
        (player.PartyWeek, player.PartyWins) = (week, 0);
        player.PartyGifts.Clear();
    }
}
