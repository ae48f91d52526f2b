namespace Knockabout.Toybox.Sounds;

/// <summary>A small wooden room: eight walls throw the sound at each other, and the cloth on them takes the treble.</summary>
sealed class Room
{
    static readonly float[] Walls = [.0113f, .0137f, .0159f, .0183f, .0211f, .0241f, .0269f, .0307f]; // seconds, without a common measure

    readonly float[][] lines = new float[8][];
    readonly int[] places = new int[8];
    readonly float[] arrived = new float[8], keep = new float[8];
    readonly float cloth;

    /// <summary>Size 0 is a box, 1 a barn; "tail" is the time in which the sound falls by 60 dB.</summary>
    public Room(float size, float tail, float cloth = .4f)
    {
        this.cloth = 1 - cloth;
        for (int wall = 0; wall < 8; wall++)
        {
            lines[wall] = new float[(int)(Walls[wall] * (.3f + size * 1.7f) * Step.Rate)];
            keep[wall] = MathF.Exp(-6.9f * lines[wall].Length / (tail * Step.Rate));
        }
    }

    public void Next(float input, out float left, out float right)
    {
        float sum = 0;
        for (int wall = 0; wall < 8; wall++)
        {
            arrived[wall] += cloth * (lines[wall][places[wall]] - arrived[wall]);
            sum += arrived[wall];
        }
        left = .7f * (arrived[0] - arrived[2] + arrived[4] - arrived[6]);
        right = .7f * (arrived[1] - arrived[3] + arrived[5] - arrived[7]);
        for (int wall = 0; wall < 8; wall++) // each wall gets a share of all others: nothing is lost, everything spreads
        {
            lines[wall][places[wall]] = keep[wall] * (input + arrived[wall] - sum * .25f);
            if (++places[wall] == lines[wall].Length) places[wall] = 0;
        }
    }

    public static void Apply(float[] samples, Step step)
    {
        var room = new Room(step.Number("size", .3f), step.Number("tail", .3f));
        float wet = step.Number("wet", .15f);
        for (int i = 0; i < samples.Length; i++)
        {
            room.Next(samples[i], out float left, out float right);
            samples[i] += wet * (left + right) * .8f;
        }
    }
}
