using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Drawing;

namespace Knockabout.Engine.Scenes;

/// <summary>Reads the attributes of an arena's elements: numbers parted by spaces, points by commas, colours by name or as RRGGBB.</summary>
public readonly struct Attributes(XElement element)
{
    /// <summary>Far more than any arena has of anything, and far fewer than what fills a machine's memory.</summary>
    const int MostOfAnything = 500;

    /// <summary>Farther than any camera sees.</summary>
    public const float Largest = 10_000;

    static readonly Dictionary<string, uint> colours = new()
    {
        ["night"] = Palette.Night, ["sun"] = Palette.Sun, ["coral"] = 0xFF5A4F, ["mint"] = Palette.Mint, ["sky"] = Palette.Sky,
        ["grape"] = Palette.Grape, ["cream"] = Palette.Cream, ["sand"] = Palette.Sand, ["oak"] = 0xC98A4B, ["pine"] = 0xF0BF80
    };

    public string? Text(string name) => element.Attribute(name)?.Value;

    public float Number(string name, float otherwise = 0) => Text(name) is { } text ? Parse(text) : otherwise;

    public int Count(string name, int otherwise = 0) => Counted(name, Number(name, otherwise));

    public static int Counted(string name, float number) =>
        number is >= 0 and <= MostOfAnything ? (int)number : throw new FormatException($"{name} can be {MostOfAnything} at most");

    public Vector3 Vector(string name, Vector3 otherwise = default) => Text(name) is { } text ? ToVector(Numbers(text)) : otherwise;

    /// <summary>Degrees about y, then z and x, which may be left out.</summary>
    public Vector3 Degrees(string name) => Text(name) is { } text && Numbers(text) is var n ? new(n[0], n.Length > 1 ? n[1] : 0, n.Length > 2 ? n[2] : 0) : default;

    public Vector2 Pair(string name, Vector2 otherwise) => Text(name) is { } text && Numbers(text) is { } n ? new(n[0], n[1]) : otherwise;

    public Vector4 Four(string name, Vector4 otherwise) => Text(name) is { } text ? new(Numbers(text)) : otherwise;

    /// <summary>Groups of numbers, parted by commas.</summary>
    public float[][] Rows(string name) => Text(name) is { } text ? Rows(text.AsSpan()) : [];

    public Vector3[] Points(string name) => [.. Rows(name).Select(ToVector)];

    public Vector2[] FlatPoints(string name) => [.. Rows(name).Select(n => new Vector2(n[0], n[1]))];

    /// <summary>Where a comma is missing, two places would become one.</summary>
    public Vector3[] PointsInside() =>
        [.. Rows(element.Value.AsSpan()).Select(n => n.Length == 3 ? ToVector(n) : throw new FormatException($"{string.Join(' ', n)} is no place: x y z, and a comma before the next one"))];

    /// <summary>The stuff is the attribute's name and its colour the value, as in wood="oak".</summary>
    public Surface Surface => Stuff(null) ?? Surface.Paint(Palette.Cream);

    /// <summary>The same stuff in the colour of the attribute "and", for stripes.</summary>
    public Surface Second => Text("and") is { } colour ? Stuff(colour) ?? Surface : Surface;

    Surface? Stuff(string? colour)
    {
        if (Text("wood") is { } wood) return Surface.Wood(Colour(colour ?? wood));
        if (Text("felt") is { } felt) return Surface.Felt(Colour(colour ?? felt));
        if (Text("paint") is { } paint) return Surface.Paint(Colour(colour ?? paint));
        if (Text("lacquer") is { } lacquer) return Surface.Lacquer(Colour(colour ?? lacquer));
        if (Text("glow") is { } glow) return Surface.Glow(Colour(colour ?? glow), Number("strength", 1));
        return null;
    }

    static uint Colour(string text) =>
        colours.TryGetValue(text, out uint rgb) || uint.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out rgb) ? rgb : throw new FormatException($"there is no colour {text}");

    static float[][] Rows(ReadOnlySpan<char> text)
    {
        List<float[]> rows = [];
        foreach (Range row in text.Split(','))
            if (Numbers(text[row]) is { Length: > 0 } numbers) rows.Add(numbers);
        return [.. rows];
    }

    static float[] Numbers(ReadOnlySpan<char> text)
    {
        List<float> numbers = [];
        foreach (Range range in text.SplitAny(' ', '\n', '\r', '\t'))
            if (!text[range].IsEmpty) numbers.Add(Parse(text[range]));
        return [.. numbers];
    }

    /// <summary>One number stands for all three.</summary>
    static Vector3 ToVector(float[] n) => n.Length == 1 ? new(n[0]) : new(n[0], n[1], n.Length > 2 ? n[2] : 0);

    static float Parse(ReadOnlySpan<char> text) =>
        float.Parse(text, CultureInfo.InvariantCulture) is >= -Largest and <= Largest and var number ? number : throw new FormatException($"{text} is no number for an arena");
}
