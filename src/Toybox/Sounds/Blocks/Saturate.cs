namespace Knockabout.Toybox.Sounds;

/// <summary>Presses loud parts together as tape does: "drive" in dB. Warmer and denser, never hard.</summary>
static class Saturate
{
    public static void Apply(float[] samples, Step step)
    {
        float drive = Mixer.Decibel(step.Number("drive", 6)) / Mixer.Peak(samples);
        for (int i = 0; i < samples.Length; i++) samples[i] = MathF.Tanh(samples[i] * drive);
    }
}
