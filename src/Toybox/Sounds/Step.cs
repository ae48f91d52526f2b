using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>What a block gets to work with: its line of the recipe, read for this take.</summary>
readonly record struct Step(Line Line, Take Take, float Length)
{
    public const int Rate = Samples.Rate;

    public string Kind => Line.Kind;
    public Random Random => Take.Random;

    public Curve Curve(string setting, string otherwise) =>
        Sounds.Curve.Parse(Line.Value(setting) ?? otherwise, Length, Random);

    public Curve Pitch(string otherwise = "c4") => Curve("pitch", otherwise).Times(Take.Pitch);

    public float Number(string setting, float otherwise) =>
        Line.Value(setting) is { } text ? Sounds.Curve.Parse(text, Length, Random).At(0) : otherwise;
}
