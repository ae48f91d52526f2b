using SkiaSharp;
using static Knockabout.Engine.Ui.Style;

namespace Knockabout.Engine.Ui;

/// <summary>Paints what holds other elements.</summary>
static class Boxes
{
    /// <summary>Felt, or paper with style="letter".</summary>
    public static void Panel(UIGraphic it, SKCanvas canvas)
    {
        if (it.Style == "letter") Letter.Paint(canvas, it.Box);
        else Ui.Panel.Paint(canvas, it.Box, (it.Tag == "dialog" ? null : it.Tone) ?? Cream, Math.Min(RadiusLarge, it.Box.Height / 3));
    }

    /// <summary>A row of a list: paper on felt. Whoever is chosen turns blue. With style="said" it is a bubble of who sits at its left, with "mine" of who sits at its right.</summary>
    public static void Card(UIGraphic it, SKCanvas canvas)
    {
        var tone = it.On ? new Tone(Sky.Light, Sky.Light, Sky.Base) : it.Tone is { } own ? own with { Base = own.Light } : new(SKColors.White, SKColors.White, Sand.Base);
        if (it.Style is "said" or "mine") Tail(canvas, it.Box, it.Style == "mine", tone);
        canvas.Round(new(it.Box.Left, it.Box.Top, it.Box.Right, it.Box.Bottom + 3), RadiusMedium, tone.Dark);
        canvas.Round(it.Box, RadiusMedium, tone.Light);
    }

    static void Tail(SKCanvas canvas, SKRect box, bool right, Tone tone)
    {
        var (edge, tip) = right ? (box.Right - 12, box.Right + 14) : (box.Left + 12, box.Left - 14);
        var y = Math.Min(box.MidY, box.Top + 32);
        using var under = Shapes.Polygon(4, edge, y - 13, tip, y + 5, edge, y + 17);
        using var tail = Shapes.Polygon(4, edge, y - 16, tip, y + 2, edge, y + 14);
        canvas.Fill(under, tone.Dark);
        canvas.Fill(tail, tone.Light);
    }

    /// <summary>A little window in which something is shown off, with rays behind the best.</summary>
    public static void Frame(UIGraphic it, SKCanvas canvas)
    {
        var (tone, radius) = (it.Tone ?? Cloud, it.Number("radius", RadiusMedium));
        canvas.Round(it.Box, radius, SKColors.White, tone.Light);
        if (it.Style == "rays") canvas.Rays(it.Box, radius, tone.Base.WithAlpha(90));
    }

    public static void Glass(UIGraphic it, SKCanvas canvas) => Ui.Panel.Glass(canvas, it.Box, Math.Min(it.Box.Height / 2, it.Number("radius", RadiusLarge)));

    /// <summary>Tabs side by side share a groove; tabs below one another are ordinary blocks.</summary>
    public static void Tabs(UIGraphic it, SKCanvas canvas)
    {
        if (it.Rect.Flow?.Flow == Flow.Row) Groove.Paint(canvas, it.Box);
    }
}
