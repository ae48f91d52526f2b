namespace Knockabout.Engine.Scenes;

/// <summary>
/// Keeps the game in step with the clock on the wall. A machine too slow to play all ticks plays the game slower instead
/// of falling ever farther behind.
/// </summary>
public sealed class Pace(TimeProvider wall)
{
    const int MostAtOnce = 12;

    /// <summary>Seconds; smaller differences aren't worth a jump.</summary>
    const double ShortestJump = 60;

    /// <summary>Seconds at once that no slow picture takes: the machine has slept, on a system where the stopwatch doesn't, or the program was stopped.</summary>
    const double ShortestSleep = 5;

    readonly long started = wall.GetTimestamp();
    readonly DateTimeOffset begun = wall.GetUtcNow();
    double last, due, jumped;

    public Pace() : this(TimeProvider.System) { }

    /// <summary>How much of the next tick has passed already, from 0 to 1.</summary>
    public float Blend => (float)(due / Clock.Step);

    /// <summary>Plays the ticks that are due.</summary>
    public void Play()
    {
        double now = wall.GetElapsedTime(started).TotalSeconds;
        due += now - last;
        last = now;
        ForgetSleep();
        FollowTheWall();
        for (int played = 0; due >= Clock.Step && played < MostAtOnce; played++)
        {
            Clock.Late = due - Clock.Step;
            Loop.Tick();
            due -= Clock.Step;
        }
        if (due < Clock.Step) return;

        double dropped = Math.Floor(due / Clock.Step) * Clock.Step;
        Clock.Skip(dropped);
        due -= dropped;
    }

    /// <summary>
    /// A lobby that wakes gives its guests as long as ever to come back. Before any tick: one that is counted as that late would date the
    /// news of an online match so far ahead that rivals stood still until then.
    /// </summary>
    void ForgetSleep()
    {
        if (due < ShortestSleep) return;
        double slept = due - MostAtOnce * Clock.Step;
        due -= slept;
        Clock.MoveWall(slept);
    }

    /// <summary>
    /// On many systems a stopwatch stands still while the machine sleeps: the next morning it would still be yesterday.
    /// And a clock that was wrong is set right one day.
    /// </summary>
    void FollowTheWall()
    {
        double missed = (wall.GetUtcNow() - begun).TotalSeconds - last - jumped;
        if (Math.Abs(missed) < ShortestJump) return;
        jumped += missed;
        Clock.MoveWall(missed);
    }

    /// <summary>For processes that draw nothing.</summary>
    public void PlayUntilTheEnd()
    {
        Loop.IsLive = true;
        while (!Loop.IsOver)
        {
            Play();
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(Clock.Step - due, 0.001)));
        }
    }
}
