using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Avatar
{
    /// <summary>A round portrait in the colour of its team; whoever is out of the round is dimmed.</summary>
    public static void Paint(SKCanvas canvas, float x, float y, float radius, Face portrait, Tone tone, bool dimmed = false)
    {
        // Large portraits have no thicker frames than buttons.
        var (rim, line) = (Math.Clamp(radius * 0.1f, 2, 13), Math.Clamp(radius * 0.1f, 2, 5));
        var box = new SKRect(x - radius, y - radius, x + radius, y + radius);
        var window = box.Grow(-rim);
        canvas.Round(box.Grow(line), radius + line, Style.Plum);
        canvas.Round(box, radius, tone.Base);
        canvas.Round(window, radius, SKColors.White, tone.Light);
        canvas.Save();
        using var round = new SKRoundRect(window, radius - rim);
        canvas.ClipRoundRect(round, antialias: true);
        portrait.Paint(canvas, window);
        canvas.Restore();
        if (dimmed) canvas.Round(box.Grow(line), radius + line, Style.Plum.WithAlpha(165));
    }
}
