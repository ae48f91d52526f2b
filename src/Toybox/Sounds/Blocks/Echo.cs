namespace Knockabout.Toybox.Sounds;

/// <summary>Repeats that come back every "time" seconds, each softer ("keep") and duller than the last.</summary>
static class Echo
{
    public static void Apply(float[] samples, Step step)
    {
        int gap = Math.Max(1, (int)(step.Number("time", .12f) * Step.Rate));
        float keep = step.Number("keep", .35f), wet = step.Number("wet", .4f), dull = 0;
        var line = new float[gap];
        for (int i = 0, at = 0; i < samples.Length; i++)
        {
            float late = line[at];
            dull += .35f * (late - dull);
            line[at] = samples[i] + dull * keep;
            samples[i] += late * wet;
            if (++at == gap) at = 0;
        }
    }
}
