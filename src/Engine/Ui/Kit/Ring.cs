using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Ring
{
    /// <summary>A round gauge, to lie around a round button: it fills clockwise from the top.</summary>
    public static void Paint(SKCanvas canvas, SKRect box, float part, Tone tone)
    {
        var thick = Math.Max(7, box.Width * 0.07f);
        var track = box.Grow(-thick / 2 - 3);
        canvas.Ring(track, track.Width / 2, Style.Plum, thick + 6);
        canvas.Ring(track, track.Width / 2, Style.Night.Base, thick);
        if (part <= 0) return;
        canvas.Arc(track, -90, 360 * Math.Min(part, 0.9999f), tone.Base, thick);
        canvas.Arc(track.Grow(thick * 0.22f), -88, Math.Max(0.1f, 360 * Math.Min(part, 0.9999f) - 4), tone.Light, thick * 0.3f);
    }
}
