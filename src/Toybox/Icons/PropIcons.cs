/*
 * Draws props and their effects, with shapes laid back to front on a square of 100 by 100. The
 * three bombs go through one method that takes the tone, and the sticky one pours its slime over
 * the finished dark bomb. Freeze builds its flake by turning and joining one arm, while Spring
 * repeats a coil in a loop.
 */
using Knockabout.Engine.Ui;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Props and the spells they cast.</summary>
static class PropIcons
{
    public static void Bomb(IconPen pen) => Bomb(pen, Night);

    /// <summary>What people write also stands on dark bars, where the usual one can't be seen.</summary>
    public static void BrightBomb(IconPen pen) => Bomb(pen, Grape);

    static void Bomb(IconPen pen, Tone tone)
    {
        pen.Add(Tube("M64 30 C70 14 80 18 84 20", 7), Wood);
        pen.Add(Burst(84, 18, 6, 15, 7, 1), Sun);
        // Fuse, spark and neck come before the body, which covers the lower end of the neck.
        pen.Add(Polygon(4, 52, 24, 66, 18, 76, 38, 62, 44), tone);
        pen.Add(Circle(44, 58, 35), tone);
        pen.Mark(Oval(30, 44, 7, 9), Cloud.Base);
    }

    public static void StickyBomb(IconPen pen)
    {
        Bomb(pen);
        // The upper edge has the radius of the bomb's body, 35, and its ends lie 34 to either side
        // of the body's middle at x 44. Move or resize the body and the slime no longer fits.
        pen.Add(Svg("M10 52 A35 35 0 0 1 78 52 C78 66 68 66 67 56 C66 50 59 50 58 58 V72 C58 82 46 82 46 72 V60 C46 52 38 52 37 60 C35 70 26 70 25 60 C24 54 20 54 18 58 C14 62 10 60 10 52 Z"), Mint);
    }

    public static void BananaPeel(IconPen pen)
    {
        pen.Add(Svg("M50 26 C28 32 8 50 3 72 C1 84 12 88 20 80 C30 68 42 62 54 58 Z"), Sun);
        pen.Add(Svg("M50 26 C72 32 92 50 97 72 C99 84 88 88 80 80 C70 68 58 62 46 58 Z"), Sun);
        // The front flap covers the place where the two side flaps overlap.
        pen.Add(Svg("M35 36 C32 56 34 74 41 88 C46 97 54 97 59 88 C66 74 68 56 65 36 A15 13 0 0 0 35 36 Z"), Sun);
        pen.Add(Block(43, 6, 14, 26, 5), Wood);
    }

    public static void Spring(IconPen pen)
    {
        pen.Add(Block(18, 76, 64, 15, 6), Wood);
        // Three coils, at y 66, 50 and 34; the first slants from 69 on the left to 61 on the
        // right. Whole numbers keep a decimal comma out of the path.
        for (var y = 66; y >= 34; y -= 16) pen.Add(Tube($"M27 {y + 3} L73 {y - 5}", 9), Cloud);
        pen.Add(Block(14, 8, 72, 18, 8), Coral);
    }

    public static void Shield(IconPen pen)
    {
        pen.Add(Svg("M50 6 C60 14 74 18 84 18 A5 5 0 0 1 89 23 V48 C89 72 70 86 50 95 C30 86 11 72 11 48 V23 A5 5 0 0 1 16 18 C26 18 40 14 50 6 Z"), Sky);
        pen.Add(Burst(50, 50, 5, 25, 13, 4), Sun);
    }

    /// <summary>
    /// Turned at full size, the corners would leave the square: 8 92 is about 59 from the middle,
    /// but 46 at a size of 0.78.
    /// </summary>
    public static void Magnet(IconPen pen) => pen.Part(degrees: -35, size: 0.78f, part: p =>
    {
        p.Add(Svg("M10 78 V46 A40 40 0 0 1 90 46 V78 H64 V46 A14 14 0 0 0 36 46 V78 Z"), Coral);
        p.Add(Block(8, 72, 30, 20, 4), Cloud);
        p.Add(Block(62, 72, 30, 20, 4), Cloud);
    });

    public static void Freeze(IconPen pen)
    {
        var flake = Circle(50, 50, 8);
        // An arm starts at the middle and points one way, so it takes six turns of 60 degrees to
        // go all the way round. Join takes each arm into the flake before it is disposed.
        for (var i = 0; i < 6; i++)
        {
            using var arm = Tube("M50 50 V10 M40 12 L50 23 L60 12", 10);
            arm.Transform(SKMatrix.CreateRotationDegrees(i * 60, 50, 50));
            flake = Join(flake, arm);
        }
        pen.Add(flake, Sky);
    }

    public static void Ghost(IconPen pen)
    {
        pen.Add(Svg("M14 84 V44 A36 36 0 0 1 86 44 V84 C86 94 76 94 72 86 C68 80 64 80 60 88 C56 94 46 94 42 88 C38 80 34 80 30 86 C26 94 14 94 14 84 Z"), Cloud);
        pen.Mark(Oval(38, 44, 6, 9), Plum);
        pen.Mark(Oval(62, 44, 6, 9), Plum);
        pen.Mark(Oval(50, 62, 6, 5), Plum);
        pen.Mark(Oval(28, 58, 6, 4), Rose.Base);
        pen.Mark(Oval(72, 58, 6, 4), Rose.Base);
    }
}
