/*
 * Checks what the screens for party games tell: the time left, the opening hours, which game is
 * chosen, and how far the week's wins have come. The tests feed UIEntertainmentData or
 * UIPlayerData by hand instead of asking a server, then open a view and read its texts and
 * controls. That data is static, and so is the clock that decides which games are open, so the
 * data has to be set before the view is opened.
 */
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class PartyTests : ScreenTest
{
    /// <summary>
    /// The week ends at midnight after Sunday, and the largest unit is told: Monday at 10:00 leaves
    /// 6 days and 14 hours, Sunday at 15:30 leaves 8 and a half hours, and 23:30 leaves 30 minutes.
    /// </summary>
    [Theory]
    [InlineData("2026-12-21 10:00", "6")]   // Monday
    [InlineData("2026-12-26 10:00", "1")]
    [InlineData("2026-12-27 15:30", "8")]   // hours on Sunday
    [InlineData("2026-12-27 23:30", "30")]  // minutes
    public void The_week_of_the_party_games_ends_with_Sunday(string now, string left) =>
        Assert.Contains(left, UIEntertainment.TimeLeft(DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture)), StringComparison.Ordinal);

    /// <summary>
    /// The two lists are paired by position: the first begin goes with the first end, the second
    /// with the second.
    /// </summary>
    [Fact]
    public void Opening_times_are_told_without_seconds() =>
        Assert.Contains("10:00-12:00 20:00-22:00", UIEntertainment.OpeningTimes(new SubEntertainmentView
        {
            ValidWeekDays = "1,2,3,4,5,6,7", BeginTimes = "10:00:00,20:00:00", EndTimes = "12:00:00,22:00:00",
        }), StringComparison.Ordinal);

    [Fact]
    public void The_party_game_that_the_modes_advertise_is_chosen_where_they_lead()
    {
        OpenAll();
        // Looks at four different hours, in case the choice changes with the clock. Single also
        // fails if two games are chosen at once.
        for (int hour = 0; hour < 4; hour++)
        {
            var modes = (UIFightChoose)UIViewManager.Instance.OpenUI(UINames.UIFightChoose)!;
            UIViewManager.Instance.OpenUI(UINames.UIEntertainment);
            var chosen = SceneTree.FindAll<UIEntertainmentItemButton>().Single(game => game.isOn);
            Assert.Equal($"{chosen._name.Text} and {UIEntertainmentData.OpenedView.Count - 1} more", modes._entertainmentInfoText.Text); // as if it were the only one
            UIViewManager.Instance.ClearUI();
            Clock.Skip(3600);
        }
    }

    /// <summary>Parties for one don't count, and whoever had played some in vain couldn't see it.</summary>
    [Fact]
    public void The_locked_door_of_the_party_games_tells_how_many_matches_have_counted()
    {
        // Wins and losses both count: 1 + 2 = 3.
        UIPlayerData.SetPlayerBaseData(new() { BattleTimesMap = { [(int)WarType.Rank] = new() { WinTimes = 1, LoseTimes = 2 } } });
        var modes = (UIFightChoose)UIViewManager.Instance.OpenUI(UINames.UIFightChoose)!;
        Assert.True(modes._entertainmentMask.Active);
        Assert.StartsWith("3 of 5 ", modes.matchesPlayedText.Text, StringComparison.Ordinal);
    }

    /// <summary>The next press used to be for whatever the lobby advertised.</summary>
    [Fact]
    public void Back_from_a_party_game_the_same_one_is_chosen()
    {
        OpenAll();
        foreach (var game in UIEntertainmentData.SubView)
        {
            UIEntertainment.ReturnFrom(game.Type);
            Assert.Same(game, SceneTree.FindAll<UIEntertainmentItemButton>().Single(button => button.isOn).Data);
            UIViewManager.Instance.ClearUI();
        }
    }

    [Fact]
    public void Screens_hear_when_a_game_closes()
    {
        UIEntertainmentData.SetData(new() { SubViews = { new SubEntertainmentView { Id = 1, ValidWeekDays = "1,2,3,4,5,6,7", BeginTimes = "10:00:00", EndTimes = "12:01:30" } } });
        // With a clock that starts at noon, this leads to 12:01:01, when the game is still open.
        // The update below comes before the handler is added, so the first state isn't counted.
        Loop.Run(61);
        UIEntertainmentData.UpdateEntertainmentData();
        int heard = 0;
        UIEvents.OnEntertainmentChanged += () => heard++;
        // The first update changes nothing. After 61 more seconds it is 12:02:02, past the end at
        // 12:01:30, which is heard once; the third finds the game closed already and stays silent.
        foreach (int expected in (int[])[0, 1, 1])
        {
            UIEntertainmentData.UpdateEntertainmentData();
            Assert.Equal(expected, heard);
            Loop.Run(61);
        }
    }

    /// <summary>It lagged behind: who had just won a prize seemed to be far from it.</summary>
    [Fact]
    public void The_bar_of_the_weeks_wins_reaches_each_prize_when_it_is_won()
    {
        EntertainmentWeeklyRewardView[] prizes = [.. EntertainmentWinRewardStaticData.Instance.Data.Select(row => new EntertainmentWeeklyRewardView { Id = row.ID, Num = row.rewardPara })];
        var screen = (UIEntertainment)UIViewManager.Instance.OpenUI(UINames.UIEntertainment)!;
        foreach (var (i, prize) in prizes.Index())
        {
            // Exactly as many wins as this prize asks for, so the end of the bar must lie at the
            // middle of its button.
            UIEntertainmentData.SetData(new() { WinCount = prize.Num, WeeklyRewards = { prizes } });
            Loop.Tick();
            var corners = screen._winSlider.Get<RectTransform>()!.WorldCorners();
            // The value is a share of the bar's width: from 100 to 500, a value of 0.25 lies at
            // 200. A difference of 1 is allowed.
            float left = corners.Min(corner => corner.X), right = corners.Max(corner => corner.X);
            Assert.Equal(screen._awardButtons[i].Get<RectTransform>()!.WorldCentre.X, float.Lerp(left, right, screen._winSlider.Value), 1f);
        }
    }

    /// <summary>
    /// Opens every game of the table on all days and nearly round the clock, so that the hour of
    /// the test doesn't decide which ones there are.
    /// </summary>
    static void OpenAll()
    {
        SubEntertainmentView[] always = [.. EntertainmentStaticData.Instance.Data.Select(row =>
            new SubEntertainmentView { Id = row.ID, Type = (WarType)row.type, ValidWeekDays = "1,2,3,4,5,6,7", BeginTimes = "00:00:00", EndTimes = "23:59:59" })];
        UIEntertainmentData.SetData(new() { SubViews = { always } });
    }
}
