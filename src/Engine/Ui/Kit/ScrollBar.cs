using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class ScrollBar
{
    /// <summary>from and to say which part of the whole is in sight, from 0 to 1.</summary>
    public static void Paint(SKCanvas canvas, SKRect box, float from, float to, Look look = Look.Normal)
    {
        Groove.Paint(canvas, box, Style.Sand, box.Width / 2);
        var thumb = new SKRect(box.Left, box.Top + box.Height * from, box.Right, box.Top + box.Height * to);
        Slab.Paint(canvas, thumb.Grow(-1), box.Width / 2, Style.Sky, look, 5);
    }
}
