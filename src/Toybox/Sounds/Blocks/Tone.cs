namespace Knockabout.Toybox.Sounds;

/// <summary>An oscillator: sine, triangle, saw or square, with vibrato and drift (semitones); "fm" adds bell and reed colours to the sine.</summary>
static class Tone
{
    public static void Add(float[] samples, Step step)
    {
        Curve pitch = step.Pitch(), depth = step.Curve("vibrato", "0"), colour = step.Curve("fm", "0");
        float speed = step.Number("speed", 5.5f), ratio = step.Number("ratio", 2), detune = step.Number("detune", 0);
        Func<float, float, float> wave = step.Kind switch { "triangle" => Triangle, "saw" => Saw, "square" => Square, _ => Sine };
        float drift = step.Number("drift", 0), sway = 0, phase = 0, second = 0, advance = 0, amount = 0;
        uint seed = (uint)step.Random.Next() | 1;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 16 == 0) // often enough for the ear, and it saves most of the work
            {
                float time = (float)i / Step.Rate;
                sway = .995f * sway + drift * .1f * Noise.Next(ref seed); // no breath and no bow is quite even
                float bend = depth.At(time) * MathF.Sin(MathF.Tau * speed * time) + detune + sway;
                advance = pitch.At(time) * MathF.Pow(2, bend / 12) / Step.Rate;
                amount = colour.At(time) / MathF.Tau;
            }
            samples[i] += amount == 0 ? wave(phase, advance) : Sine(phase + amount * Sine(second, 0), 0);
            if ((phase += advance) >= 1) phase--;
            if ((second += advance * ratio) >= 1) second--;
        }
    }

    static float Sine(float phase, float advance) => MathF.Sin(MathF.Tau * phase);

    static float Triangle(float phase, float advance) => 1 - 4 * MathF.Abs(phase - .5f);

    static float Square(float phase, float advance) =>
        Saw(phase, advance) - Saw(phase < .5f ? phase + .5f : phase - .5f, advance);

    /// <summary>A falling ramp whose jump is rounded over two samples, so that high notes don't whistle falsely.</summary>
    public static float Saw(float phase, float advance)
    {
        float value = 1 - 2 * phase;
        if (phase < advance) { float x = phase / advance; value += x + x - x * x - 1; }
        else if (phase > 1 - advance) { float x = (phase - 1) / advance; value += x * x + x + x + 1; }
        return value;
    }
}
