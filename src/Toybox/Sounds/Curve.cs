using System.Globalization;

namespace Knockabout.Toybox.Sounds;

/// <summary>
/// A value that may move while a sound plays. As text: "300", "80..95" (drawn anew for each take),
/// "300>80" (glides over the layer's length), "300>500@.1>80" (reaches 500 after .1 s).
/// </summary>
readonly struct Curve
{
    readonly float[] times, values;

    Curve(float[] times, float[] values) => (this.times, this.values) = (times, values);

    public bool Moves => values.Length > 1;

    public static Curve Parse(string text, float length, Random random)
    {
        string[] points = text.Split('>');
        var times = new float[points.Length];
        var values = new float[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            string[] point = points[i].Split('@');
            values[i] = Draw(point[0], random);
            times[i] = point.Length > 1 ? Number(point[1]) : length * i / Math.Max(1, points.Length - 1);
        }
        return new Curve(times, values);
    }

    /// <summary>Positive values glide by ratio, as pitch and loudness are heard; others in a straight line.</summary>
    public float At(float time)
    {
        int next = 0;
        while (next < times.Length && times[next] <= time) next++;
        if (next == 0) return values[0];
        if (next == times.Length) return values[^1];
        float from = values[next - 1], to = values[next];
        float way = (time - times[next - 1]) / (times[next] - times[next - 1]);
        return from > 0 && to > 0 ? from * MathF.Pow(to / from, way) : from + (to - from) * way;
    }

    public Curve Times(float factor) => new(times, Array.ConvertAll(values, value => value * factor));

    static float Draw(string text, Random random)
    {
        int dots = text.IndexOf("..", StringComparison.Ordinal);
        if (dots < 0) return Number(text);
        float low = Number(text[..dots]), high = Number(text[(dots + 2)..]);
        return low + (high - low) * random.NextSingle();
    }

    /// <summary>A number or a note's name, which stands for its pitch in Hz.</summary>
    public static float Number(string text) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number : Note.Hertz(Note.Parse(text));
}
