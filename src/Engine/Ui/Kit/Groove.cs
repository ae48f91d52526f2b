using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A channel cut into felt, in which something moves, fills up or is written.</summary>
static class Groove
{
    static readonly Tone Empty = Tone.Of("#F6E3C4", "#EBD0A6", "#B98D63");

    public static void Paint(SKCanvas canvas, SKRect box) => Paint(canvas, box, Empty, box.Height / 2);

    public static void Paint(SKCanvas canvas, SKRect box, Tone tone, float radius)
    {
        canvas.Round(new(box.Left, box.Top, box.Right, box.Bottom + 3), radius, SKColors.White.WithAlpha(150));
        canvas.Round(box, radius, tone.Dark);
        canvas.Round(new(box.Left + 3, box.Top + 5, box.Right - 3, box.Bottom - 2), radius - 3, tone.Base, tone.Light);
    }

    /// <summary>The part of a groove that is full, from 0 to 1 of its length.</summary>
    public static void Fill(SKCanvas canvas, SKRect box, float part, Tone tone)
    {
        var full = box.Grow(-3);
        full.Right = full.Left + Math.Max(full.Height, full.Width * part);
        canvas.Round(full, full.Height / 2, tone.Dark);
        full.Bottom -= 3;
        canvas.Round(full, full.Height / 2, tone.Light, tone.Base);
        var shine = Brush.Box(full.Left + full.Height / 2, full.Top + full.Height * 0.2f, full.Width - full.Height, full.Height * 0.18f);
        canvas.Round(shine, shine.Height / 2, SKColors.White.WithAlpha(170));
    }
}
