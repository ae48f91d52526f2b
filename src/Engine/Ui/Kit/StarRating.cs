/*
 * Paints a row of stars from left to right, the won ones first and pale shapes for the others.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class StarRating
{
    public static void Paint(SKCanvas canvas, float x, float y, float size, int won, int of)
    {
        // The row has no more than "of" stars, even if won is larger; with 0 nothing is painted.
        for (var i = 0; i < of; i++)
        {
            var box = Brush.Box(x + i * size * 1.02f, y, size, size);
            if (i < won) IconPen.Paint(canvas, Icons.Of("Star"), box);
            else IconPen.Paint(canvas, Empty, box);
        }
    }

    static void Empty(IconPen pen) => pen.Mark(Shapes.Burst(50, 53, 5, 49, 25, 7), Style.Sand.Dark.WithAlpha(130));
}
