/*
 * Draws shapes on a Skia canvas through extension methods that keep no state between calls. Filled
 * shapes make their own paint, and outlines take theirs from Pen; the drawing method disposes of
 * it when done. Down and Pen only create, so whoever calls them has to dispose of the result.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The few strokes that every painter needs, as short calls on the canvas.</summary>
public static class Brush
{
    /// <summary>
    /// The result is opaque, whatever the alpha of either colour. Channels are cut, not rounded:
    /// halfway from 100 to 201 is 150. Keep the part within 0 to 1, or a channel can leave the
    /// range of a byte.
    /// </summary>
    public static SKColor Towards(this SKColor from, SKColor to, float part) => new(
        (byte)(from.Red + (to.Red - from.Red) * part), (byte)(from.Green + (to.Green - from.Green) * part), (byte)(from.Blue + (to.Blue - from.Blue) * part));

    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor colour)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        canvas.DrawPath(shape, paint);
    }

    public static void Line(this SKCanvas canvas, SKPath shape, SKColor colour, float width)
    {
        using var paint = Pen(colour, width);
        canvas.DrawPath(shape, paint);
    }

    public static void Round(this SKCanvas canvas, SKRect box, float radius, SKColor colour) =>
        canvas.Round(box, radius, colour, colour);

    /// <summary>A rounded box that runs from one colour at its top to another at its bottom.</summary>
    public static void Round(this SKCanvas canvas, SKRect box, float radius, SKColor top, SKColor bottom)
    {
        using var paint = new SKPaint { Color = top, IsAntialias = true };
        // Equal colours need no shader: the paint then keeps its flat colour, and using accepts
        // the null.
        using var blend = top == bottom ? null : Down(box, top, bottom);
        paint.Shader = blend;
        canvas.DrawRoundRect(box, radius, radius, paint);
    }

    /// <summary>
    /// The line is centred on the edge of the box, so half its width lies outside.
    /// </summary>
    public static void Ring(this SKCanvas canvas, SKRect box, float radius, SKColor colour, float width)
    {
        using var paint = Pen(colour, width);
        canvas.DrawRoundRect(box, radius, radius, paint);
    }

    /// <summary>A part of an ellipse as a line; angles run clockwise from the right.</summary>
    public static void Arc(this SKCanvas canvas, SKRect box, float from, float sweep, SKColor colour, float width)
    {
        using var paint = Pen(colour, width);
        canvas.DrawArc(box, from, sweep, false, paint);
    }

    /// <summary>A line of stitches just inside a box: the mark of everything made of felt.</summary>
    public static void Stitches(this SKCanvas canvas, SKRect box, float radius, SKColor colour)
    {
        // Box and radius shrink by the same 9, which keeps the seam parallel to the edge around
        // the corners.
        box = box.Grow(-9);
        radius -= 9;
        // Whole stitches only, so that the seam closes.
        var seam = 2 * (box.Width + box.Height) - (8 - MathF.Tau) * radius;
        // The seam is the box's outline less what its round corners save. A stitch and its gap
        // take about 18: a seam of 565.7 gives 31 pairs of 18.2, so each stitch is 9.1 long.
        var stitch = seam / MathF.Round(seam / 18) / 2;
        using var paint = Pen(colour, 3);
        using var dashes = SKPathEffect.CreateDash([stitch, stitch], 0);
        paint.PathEffect = dashes;
        canvas.DrawRoundRect(box, radius, radius, paint);
    }

    public static void Shadow(this SKCanvas canvas, SKRect box, float radius, float drop = Style.ShadowDrop)
    {
        using var paint = new SKPaint { Color = Style.Shadow, IsAntialias = true };
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Style.ShadowBlur);
        paint.MaskFilter = blur;
        // SKRect is a struct, so this moves only the local copy and not the caller's box.
        box.Offset(0, drop);
        canvas.DrawRoundRect(box, radius, radius, paint);
    }

    /// <summary>Sun rays from the middle of a box, for the best there is.</summary>
    public static void Rays(this SKCanvas canvas, SKRect box, float radius, SKColor colour)
    {
        canvas.Save();
        using var frame = new SKRoundRect(box, radius);
        canvas.ClipRoundRect(frame, antialias: true);
        // Half of width plus height is never less than half the diagonal, so the rays reach the
        // corners; the clip above cuts off the rest.
        var reach = (box.Width + box.Height) / 2;
        var circle = new SKRect(box.MidX - reach, box.MidY - reach, box.MidX + reach, box.MidY + reach);
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        // Twelve wedges of 15 degrees with gaps as wide; the first is centred on the right, from
        // -7.5 to 7.5.
        for (var angle = 0; angle < 360; angle += 30) canvas.DrawArc(circle, angle - 7.5f, 15, true, paint);
        canvas.Restore();
    }

    public static SKShader Down(SKRect box, SKColor top, SKColor bottom) =>
        SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), [top, bottom], SKShaderTileMode.Clamp);

    /// <summary>
    /// Works on every side, and a negative value shrinks: a width of 100 grown by -9 is 82.
    /// </summary>
    public static SKRect Grow(this SKRect box, float by) => SKRect.Inflate(box, by, by);

    public static SKRect Box(float x, float y, float width, float height) => SKRect.Create(x, y, width, height);

    static SKPaint Pen(SKColor colour, float width) => new()
    {
        Color = colour,
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };
}
