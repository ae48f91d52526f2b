/*
 * Loads the static data tables and checks that no error line reaches the log, and that on quite
 * different start days the season, its weeks, the shop's lowered prices and the welcome notice
 * agree with each other. Both tests go through ReloadAll, which refills whatever ITable.All holds.
 * The dated test sets the clock before it, so that the loading sees the pretended day. The tables
 * outlive a test, which is why Dispose loads them anew.
 */
using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Game.App;
using Knockabout.Game.Core;
using Xunit;

namespace Knockabout.Game.Tests.Core;

public class TableTests : FreshGame
{
    public override void Dispose()
    {
        base.Dispose();
        // Only after the base has reset the clock, or the next test would find tables loaded under
        // this test's day.
        ReloadAll();
    }

    [Fact]
    public void All_tables_load_without_a_complaint()
    {
        var complaints = new List<string>();
        void Listen(string line, bool isError) { if (isError) complaints.Add(line); }
        Log.Written += Listen;
        try
        {
            ReloadAll();
            foreach (var table in ITable.All.Values) Assert.NotEmpty(table.Rows);
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(complaints);
    }

    [Theory]
    [InlineData("2026-12-23")]
    [InlineData("2027-01-03")]    // the last day of the tables' year
    [InlineData("2027-01-04")]    // the first of the next
    [InlineData("2031-07-15")]
    [InlineData("2064-02-29")]
    public void Whenever_the_game_is_started_a_season_runs_with_its_weeks_and_its_sale(string day)
    {
        var today = DateTime.Parse(day, CultureInfo.InvariantCulture);
        Clock.Reset(today);
        ReloadAll();

        var season = SeasonInfoStaticData.Current;
        // InRange includes both ends, but the finish already belongs to the next season, hence one
        // tick less.
        Assert.InRange(today, TableDays.Date(season.startTime), TableDays.Date(season.finishTime).AddTicks(-1));
        Assert.Equal(season.startTime, SeasonInfoStaticData.GetSeasonInfo(season.ID)!.startTime);
        Assert.Equal(season.finishTime, SeasonInfoStaticData.GetSeasonInfo(season.ID + 1)!.startTime);

        var weeks = WeeklyChallengeStaticData.HowManyWeeks();
        // A season lasts whole weeks: one of 28 days must list 4 of them.
        Assert.Equal((TableDays.Date(season.finishTime) - TableDays.Date(season.startTime)).Days / 7, weeks.Count);
        Assert.Single(weeks, week => TableDays.Date(week) <= today && today < TableDays.Date(week).AddDays(7));
        Assert.All(weeks, week => Assert.Equal(DayOfWeek.Monday, TableDays.Date(week).DayOfWeek));

        Assert.Equal(4, ShopStaticData.Instance.Data.Count(goods => ShopStaticData.GetRealPrice(goods) < goods.price));
        Assert.Contains(NoticeStaticData.ActiveNoticeList, notice => notice.title == "Notice_Welcome");
    }

    static void ReloadAll()
    {
        foreach (var table in ITable.All.Values) table.ReloadData();
    }
}
