using System.Text.Json;
using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Drawing;

namespace Knockabout.Match.Actor;

/// <summary>How much there is of each mood while a face plays an expression. All are written in Expressions/Faces.json.</summary>
/// <param name="length">Seconds; 0 for a face that doesn't move.</param>
/// <param name="moods">For each mood its points: the share of the time that has passed, and the mood's strength.</param>
public sealed record Expression(string name, float length, Dictionary<Mood, float[][]> moods)
{
    static readonly JsonSerializerOptions names = new() { Converters = { new JsonStringEnumConverter() } };

    static readonly Lazy<List<Expression>> all = new(() => Util.ReadContent<List<Expression>>("Expressions/Faces", names));

    public static Expression? Find(string name) => all.Value.Find(e => e.name == name);

    public float Strength(Mood mood, float part)
    {
        if (!moods.TryGetValue(mood, out var points)) return 0;
        int next = 0;
        while (next < points.Length && points[next][0] <= part) next++; // in every frame for every face: without a closure
        if (next == 0) return points[0][1];
        if (next == points.Length) return points[^1][1];
        var (from, to) = (points[next - 1], points[next]);
        return from[1] + (to[1] - from[1]) * (part - from[0]) / (to[0] - from[0]);
    }
}
