/*
 * Paints a groove filled up to part, with a round knob at that place.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Slider
{
    public static void Paint(SKCanvas canvas, SKRect box, float part, Look look = Look.Normal)
    {
        var track = Brush.Box(box.Left, box.MidY - 11, box.Width, 22);
        Groove.Paint(canvas, track);
        Groove.Fill(canvas, track, part, look == Look.Disabled ? Style.Cloud : Style.Sky);
        // The knob travels the width less one height, to stay at the ends: in 300 by 40 its centre
        // runs from 20 to 280.
        var x = box.Left + box.Height / 2 + (box.Width - box.Height) * part;
        Slab.Disc(canvas, x, box.MidY, box.Height / 2 + 1, Style.Cream, look);
    }
}
