namespace Knockabout.Toybox.Sounds;

/// <summary>Measures as loud as people hear (ITU-R BS.1770): treble counts more, deep bass hardly. In LUFS.</summary>
static class Loudness
{
    const int Slice = Step.Rate / 100;

    /// <summary>The loudest stretch of a sound. The ear sums up about .2 s, so a short click needs more level than a long tone.</summary>
    public static float Loudest(float[] samples)
    {
        const int window = 20;
        double[] slices = Slices([samples]);
        double sum = 0, most = 0;
        for (int i = 0; i < slices.Length; i++)
        {
            sum += slices[i] - (i >= window ? slices[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return Lufs(most / window);
    }

    /// <summary>The loudness of a piece of music, without its rests.</summary>
    public static float Whole(params float[][] channels)
    {
        const int window = 40;
        double[] slices = Slices(channels);
        double[] blocks = Enumerable.Range(0, Math.Max(1, (slices.Length - window) / 10))
            .Select(block => slices.Skip(block * 10).Take(window).Average()).ToArray();
        double gate = blocks.Average() / 10;
        return Lufs(blocks.Where(block => block >= gate).Average());
    }

    static float Lufs(double energy) => (float)(10 * Math.Log10(energy + 1e-12) - .691);

    /// <summary>The mean energy of each hundredth of a second, as the ear weighs it.</summary>
    static double[] Slices(float[][] channels)
    {
        var slices = new double[(channels[0].Length + Slice - 1) / Slice];
        foreach (float[] channel in channels)
        {
            double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
            for (int i = 0; i < channel.Length; i++)
            {
                double a = channel[i] + 1.69065929318241 * a1 - .73248077421585 * a2; // a head lifts the treble
                double head = 1.53512485958697 * a - 2.69169618940638 * a1 + 1.19839281085285 * a2;
                double b = head + 1.99004745483398 * b1 - .99007225036621 * b2;       // and the ear loses the bass
                double heard = b - 2 * b1 + b2;
                (a2, a1, b2, b1) = (a1, a, b1, b);
                slices[i / Slice] += heard * heard / Slice;
            }
        }
        return slices;
    }
}
