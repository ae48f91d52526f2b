using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Gives every piece of an icon the same plum outline, two tones and highlight.</summary>
public sealed class IconPen(SKCanvas canvas)
{
    const float Outer = 7, Inner = 4;

    static readonly ConditionalWeakTable<SKImage, object> filled = [];

    // An icon is laid twice: first only the thick outline around the whole, then the pieces with their thin outlines.
    bool silhouette;

    // How much the current pieces are enlarged: outlines stay equally thick.
    float scale = 1;

    public static void Paint(SKCanvas canvas, Icon icon, SKRect box)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / 100, box.Height / 100);
        // Beyond this size outlines stop growing, or a crest as large as a puppet would look like a road sign.
        var pen = new IconPen(canvas) { scale = Math.Max(1, box.Width / 180) };
        pen.silhouette = true;
        icon(pen);
        pen.silhouette = false;
        icon(pen);
        canvas.Restore();
    }

    /// <summary>A raised piece. The pen disposes of what it has drawn, so that icons can make shapes on the spot.</summary>
    public void Add(SKPath piece, Tone tone)
    {
        using var shape = piece;
        canvas.Line(shape, Style.Plum, 2 * (silhouette ? Outer : Inner) / scale);
        if (silhouette) return;
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        canvas.Fill(shape, tone.Dark);
        // The same shape moved towards the light leaves a crescent of shade at the lower right ...
        canvas.Translate(-4 / scale, -6 / scale);
        canvas.Fill(shape, tone.Base);
        // ... and its edge moved away from the light shows only at the upper left.
        canvas.Translate(8 / scale, 11 / scale);
        canvas.Line(shape, tone.Light, 4 / scale);
        canvas.Restore();
    }

    /// <summary>A flat mark on top of a piece.</summary>
    public void Mark(SKPath mark, SKColor colour)
    {
        using var shape = mark;
        if (!silhouette) canvas.Fill(shape, colour);
    }

    /// <summary>A rendered picture in the place of a drawing, without the room that it leaves for longer ears. What is cut off below doesn't float.</summary>
    public void Picture(SKImage picture)
    {
        if (silhouette) return;
        var part = (SKRect)filled.GetValue(picture, Filled);
        var scale = 100 / Math.Max(part.Width, part.Height);
        float room = 100 - part.Height * scale;
        var box = Brush.Box(50 - part.Width * scale / 2, part.Bottom >= picture.Height ? room : room / 2, part.Width * scale, part.Height * scale);
        canvas.DrawImage(picture, part, box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>The part of a picture in which there is anything.</summary>
    static object Filled(SKImage picture)
    {
        using var pixels = picture.PeekPixels();
        var colours = pixels.GetPixelSpan<uint>();
        int width = picture.Width, left = width, right = 0, top = picture.Height, bottom = 0;
        for (int y = 0; y < picture.Height; y++)
        {
            var row = colours.Slice(y * width, width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0) continue;
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyExcept(0u) + 1));
            (top, bottom) = (Math.Min(top, y), y + 1);
        }
        return right > left ? new SKRect(left, top, right, bottom) : new SKRect(0, 0, width, picture.Height);
    }

    /// <summary>Lays a part of the icon turned, enlarged and moved, seen from the middle of the field.</summary>
    public void Part(Icon part, float x = 0, float y = 0, float size = 1, float degrees = 0)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(degrees, 50, 50);
        canvas.Scale(size, size, 50, 50);
        scale *= size;
        part(this);
        scale /= size;
        canvas.Restore();
    }
}
