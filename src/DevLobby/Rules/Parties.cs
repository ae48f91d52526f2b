using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public const int WholeBreath = 5;

    public static readonly TimeSpan Rest = TimeSpan.FromHours(4);

    public int PartyScore { get; set; }
    public int PartyWins { get; set; }

    /// <summary>The Monday to which all of this belongs; empty before the player's first week.</summary>
    public string PartyWeek { get; set; } = "";

    public HashSet<int> PartyGifts { get; init; } = [];

    /// <summary>Games that the player has won this week.</summary>
    public HashSet<int> PartiesWon { get; init; } = [];

    /// <summary>The places for which this week has brought its prize already, as a wrong clock had ended it; else 0.</summary>
    public int PartyRank { get; set; }

    public List<PastParties> PastParties { get; init; } = [];

    /// <summary>What a place in last week's ranking has won, until the player fetches it.</summary>
    public LastWeekRewardView? PartyPrize { get; set; }

    /// <summary>Puff comes back while the player rests, up to a whole breath. A note on its stack says since when.</summary>
    /// <returns>How much there is now.</returns>
    public int CatchBreath()
    {
        if (Role.Items.FirstOrDefault(stack => stack.TemplateId == ItemStaticData.StrengthID) is not { } puff) return 0;
        var since = Stamp.Read(puff.AttachData) is { } noted && noted < Clock.Now ? noted : Clock.Now;
        int rests = (int)((Clock.Now - since) / Rest);
        if (puff.Count < WholeBreath) puff.Count = Math.Min(WholeBreath, puff.Count + rests);
        puff.AttachData = Stamp.Of(puff.Count < WholeBreath ? since + rests * Rest : Clock.Now);
        IsChanged = true;
        return puff.Count;
    }
}

/// <summary>The party games: which are open, the week's gifts and the ranking.</summary>
sealed class Parties
{
    const int WinScore = 20, LossScore = -8;

    /// <summary>Points that those who only live here have at most.</summary>
    public const int MostInvented = 900;

    /// <summary>Seconds between looks at the calendar.</summary>
    const double Look = 60;

    /// <summary>Places and what they bring: a row of the reward list.</summary>
    static readonly (int Rank, int Reward, int Count)[] tiers = [(1, 142, 100), (10, 142, 50), (50, 141, 1000), (100, 141, 500)];

    readonly LobbyRules lobby;

    public Parties(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Entered += player =>
        {
            if (player.Count(ItemStaticData.StrengthID) < Player.WholeBreath) player.CatchBreath(); // the client counts on from there
        };
        lobby.Answer<EntertainmentViewRequest, EntertainmentViewResponse>((player, _) =>
        {
            SettleWeek();
            return View(player);
        });
        lobby.Answer<ReceiveEntertainmentWeeklyRewardRequest, ReceiveEntertainmentWeeklyRewardResponse>((player, request) =>
        {
            var row = EntertainmentWinRewardStaticData.GetEntertainmentWinRewardByID(request.Id) ?? throw new Refusal(Codes.EventOver);
            if (player.PartyWins < row.rewardPara) throw new Refusal(Codes.NotDone);
            if (!player.PartyGifts.Add(row.ID)) throw new Refusal(Codes.TakenAlready);
            player.Give(row.gameRewardList);
            return new() { Id = row.ID, ChangeData = player.TakeChanges() };
        });
        lobby.Answer<EntertainmentRankRequest, EntertainmentRankResponse>(Ranking);
        lobby.Answer<ReceiveEntertainmentRankRewardRequest, ReceiveEntertainmentRankRewardResponse>((player, _) =>
        {
            SettleWeek();
            return new() { Awards = { tiers.Select(PrizeOf) }, LastWeek = TakePrize(player) };
        });
        LookAtCalendar();
    }

    public static bool IsParty(WarType type) => EntertainmentStaticData.GetEntertainmentByType((int)type) is not null;

    /// <summary>Party games have their days, and take some puff.</summary>
    public static void Admit(Player player, WarType type)
    {
        if (!Enum.IsDefined(type)) throw new Refusal(Codes.ClosedToday);
        if (EntertainmentStaticData.GetEntertainmentByType((int)type) is not { } row) return;
        bool isOpen = Util.ToNumbers(row.availableDay).Contains(Util.DayNumber(Clock.Now.DayOfWeek))
            && TimeSpan.Parse(row.statTime) <= Clock.Now.TimeOfDay && Clock.Now.TimeOfDay <= TimeSpan.Parse(row.finishTime);
        if (!isOpen) throw new Refusal(Codes.ClosedToday);
        if (player.CatchBreath() < 1) throw new Refusal(Codes.NoStamina);
    }

    /// <summary>For the week in which the game ends, whose first victory in each has a gift of its own.</summary>
    public void Count(Player player, WarType type, BattleResult outcome, GameReward reward)
    {
        SettleWeek();
        if (player.CatchBreath() > 0) player.Spend(ItemStaticData.StrengthID, 1);
        reward.EntertainmentScore = outcome switch { BattleResult.Win => WinScore, BattleResult.Lose => Math.Max(-player.PartyScore, LossScore), _ => 0 };
        player.PartyScore += reward.EntertainmentScore;
        if (outcome != BattleResult.Win) return;
        player.PartyWins++;
        if (EntertainmentStaticData.GetEntertainmentByType((int)type) is not { } row || !player.PartiesWon.Add(row.ID)) return;
        player.Gain(row.firstWinID, row.firstWinNumber);
        reward.FirstWinEntertainment = true;
    }

    static EntertainmentViewResponse View(Player player) => new()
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

    EntertainmentRankResponse Ranking(Player player, EntertainmentRankRequest request)
    {
        var best = Table(Util.Monday(Clock.Now));
        return new()
        {
            Players =
            {
                best.Skip(Math.Max(0, request.StartLine)).Take(request.Offset).Select(row =>
                    new PlayerEntertainmentRankView { Account = row.Player.Account, Name = row.Player.Role.Name, Icon = row.Player.Role.HeadImage, Score = row.Score }),
            },
            Scores = { tiers.Select(tier => new RankScoreView { Rank = tier.Rank, Score = Math.Max(1, best.ElementAtOrDefault(tier.Rank - 1).Score) }) }, // nobody wins with nothing
        };
    }

    /// <summary>The best first.</summary>
    List<(Player Player, int Score)> Table(DateTime monday) =>
        [.. lobby.Players.All.Select(player => (Player: player, Score: ScoreOf(player, monday))).Where(row => row.Score > 0).OrderByDescending(row => row.Score)];

    /// <summary>Those who only live here win others each week, bit by bit until its end.</summary>
    static int ScoreOf(Player player, DateTime monday)
    {
        if (!player.IsInvented) return player.PartyScore;
        // Not by seeds, which lie side by side: the same names would follow each other every week.
        int sum = Convert.ToInt32(Digest.Of($"{player.Account} {monday:yyyyMMdd}")[..7], 16) % MostInvented;
        double week = (Clock.Now - monday).TotalDays / 7;
        return week is >= 0 and < 1 ? (int)(sum * week) : sum; // a clock that went back ends a week, too
    }

    void LookAtCalendar()
    {
        lobby.After(Look, LookAtCalendar);
        SettleWeek();
    }

    /// <summary>Games ask on the stroke of midnight.</summary>
    void SettleWeek()
    {
        var week = $"{Util.Monday(Clock.Now):yyyyMMdd}";
        var late = lobby.Players.All.Where(player => !player.IsInvented && player.PartyWeek != week).ToHashSet();
        if (late.Count == 0) return;
        if (late.Max(player => player.PartyWeek) is { Length: > 0 } ended)
        {
            var table = Table(TableDays.Date(int.Parse(ended, CultureInfo.InvariantCulture)));
            foreach (var row in table.Where(row => late.Contains(row.Player) && row.Player.PartyWeek == ended))
                Loop.Guard(() => Honour(row.Player, 1 + table.FindIndex(other => other.Score == row.Score))); // the same points, the same place
        }
        foreach (var player in late) Loop.Guard(() => BeginWeek(player, week)); // or one of them would keep the week from ending for all
    }

    static void Honour(Player player, int place)
    {
        if (Array.Find(tiers, tier => place <= tier.Rank) is not { Rank: > 0 } won) return;
        if (player.PartyRank > 0 && player.PartyRank <= won.Rank) return;
        player.PartyRank = won.Rank;
        if (player.PartyPrize is { } older) Mails.Forward(player, [GiftOf(older)], "Letter_CloakroomParty");
        player.PartyPrize = new() { MyRank = place, Reward = PrizeOf(won) };
    }

    /// <summary>What a newcomer has done before the first look counts for this week. Gifts that nobody has fetched come by letter.</summary>
    static void BeginWeek(Player player, string week)
    {
        if (player.PartyWeek != "")
        {
            var waiting = EntertainmentWinRewardStaticData.Instance.Data.Where(row => player.PartyWins >= row.rewardPara && !player.PartyGifts.Contains(row.ID)).ToList();
            Mails.Forward(player, [.. waiting.SelectMany(row => Gift.In(row.gameRewardList))], "Letter_CloakroomParty");
            player.PartyGifts.UnionWith(waiting.Select(row => row.ID));
            PastParties.Change(player, week);
        }
        player.PartyWeek = week;
        player.IsChanged = true;
    }

    static LastWeekRewardView? TakePrize(Player player)
    {
        if (player.PartyPrize is not { } prize) return null;
        player.PartyPrize = null;
        var gift = GiftOf(prize);
        player.Give(gift.Kind, gift.Id, gift.Count);
        prize.ChangeData = player.TakeChanges();
        return prize;
    }

    static Gift GiftOf(LastWeekRewardView prize)
    {
        var row = RewardListStaticData.GetRewardByID(prize.Reward.RewardId)!;
        return new(row.itemType, row.itemID, prize.Reward.Count);
    }

    static EntertainmentRankAwardView PrizeOf((int Rank, int Reward, int Count) tier) => new() { Rank = tier.Rank, RewardId = tier.Reward, Count = tier.Count };
}
