namespace Knockabout.Toybox.Sounds;

/// <summary>A plucked string: a burst of noise runs round a loop as long as the string and loses its edge on each turn.</summary>
static class Pluck
{
    /// <summary>Of 10 Hz, which nobody hears as a tone.</summary>
    const int LongestPeriod = Step.Rate / 10;

    public static void Add(float[] samples, Step step)
    {
        float period = Step.Rate / step.Pitch().At(0);
        if (!(period < LongestPeriod)) throw new FormatException("no string swings that slowly");
        float soft = Math.Clamp(1 - step.Number("hard", .5f) * (.5f + .5f * step.Take.Force), 0, .98f);
        float damp = step.Number("damp", .4f) * .5f; // share of the neighbour: half a sample of delay at .5
        int whole = (int)(period - damp - .1f);
        float part = period - damp - whole, tune = (1 - part) / (1 + part);
        float keep = MathF.Exp(-6.9f * period / (step.Number("decay", 1.5f) * Step.Rate));

        float[] loop = Excite(whole, soft, step.Number("at", .2f), step.Random);
        float before = 0, allIn = 0, allOut = 0;
        for (int i = 0, at = 0; i < samples.Length; i++)
        {
            float now = loop[at];
            samples[i] += now;
            float smooth = keep * ((1 - damp) * now + damp * before);
            before = now;
            allOut = tune * (smooth - allOut) + allIn; // an allpass holds the fraction of a sample that tunes the string
            allIn = smooth;
            loop[at] = allOut;
            if (++at == whole) at = 0;
        }
    }

    /// <summary>Noise through a softening finger; the comb leaves out the overtones that rest where the finger plucks.</summary>
    static float[] Excite(int length, float soft, float place, Random random)
    {
        var burst = new float[length];
        float smooth = 0, smoother = 0;
        for (int i = -length; i < length; i++)
        {
            smooth += (1 - soft) * (random.NextSingle() * 2 - 1 - smooth);
            smoother += (1 - soft) * (smooth - smoother);
            if (i >= 0) burst[i] = smoother;
        }
        int gap = Math.Max(1, (int)(length * place));
        var combed = new float[length];
        for (int i = 0; i < length; i++) combed[i] = burst[i] - burst[(i + gap) % length];
        return combed;
    }
}
