/*
 * Draws what puppets do and what happens to their size, with shapes laid back to front on a square
 * of 100 by 100. UpArrow and Face have the same form as an icon, so they can be called directly,
 * as Jump does, or handed to Part, which places, scales and turns them. Giant and Tiny are made of
 * nothing but these two.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>What a puppet can do with its own body.</summary>
static class MoveIcons
{
    public static void Fist(IconPen pen)
    {
        pen.Add(Block(30, 66, 42, 26, 8), Coral);
        pen.Add(Block(14, 12, 74, 64, 26), Sun);
        pen.Mark(Tube("M38 15 V34 M55 14 V34 M71 17 V34", 4), Plum);
        // The thumb crosses the fist last, below the creases, which end at y 34.
        pen.Add(Tube("M22 52 H52", 20), Sun);
    }

    public static void Grab(IconPen pen)
    {
        // Four fingers, a thumb and the palm become one shape, without edges where they overlap.
        pen.Add(Join(Tube("M31 60 V30 M45 56 V17 M60 56 V18 M74 60 V30 M30 70 L13 52", 14), Svg("M24 54 H81 V66 A26 26 0 0 1 55 92 H50 A26 26 0 0 1 24 66 Z")), Sun);
        // An alpha of 150 out of 255 lets the palm show through the shadow.
        pen.Mark(Oval(53, 70, 13, 10), Sun.Dark.WithAlpha(150));
    }

    public static void Throw(IconPen pen)
    {
        pen.Add(Tube("M10 66 L34 48 M20 88 L52 64 M44 92 L62 80", 9), Cloud);
        pen.Add(Circle(64, 36, 28), Coral);
        pen.Mark(Tube("M42 40 C54 48 72 44 84 28", 6), Cream.Light);
    }

    public static void Jump(IconPen pen)
    {
        pen.Add(Oval(50, 86, 32, 7), Night);
        UpArrow(pen);
    }

    /// <summary>
    /// The rocket is drawn upright and tilted as a whole. Flame and fins come before the hull,
    /// which hides their inner ends: the flame starts at y 72 and the hull ends at 74.
    /// </summary>
    public static void Boost(IconPen pen) => pen.Part(degrees: 40, part: p =>
    {
        p.Add(Svg("M50 100 C36 88 38 78 42 72 H58 C62 78 64 88 50 100 Z"), Sun);
        p.Add(Polygon(5, 34, 44, 34, 76, 14, 80, 16, 62), Coral);
        p.Add(Polygon(5, 66, 44, 84, 62, 86, 80, 66, 76), Coral);
        p.Add(Svg("M50 0 C70 16 74 42 67 74 H33 C26 42 30 16 50 0 Z"), Cream);
        p.Add(Circle(50, 38, 10), Sky);
    });

    public static void Whirlpool(IconPen pen)
    {
        // Rings go from the narrow foot to the wide mouth, so that each upper one overlaps the one
        // below.
        pen.Add(Oval(50, 86, 13, 8), Sky);
        pen.Add(Oval(53, 68, 23, 11), Sky);
        pen.Add(Oval(48, 47, 33, 14), Sky);
        pen.Add(Oval(50, 24, 44, 18), Sky);
        pen.Mark(Tube("M22 24 A28 9 0 0 1 78 24 A18 7 0 0 1 42 25 M24 54 Q40 61 60 57 M38 74 Q50 79 64 74", 5), Cream.Light);
    }

    public static void HeadButt(IconPen pen)
    {
        pen.Add(Burst(70, 40, 8, 32, 17, 2), Sun);
        pen.Add(Tube("M20 40 C10 34 8 24 12 16 M52 32 C58 24 58 16 52 10", 10), Cream);
        pen.Add(Oval(38, 58, 30, 29), Wood);
        pen.Add(Oval(47, 70, 16, 12), Sand);
        pen.Mark(Tube("M28 48 l8 5 M56 45 l-7 6", 5), Plum);
        pen.Mark(Oval(42, 69, 2.5f, 3.5f), Plum);
        pen.Mark(Oval(53, 68, 2.5f, 3.5f), Plum);
    }

    public static void Giant(IconPen pen)
    {
        pen.Part(Face, -3, 14, 1.45f);
        pen.Part(UpArrow, 30, 28, 0.42f);
    }

    public static void Tiny(IconPen pen)
    {
        // Shrunk and moved down by 27 to make room for the arrow above, which is turned by 180
        // degrees and so points down at the face.
        pen.Part(Face, 0, 27, 0.72f);
        pen.Part(UpArrow, 0, -28, 0.46f, 180);
    }

    static void UpArrow(IconPen pen) => pen.Add(Polygon(8, 50, 4, 92, 48, 67, 48, 67, 76, 33, 76, 33, 48, 8, 48), Mint);

    /// <summary>
    /// Uses the head of the menu's puppets and repeats the eyes of MenuIcons.Puppet, with a mouth
    /// added.
    /// </summary>
    static void Face(IconPen pen)
    {
        pen.Add(MenuIcons.PuppetHead(), Grape);
        pen.Mark(Oval(41, 42, 3.5f, 5), Plum);
        pen.Mark(Oval(59, 42, 3.5f, 5), Plum);
        pen.Mark(Tube("M45 53 Q50 58 55 53", 3), Plum);
    }
}
