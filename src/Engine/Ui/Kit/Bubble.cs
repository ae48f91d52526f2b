using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Boxes with a tail: what a puppet says, and what the pointer explains.</summary>
static class Bubble
{
    public static void Speech(SKCanvas canvas, float x, float y, string words)
    {
        var box = Brush.Box(x, y, Lettering.Width(words, Style.Body) + 48, 58);
        Paint(canvas, box, "bottom left");
        Lettering.Draw(canvas, words, box.Left + 24, box.MidY, Style.Body, Style.Plum);
    }

    /// <summary>`tail` names the side, and with a second word the end of that side, from which the tail leaves.</summary>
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
        if (tail is "left" or "right")
        {
            var (edge, way) = tail == "left" ? (box.Left, -1) : (box.Right, 1);
            return Shapes.Polygon(4, edge - way * 8, box.MidY - 18, edge - way * 8, box.MidY + 18, edge + way * 22, box.MidY + 6);
        }
        var (side, down) = tail.Contains("top") ? (box.Top, -1) : (box.Bottom, 1);
        var x = tail.Contains("left") ? box.Left + 46 : tail.Contains("right") ? box.Right - 46 : box.MidX;
        var lean = tail.Contains("right") ? 20 : -20;
        return Shapes.Polygon(4, x - 16, side - down * 8, x + 16, side - down * 8, x + lean, side + down * 20);
    }

    /// <summary>A hint whose tail points down at (x, y).</summary>
    public static void Tooltip(SKCanvas canvas, float x, float y, string words)
    {
        var width = Lettering.Width(words, Style.Small) + 36;
        using var tail = Shapes.Polygon(3, x - 12, y - 14, x + 12, y - 14, x, y);
        canvas.Fill(tail, Style.Plum);
        canvas.Round(Brush.Box(x - width / 2, y - 54, width, 42), Style.RadiusSmall, Style.Plum);
        Lettering.Draw(canvas, words, x, y - 33, Style.Small, Style.Cream.Light, 0.5f);
    }
}
