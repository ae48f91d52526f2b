using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Felt: what holds things but cannot be pressed. It has stitches instead of an outline.</summary>
static class Panel
{
    public static void Paint(SKCanvas canvas, SKRect box, Tone tone, float radius = Style.RadiusLarge)
    {
        canvas.Shadow(box, radius);
        canvas.Round(box, radius, tone.Dark);
        var face = new SKRect(box.Left, box.Top, box.Right, box.Bottom - 6);
        canvas.Round(face, radius, tone.Light, tone.Base);
        // On dark felt the pale fibres would disturb the writing.
        if (tone != Style.Night) Felt.Cover(canvas, face, radius);
        canvas.Stitches(face, radius, tone.Dark.WithAlpha(150));
    }

    static readonly SKColor Smoke = SKColor.Parse("#D9362858");

    /// <summary>A quiet dark plate for text over the running game.</summary>
    public static void Glass(SKCanvas canvas, SKRect box, float radius) => canvas.Round(box, radius, Smoke);
}
