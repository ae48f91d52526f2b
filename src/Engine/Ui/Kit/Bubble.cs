using System.Globalization;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A box with a tail, for what a puppet says.</summary>
static class Bubble
{
    /// <summary>
    /// tail names the side, and with a second word the end of that side, from which the tail leaves; or the place at which it
    /// points, counted from the left.
    /// </summary>
    public static void Paint(SKCanvas canvas, SKRect box, string tail)
    {
        using var body = Shapes.Block(box.Left, box.Top, box.Width, box.Height, Math.Min(26, box.Height / 2));
        using var point = Tail(box, tail);
        using var bubble = body.Op(point, SKPathOp.Union);
        canvas.Line(bubble, Style.Plum, 2 * Style.Outline);
        canvas.Fill(bubble, SKColors.White);
    }

    static SKPath Tail(SKRect box, string tail)
    {
        if (tail == "none") return new();
        if (tail is "left" or "right")
        {
            var (edge, way) = tail == "left" ? (box.Left, -1) : (box.Right, 1);
            return Shapes.Polygon(4, edge - way * 8, box.MidY - 18, edge - way * 8, box.MidY + 18, edge + way * 22, box.MidY + 6);
        }
        var (side, down) = tail.Contains("top") ? (box.Top, -1) : (box.Bottom, 1);
        bool isAimed = float.TryParse(tail.Split(' ')[^1], CultureInfo.InvariantCulture, out float place);
        var x = isAimed ? Math.Clamp(box.Left + place, box.Left + 46, box.Right - 46)
            : tail.Contains("left") ? box.Left + 46 : tail.Contains("right") ? box.Right - 46 : box.MidX;
        var lean = isAimed ? Math.Clamp(box.Left + place - x, -30, 30) : tail.Contains("right") ? 20 : -20;
        return Shapes.Polygon(4, x - 16, side - down * 8, x + 16, side - down * 8, x + lean, side + down * 20);
    }
}
