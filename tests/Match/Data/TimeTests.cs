/*
 * Checks the game clock and the Unix time conversions of Util against local time in Berlin, a zone
 * held from before each test until Dispose.
 */
using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Tests.Data;

/// <summary>Clocks are changed twice a year, also while the game runs.</summary>
public sealed class TimeTests : FreshGame
{
    readonly Zone zone = new("Europe/Berlin");

    public override void Dispose()
    {
        zone.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("2027-03-28 01:30", 1, "2027-03-28 03:30")]
    [InlineData("2027-10-31 01:30", 1, "2027-10-31 02:30")]
    [InlineData("2027-10-31 01:30", 2, "2027-10-31 02:30")]
    public void A_game_that_runs_through_the_night_changes_its_clock(string evening, int hours, string later)
    {
        Clock.Reset(Parse(evening));
        // Skip counts seconds that really pass. In March one hour after 01:30 is 03:30, because
        // 02:00 to 03:00 is left out; in October 02:30 is reached after one hour and again after
        // two.
        Clock.Skip(hours * 3600);
        Assert.Equal(Parse(later), Clock.Now);
    }

    [Theory]
    [InlineData("2027-01-15 12:00", 1)]
    [InlineData("2027-07-15 12:00", 2)]
    public void Letters_have_the_date_and_hour_at_which_they_were_written(string time, int ahead)
    {
        // The offset is given by hand, 1 in winter and 2 in summer, so the expected moment doesn't
        // depend on the zone under test.
        long moment = new DateTimeOffset(Parse(time), TimeSpan.FromHours(ahead)).ToUnixTimeSeconds();
        Assert.Equal((Parse(time), moment), (Util.ToDateTime2(moment), Util.ToUnixSeconds(Parse(time))));
    }

    static DateTime Parse(string time) => DateTime.Parse(time, CultureInfo.InvariantCulture);
}
