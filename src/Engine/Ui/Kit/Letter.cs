/*
 * Paints slanted stripes over a whole rounded sheet, then covers all but a border 15 wide with a
 * paler panel, so that the stripes need no inner edge of their own.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A sheet of paper with the stripes of airmail around it.</summary>
static class Letter
{
    const float Border = 15, Stripe = 26, Slant = 0.7f;

    public static void Paint(SKCanvas canvas, SKRect box)
    {
        canvas.Shadow(box, Style.RadiusMedium);
        canvas.Save();
        using var sheet = new SKRoundRect(box, Style.RadiusMedium);
        canvas.ClipRoundRect(sheet, antialias: true);
        canvas.Round(box, 0, Style.Cream.Light);
        var blue = false;
        // The stripes lean right by Height * Slant, so the first starts that far left of the box
        // to reach its upper left corner: 70 for a height of 100. Steps of two widths leave cream
        // between them.
        for (var x = box.Left - box.Height * Slant; x < box.Right; x += 2 * Stripe)
        {
            using var stripe = Shapes.Polygon(0, x, box.Bottom, x + Stripe, box.Bottom, x + Stripe + box.Height * Slant, box.Top, x + box.Height * Slant, box.Top);
            canvas.Fill(stripe, blue ? Style.Sky.Base : Style.Coral.Base);
            blue = !blue;
        }
        canvas.Restore();
        canvas.Round(box.Grow(-Border), Style.RadiusSmall, SKColors.White, Style.Cream.Light);
    }
}
