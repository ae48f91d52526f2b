using Knockabout.Engine.Drawing;

namespace Knockabout.Window;

/// <summary>
/// Steps down to what the machine can draw fluently, for players who have chosen nothing themselves. It may only have been busy
/// then, so a better quality is tried later, until that goes wrong once.
/// </summary>
public sealed class QualityKeeper(TimeProvider time)
{
    /// <summary>The first pictures are slow everywhere, while shaders and meshes arrive.</summary>
    const int Ignored = 15, Judged = 25;

    /// <summary>The slower the machine, the fewer pictures it takes to know; but a single one may have waited for something else.</summary>
    const int FewestJudged = 3;

    /// <summary>Of a picture. Soft letters are worse than what is only not fluent.</summary>
    const double SlowSeconds = 0.045, TooSlowForSharpness = 0.09;

    const double LongestIgnored = 1, LongestJudged = 2;

    /// <summary>Seconds without trouble before a better quality is tried.</summary>
    const double LongEnough = 20;

    static readonly Quality[] steps = [Quality.High, Quality.Medium, Quality.Low, Quality.Small];

    long last = time.GetTimestamp();
    bool isJudging;
    int pictures, slow;
    double seconds, fluent;
    bool hasClimbed;

    /// <summary>Only where it counts: the lobby is drawn faster than a fight.</summary>
    public bool MayClimb { get; set; }

    /// <summary>Nothing better is tried.</summary>
    public Quality Best { get; set; } = Quality.High;

    /// <summary>A better quality than the present one was too much.</summary>
    public bool IsSure { get; private set; }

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
        fluent = isTooMuch || !MayClimb ? 0 : fluent + seconds;
        (pictures, slow, seconds) = (0, 0, 0);
        int step = Array.IndexOf(steps, current);
        if (isTooMuch && step >= 0 && step < steps.Length - 1)
        {
            IsSure = hasClimbed;
            return steps[step + 1];
        }
        if (fluent < LongEnough || IsSure || step <= Array.IndexOf(steps, Best)) return current;
        (isJudging, hasClimbed, fluent) = (false, true, 0);
        return steps[step - 1];
    }
}
