namespace Knockabout.Toybox.Sounds;

/// <summary>How loud a layer is over time: "env" for blows and held notes, "amp" for any drawn curve, "wobble" for trembling.</summary>
static class Shape
{
    /// <summary>Rises for "attack", stays for "hold", then falls by 60 dB in "decay"; "release" fades the end.</summary>
    public static void Envelope(float[] samples, Step step)
    {
        float attack = step.Number("attack", .002f) * Step.Rate, release = step.Number("release", .005f) * Step.Rate;
        float hold = attack + step.Number("hold", 0) * Step.Rate, decay = step.Number("decay", 0) * Step.Rate;
        float fall = decay > 0 ? MathF.Exp(-6.9f / decay) : 1, level = 1;
        int end = samples.Length - 1;
        for (int i = 0; i <= end; i++)
        {
            if (i > hold && (level *= fall) < 1e-5f) level = 0; // numbers near nothing are slow to reckon with
            float gain = level;
            if (i < attack) gain *= Smooth(i / attack);
            if (end - i < release) gain *= Smooth((end - i) / release);
            samples[i] *= gain;
        }
    }

    public static void Amplitude(float[] samples, Step step)
    {
        Curve level = step.Curve("level", "1");
        for (int i = 0; i < samples.Length; i++) samples[i] *= level.At((float)i / Step.Rate);
    }

    public static void Wobble(float[] samples, Step step)
    {
        Curve rate = step.Curve("rate", "6"), depth = step.Curve("depth", ".5");
        float phase = step.Random.NextSingle(), advance = 0, half = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 16 == 0)
            {
                advance = rate.At((float)i / Step.Rate) / Step.Rate;
                half = depth.At((float)i / Step.Rate) / 2;
            }
            phase += advance;
            samples[i] *= 1 - half - half * MathF.Sin(MathF.Tau * phase);
        }
    }

    /// <summary>A bend from 0 to 1 without corners: corners are heard as clicks.</summary>
    public static float Smooth(float way) => way >= 1 ? 1 : way <= 0 ? 0 : way * way * (3 - 2 * way);
}
