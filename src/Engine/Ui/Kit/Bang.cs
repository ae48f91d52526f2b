using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A comic burst behind a word, for the moment of a knock-out.</summary>
static class Bang
{
    /// <summary>Fills a box with the burst; long words get wide boxes.</summary>
    public static void Paint(SKCanvas canvas, SKRect box, string word, float size, Tone tone)
    {
        var line = box.Height * 0.048f;
        using var outer = Star(box, 1);
        using var middle = Star(box, 0.86f);
        using var inner = Star(box, 0.69f);
        canvas.Line(outer, Style.Plum, 2 * line);
        canvas.Fill(outer, tone.Base);
        canvas.Fill(middle, tone == Style.Sun ? Style.Coral.Base : Style.Sun.Base);
        canvas.Fill(inner, Style.Cream.Light);
        Lettering.Display(canvas, word, box.MidX, box.MidY, size, tone);
    }

    static SKPath Star(SKRect box, float part)
    {
        // More tips for wide bursts keep them equally sharp.
        var tips = 2 * (int)MathF.Round(5 + 1.4f * box.Width / box.Height);
        using var star = Shapes.Burst(0, 0, tips, 100 * part, 70 * part, 3);
        var place = SKMatrix.CreateTranslation(box.MidX, box.MidY).PreConcat(SKMatrix.CreateScale(box.Width / 200, box.Height / 200));
        var shape = new SKPath(star);
        shape.Transform(place);
        return shape;
    }
}
