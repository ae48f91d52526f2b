using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>The ranking lists: by rank, by fans, by hearts.</summary>
sealed class Rankings
{
    /// <summary>Seconds for which a ranking stands: in a full lobby it takes long to sort, and many look at it.</summary>
    const double Stand = 1;

    /// <summary>Subtypes: from when on a list counts.</summary>
    const int Today = 1, AllTime = 3;

    readonly Dictionary<int, (double Time, List<Player> Players)> sorted = [];
    readonly LobbyRules lobby;

    public Rankings(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<RankListRequest, RankListResponse>((player, request) =>
        {
            var ranking = RankingStaticData.GetRankingByID(request.RankId) ?? throw new Refusal(Codes.EventOver);
            var kind = (RankingType)ranking.rankingType;
            var everybody = IsProvince(ranking) ? Sort(lobby.Players.All.Where(other => Provinces.Of(other, player) == ranking.rankingSubtype), ranking) : Sorted(ranking);
            return new()
            {
                Items = { everybody.Skip(request.Offset).Take(Math.Min(request.Size, ranking.rankingCapacity)).Select(other => Row(other, kind)) },
                MyRank = everybody.IndexOf(player) + 1,
                MyView = Row(player, kind),
            };
        });
    }

    List<Player> Sorted(Ranking ranking)
    {
        if (!sorted.TryGetValue(ranking.ID, out var list) || Clock.RealTime - list.Time > Stand) sorted[ranking.ID] = list = (Clock.RealTime, Sort(lobby.Players.All, ranking));
        return list.Players;
    }

    static List<Player> Sort(IEnumerable<Player> players, Ranking ranking)
    {
        var weightOf = WeightIn(ranking);
        return [.. players.Select(player => (player, weight: weightOf(player))).Where(place => place.weight > 0).OrderByDescending(place => place.weight).Select(place => place.player)];
    }

    /// <summary>Today's and this week's lists are for those who have won something since then, most of all for the most successful.</summary>
    static Func<Player, int> WeightIn(Ranking ranking)
    {
        var (kind, period) = ((RankingType)ranking.rankingType, ranking.rankingSubtype);
        if (period >= AllTime || kind is not (RankingType.Follower or RankingType.Commend)) return player => WeightOf(player, kind);
        if (kind == RankingType.Commend) return player => ValueOf(player, kind).NewIn(period) ?? 0;
        var (start, now) = (Stamp.Of(period == Today ? Clock.Now.Date : Util.Monday(Clock.Now)), Stamp.Now);
        return player => CountFans(player, start, now);
    }

    static RankItemView Row(Player player, RankingType kind) => new()
    {
        Account = player.Account,
        Name = player.Role.Name,
        HeadImage = player.Role.HeadImage,
        HeadFrame = player.Role.HeadFrame,
        Sex = player.Role.Sex,
        Level = player.Season.Level,
        Value = ValueOf(player, kind),
    };

    /// <summary>Without counting everybody's fans of today, which takes long in a full lobby.</summary>
    static int WeightOf(Player player, RankingType kind) => kind == RankingType.Follower ? player.Fans.Count : ValueOf(player, kind).Weight;

    static RankValue ValueOf(Player player, RankingType kind) => kind switch
    {
        RankingType.Follower => new() { Follower = CountFans(player) },
        RankingType.Commend => new()
        {
            Commend = new()
            {
                Day = player.Likes.Values.Sum(like => like.TodayOn(Clock.Now)),
                Week = player.Likes.Values.Sum(like => like.WeekOn(Clock.Now)),
                Total = player.Likes.Values.Sum(like => like.Total),
            },
        },
        _ => new() { Grading = new() { Level = player.Role.PvpLevel, Star = player.Role.PvpStar } },
    };

    static FollowerRankValue CountFans(Player player) => new()
    {
        Total = player.Fans.Count,
        Week = CountFans(player, Stamp.Of(Util.Monday(Clock.Now)), Stamp.Now),
        Day = CountFans(player, Stamp.Of(Clock.Now.Date), Stamp.Now),
    };

    /// <summary>What lies ahead was a wrong clock's.</summary>
    static int CountFans(Player player, string start, string now) =>
        player.Fans.Values.Count(date => string.CompareOrdinal(date, start) >= 0 && string.CompareOrdinal(date, now) <= 0);

    static bool IsProvince(Ranking ranking) => ranking.rankingSubtype > AllTime;
}
