/*
 * Builds a flat drum from ovals: a blurred shadow first, then the striped side, then the lid,
 * which hides the upper ends of the stripes. Paint splits the box into the lid's oval and the
 * height of the rim, and hands both to Rim. Each helper makes and disposes of its own paints, so
 * nothing is shared between them but the canvas.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A little round stage with a striped rim, for puppets that stand on a flat screen.</summary>
static class Podium
{
    /// <summary>
    /// An even count lets the rim begin in the tone and end in cream.
    /// </summary>
    const int Stripes = 14;

    public static void Paint(SKCanvas canvas, SKRect box, Tone tone)
    {
        // For a box 100 high the rim takes 34 and the oval of the lid the other 66.
        var rim = box.Height * 0.34f;
        var top = box with { Bottom = box.Bottom - rim };
        // Reaches further to the right and below the box, so the shadow seems to fall that way.
        Shadow(canvas, new(box.Left - 6, box.Top + rim * 1.6f, box.Right + 22, box.Bottom + rim * 0.35f));
        Rim(canvas, top, rim, tone);
        Oval(canvas, top, tone.Dark, tone.Dark);
        Oval(canvas, top.Grow(-3), Style.Cream.Light, Style.Sand.Base);
        using var line = new SKPaint { Color = Style.Sand.Dark.WithAlpha(110), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 3 };
        canvas.DrawOval(SKRect.Inflate(top, -top.Width * 0.07f, -top.Height * 0.1f), line);
    }

    static void Shadow(SKCanvas canvas, SKRect box)
    {
        using var paint = new SKPaint { Color = Style.Shadow, IsAntialias = true };
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Style.ShadowBlur);
        paint.MaskFilter = blur;
        canvas.DrawOval(box, paint);
    }

    /// <summary>The side that faces the player, cut into stripes which grow narrower towards its ends.</summary>
    static void Rim(SKCanvas canvas, SKRect top, float height, Tone tone)
    {
        for (var i = 0; i < Stripes; i++)
        {
            using var stripe = new SKPathBuilder();
            // Angles run clockwise from the right, so going from 180 down to 0 follows the lower,
            // visible half. Each stripe sweeps about 12.9 degrees: the first from 180 to 167.1,
            // the last from 12.9 to 0.
            var (from, to) = (180f - 180f * i / Stripes, -180f / Stripes);
            stripe.ArcTo(top, from, to, true);
            var low = top;
            low.Offset(0, height);
            // Goes back along the same arc, lowered by the rim's height. Without a new start, the
            // path joins both arcs with a straight side, and Close adds the other one.
            stripe.ArcTo(low, from + to, -to, false);
            stripe.Close();
            using var shape = stripe.Detach();
            var colours = i % 2 == 0 ? tone : Style.Cream;
            using var paint = new SKPaint { IsAntialias = true };
            // Spans the whole lid and not the single stripe, so that the light runs on evenly
            // around the rim.
            using var light = SKShader.CreateLinearGradient(new(top.Left, 0), new(top.Right, 0), [colours.Base, colours.Light, colours.Dark], [0, 0.3f, 1], SKShaderTileMode.Clamp);
            paint.Shader = light;
            canvas.DrawPath(shape, paint);
        }
    }

    static void Oval(SKCanvas canvas, SKRect box, SKColor upper, SKColor lower)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using var blend = Brush.Down(box, upper, lower);
        paint.Shader = blend;
        canvas.DrawOval(box, paint);
    }
}
