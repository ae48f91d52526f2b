/*
 * Draws simple signs on an IconPen, each method on its own and without shared state. Check, Cross,
 * Plus and Arrow are a single thick stroke; the others stack layers, with those that should be
 * partly hidden drawn first.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Small signs that stand beside text or on buttons.</summary>
static class SignIcons
{
    public static void Lock(IconPen pen)
    {
        // The arc spans 40 with a radius of 20, so it is a half circle with its top at 12. Its
        // legs end at 50, behind the body that starts at 44.
        pen.Add(Tube("M30 50 V32 A20 20 0 0 1 70 32 V50", 11), Cloud);
        pen.Add(Block(16, 44, 68, 46, 13), Sun);
        pen.Mark(Join(Circle(50, 62, 7), Block(46.5f, 62, 7, 16, 3.5f)), Plum);
    }

    public static void Check(IconPen pen) => pen.Add(Tube("M19 54 L42 76 L82 27", 20), Mint);

    public static void Cross(IconPen pen) => pen.Add(Tube("M25 25 L75 75 M75 25 L25 75", 20), Coral);

    public static void Plus(IconPen pen) => pen.Add(Tube("M50 19 V81 M19 50 H81", 20), Mint);

    public static void Arrow(IconPen pen) => pen.Add(Tube("M18 50 H78 M54 24 L80 50 L54 76", 18), Sky);

    public static void Search(IconPen pen)
    {
        pen.Add(Tube("M64 64 L84 84", 15), Wood);
        // The handle starts about 31 from this centre, under the radius of 34. The smaller circle
        // leaves a rim of 34 - 22 = 12.
        pen.Add(Circle(42, 42, 34), Sun);
        pen.Add(Circle(42, 42, 22), Sky);
    }

    public static void Bell(IconPen pen)
    {
        pen.Add(Circle(50, 82, 11), Coral);
        pen.Add(Circle(50, 14, 7), Sun);
        pen.Add(Svg("M50 14 C72 14 78 30 78 46 C78 60 90 64 90 74 A5 5 0 0 1 85 79 H15 A5 5 0 0 1 10 74 C10 64 22 60 22 46 C22 30 28 14 50 14 Z"), Sun);
    }

    public static void Calendar(IconPen pen)
    {
        pen.Add(Block(11, 18, 78, 72, 11), Cream);
        pen.Add(Svg("M11 42 V29 A11 11 0 0 1 22 18 H78 A11 11 0 0 1 89 29 V42 Z"), Coral);
        pen.Add(Tube("M32 12 V26 M68 12 V26", 8), Cloud);
        pen.Mark(Burst(50, 66, 5, 18, 9, 3), Sun.Dark);
    }

    public static void Clock(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Coral);
        pen.Add(Circle(50, 50, 29), Cream);
        pen.Mark(Tube("M50 33 V51 L62 58", 7), Plum);
    }
}
