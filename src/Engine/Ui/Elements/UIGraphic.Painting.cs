/*
 * Keeps one painted texture for a graphic and repaints it only when something it depends on has
 * changed. Draw adds the texture if IsOutdated finds it current; otherwise it orders a Paint, and
 * a later Draw shows the result. Paint notes the size, scale and device it worked with, which
 * IsOutdated compares with the present ones. The pictures that a painting used stay held until the
 * next painting or OnDestroy gives them back.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The painted texture of a graphic.</summary>
public abstract partial class UIGraphic
{
    UITexture? texture;
    SKSize paintedSize;
    float paintedScale;
    bool isStale = true;
    DeviceKind paintedFor;

    /// <summary>A picture was missing when this was painted, and it has to look again.</summary>
    int awaitedPictures = -1;

    string[] heldPictures = [];

    /// <summary>Where it is being painted.</summary>
    internal SKRect Box { get; private set; }

    /// <summary>Paints the texture again before it is next shown.</summary>
    public void Repaint() => isStale = true;

    protected override void OnDestroy()
    {
        texture?.Dispose();
        GiveBackPictures();
    }

    internal void Draw(UIPainter painter, float alpha)
    {
        if (!IsOn) return;
        var size = new SKSize(Rect.CurrentSize.X, Rect.CurrentSize.Y);
        // Outside these limits nothing at all is drawn, neither the plain colour nor what the kind
        // shows by itself.
        if (size.Width < 0.5f || size.Height < 0.5f || size.Width > 8192 || size.Height > 8192) return;
        if (Rect.Kind.PlainColour is { } plain) painter.Plain(this, plain, alpha);
        Rect.Kind.Show?.Invoke(this, painter, alpha);
        if (Rect.Kind.Paint is not { } paint) return;
        float scale = painter.Scale * Rect.Kind.Sharpness;
        if (IsOutdated(size, scale))
        {
            painter.Order(() => Paint(paint, size, scale));
            return;
        }
        if (texture!.IsClear) return;
        // For writing, Colour is the colour of the letters and not a tint, so its texture is added
        // with white.
        var tint = this is UIText ? null : Colour;
        painter.Add(texture, this, Rect.Kind.Margin, scale, tint ?? Drawing.Colour.White, alpha);
    }

    /// <summary>
    /// While a picture is awaited, any delivery since the last painting makes it outdated; -1 means
    /// none was missing. A change of device counts only with a "gamepad" attribute.
    /// </summary>
    bool IsOutdated(SKSize size, float scale) =>
        isStale || texture is null || paintedSize != size || paintedScale != scale || awaitedPictures >= 0 && awaitedPictures != UIPictures.Deliveries
        || paintedFor != Devices.InUse && Has("gamepad");

    void Paint(Action<UIGraphic, SKCanvas> paint, SKSize size, float scale)
    {
        float margin = Rect.Kind.Margin;
        // Rounded up so that no edge is cut: 101 units with a margin of 4 at scale 1.5 make 163.5,
        // hence 164 pixels.
        int width = (int)MathF.Ceiling((size.Width + 2 * margin) * scale), height = (int)MathF.Ceiling((size.Height + 2 * margin) * scale);
        if (texture is null || texture.Width != width || texture.Height != height)
        {
            texture?.Dispose();
            texture = new UITexture(width, height);
        }
        (isStale, paintedSize, paintedScale, paintedFor, Box) = (false, size, scale, Devices.InUse, new(0, 0, size.Width, size.Height));
        var (pictures, hasMissed) = UIPictures.Painting(() => texture.Paint(canvas =>
        {
            canvas.Scale(scale);
            canvas.Translate(margin, margin);
            TryPaint(paint, canvas);
        }));
        // Only now, after the new painting has named its pictures, so that one used by both isn't
        // let go in between.
        GiveBackPictures();
        (heldPictures, awaitedPictures) = (pictures, hasMissed ? UIPictures.Deliveries : -1);
    }

    /// <summary>What has come that can't be shown costs its own picture, not the game.</summary>
    void TryPaint(Action<UIGraphic, SKCanvas> paint, SKCanvas canvas)
    {
        // isStale is already false here, so a failed painting keeps what it got done and isn't
        // tried again until something changes.
        try
        {
            paint(this, canvas);
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            Log.Failure($"{Owner.Name} can't be painted", e);
        }
    }

    void GiveBackPictures()
    {
        foreach (var path in heldPictures) UIPictures.Cache.GiveBack(path);
        heldPictures = [];
    }

    /// <summary>From its upper left corner in units to the pivot's space.</summary>
    internal Vector2 FromCorner(float x, float y) =>
        new(x - Rect.Pivot.X * Rect.CurrentSize.X, (1 - Rect.Pivot.Y) * Rect.CurrentSize.Y - y);
}
