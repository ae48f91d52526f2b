using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The lacquered block that everything pressable is made of.</summary>
static class Slab
{
    /// <summary>Paints the block into box and returns its face, where the label goes: a press moves it down.</summary>
    public static SKRect Paint(SKCanvas canvas, SKRect box, float radius, Tone tone, Look look = Look.Normal, float edge = Style.Edge)
    {
        // A rounder block than this would bulge beyond its own outline.
        radius = Math.Min(radius, (box.Height - edge) / 2);
        var disabled = look == Look.Disabled;
        if (disabled) tone = new(Style.Sand.Light, Style.Sand.Base, Style.Sand.Dark);
        if (look == Look.Hover) tone = tone with { Base = tone.Base.Towards(tone.Light, 0.5f), Light = tone.Light.Towards(SKColors.White, 0.4f) };

        var sunk = look switch { Look.Pressed => edge - 2, Look.Hover => -3, _ => 0 };
        var block = box with { Top = box.Top + sunk };
        var face = block with { Bottom = box.Bottom - edge + sunk };

        if (!disabled) canvas.Shadow(block.Grow(Style.Outline - 1), radius + Style.Outline, Style.ShadowDrop - Math.Max(0, sunk / 2));
        if (look == Look.Focused) Focus(canvas, box, radius);
        canvas.Round(block.Grow(Style.Outline), radius + Style.Outline, disabled ? Style.Sand.Dark : Style.Plum);
        canvas.Round(block, radius, tone.Dark);
        canvas.Round(face, radius, tone.Light, tone.Base);
        if (!disabled) Gloss(canvas, face, radius);
        return face;
    }

    /// <summary>A thick disc: its face is a true circle, and the edge below makes it as high as radius says.</summary>
    public static SKRect Disc(SKCanvas canvas, float x, float y, float radius, Tone tone, Look look = Look.Normal)
    {
        var edge = MathF.Round(radius * 0.16f);
        var side = radius - edge / 2;
        return Paint(canvas, new(x - side, y - radius, x + side, y + radius), side, tone, look, edge);
    }

    /// <summary>What makes the face look lacquered: sky light on its upper half, and a glint with its dot in the corner.</summary>
    static void Gloss(SKCanvas canvas, SKRect face, float radius)
    {
        var inset = Math.Clamp(face.Height * 0.06f, 2, 6);
        var inner = face.Grow(-inset);
        canvas.Round(inner, radius - inset, SKColors.White.WithAlpha(130), SKColors.White.WithAlpha(0));

        var bend = radius - inset * 1.9f;
        var corner = Brush.Box(face.Left + inset * 1.9f, face.Top + inset * 1.9f, bend * 2, bend * 2);
        canvas.Arc(corner, 208, 42, SKColors.White.WithAlpha(235), inset);
        canvas.Arc(corner, 190, 1, SKColors.White.WithAlpha(235), inset);
    }

    /// <summary>Around a small button narrower, or it would cover the words beside it.</summary>
    static void Focus(SKCanvas canvas, SKRect box, float radius)
    {
        float reach = Style.Outline + (box.Height < 60 ? 5 : 8);
        canvas.Round(box.Grow(reach), radius + reach, Style.Sky.Dark);
        canvas.Round(box.Grow(reach - 3), radius + reach - 3, SKColors.White);
    }
}
