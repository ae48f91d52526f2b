using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public sealed class PaceTests : FreshGame
{
    /// <summary>Nobody's line to the lobby is taken for dead because of it.</summary>
    [Theory]
    [InlineData(1)] // the machine has slept over night, or its clock was late
    [InlineData(-1)] // it was ahead
    public void When_the_clock_on_the_wall_jumps_the_date_does_but_nobody_has_waited(int days)
    {
        var wall = new Wall();
        var pace = new Pace(wall);
        var (date, time, realTime) = (Clock.Now.Date, Clock.Time, Clock.RealTime);
        wall.Passed = TimeSpan.FromDays(days);
        for (int i = 0; i < 3; i++) pace.Play();
        Assert.Equal(date.AddDays(days), Clock.Now.Date);
        Assert.InRange(Clock.Time - time, 0, 10); // a fight goes on where it was
        Assert.InRange(Clock.RealTime - realTime, 0, 10);
    }

    /// <summary>A host's laptop was shut for a moment, and the team of its guests was gone as they "had been away".</summary>
    [Fact]
    public void Nobody_has_waited_while_the_program_was_stopped()
    {
        var wall = new Wall();
        var pace = new Pace(wall);
        var (date, realTime) = (Clock.UtcNow, Clock.RealTime);
        (wall.Passed, wall.Measured) = (TimeSpan.FromSeconds(40), TimeSpan.FromSeconds(40));
        double due = 0;
        using var look = Loop.Add(Phase.Messages, () => due = Math.Max(due, Clock.RealTime + Clock.Late));
        for (int i = 0; i < 3; i++) pace.Play();
        Assert.InRange((Clock.UtcNow - date).TotalSeconds, 39.9, 50);
        Assert.InRange(Clock.RealTime - realTime, 0, 10);
        Assert.InRange(due - Clock.RealTime, -1, 1); // online, all rivals stood still until then
    }

    /// <summary>In a game that nobody ever closes.</summary>
    [Fact]
    public void What_swings_does_so_as_evenly_after_a_month()
    {
        Clock.Set(time: 30 * 86_400, realTime: 0, frame: 0);
        float before = Clock.Beat;
        Loop.Tick();
        Assert.Equal(Clock.Step, Clock.Beat - before, 0.001f);
    }

    sealed class Wall : TimeProvider
    {
        readonly DateTimeOffset start = System.GetUtcNow();

        public TimeSpan Passed { get; set; }

        /// <summary>By the stopwatch, which stands still on some systems while they sleep.</summary>
        public TimeSpan Measured { get; set; }

        public override DateTimeOffset GetUtcNow() => start + Passed;

        public override long GetTimestamp() => System.GetTimestamp() + (long)(Measured.TotalSeconds * TimestampFrequency);
    }
}
