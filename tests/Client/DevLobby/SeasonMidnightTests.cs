/*
 * Lets a match, a party game and a repeated result fall around the midnight at which a season and
 * a week begin, and checks which side they count for. Restart sets the clock shortly before
 * midnight; then time is played on or the wall clock is moved. The lobby's season and week views
 * are compared with the reward of the game, and the last test also feeds the answers to the
 * client's own season pass.
 */
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>A season begins while people play.</summary>
public sealed class SeasonMidnightTests : LobbyGame
{
    /// <summary>
    /// A Monday, so the week turns together with the season.
    /// </summary>
    static readonly DateTime midnight = new(2027, 1, 4);

    /// <summary>Its experience went to the season before, and its victory to that one's challenges.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_counts_for_the_season_in_which_it_ends(bool isLineDown)
    {
        // Twenty seconds before midnight, a fight of 30 seconds ends about ten seconds after it.
        Restart(_ => Clock.Reset(midnight.AddSeconds(-20)));
        (Server.Knobs.IsOnline, Server.Knobs.Winner, Server.Knobs.FightSeconds) = (true, Camp.Blue, 30);
        using var player = LogIn();
        int before = player.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()).Season.TemplateId;
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        player.Hear<InitPlayerNotify>(60);
        if (isLineDown) player.Dispose();
        Play.For(35);
        // Whoever was away at the end must be told the result on coming back.
        if (isLineDown) player.Reconnect();
        var info = player.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest());
        var reward = player.Last<GameOverNotify>().Reward;
        Assert.Equal(before + 1, info.Season.TemplateId);
        // The new season began at 0, so its experience is exactly what this match gave.
        Assert.Equal(reward.LimitedItems.Single(item => item.LimitId == 2).ChangeNum, info.Season.Exp);
        Assert.Contains(info.WeekTaskMap.Values, task => task.Progress != "0");
    }

    /// <summary>Its points were gone at the next look: they had come to the week before.</summary>
    [Fact]
    public void A_party_game_counts_for_the_week_in_which_it_ends()
    {
        Restart(_ => Clock.Reset(midnight.AddSeconds(-20)));
        using var player = LogIn();
        // Opens the old week first, so that there is one to be replaced.
        player.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest());
        var match = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Point });
        Play.Until(() => Clock.Now > midnight, 30);
        int points = player.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = ProgressTests.Won(match, player) }).Reward.EntertainmentScore;
        var week = player.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest());
        Assert.Equal((points, 1), (week.Score, week.WinCount));
    }

    /// <summary>The answer got lost, and the game asks once more when it is back. Its pass showed the old season again, with gifts that nobody could take.</summary>
    [Fact]
    public void A_result_that_is_told_again_after_midnight_changes_nothing_in_the_new_season()
    {
        Restart(_ => Clock.Reset(midnight.AddHours(-1)));
        using var player = LogIn();
        var match = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var end = new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = ProgressTests.Won(match, player) };
        var reward = player.Ask<GameOverNotify>(end).Reward;
        // From eleven in the evening to one in the morning.
        Clock.MoveWall(2 * 3600);
        player.Reconnect();
        var pass = UIPlayerData.BattlePassData;
        pass.Init(player.Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()));

        // The same reward must be told again, but the changes that come with it must not carry the
        // old season into the new pass.
        var again = player.Ask<GameOverNotify>(end);
        Assert.Equal(reward, again.Reward);
        UIPlayerData.ChangePlayerData(again.ChangedData, showReward: false, useEventShowRewards: false, showBattleStar: true);
        Assert.Equal(0, pass.PlayerSeasonExp());
        Assert.DoesNotContain(pass.dayTasks, task => task.progress != "0");
    }
}
