using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>Turns a recipe into samples: each layer runs through its blocks, then all are mixed.</summary>
static class Mixer
{
    public const float Ceiling = .84f; // -1.5 dB: players that resample may overshoot a little

    /// <summary>Recipes also come with packs, and nobody waits for an hour of thunder.</summary>
    const int MostSeconds = 60, MostTimes = 500;

    /// <summary>Of all steps of a sound, each its seconds times its letters, as a long curve takes longer. The game's own need up to 5,000.</summary>
    const int MostWork = 30_000;

    static readonly Dictionary<string, Action<float[], Step>> Blocks = new()
    {
        ["tone"] = Tone.Add, ["noise"] = Noise.Add, ["pluck"] = Pluck.Add, ["strike"] = Strike.Add, ["voice"] = Voice.Add,
        ["env"] = Shape.Envelope, ["amp"] = Shape.Amplitude, ["wobble"] = Shape.Wobble,
        ["lowpass"] = Filter.Apply, ["highpass"] = Filter.Apply, ["bandpass"] = Filter.Apply,
        ["echo"] = Echo.Apply, ["room"] = Room.Apply, ["saturate"] = Saturate.Apply,
    };

    static readonly Line Floor = new("highpass cut 35"); // no standing offset, no rumble that only warms the speaker

    public static float[] Mix(Recipe recipe, Take take)
    {
        float length = take.Length > 0 ? take.Length : new Step(recipe.Head, take, 0).Number("length", .5f);
        if (length > MostSeconds) throw new FormatException($"no effect lasts {length} s");
        var mix = new float[Count(length)];
        double work = length * LettersOf(recipe.Mix);
        foreach (Layer layer in recipe.Layers)
        {
            int times = (int)new Step(layer.Head, take, length).Number("times", 1);
            if (times > MostTimes) throw new FormatException($"a layer is laid {times} times");
            for (int turn = 0; turn < times; turn++) Lay(mix, layer, take, length, turn, times, ref work);
        }
        Run(mix, recipe.Mix, take, length);
        Run(mix, [Floor], take, length);
        return mix;
    }

    /// <summary>
    /// A layer's gain is its peak in dB, whatever its blocks do. "times" lays it again and again, "every" so many seconds;
    /// "gain" and "up" (semitones) may glide from the first time to the last.
    /// </summary>
    static void Lay(float[] mix, Layer layer, Take take, float whole, int turn, int times, ref double work)
    {
        var head = new Step(layer.Head, take, times - 1);
        float at = head.Number("at", 0) + turn * head.Number("every", 0);
        float length = Math.Min(head.Number("length", whole), whole - at);
        if (at < 0) throw new FormatException("a layer begins before its sound");
        if (length <= 0) return;
        if ((work += length * LettersOf(layer.Steps)) > MostWork) throw new FormatException("it takes too long to make");
        float up = head.Curve("up", "0").At(turn) + head.Number("vary", 0) * (take.Random.NextSingle() * 2 - 1);

        var samples = new float[Count(length)];
        Run(samples, layer.Steps, take with { Pitch = take.Pitch * MathF.Pow(2, up / 12) }, length);
        float gain = Decibel(head.Curve("gain", "0").At(turn)) / Peak(samples);
        int start = Count(at), end = Math.Min(samples.Length, mix.Length - start);
        for (int i = 0; i < end; i++) mix[start + i] += samples[i] * gain;
    }

    static void Run(float[] samples, List<Line> steps, Take take, float length)
    {
        foreach (Line line in steps)
        {
            if (!Blocks.TryGetValue(line.Name, out var block)) throw new FormatException($"there is no block '{line.Name}'");
            try
            {
                block(samples, new Step(line, take, length));
            }
            catch (FormatException e)
            {
                throw new FormatException($"'{line.Text}': {e.Message}", e);
            }
        }
    }

    public static void Scale(float gain, params float[][] channels)
    {
        foreach (float[] channel in channels)
            for (int i = 0; i < channel.Length; i++) channel[i] *= gain;
    }

    /// <summary>Never quite 0, so that it can be divided by.</summary>
    public static float Peak(float[] samples)
    {
        float peak = 1e-6f;
        foreach (float sample in samples) peak = MathF.Max(peak, MathF.Abs(sample));
        return peak;
    }

    public static float Decibel(float level) => MathF.Pow(10, level / 20);

    /// <summary>Presses channels side by side into 16 bits.</summary>
    public static Samples Press(params float[][] channels)
    {
        int width = channels.Length;
        var data = new short[channels[0].Length * width];
        for (int channel = 0; channel < width; channel++)
            for (int i = 0; i < channels[channel].Length; i++)
                data[i * width + channel] = (short)MathF.Round(Math.Clamp(channels[channel][i], -1, 1) * short.MaxValue);
        return new Samples(data, width);
    }

    static int LettersOf(List<Line> steps) => steps.Sum(step => step.Text.Length);

    static int Count(float seconds) => (int)(seconds * Step.Rate);
}
