/*
 * Paints push buttons on a slab, either wide ones with a label or round ones with only an icon.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Button
{
    public static void Paint(SKCanvas canvas, SKRect box, string label, Tone tone, Look look = Look.Normal, Icon? icon = null, SKColor? ink = null)
    {
        // Everything below is measured from the face that the slab returns, not from box. Icon,
        // gap and label are centred as one group: a face 100 high gives writing of 45, an icon of
        // 62 and a gap of 15.75.
        var face = Slab.Paint(canvas, box, Math.Min(box.Height * 0.36f, Style.RadiusLarge), tone, look);
        var size = face.Height * 0.45f;
        var iconSize = icon == null ? 0 : face.Height * 0.62f;
        var gap = icon == null ? 0 : size * 0.35f;
        var left = face.MidX - (iconSize + gap + Lettering.Width(label, size)) / 2;
        if (icon != null) IconPen.Paint(canvas, icon, Brush.Box(left, face.MidY - iconSize / 2, iconSize, iconSize));
        Lettering.Draw(canvas, label, left + iconSize + gap, face.MidY, size, ink ?? Ink(look));
    }

    public static SKRect Round(SKCanvas canvas, float x, float y, float radius, Icon icon, Tone tone, Look look = Look.Normal)
    {
        var face = Slab.Disc(canvas, x, y, radius, tone, look);
        var size = radius * 1.25f;
        using var faded = look == Look.Disabled ? new SKPaint { Color = SKColors.White.WithAlpha(110) } : null;
        // The layer fades a disabled icon as a whole, to 110 of 255; without a paint it changes
        // nothing.
        canvas.SaveLayer(faded);
        IconPen.Paint(canvas, icon, Brush.Box(face.MidX - size / 2, face.MidY - size / 2, size, size));
        canvas.Restore();
        return face;
    }

    static SKColor Ink(Look look) => look == Look.Disabled ? Style.Plum.WithAlpha(130) : Style.Plum;
}
