using System.Diagnostics;
using Knockabout.Engine.Drawing;

namespace Knockabout.Window;

/// <summary>Steps down to what the machine can draw fluently, for players who have chosen nothing themselves.</summary>
sealed class QualityKeeper
{
    /// <summary>The first pictures are slow everywhere, while shaders and meshes arrive.</summary>
    const int Ignored = 15, Judged = 25;

    const double SlowSeconds = 0.045;

    static readonly Quality[] steps = [Quality.High, Quality.Medium, Quality.Low];

    readonly Stopwatch watch = new();
    int pictures, slow;

    /// <summary>Call it after each picture.</summary>
    public Quality Judge(Quality current)
    {
        bool isSlow = watch.Elapsed.TotalSeconds > SlowSeconds;
        watch.Restart();
        if (++pictures <= Ignored) return current;
        if (isSlow) slow++;
        if (pictures < Ignored + Judged) return current;

        bool isTooMuch = slow > Judged / 2;
        (pictures, slow) = (isTooMuch ? 0 : Ignored, 0);
        int step = Array.IndexOf(steps, current);
        return isTooMuch && step >= 0 && step < steps.Length - 1 ? steps[step + 1] : current;
    }
}
