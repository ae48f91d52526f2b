namespace Knockabout.Engine.Ui;

/// <summary>How a movement gains and loses speed: from 0 to 1 on the way from 0 to 1.</summary>
public enum Easing { Linear, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, BackOut, BounceOut }

static class Easings
{
    const float Overshoot = 1.70158f;

    public static float Apply(this Easing easing, float t) => easing switch
    {
        Easing.QuadIn => t * t,
        Easing.QuadOut => t * (2 - t),
        Easing.QuadInOut => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
        Easing.CubicIn => t * t * t,
        Easing.CubicOut => 1 - MathF.Pow(1 - t, 3),
        Easing.BackOut => 1 + (Overshoot + 1) * MathF.Pow(t - 1, 3) + Overshoot * (t - 1) * (t - 1),
        Easing.BounceOut => Bounce(t),
        _ => t,
    };

    static float Bounce(float t)
    {
        const float steepness = 7.5625f, span = 2.75f;
        // Three hops, each shorter and lower than the one before.
        if (t < 1 / span) return steepness * t * t;
        if (t < 2 / span) return steepness * (t -= 1.5f / span) * t + 0.75f;
        if (t < 2.5f / span) return steepness * (t -= 2.25f / span) * t + 0.9375f;
        return steepness * (t -= 2.625f / span) * t + 0.984375f;
    }
}
