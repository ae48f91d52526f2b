using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A puppet's face: the rendered one where there is one, else the drawn one.</summary>
/// <param name="IsAwaited">The rendered one comes in a moment.</param>
readonly record struct Face(SKImage? Picture, Icon Drawing, bool IsAwaited = false)
{
    /// <summary>From this size on, a drawing that turns into something else catches every eye.</summary>
    internal const float Large = 200;

    // Rendered heads come with ears and shoulders: the face fills most of the middle.
    const float Part = 0.8f;

    /// <summary>Paints the face so that it fills the circle within box.</summary>
    public void Paint(SKCanvas canvas, SKRect box)
    {
        if (Picture is null && IsAwaited && box.Width > Large) return;
        if (Picture is null) IconPen.Paint(canvas, Drawing, box);
        else canvas.DrawImage(Picture, box.Grow(box.Width * (1 / Part - 1) / 2), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
