using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Stick
{
    /// <summary>The ground of the touch stick; its knob is an element of its own, which moves.</summary>
    public static void Paint(SKCanvas canvas, float x, float y, float radius, Tone tone)
    {
        var ring = new SKRect(x - radius, y - radius, x + radius, y + radius);
        canvas.Round(ring, radius, tone.Dark.WithAlpha(90));
        canvas.Ring(ring, radius, SKColors.White.WithAlpha(190), 5);
        for (var side = 0; side < 4; side++)
        {
            canvas.Save();
            canvas.RotateDegrees(side * 90, x, y);
            using var tip = Shapes.Polygon(3, x, y - radius + 14, x + 13, y - radius + 29, x - 13, y - radius + 29);
            canvas.Fill(tip, SKColors.White.WithAlpha(200));
            canvas.Restore();
        }
    }
}
