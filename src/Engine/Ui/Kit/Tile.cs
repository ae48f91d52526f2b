/*
 * Paints a pressable block with an icon and a name, both placed by the face that Slab returns, so
 * they move along when it is pressed.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class Tile
{
    /// <summary>A square menu button: a big icon over its name.</summary>
    public static void Paint(SKCanvas canvas, SKRect box, Icon icon, string name, Tone tone, Look look = Look.Normal)
    {
        var face = Slab.Paint(canvas, box, Style.RadiusMedium + 4, tone, look);
        // The icon takes the face from 0.09 to 0.67 of its height, which leaves room for the name
        // around 0.82.
        var size = face.Height * 0.58f;
        IconPen.Paint(canvas, icon, Brush.Box(face.MidX - size / 2, face.Top + face.Height * 0.09f, size, size));
        Lettering.Draw(canvas, name, face.MidX, face.Bottom - face.Height * 0.18f, 19, Style.Plum, 0.5f);
    }
}
