using Knockabout.Engine.Assets;
using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>Makes one variant of an effect, as loud as its group is meant to be.</summary>
static class EffectMaker
{
    static readonly Kept<Dictionary<string, float>> levels =
        new(() => RecipeReader.Pairs("groups").ToDictionary(pair => pair.Key, pair => Curve.Number(pair.Value)));

    public static Samples Make(Recipe recipe, int variant)
    {
        var random = new Random(Seed(recipe.Name) + variant);
        var head = new Step(recipe.Head, new Take(random), 0);
        float vary = head.Number("vary", .4f) * (random.NextSingle() * 2 - 1);
        float[] samples = Mixer.Mix(recipe, new Take(random, MathF.Pow(2, vary / 12)));
        float seam = head.Number("loop", 0);
        samples = seam > 0 ? Join(samples, (int)(seam * Step.Rate)) : Trim(samples);

        float target = levels.Value[recipe.Head.Value("group")!] + head.Number("level", 0);
        Mixer.Scale(Mixer.Decibel(target - Loudness.Loudest(samples)), samples);
        Limiter.Apply(Mixer.Ceiling, samples);
        return Mixer.Press(samples);
    }

    /// <summary>Fades the end of a loop over its start: the last sample then leads on to the first.</summary>
    static float[] Join(float[] samples, int seam)
    {
        float[] loop = samples[..^seam];
        for (int i = 0; i < seam; i++)
        {
            (float rise, float fall) = MathF.SinCos(MathF.PI / 2 * i / seam);
            loop[i] = loop[i] * rise + samples[loop.Length + i] * fall;
        }
        return loop;
    }

    /// <summary>Cuts silence off the end and lets both edges begin and end at nothing.</summary>
    static float[] Trim(float[] samples)
    {
        float quiet = Mixer.Peak(samples) * .001f;
        int end = samples.Length, edge = Step.Rate / 100;
        while (end > edge && MathF.Abs(samples[end - 1]) < quiet) end--;
        samples = samples[..end];
        for (int i = 0; i < edge; i++) samples[end - 1 - i] *= Shape.Smooth((float)i / edge);
        for (int i = 0; i < 24; i++) samples[i] *= i / 24f;
        return samples;
    }

    /// <summary>The same on every run, unlike string.GetHashCode: a sound that was checked stays as it was.</summary>
    static int Seed(string name) => name.Aggregate(17, (sum, letter) => sum * 31 + letter & 0xFFFFFF);
}
