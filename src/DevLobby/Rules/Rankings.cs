using System.Runtime.CompilerServices;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>The ranking lists: by rank, by fans, by hearts.</summary>
sealed class Rankings
{
    readonly LobbyRules lobby;

    public Rankings(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<RankListRequest, RankListResponse>((player, request) =>
        {
            var ranking = RankingStaticData.GetRankingByID(request.RankId) ?? throw new Refusal(Codes.EventOver);
            var kind = (RankingType)ranking.rankingType;
            var fans = kind == RankingType.Follower ? CountFans() : [];
            var sorted = lobby.Players.All.Where(other => !IsProvince(ranking) || Provinces.Of(other, player) == ranking.rankingSubtype)
                .Select(other => (Player: other, Value: ValueOf(other, kind, fans))).OrderByDescending(row => row.Value.Weight).ToList();
            return new()
            {
                Items = { sorted.Where(row => row.Value.Weight > 0).Skip(Math.Max(0, request.Offset)).Take(Math.Min(request.Size, ranking.rankingCapacity)).Select(row => Row(row.Player, row.Value)) },
                MyRank = sorted.FindIndex(row => row.Player == player) + 1,
                MyView = Row(player, ValueOf(player, kind, fans)),
            };
        });
    }

    static RankItemView Row(Player player, RankValue value) => new()
    {
        Account = player.Account,
        Name = player.Role.Name,
        HeadImage = player.Role.HeadImage,
        HeadFrame = player.Role.HeadFrame,
        Sex = player.Role.Sex,
        Level = player.Season.Level,
        Value = value,
    };

    static RankValue ValueOf(Player player, RankingType kind, Dictionary<string, FollowerRankValue> fans) => kind switch
    {
        RankingType.Follower => new() { Follower = fans.GetValueOrDefault(player.Account) ?? new() },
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

    /// <summary>By account, in one go: asking everybody anew for each player would take seconds in a full lobby.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // as the lobby's tick
    Dictionary<string, FollowerRankValue> CountFans()
    {
        var (today, monday) = (Stamp.Of(Clock.Now.Date), Stamp.Of(Days.WeekStart(Clock.Now)));
        var counts = new Dictionary<string, FollowerRankValue>();
        foreach (var (account, follow) in lobby.Players.All.SelectMany(player => player.Follows))
        {
            if (!counts.TryGetValue(account, out var count)) counts[account] = count = new();
            count.Total++;
            if (string.CompareOrdinal(follow.Date, today) >= 0) count.Day++;
            if (string.CompareOrdinal(follow.Date, monday) >= 0) count.Week++;
        }
        return counts;
    }

    /// <summary>All other rankings have a number up to 3 there.</summary>
    static bool IsProvince(Ranking ranking) => ranking.rankingSubtype > 3;
}
