/*
 * Paints the closed or open head of a choice list, with the chosen words and a chevron.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class DropDown
{
    public static void Paint(SKCanvas canvas, SKRect box, string chosen, bool open, Look look = Look.Normal)
    {
        var face = Slab.Paint(canvas, box, Style.RadiusMedium, Style.Secondary, look);
        Lettering.Draw(canvas, chosen, face.Left + 20, face.MidY, Style.Body, Style.Plum);
        // Y grows downwards, so 5 makes the chevron point down and -5 up.
        var tip = open ? -5 : 5;
        using var chevron = Shapes.Svg($"M{face.Right - 38} {face.MidY - tip} l10 {tip * 2} l10 {-tip * 2}");
        canvas.Line(chevron, Style.Plum, 5);
    }
}
