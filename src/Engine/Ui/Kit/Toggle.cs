/*
 * Paints a switch as a groove, filled to the end when on, with a knob at the right for on and at
 * the left for off.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Toggle
{
    public static void Paint(SKCanvas canvas, SKRect box, bool on, Look look = Look.Normal)
    {
        Groove.Paint(canvas, box);
        if (on) Groove.Fill(canvas, box, 1, Style.Mint);
        Slab.Disc(canvas, on ? box.Right - box.Height / 2 : box.Left + box.Height / 2, box.MidY, box.Height / 2 + 2, Style.Cream, look);
    }
}
