using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public sealed class PaceTests : FreshGame
{
    [Fact]
    public void After_a_night_in_which_the_machine_slept_it_is_the_next_day()
    {
        var wall = new Wall();
        var pace = new Pace(wall);
        var (date, time) = (Clock.Now.Date, Clock.Time);
        wall.Passed = TimeSpan.FromDays(1);
        for (int i = 0; i < 3; i++) pace.Play();
        Assert.Equal(date.AddDays(1), Clock.Now.Date);
        Assert.InRange(Clock.Time - time, 0, 10); // a fight goes on where it was
    }

    [Fact]
    public void A_clock_that_was_ahead_is_set_right_while_the_game_runs()
    {
        var wall = new Wall();
        var pace = new Pace(wall);
        var (date, time) = (Clock.Now.Date, Clock.RealTime);
        wall.Passed = TimeSpan.FromDays(-1);
        for (int i = 0; i < 3; i++) pace.Play();
        Assert.Equal(date.AddDays(-1), Clock.Now.Date);
        Assert.InRange(Clock.RealTime - time, 0, 10);
    }

    sealed class Wall : TimeProvider
    {
        readonly DateTimeOffset start = System.GetUtcNow();

        public TimeSpan Passed { get; set; }

        public override DateTimeOffset GetUtcNow() => start + Passed;
    }
}
