using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Stick
{
    /// <summary>The touch stick; `pushX` and `pushY` run from -1 to 1.</summary>
    public static void Paint(SKCanvas canvas, float x, float y, float radius, float pushX, float pushY)
    {
        var ring = new SKRect(x - radius, y - radius, x + radius, y + radius);
        canvas.Round(ring, radius, Style.Grape.Dark.WithAlpha(90));
        canvas.Ring(ring, radius, SKColors.White.WithAlpha(190), 5);
        for (var side = 0; side < 4; side++)
        {
            canvas.Save();
            canvas.RotateDegrees(side * 90, x, y);
            using var tip = Shapes.Polygon(3, x, y - radius + 14, x + 13, y - radius + 29, x - 13, y - radius + 29);
            canvas.Fill(tip, SKColors.White.WithAlpha(200));
            canvas.Restore();
        }
        Slab.Disc(canvas, x + pushX * radius * 0.5f, y + pushY * radius * 0.5f, radius * 0.48f, Style.Cream);
    }
}
