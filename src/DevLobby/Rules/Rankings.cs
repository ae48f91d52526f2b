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
            var sorted = lobby.Players.All.Select(other => (Player: other, Value: ValueOf(other, kind))).OrderByDescending(row => Weight(row.Value)).ToList();
            return new()
            {
                Items = { sorted.Where(row => Weight(row.Value) > 0).Skip(Math.Max(0, request.Offset)).Take(Math.Min(request.Size, ranking.rankingCapacity)).Select(row => Row(row.Player, row.Value)) },
                MyRank = sorted.FindIndex(row => row.Player == player) + 1,
                MyView = Row(player, ValueOf(player, kind)),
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

    RankValue ValueOf(Player player, RankingType kind) => kind switch
    {
        RankingType.Follower => new() { Follower = Fans(player) },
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

    FollowerRankValue Fans(Player player)
    {
        var dates = lobby.Players.All.Select(other => Stamp.Read(other.Follows.GetValueOrDefault(player.Account)?.Date ?? "")).OfType<DateTime>().ToList();
        return new() { Total = dates.Count, Day = dates.Count(date => date.Date == Clock.Now.Date), Week = dates.Count(date => date >= Days.WeekStart(Clock.Now)) };
    }

    static int Weight(RankValue value) => value.RankValueCase switch
    {
        RankValue.RankValueOneofCase.Follower => value.Follower.Total,
        RankValue.RankValueOneofCase.Commend => value.Commend.Total,
        _ => value.Grading.Level * 1000 + value.Grading.Star,
    };
}
