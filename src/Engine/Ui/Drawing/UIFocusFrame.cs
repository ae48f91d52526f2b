/*
 * Draws the focus ring from one shared texture, which is painted anew when the size or scale
 * differs from the last.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The ring around what has the focus, where that doesn't show it itself.</summary>
static class UIFocusFrame
{
    /// <summary>
    /// UIPainter widens a list's window by this too, so the list's edge doesn't cut the ring.
    /// </summary>
    public const float Margin = 13;

    const float Reach = 6;

    static UITexture? texture;
    static (Vector2 Size, float Scale) painted;

    public static void Draw(UIPainter painter, RectTransform rect, float alpha)
    {
        var next = (rect.CurrentSize, painter.Scale);
        if (texture is null || painted != next) Paint(next);
        // With y up from the pivot, 200 by 60 around a middle pivot starts at (-100, 30), and with
        // the margin at (-113, 43).
        var corner = new Vector2(-rect.Pivot.X, 1 - rect.Pivot.Y) * rect.CurrentSize + new Vector2(-Margin, Margin);
        painter.Add(texture!, rect.Owner, corner, new Vector2(texture!.Width, texture.Height) / painter.Scale, Colour.White, alpha);
    }

    static void Paint((Vector2 Size, float Scale) next)
    {
        texture?.Dispose();
        painted = next;
        // The margin counts on both sides: 200 by 60 at scale 1.5 takes 339 by 129 pixels.
        var size = (next.Size + new Vector2(2 * Margin)) * next.Scale;
        texture = new UITexture((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
        texture.Paint(canvas =>
        {
            canvas.Scale(next.Scale);
            var box = SKRect.Create(Margin, Margin, next.Size.X, next.Size.Y).Grow(Reach - 2);
            float radius = Math.Min(box.Height / 2, Style.RadiusMedium + Reach);
            canvas.Ring(box, radius, SKColors.White, 6);
            canvas.Ring(box.Grow(2), radius + 2, Style.Sky.Dark, 3);
        });
    }
}
