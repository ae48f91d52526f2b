namespace Knockabout.Toybox.Sounds;

/// <summary>Noise: white (breath), pink (cloth), brown (wind, rumble), or crackle (single grains, "rate" a second).</summary>
static class Noise
{
    public static void Add(float[] samples, Step step)
    {
        uint seed = (uint)step.Random.Next() | 1;
        float rate = step.Number("rate", 40) / Step.Rate * 2 - 1, slow = 0, middle = 0, fast = 0;
        bool pink = step.Kind == "pink", brown = step.Kind == "brown", crackle = step.Kind == "crackle";
        for (int i = 0; i < samples.Length; i++)
        {
            float white = Next(ref seed);
            if (pink) // three leaky sums, one for each third of what we hear, fall by 3 dB an octave together
            {
                slow = .9976f * slow + .032f * white;
                middle = .963f * middle + .095f * white;
                fast = .57f * fast + .337f * white;
                samples[i] += slow + middle + fast + white * .06f;
            }
            else if (brown) samples[i] += slow = .996f * slow + .09f * white;
            else if (!crackle || Next(ref seed) < rate) samples[i] += white;
        }
    }

    /// <summary>The next of a quick row of random numbers from -1 to 1.</summary>
    public static float Next(ref uint seed)
    {
        seed ^= seed << 13;
        seed ^= seed >> 17;
        seed ^= seed << 5;
        return (int)seed * (1f / int.MaxValue);
    }
}
