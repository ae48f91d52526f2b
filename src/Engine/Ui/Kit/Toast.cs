using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Toast
{
    public static void Paint(SKCanvas canvas, float x, float y, Icon icon, string message)
    {
        var box = Brush.Box(x, y, Lettering.Width(message, Style.Body) + 92, 58);
        canvas.Shadow(box, 29);
        canvas.Round(box, 29, Style.Night.Base, Style.Plum);
        IconPen.Paint(canvas, icon, Brush.Box(x + 18, y + 9, 40, 40));
        Lettering.Draw(canvas, message, x + 68, box.MidY, Style.Body, Style.Cream.Light);
    }
}
