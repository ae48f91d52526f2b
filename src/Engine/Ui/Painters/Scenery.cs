using System.Runtime.CompilerServices;
using Knockabout.Engine.Drawing;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;

namespace Knockabout.Engine.Ui;

/// <summary>Paints what stands behind a screen.</summary>
static class Scenery
{
    /// <summary>Fills a box with a picture, cut where it is too long, or shows it whole. look is the point of it that stays in the middle.</summary>
    public static void Cover(SKCanvas canvas, SKImage picture, SKRect box, bool whole, float zoom, (float X, float Y) look)
    {
        var (x, y) = (box.Width / picture.Width, box.Height / picture.Height);
        var scale = (whole ? Math.Min(x, y) : Math.Max(x, y)) * zoom;
        var (width, height) = (picture.Width * scale, picture.Height * scale);
        var left = Slide(box.Left, box.Width, width, look.X);
        var top = Slide(box.Top, box.Height, height, look.Y);
        canvas.Save();
        canvas.ClipRect(box, antialias: true);
        canvas.DrawImage(picture, Brush.Box(left, top, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        canvas.Restore();
    }

    /// <summary>The soft shadow under whoever stands in a box.</summary>
    public static void FootShadow(SKCanvas canvas, SKImage picture, SKRect box)
    {
        var scale = Math.Min(box.Width / picture.Width, box.Height / picture.Height);
        var feet = Feet.GetValue(picture, shown => new(FindFeet(shown))).Value;
        var (x, y) = (box.MidX + (feet.MidX - picture.Width / 2f) * scale, box.MidY + (feet.Bottom - picture.Height / 2f) * scale);
        var reach = feet.Width * scale * 0.56f;
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, reach * 0.07f + 1);
        using var paint = new SKPaint { Color = Plum.WithAlpha(115), MaskFilter = blur, IsAntialias = true };
        canvas.DrawOval(x + reach * 0.06f, y - reach * 0.06f, reach, reach * 0.17f, paint);
    }

    /// <summary>Pictures go when no screen shows them any more, and are rendered anew: what is known of one goes with it.</summary>
    static readonly ConditionalWeakTable<SKImage, StrongBox<SKRectI>> Feet = [];

    /// <summary>The lowest part of what a picture shows.</summary>
    static SKRectI FindFeet(SKImage picture)
    {
        using var map = SKBitmap.FromImage(picture);
        var pixels = map.Pixels;
        var feet = new SKRectI(map.Width, 0, 0, 0);
        for (var y = map.Height - 1; y >= 0 && (feet.Bottom == 0 || y > feet.Bottom - map.Height / 14); y--)
            for (var x = 0; x < map.Width; x++)
            {
                if (pixels[y * map.Width + x].Alpha < 128) continue;
                if (feet.Bottom == 0) feet.Bottom = y;
                feet = new(Math.Min(feet.Left, x), y, Math.Max(feet.Right, x), feet.Bottom);
            }
        return feet;
    }

    /// <summary>Where a picture starts that is longer than its room, so that the point look of it is in the middle.</summary>
    public static float Slide(float start, float room, float length, float look) =>
        length <= room ? start + (room - length) / 2 : Math.Clamp(start + room / 2 - length * look, start + room - length, start);

    /// <summary>A soft summer afternoon in one colour: light that falls from the upper left, far-off lanterns and felt hills.</summary>
    public static void Backdrop(UIGraphic it, SKCanvas canvas)
    {
        var (box, tone) = (it.Box, it.Tone ?? Sky);
        canvas.Round(box, 0, tone.Base.Towards(tone.Light, 0.55f), tone.Light.Towards(SKColor.Parse("#FFEEDD"), 0.8f));
        canvas.Save();
        canvas.ClipRect(box);
        using (var glow = SKShader.CreateRadialGradient(new(box.Left + box.Width * 0.2f, box.Top), box.Width * 0.6f, [SKColors.White.WithAlpha(170), SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp))
        using (var light = new SKPaint { Shader = glow }) canvas.DrawRect(box, light);
        Lanterns(canvas, box, tone);
        Hill(canvas, box, 0.80f, 0.10f, tone.Light.Towards(SKColors.White, 0.35f).WithAlpha(190));
        Hill(canvas, box, 0.90f, -0.07f, tone.Light.Towards(SKColor.Parse("#FFF3DD"), 0.65f));
        canvas.Restore();
    }

    static void Lanterns(SKCanvas canvas, SKRect box, Tone tone)
    {
        var chance = new Random(5);
        SKColor[] colours = [SKColors.White, Sun.Light, Rose.Light, tone.Light];
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7);
        for (var i = 0; i < 26; i++)
        {
            using var paint = new SKPaint { Color = colours[i % 4].WithAlpha((byte)chance.Next(50, 120)), MaskFilter = blur, IsAntialias = true };
            canvas.DrawCircle(box.Left + chance.NextSingle() * box.Width, box.Top + chance.NextSingle() * box.Height * 0.7f, chance.Next(16, 74), paint);
        }
    }

    static void Hill(SKCanvas canvas, SKRect box, float height, float slope, SKColor colour)
    {
        using var hill = new SKPathBuilder();
        float X(float part) => box.Left + box.Width * part;
        float Y(float part) => box.Top + box.Height * part;
        hill.MoveTo(X(0), Y(height + slope));
        hill.CubicTo(X(0.3f), Y(height - 0.1f + slope), X(0.6f), Y(height + 0.12f - slope), X(1), Y(height - slope));
        hill.LineTo(X(1), Y(1));
        hill.LineTo(X(0), Y(1));
        hill.Close();
        using var shape = hill.Detach();
        canvas.Fill(shape, colour);
    }

    /// <summary>Slow rays of light behind a prize; they fade towards the edge.</summary>
    public static void Rays(UIGraphic it, SKCanvas canvas)
    {
        var (box, tone) = (it.Box, it.Tone ?? Sun);
        var reach = Math.Min(box.Width, box.Height) / 2;
        using var fade = SKShader.CreateRadialGradient(new(box.MidX, box.MidY), reach, [tone.Light.WithAlpha(190), tone.Light.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = fade, IsAntialias = true };
        for (var angle = 0; angle < 360; angle += 24) canvas.DrawArc(Brush.Box(box.MidX - reach, box.MidY - reach, 2 * reach, 2 * reach), angle, 12, true, paint);
    }

    /// <summary>Rings that spread from the middle, like sound or a search; value is how far round its beam is.</summary>
    public static void Rings(UIGraphic it, SKCanvas canvas)
    {
        var (box, tone) = (it.Box, it.Tone ?? Mint);
        var reach = Math.Min(box.Width, box.Height) / 2;
        var all = Brush.Box(box.MidX - reach, box.MidY - reach, 2 * reach, 2 * reach);
        for (var i = 4; i > 0; i--)
        {
            var ring = all.Grow(-reach * (4 - i) / 4);
            canvas.Round(ring, reach, tone.Light.WithAlpha(45));
            canvas.Ring(ring.Grow(-2), reach, tone.Light.WithAlpha((byte)(230 - 45 * i)), 4);
        }
        if (!it.HasValue) return;
        var angle = 360 * it.ValueOr(0);
        using var beam = SKShader.CreateSweepGradient(new(box.MidX, box.MidY), [tone.Light.WithAlpha(0), tone.Light.WithAlpha(200)], null, SKShaderTileMode.Clamp, 0, 70, SKMatrix.CreateRotationDegrees(angle - 160, box.MidX, box.MidY));
        using var paint = new SKPaint { Shader = beam, IsAntialias = true };
        canvas.DrawArc(all, angle - 160, 70, true, paint);
    }

    /// <summary>The corners between dimmed sides and what shines through them.</summary>
    public static void Gap(UIGraphic it, SKCanvas canvas)
    {
        using var light = new SKRoundRect(it.Box, it.Number("radius", RadiusLarge));
        using var paint = new SKPaint { Color = Plum.WithAlpha(Dimmed.A) };
        canvas.Save();
        canvas.ClipRoundRect(light, SKClipOperation.Difference, antialias: true);
        canvas.DrawRect(it.Box, paint);
        canvas.Restore();
    }

    /// <summary>Dims what a dialog stands on.</summary>
    public static readonly Colour Dimmed = new(Plum.Red, Plum.Green, Plum.Blue, 150);
}
