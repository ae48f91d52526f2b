using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A painted piece of a screen. The window keeps a copy on the graphics card and renews it when <see cref="Version"/> has grown.</summary>
public sealed class UITexture(int width, int height) : IDisposable
{
    // In this order the painter is ten times as fast; afterwards red and blue change places.
    readonly SKBitmap bitmap = new(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));

    public int Width => width;

    public int Height => height;

    public int Version { get; private set; }

    /// <summary>Nothing to see: drawing it would only take time.</summary>
    public bool IsClear { get; private set; } = true;

    /// <summary>Nobody shows it any more: the copy can go.</summary>
    public bool IsGone { get; private set; }

    /// <summary>Red, green, blue and alpha, one byte each, colours multiplied by alpha, rows from the top.</summary>
    public ReadOnlySpan<byte> Pixels => bitmap.GetPixelSpan();

    public void Dispose()
    {
        if (IsGone) return;
        IsGone = true;
        bitmap.Dispose();
    }

    internal void Paint(Action<SKCanvas> paint)
    {
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            paint(canvas);
        }
        SKSwizzle.SwapRedBlue(bitmap.GetPixels(), width * height);
        IsClear = !Pixels.ContainsAnyExcept((byte)0);
        Version++;
    }
}
