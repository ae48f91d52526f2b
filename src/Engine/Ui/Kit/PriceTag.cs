/*
 * Draws a pointed tag twice, the darker copy 8 lower as its thick edge, and then puts the hole,
 * yarn, icon and price on top.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class PriceTag
{
    /// <summary>A paper tag on a string, as wide as its price.</summary>
    public static void Paint(SKCanvas canvas, float x, float y, Icon currency, string price, Tone tone)
    {
        // The price starts at 80, behind the hole and icon, and 18 stay free after it: a price 60
        // wide gives 158.
        var width = Lettering.Width(price, Style.Label) + 98;
        using var tag = Shapes.Polygon(8, x, y + 27, x + 24, y, x + width, y, x + width, y + 54, x + 24, y + 54);
        using var hole = Shapes.Circle(x + 22, y + 27, 5.5f);
        using var yarn = Shapes.Svg($"M{x + 22} {y + 27} C{x - 4} {y + 22} {x - 6} {y} {x + 10} {y - 10}");
        canvas.Save();
        canvas.Translate(0, 8);
        // The fill that follows covers the inner half of this stroke, which leaves Style.Outline
        // visible outside.
        canvas.Line(tag, Style.Plum, 2 * Style.Outline);
        canvas.Fill(tag, tone.Dark);
        canvas.Translate(0, -8);
        canvas.Line(tag, Style.Plum, 2 * Style.Outline);
        canvas.Fill(tag, tone.Base);
        canvas.Restore();
        canvas.Fill(hole, Style.Plum);
        canvas.Line(yarn, Style.Plum, 4);
        IconPen.Paint(canvas, currency, Brush.Box(x + 36, y + 9, 36, 36));
        Lettering.Draw(canvas, price, x + 80, y + 27, Style.Label, Style.Plum);
    }
}
