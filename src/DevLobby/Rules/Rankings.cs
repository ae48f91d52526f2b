using System.Runtime.CompilerServices;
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

    readonly Dictionary<int, Standing> standings = [];
    readonly LobbyRules lobby;

    public Rankings(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<RankListRequest, RankListResponse>((player, request) =>
        {
            var ranking = RankingStaticData.GetRankingByID(request.RankId) ?? throw new Refusal(Codes.EventOver);
            var standing = IsProvince(ranking) ? Sort(lobby.Players.All.Where(other => Provinces.Of(other, player) == ranking.rankingSubtype), ranking) : StandingOf(ranking);
            return new()
            {
                Items = { standing.Rows.Skip(request.Offset).Take(request.Size) },
                MyRank = standing.Players.IndexOf(player) + 1,
                MyView = Row(player, (RankingType)ranking.rankingType),
            };
        });
    }

    Standing StandingOf(Ranking ranking)
    {
        if (!standings.TryGetValue(ranking.ID, out var standing) || Clock.RealTime - standing.Time > Stand) standings[ranking.ID] = standing = Sort(lobby.Players.All, ranking);
        return standing;
    }

    public static Standing Sort(IEnumerable<Player> everybody, Ranking ranking)
    {
        var players = InOrder([.. everybody], WeightIn(ranking));
        return new(Clock.RealTime, players, [.. players.Take(ranking.rankingCapacity).Select(player => Row(player, (RankingType)ranking.rankingType))]);
    }

    /// <summary>Plain numbers are sorted by code that is fast from the first time on, and a full lobby halts while it sorts.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static List<Player> InOrder(Player[] players, Func<Player, int> weightOf)
    {
        var places = new List<long>(players.Length);
        for (int i = 0; i < players.Length; i++)
            if (weightOf(players[i]) is > 0 and var weight) places.Add(((long)-weight << 32) + i);
        places.Sort();
        var sorted = new List<Player>(places.Count);
        foreach (long place in places) sorted.Add(players[(int)place]);
        return sorted;
    }

    /// <summary>Today's and this week's lists are for those who have won something since then, most of all for the most successful.</summary>
    static Func<Player, int> WeightIn(Ranking ranking)
    {
        var (kind, period) = ((RankingType)ranking.rankingType, ranking.rankingSubtype);
        if (period >= AllTime || kind is not (RankingType.Follower or RankingType.Commend)) return player => WeightOf(player, kind);
        if (kind == RankingType.Commend) return player => ValueOf(player, kind).NewIn(period) ?? 0;
        var now = Clock.Now;
        var start = period == Today ? now.Date : Util.Monday(now);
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
        Week = CountFans(player, Util.Monday(Clock.Now), Clock.Now),
        Day = CountFans(player, Clock.Now.Date, Clock.Now),
    };

    /// <summary>What lies ahead was a wrong clock's.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static int CountFans(Player player, DateTime start, DateTime now)
    {
        int count = 0;
        foreach (var date in player.Fans.Values)
            if (date >= start && date <= now) count++;
        return count;
    }

    static bool IsProvince(Ranking ranking) => ranking.rankingSubtype > AllTime;

    /// <summary>Everybody who has a place, and what is told of those whom the list has room for.</summary>
    public sealed record Standing(double Time, List<Player> Players, List<RankItemView> Rows);
}
