using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class DropDown
{
    public static void Paint(SKCanvas canvas, SKRect box, string chosen, bool open, Look look = Look.Normal)
    {
        var face = Slab.Paint(canvas, box, Style.RadiusMedium, Style.Secondary, look);
        Lettering.Draw(canvas, chosen, face.Left + 20, face.MidY, Style.Body, Style.Plum);
        var tip = open ? -5 : 5;
        using var chevron = Shapes.Svg($"M{face.Right - 38} {face.MidY - tip} l10 {tip * 2} l10 {-tip * 2}");
        canvas.Line(chevron, Style.Plum, 5);
    }

    /// <summary>The choices, which hang below the open box.</summary>
    public static void List(SKCanvas canvas, SKRect box, int hovered, params string[] choices)
    {
        Panel.Paint(canvas, box, Style.Cream, Style.RadiusMedium);
        var height = (box.Height - 26) / choices.Length;
        for (var i = 0; i < choices.Length; i++)
        {
            var row = Brush.Box(box.Left + 10, box.Top + 10 + i * height, box.Width - 20, height);
            if (i == hovered) canvas.Round(row, Style.RadiusSmall, Style.Sky.Light);
            Lettering.Draw(canvas, choices[i], row.Left + 12, row.MidY, Style.Body, Style.Plum);
        }
    }
}
