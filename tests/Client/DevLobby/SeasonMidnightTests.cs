using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>A season begins while people play.</summary>
public sealed class SeasonMidnightTests : LobbyGame
{
    static readonly DateTime midnight = new(2027, 1, 4);

    /// <summary>Its experience went to the season before, and its victory to that one's challenges.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_counts_for_the_season_in_which_it_ends(bool isLineDown)
    {
        Restart(_ => Clock.Reset(midnight.AddSeconds(-20)));
        (Server.Knobs.IsOnline, Server.Knobs.Winner, Server.Knobs.FightSeconds) = (true, Camp.Blue, 30);
        using var player = LogIn();
        int before = player.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).Season.TemplateId;
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        player.Hear<InitPlayerNotify>(60);
        if (isLineDown) player.Dispose();
        Play.For(35);
        if (isLineDown) player.Reconnect();
        var info = player.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest());
        var reward = player.Last<GameOverNotify>().Reward;
        Assert.Equal(before + 1, info.Season.TemplateId);
        Assert.Equal(reward.LimitedItems.Single(item => item.LimitId == 2).ChangeNum, info.Season.Exp);
        Assert.Contains(info.WeekTaskMap.Values, task => task.Progress != "0");
    }
}
