namespace Knockabout.Toybox.Sounds;

/// <summary>
/// Lowpass, highpass and bandpass whose "cut" may glide; "q" above 1 lets the edge sing.
/// With "touch" 1, a note played half as hard has half the cut.
/// </summary>
struct Filter
{
    float damping, a1, a2, a3, one, two;

    /// <summary>A state variable filter solved for the present sample: it stays calm while the cut moves.</summary>
    public void Set(float cut, float q)
    {
        float g = MathF.Tan(MathF.PI * Math.Clamp(cut, 10, Step.Rate * .45f) / Step.Rate);
        damping = 1 / q;
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    void Next(float input, out float low, out float band)
    {
        float rest = input - two;
        band = a1 * one + a2 * rest;
        low = two + a2 * one + a3 * rest;
        one = 2 * band - one;
        two = 2 * low - two;
    }

    public float Low(float input)
    {
        Next(input, out float low, out _);
        return low;
    }

    public float Band(float input)
    {
        Next(input, out _, out float band);
        return band * damping;
    }

    public float High(float input)
    {
        Next(input, out float low, out float band);
        return input - damping * band - low;
    }

    public static void Apply(float[] samples, Step step)
    {
        Curve cut = step.Curve("cut", "1000").Times(MathF.Pow(step.Take.Force, step.Number("touch", 0)));
        float q = step.Number("q", .7f);
        string name = step.Line.Name;
        bool low = name == "lowpass", high = name == "highpass";
        var filter = new Filter();
        for (int i = 0; i < samples.Length; i++)
        {
            if (i == 0 || (cut.Moves && i % 16 == 0)) filter.Set(cut.At((float)i / Step.Rate), q);
            samples[i] = low ? filter.Low(samples[i]) : high ? filter.High(samples[i]) : filter.Band(samples[i]);
        }
    }
}
