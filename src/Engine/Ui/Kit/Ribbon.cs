using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A folded felt ribbon with a title, laid over the upper edge of a dialog.</summary>
static class Ribbon
{
    const float Tail = 46, Fold = 16;

    public static void Paint(SKCanvas canvas, SKRect band, string title, Tone tone)
    {
        End(canvas, band, tone, -1);
        End(canvas, band, tone, 1);
        canvas.Shadow(band, 14, 5);
        canvas.Round(band, 14, tone.Dark);
        var face = new SKRect(band.Left, band.Top, band.Right, band.Bottom - 5);
        canvas.Round(face, 14, tone.Light, tone.Base);
        Felt.Cover(canvas, face, 14);
        canvas.Stitches(face, 14, SKColors.White.WithAlpha(170));
        Lettering.Display(canvas, title, face.MidX, face.MidY, face.Height * 0.5f, Style.Cream);
    }

    /// <summary>One swallow-tailed end, half hidden behind the band; side is -1 for left and 1 for right.</summary>
    static void End(SKCanvas canvas, SKRect band, Tone tone, int side)
    {
        var edge = side < 0 ? band.Left : band.Right;
        var top = band.Top + Fold;
        var bottom = band.Bottom + Fold;
        using var tail = Shapes.Polygon(5, edge - side * 24, top, edge + side * Tail, top, edge + side * (Tail - 18), (top + bottom) / 2, edge + side * Tail, bottom, edge - side * 24, bottom);
        canvas.Fill(tail, tone.Dark);
        using var fold = Shapes.Polygon(1, edge - side * 24, bottom, edge, band.Bottom - 8, edge, bottom);
        canvas.Fill(fold, Style.Plum.WithAlpha(110));
    }
}
