using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A colour with its lit and its shaded version. The shade turns towards a warmer or deeper hue, never towards grey.</summary>
public readonly record struct Tone(SKColor Light, SKColor Base, SKColor Dark)
{
    public static Tone Of(string light, string main, string dark) =>
        new(SKColor.Parse(light), SKColor.Parse(main), SKColor.Parse(dark));
}
