namespace Knockabout.Toybox.Sounds;

/// <summary>Keeps peaks below a ceiling. The gain sinks before a peak comes and rises slowly after it, so nothing cracks.</summary>
static class Limiter
{
    static readonly float Sink = Mixer.Decibel(10 / (.0015f * Step.Rate)), Rise = Mixer.Decibel(20 / (.5f * Step.Rate)); // 10 dB in 1.5 ms, 20 in .5 s

    /// <summary>All channels share one gain, or the stereo picture would tilt. Going round twice makes loops meet.</summary>
    public static void Apply(float ceiling, params float[][] channels)
    {
        if (channels.Max(Mixer.Peak) <= ceiling) return;
        int length = channels[0].Length;
        var gain = new float[length];
        for (int i = 0; i < length; i++)
        {
            float peak = ceiling;
            foreach (float[] channel in channels) peak = MathF.Max(peak, MathF.Abs(channel[i]));
            gain[i] = ceiling / peak;
        }
        float last = 1;
        for (int round = 0; round < 2; round++)
            for (int i = length - 1; i >= 0; i--) last = gain[i] = MathF.Min(gain[i], last * Sink);
        for (int round = 0; round < 2; round++)
            for (int i = 0; i < length; i++) last = gain[i] = MathF.Min(gain[i], last * Rise);
        foreach (float[] channel in channels)
            for (int i = 0; i < length; i++) channel[i] *= gain[i];
    }
}
