/*
 * Paints the groove of a text field, with its focus ring and icon.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class InputField
{
    static readonly Tone Paper = Style.Cream with { Light = SKColors.White, Base = SKColors.White, Dark = Style.Sand.Dark };

    /// <summary>The field without its writing.</summary>
    public static void Frame(SKCanvas canvas, SKRect box, bool isFocused, Icon? icon)
    {
        float radius = Math.Min(box.Height * 0.36f, Style.RadiusMedium + 2);
        // The groove shows its dark tone as a rim, so focus turns that blue too, beneath the ring.
        Groove.Paint(canvas, box, isFocused ? Paper with { Dark = Style.Sky.Dark } : Paper, radius);
        if (isFocused) canvas.Ring(box, radius, Style.Sky.Base, 4);
        // The icon keeps its size of 32 whatever the height of the box.
        if (icon is not null) IconPen.Paint(canvas, icon, Brush.Box(box.Left + 16, box.MidY - 15, 32, 32));
    }
}
