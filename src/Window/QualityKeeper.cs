using Knockabout.Engine.Drawing;

namespace Knockabout.Window;

/// <summary>Steps down to what the machine can draw fluently, for players who have chosen nothing themselves.</summary>
public sealed class QualityKeeper(TimeProvider time)
{
    /// <summary>The first pictures are slow everywhere, while shaders and meshes arrive.</summary>
    const int Ignored = 15, Judged = 25;

    /// <summary>The slower the machine, the fewer pictures it takes to know; but a single one may have waited for something else.</summary>
    const int FewestJudged = 3;

    /// <summary>Of a picture. Soft letters are worse than what is only not fluent.</summary>
    const double SlowSeconds = 0.045, TooSlowForSharpness = 0.09;

    const double LongestIgnored = 1, LongestJudged = 2;

    static readonly Quality[] steps = [Quality.High, Quality.Medium, Quality.Low, Quality.Small];

    long last = time.GetTimestamp();
    bool isJudging;
    int pictures, slow;
    double seconds;

    public QualityKeeper() : this(TimeProvider.System) { }

    /// <summary>Call it after each picture.</summary>
    public Quality Judge(Quality current)
    {
        long now = time.GetTimestamp();
        double length = time.GetElapsedTime(last, now).TotalSeconds;
        (last, pictures, seconds) = (now, pictures + 1, seconds + length);
        if (length > (current == Quality.Low ? TooSlowForSharpness : SlowSeconds)) slow++;
        bool isEnough = isJudging ? pictures >= Judged || seconds > LongestJudged && pictures >= FewestJudged : pictures >= Ignored || seconds > LongestIgnored;
        if (!isEnough) return current;

        bool isTooMuch = isJudging && slow > pictures / 2;
        isJudging = !isTooMuch;
        (pictures, slow, seconds) = (0, 0, 0);
        int step = Array.IndexOf(steps, current);
        return isTooMuch && step >= 0 && step < steps.Length - 1 ? steps[step + 1] : current;
    }
}
