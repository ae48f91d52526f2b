/*
 * Paints a dark pill with a large icon that sticks out on the left, and the amount beside it.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Purse
{
    /// <summary>How much of a currency the player has.</summary>
    public static void Paint(SKCanvas canvas, SKRect box, Icon currency, string amount)
    {
        canvas.Shadow(box, box.Height / 2, 5);
        canvas.Round(box, box.Height / 2, Style.Night.Base, Style.Plum);
        IconPen.Paint(canvas, currency, Brush.Box(box.Left - 12, box.MidY - 31, 62, 62));
        // Centred between the icon's right edge, -12 + 62 = 50, and a margin of 16: at 117 in a
        // pill 200 wide.
        Lettering.Draw(canvas, amount, (box.Left + 50 + box.Right - 16) / 2, box.MidY, 25, Style.Cream.Light, 0.5f);
    }
}
