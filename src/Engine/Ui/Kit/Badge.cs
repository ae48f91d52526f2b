using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Badge
{
    /// <summary>A count that waits on the corner of a button; it grows sideways with its digits.</summary>
    public static void Paint(SKCanvas canvas, float x, float y, string count)
    {
        var width = Math.Max(32, Lettering.Width(count, 20) + 18);
        var box = Brush.Box(x - width / 2, y - 16, width, 32);
        canvas.Round(box.Grow(3.5f), 19.5f, Style.Cream.Light);
        canvas.Round(box, 16, Style.Coral.Dark);
        Lettering.Draw(canvas, count, x, y, 20, SKColors.White, 0.5f);
    }
}
