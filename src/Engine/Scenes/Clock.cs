namespace Knockabout.Engine.Scenes;

/// <summary>All times of the game. The loop drives it, so a test or a scripted run decides how fast it passes.</summary>
public static class Clock
{
    public const float Step = 0.02f;

    /// <summary>What times are counted in: the same number, without the error of a short one.</summary>
    public const double StepExactly = 0.02;

    static DateTime start = DateTime.UtcNow;

    /// <summary>Seconds that this tick lasts in the game; none while the scene is held.</summary>
    public static float FrameTime => Loop.IsHeld ? 0 : Step * TimeScale;

    /// <summary>Seconds of the game; stands still while the game is paused.</summary>
    public static double Time { get; private set; }

    /// <summary>
    /// For what swings or burns without end: the whole time as a short number would jerk after days. It goes from a thousand, when
    /// every flame has long been alight, to two thousand, and begins anew; any beat fits in between.
    /// </summary>
    public static float Beat => (float)(1000 + Time % 1000);

    /// <summary>Seconds since the program started, whatever the game does.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Seconds that this tick comes late: after a slow picture several are played at once.</summary>
    public static double Late { get; internal set; }

    public static float TimeScale { get; set; } = 1;

    public static long Frame { get; private set; }

    /// <summary>The wall clock. It moves with the ticks, so that a season can be played through in a minute.</summary>
    public static DateTime Now => UtcNow.ToLocalTime();

    /// <summary>The same where no hour is left out in spring, and none comes twice in autumn.</summary>
    public static DateTime UtcNow => start.AddSeconds(RealTime);

    internal static void Advance()
    {
        Frame++;
        if (!Loop.IsHeld) Time += StepExactly * TimeScale;
        RealTime += StepExactly;
    }

    /// <summary>Lets real time pass without a tick, after the window was too slow to play them all.</summary>
    public static void Skip(double seconds) => RealTime += seconds;

    /// <summary>The wall clock was set, or went on while the machine slept. Time itself does neither: whoever waits for an answer waits as long as ever.</summary>
    public static void MoveWall(double seconds) => start = start.AddSeconds(seconds);

    /// <summary>For whoever plays something again that began at another time.</summary>
    public static void Set(double time, double realTime, long frame) => (Time, RealTime, Frame) = (time, realTime, frame);

    public static void Reset(DateTime? now = null)
    {
        (Time, RealTime, Late, Frame, TimeScale) = (0, 0, 0, 0, 1);
        start = now?.ToUniversalTime() ?? DateTime.UtcNow;
    }
}
