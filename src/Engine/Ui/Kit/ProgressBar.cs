/*
 * Paints two gauges for a share from 0 to 1: one in a groove with a label, and a slim one with
 * quarter marks.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class ProgressBar
{
    public static void Paint(SKCanvas canvas, SKRect box, float part, Tone tone, string label = "")
    {
        Groove.Paint(canvas, box);
        if (part > 0) Groove.Fill(canvas, box, part, tone);
        Lettering.Draw(canvas, label, box.MidX, box.MidY, box.Height * 0.56f, Style.Plum, 0.5f);
    }

    /// <summary>How much a puppet can still take: thin, dark behind, in quarters.</summary>
    public static void Health(SKCanvas canvas, SKRect box, float part, Tone tone, bool track = true)
    {
        var radius = box.Height / 2;
        if (track) canvas.Round(box.Grow(3), radius + 3, Style.Plum);
        if (part <= 0) return;
        // Never shorter than it is high, so its ends stay round: in a bar of 200 by 12, a share of
        // 0.02 would be 4 wide but gets 12.
        canvas.Round(box with { Right = box.Left + Math.Max(box.Height, box.Width * part) }, radius, tone.Light, tone.Base);
        // Placed by the full width and not the filled part: at 50, 100 and 150 of 200.
        for (var i = 1; i < 4; i++) canvas.Round(Brush.Box(box.Left + i * box.Width / 4 - 1, box.Top, 2, box.Height), 0, Style.Plum.WithAlpha(90));
    }
}
