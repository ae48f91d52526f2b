using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The look of the whole interface: change it here and nowhere else. Sizes are pixels at 1080 lines.</summary>
public static class Style
{
    // Colours
    public static readonly SKColor Plum = SKColor.Parse("#2B2140");      // text, outlines, shadows
    public static readonly SKColor PlumSoft = SKColor.Parse("#5E4D7A");  // secondary text on cream
    public static readonly Tone Sun = Tone.Of("#FFE587", "#FFC93C", "#F08B25");
    public static readonly Tone Coral = Tone.Of("#FFA48F", "#FF7466", "#CF3655");
    public static readonly Tone Mint = Tone.Of("#90F5C6", "#3DDC97", "#14A583");
    public static readonly Tone Sky = Tone.Of("#A6E3FF", "#56C1FF", "#2D86DF");
    public static readonly Tone Grape = Tone.Of("#C9B6FF", "#A08AFF", "#6C4EDC");
    public static readonly Tone Rose = Tone.Of("#FFC6D8", "#FF95B8", "#DB5A8B");
    public static readonly Tone Cream = Tone.Of("#FFFCF5", "#FFF3DD", "#E2BE91");
    public static readonly Tone Sand = Tone.Of("#FBEACB", "#F2D9B3", "#CB9C6C");
    public static readonly Tone Wood = Tone.Of("#EFB57A", "#D18C54", "#96563A");
    public static readonly Tone Cloud = Tone.Of("#FFFFFF", "#E4E2FA", "#ACA6DC");
    public static readonly Tone Night = Tone.Of("#7A68A6", "#4C3D70", "#2B2140");

    public static readonly Tone Primary = Sun, Secondary = Cream, Danger = Coral;

    // Type sizes
    public const float Small = 18, Body = 22, Label = 28, Title = 40, Score = 64, Shout = 120;

    // Corner radii
    public const float RadiusSmall = 12, RadiusMedium = 20, RadiusLarge = 32;

    // Lacquer: outline around what can be pressed, and its thick bottom edge, which a press pushes down
    public const float Outline = 4, Edge = 9;

    // Soft shadow under everything that floats
    public const float ShadowDrop = 8, ShadowBlur = 8;
    public static readonly SKColor Shadow = Plum.WithAlpha(80);
}
