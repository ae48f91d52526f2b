/*
 * Draws a stage set from back to front, each layer covering part of the one before: wall, floor,
 * curtains, then the valance across the top. Paint clips to the element's box and moves the origin
 * to its corner, so the helpers measure from 0 to size and may draw past the edges. Open and
 * Closed both hang their curtains through Cloth and differ in the width function they hand it.
 */
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;

namespace Knockabout.Engine.Ui;

/// <summary>The toy theatre: a floor of boards in the spotlight behind velvet curtains, which are drawn aside or closed.</summary>
static class Theatre
{
    const int Samples = 28;

    /// <summary>They hang before the boards, so their ends are below the picture.</summary>
    const float Hem = 1.02f;

    public static void Paint(UIGraphic it, SKCanvas canvas)
    {
        var (box, tone) = (it.Box, it.Tone ?? Sky);
        canvas.Save();
        // The clip comes before the move because the box is in the outer coordinates. It cuts off
        // the hems, rope ends and valance tops that reach beyond the box.
        canvas.ClipRect(box);
        canvas.Translate(box.Left, box.Top);
        var size = box.Size;
        Wall(canvas, size, tone);
        Floor(canvas, size);
        if (it.Style == "closed") Closed(canvas, size);
        else Open(canvas, size);
        Valance(canvas, size);
        canvas.Restore();
    }

    static void Wall(SKCanvas canvas, SKSize size, Tone tone)
    {
        canvas.Round(new(0, 0, size.Width, size.Height), 0, tone.Dark, tone.Light);
        Glow(canvas, size.Width / 2, size.Height * 0.44f, size.Height * 0.72f, 1, SKColors.White.WithAlpha(190));
    }

    static void Floor(SKCanvas canvas, SKSize size)
    {
        var top = size.Height * 0.78f;
        canvas.Round(new(0, top, size.Width, size.Height), 0, Wood.Base, Wood.Light);
        for (var i = -14; i <= 14; i++)
        {
            // The seams are 120 apart at the wall and 205 at the front edge, which gives the floor
            // its depth. Invariant formatting keeps a decimal comma out of the path.
            using var seam = Shapes.Svg(FormattableString.Invariant($"M{size.Width / 2 + i * 120} {top} L{size.Width / 2 + i * 205} {size.Height}"));
            canvas.Line(seam, Wood.Dark.WithAlpha(120), 3);
        }
        canvas.Round(new(0, top, size.Width, top + 26), 0, Plum.WithAlpha(70), Plum.WithAlpha(0));
        Glow(canvas, size.Width / 2, size.Height * 0.895f, size.Height * 0.5f, 0.26f, Sun.Light.WithAlpha(235));
    }

    static void Glow(SKCanvas canvas, float x, float y, float reach, float flat, SKColor colour)
    {
        canvas.Save();
        canvas.Translate(x, y);
        // Flattens the circle around its own centre, since the origin was moved there first: a
        // reach of 500 with flat 0.26 is lit 130 up and down.
        canvas.Scale(1, flat);
        using var light = SKShader.CreateRadialGradient(new(0, 0), reach, [colour, colour.WithAlpha((byte)(colour.Alpha * 0.55f)), colour.WithAlpha(0)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light };
        canvas.DrawCircle(0, 0, reach, paint);
        canvas.Restore();
    }

    /// <summary>Each half is tied back to its side with a golden rope.</summary>
    static void Open(SKCanvas canvas, SKSize size)
    {
        // A stage 1600 wide gives 400 at the top and 136 at the rope; the limits take hold from
        // widths of 2080 and 2000.
        var (wide, tied) = (Math.Min(size.Width * 0.25f, 520), Math.Min(size.Width * 0.085f, 170));
        for (var side = 0; side < 2; side++)
        {
            canvas.Save();
            // Mirrors about the middle, so the same left-hand drawing also makes the right half.
            if (side == 1) canvas.Scale(-1, 1, size.Width / 2, 0);
            // Both curves meet at 0.6 with the width tied and run level there, so the edge has no
            // kink. Rope is placed at the same 0.6 and must move with it.
            Cloth(canvas, 6, 14, size.Height * Hem, down => down < 0.6f ? Ease(wide, tied, down / 0.6f) : Ease(tied, tied * 1.75f, (down - 0.6f) / 0.4f));
            Rope(canvas, tied, size.Height * Hem * 0.6f);
            canvas.Restore();
        }
    }

    static void Closed(SKCanvas canvas, SKSize size)
    {
        var hem = size.Height * 0.9f;
        Cloth(canvas, (int)(size.Width / 130), 30, hem, _ => size.Width);
        Glow(canvas, size.Width / 2, size.Height * 0.5f, size.Width * 0.4f, 0.8f, Red.Light.WithAlpha(150));
        canvas.Round(new(0, hem + 12, size.Width, hem + 50), 0, Plum.WithAlpha(90), Plum.WithAlpha(0));
        for (var x = 0f; x < size.Width; x += 32) canvas.Round(Brush.Box(x + 2, hem - 16, 28, 42), 13, Sun.Base, Sun.Dark);
        // Painted after the tassels to cover their tops.
        canvas.Round(Brush.Box(0, hem - 26, size.Width, 24), 0, Sun.Light, Sun.Base);
    }

    static void Rope(SKCanvas canvas, float width, float y)
    {
        var line = FormattableString.Invariant($"M-20 {y - 52} Q{width * 0.7f} {y - 36} {width - 6} {y}");
        using var shade = Shapes.Tube(line, 34);
        using var rope = Shapes.Tube(line, 26);
        canvas.Fill(shade, Sun.Dark);
        canvas.Fill(rope, Sun.Base);
        canvas.Round(Brush.Box(width - 26, y + 2, 34, 74), 12, Sun.Light, Sun.Dark);
        canvas.Round(Brush.Box(width - 28, y - 16, 38, 32), 16, Sun.Light, Sun.Base);
    }

    /// <summary>Velvet in folds of so many shades. width tells how far it reaches at each height from 0 to 1.</summary>
    static void Cloth(SKCanvas canvas, int folds, int shades, float height, Func<float, float> width)
    {
        var strips = folds * shades;
        for (var i = 0; i < strips; i++)
        {
            // Each strip is 1.3 shares wide and runs under the next, so no gap shows between them.
            // As shares of the width, the folds crowd together where the curtain is tied.
            var (from, to) = (i / (float)strips, (i + 1.3f) / strips);
            // A second, slower wave makes no fold quite like the next.
            var lit = 0.5f + 0.42f * MathF.Cos(MathF.Tau * i / shades + 0.7f) + 0.08f * MathF.Sin(i * 0.13f);
            using var strip = new SKPathBuilder();
            for (var step = 0; step <= Samples; step++) Go(strip, width(step / (float)Samples) * from, height * step / Samples, step == 0);
            for (var step = Samples; step >= 0; step--) Go(strip, width(step / (float)Samples) * to, height * step / Samples, false);
            using var shape = strip.Detach();
            // lit stays between 0 and 1, and both branches give Red.Base at 0.5, so the shades
            // pass smoothly through it.
            canvas.Fill(shape, lit < 0.5f ? Red.Dark.Towards(Red.Base, lit * 2) : Red.Base.Towards(Red.Light, lit * 2 - 1));
        }
    }

    static readonly Tone Red = Tone.Of("#F9817A", "#E0525F", "#AC3157");

    static void Go(SKPathBuilder path, float x, float y, bool first)
    {
        if (first) path.MoveTo(x, y);
        else path.LineTo(x, y);
    }

    static void Valance(SKCanvas canvas, SKSize size)
    {
        // Rounding to whole flaps makes them fill the width exactly: 1600 gives 11 of about 145.
        var count = (int)MathF.Round(size.Width / 150);
        var wide = size.Width / count;
        canvas.Round(new(0, 0, size.Width, 120), 0, Plum.WithAlpha(130), Plum.WithAlpha(0));
        for (var i = 0; i < count; i++)
        {
            var flap = Brush.Box(i * wide, -60, wide, 132);
            canvas.Shadow(flap, wide * 0.42f, 6);
            canvas.Round(flap, wide * 0.42f, i % 2 == 0 ? Red.Dark : Cream.Dark);
            // The shorter second coat leaves 6 of the darker one showing as a rim.
            flap.Bottom -= 6;
            canvas.Round(flap, wide * 0.42f, i % 2 == 0 ? Red.Base : Cream.Light, i % 2 == 0 ? Red.Light : Cream.Base);
            canvas.Round(Brush.Box(flap.MidX - 9, flap.Bottom - 32, 18, 18), 9, Sun.Light, Sun.Dark);
        }
    }

    static float Ease(float from, float to, float part) => from + (to - from) * (0.5f - 0.5f * MathF.Cos(MathF.PI * Math.Clamp(part, 0, 1)));
}
