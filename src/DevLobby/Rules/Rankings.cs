using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>The ranking lists: by rank, by fans, by hearts.</summary>
sealed class Rankings
{
    /// <summary>Seconds for which a ranking stands: in a full lobby it takes long to sort, and many look at it.</summary>
    const double Stand = 1;

    /// <summary>The subtype of a list that counts from the beginning.</summary>
    const int AllTime = 3;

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

    /// <summary>Today's and this week's lists are for those who have won something since then, most of all for the most successful.</summary>
    static List<Player> Sort(IEnumerable<Player> players, Ranking ranking)
    {
        var kind = (RankingType)ranking.rankingType;
        var places = kind is RankingType.Follower or RankingType.Commend && ranking.rankingSubtype < AllTime
            ? players.Select(player => (player, weight: ValueOf(player, kind).NewIn(ranking.rankingSubtype) ?? 0))
            : players.Select(player => (player, weight: WeightOf(player, kind)));
        return [.. places.Where(place => place.weight > 0).OrderByDescending(place => place.weight).Select(place => place.player)];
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

    static FollowerRankValue CountFans(Player player)
    {
        var now = Stamp.Now;
        return new() { Total = player.Fans.Count, Week = Since(Util.Monday(Clock.Now)), Day = Since(Clock.Now.Date) };

        int Since(DateTime day)
        {
            var start = Stamp.Of(day);
            return player.Fans.Values.Count(date => string.CompareOrdinal(date, start) >= 0 && string.CompareOrdinal(date, now) <= 0); // what lies ahead was a wrong clock's
        }
    }

    static bool IsProvince(Ranking ranking) => ranking.rankingSubtype > AllTime;
}
