namespace Knockabout.Toybox.Sounds;

/// <summary>
/// A struck body: each way in which it can swing is a fading sine. High ones fade first ("loss"), and a soft mallet
/// hardly wakes them: an octave higher, a sine gets "hard" times the level.
/// </summary>
static class Strike
{
    /// <summary>Pitches of the ways of swinging, as multiples of the lowest.</summary>
    static float[] Ratios(string kind) => kind switch
    {
        "drum" => [1, 1.59f, 2.14f, 2.3f, 2.65f, 2.92f, 3.5f],
        "marimba" => [1, 3.93f, 9.2f],             // a bar carved below so that its second way is two octaves up
        "glass" => [1, 2.32f, 4.25f, 6.63f, 9.38f],
        "bell" => [.5f, 1, 1.19f, 1.5f, 2, 2.7f],
        "wood" => [1, 1.47f, 2.09f, 2.56f, 3.4f, 4.1f, 5.2f],
        _ => [1, 2.76f, 5.4f, 8.93f],              // a plain bar
    };

    public static void Add(float[] samples, Step step)
    {
        Curve pitch = step.Pitch();
        float hard = step.Number("hard", .4f) * (.4f + .6f * step.Take.Force), decay = step.Number("decay", .4f);
        float loss = step.Number("loss", 1), spread = step.Number("spread", 0);
        float contact = (1.2f - hard) * .001f * Step.Rate; // a soft mallet stays longer: no click
        foreach (float ratio in Ratios(step.Kind))
        {
            float own = ratio * (1 + spread * (step.Random.NextSingle() - .5f));
            float level = MathF.Pow(hard, MathF.Log2(MathF.Max(1, ratio))) * (.8f + .4f * step.Random.NextSingle());
            Swing(samples, pitch, own, level, decay / MathF.Pow(ratio, loss), contact);
        }
    }

    /// <summary>Turns a pointer round a circle that shrinks by 60 dB in "decay".</summary>
    static void Swing(float[] samples, Curve pitch, float ratio, float level, float decay, float contact)
    {
        if (level < .001f || pitch.At(0) * ratio > Step.Rate * .4f) return;
        float shrink = MathF.Exp(-6.9f / (decay * Step.Rate)), x = level, y = 0, cos = 0, sin = 0;
        int length = Math.Min(samples.Length, (int)(decay * 1.3f * Step.Rate));
        for (int i = 0; i < length; i++)
        {
            if (i == 0 || (pitch.Moves && i % 16 == 0))
                (sin, cos) = MathF.SinCos(MathF.Tau * pitch.At((float)i / Step.Rate) * ratio / Step.Rate);
            samples[i] += i < contact ? y * Shape.Smooth(i / contact) : y;
            (x, y) = (shrink * (x * cos - y * sin), shrink * (x * sin + y * cos));
        }
    }
}
