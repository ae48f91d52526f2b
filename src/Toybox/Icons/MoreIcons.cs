/*
 * Draws signs for buttons and small pictures, mostly a few shapes laid back to front on a square
 * of 100 by 100. Crown and Flag each have a second form that takes a tone, through which the plain
 * and the recoloured sign get the same shape. Patch and Clover draw one piece and repeat it at
 * quarter turns through Part. ClockFace and ClockHand are two halves of one picture, and both rely
 * on 50 50 as its middle.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Further signs for buttons and tabs.</summary>
static class MoreIcons
{
    public static void Back(IconPen pen) => pen.Add(Tube("M82 50 H22 M46 24 L20 50 L46 76", 18), Sky);

    public static void Chevron(IconPen pen) => pen.Mark(Tube("M40 26 L63 50 L40 74", 13), Plum);

    public static void Minus(IconPen pen) => pen.Add(Tube("M19 50 H81", 20), Coral);

    public static void Help(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Sky);
        // Three quarters of a circle around 50 38: the flags 1 1 choose the long way, clockwise
        // from the left over the top to 50 51, where the stem goes on.
        pen.Mark(Tube("M37 38 A13 13 0 1 1 50 51 V57", 9), Plum);
        pen.Mark(Circle(50, 73, 6), Plum);
    }

    public static void Info(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Sun);
        pen.Mark(Tube("M50 48 V72", 10), Plum);
        pen.Mark(Circle(50, 30, 6.5f), Plum);
    }

    public static void Refresh(IconPen pen)
    {
        // Both ends lie only about 20 apart on the right. The flags 1 0 take the long way round
        // between them, and the arrowhead sits at the end where the arc starts.
        pen.Add(Tube("M78 38 A32 32 0 1 0 82 58", 15), Mint);
        pen.Add(Polygon(4, 90, 16, 90, 50, 58, 44), Mint);
    }

    /// <summary>Up and down, as the two sides sit in a room.</summary>
    public static void Swap(IconPen pen)
    {
        pen.Add(Polygon(4, 30, 8, 52, 38, 38, 38, 38, 84, 22, 84, 22, 38, 8, 38), Sky);
        // The first arrow after a half turn about the middle: its tip at 30 8 becomes 70 92.
        // Change both together to keep them alike.
        pen.Add(Polygon(4, 70, 92, 92, 62, 78, 62, 78, 16, 62, 16, 62, 62, 48, 62), Coral);
    }

    public static void Pencil(IconPen pen)
    {
        pen.Add(Polygon(3, 12, 88, 20, 60, 40, 80), Cream);
        // Shares the edge from 20 60 to 40 80 with the tip and the one from 62 18 to 82 38 with
        // the rubber, so these corners must move together.
        pen.Add(Polygon(3, 20, 60, 62, 18, 82, 38, 40, 80), Sun);
        pen.Add(Polygon(6, 62, 18, 72, 8, 92, 28, 82, 38), Rose);
    }

    /// <summary>
    /// Has just the pen as parameter, which is the form that IconList's table can hold; the
    /// overload with a tone doesn't fit there.
    /// </summary>
    public static void Crown(IconPen pen) => Crown(pen, Sun);

    public static void SilverCrown(IconPen pen) => Crown(pen, Cloud);

    static void Crown(IconPen pen, Tone tone)
    {
        pen.Add(Polygon(5, 14, 80, 8, 30, 32, 50, 50, 16, 68, 50, 92, 30, 86, 80), tone);
        pen.Mark(Circle(50, 64, 7), Coral.Base);
    }

    public static void Music(IconPen pen)
    {
        pen.Add(Tube("M38 74 V24 L80 16 V66", 11), Grape);
        // The heads come after the stems and cover their lower ends.
        pen.Add(Oval(28, 76, 16, 13), Grape);
        pen.Add(Oval(70, 68, 16, 13), Grape);
    }

    public static void Eye(IconPen pen)
    {
        pen.Add(Svg("M6 50 C24 14 76 14 94 50 C76 86 24 86 6 50 Z"), Cream);
        pen.Add(Circle(50, 50, 20), Sky);
        pen.Mark(Circle(50, 50, 9), Plum);
    }

    public static void Flag(IconPen pen) => Flag(pen, Coral);

    public static void OwnFlag(IconPen pen) => Flag(pen, Sky);

    static void Flag(IconPen pen, Tone tone)
    {
        pen.Add(Svg("M26 14 C44 4 60 28 88 16 V56 C60 68 44 44 26 54 Z"), tone);
        // Follows the cloth in order to cover its straight edge at x 26.
        pen.Add(Tube("M24 12 V90", 10), Wood);
    }

    public static void Globe(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Sky);
        pen.Mark(Svg("M18 34 C30 14 52 20 50 34 C48 48 30 44 32 58 C26 60 14 50 18 34 Z M56 56 C70 46 86 50 82 62 C76 78 62 86 58 78 C54 70 50 62 56 56 Z"), Mint.Base);
    }

    public static void Door(IconPen pen)
    {
        pen.Add(Block(12, 10, 50, 80, 9), Wood);
        pen.Add(Tube("M50 50 H84 M70 34 L87 50 L70 66", 12), Coral);
    }

    public static void Bin(IconPen pen)
    {
        pen.Add(Polygon(8, 20, 30, 80, 30, 74, 92, 26, 92), Coral);
        pen.Add(Tube("M16 26 H84 M40 14 H60", 12), Coral);
        pen.Mark(Tube("M42 46 V76 M58 46 V76", 6), Plum);
    }

    public static void Camera(IconPen pen)
    {
        pen.Add(Block(34, 16, 32, 22, 7), Grape);
        pen.Add(Block(8, 28, 84, 56, 14), Grape);
        pen.Add(Circle(50, 56, 20), Cream);
        pen.Add(Circle(50, 56, 11), Sky);
    }

    public static void Gift(IconPen pen)
    {
        pen.Add(Tube("M50 30 C30 34 22 12 36 12 C46 12 50 30 50 30 C50 30 54 12 64 12 C78 12 70 34 50 30", 8), Coral);
        // From here on each shape hides the rough end of an earlier one: the lid covers the top of
        // the box and the knot of the bow, and the ribbon then crosses lid and box down to y 90.
        pen.Add(Block(16, 44, 68, 46, 8), Sun);
        pen.Add(Block(10, 30, 80, 22, 7), Sun);
        pen.Add(Block(42, 30, 16, 60, 2), Coral);
    }

    /// <summary>Nobody sees what is in it.</summary>
    public static void Sack(IconPen pen)
    {
        pen.Add(Svg("M36 32 L24 12 Q38 18 50 10 Q62 18 76 12 L64 32 Z"), Grape);
        pen.Add(Svg("M36 32 H64 C94 50 96 90 74 90 H26 C4 90 6 50 36 32 Z"), Grape);
        // The tie hides the line at y 32 where the two purple shapes meet.
        pen.Add(Tube("M32 32 H68", 8), Sun);
        pen.Mark(Burst(50, 63, 5, 17, 8, 2), Sun.Base);
    }

    public static void Bolt(IconPen pen) => pen.Add(Polygon(5, 58, 6, 18, 56, 46, 56, 38, 94, 82, 40, 54, 40), Sun);

    public static void Needle(IconPen pen)
    {
        pen.Add(Tube("M74 24 C98 12 94 56 66 54 C40 52 50 92 86 82", 8), Coral);
        pen.Add(Tube("M14 86 L76 24", 10), Cloud);
        // The eye of the needle, beside the place where the thread begins.
        pen.Mark(Tube("M66 34 L74 26", 4), Plum);
    }

    /// <summary>What puppets and clothes are sewn from.</summary>
    public static void Patch(IconPen pen)
    {
        pen.Add(Polygon(9, 16, 22, 78, 12, 88, 74, 26, 86), Rose);
        // One pair of stitches is drawn along the upper side and turned to -6, 84, 174 and 264
        // degrees. The 6 follows the slant of the cloth, which isn't quite level.
        for (var side = 0; side < 4; side++) pen.Part(part => part.Mark(Tube("M30 28 H40 M52 26 H62", 5), Cream.Light), degrees: side * 90 - 6);
        pen.Mark(Svg("M52 66 C34 54 36 40 46 42 Q51 43 52 48 Q54 42 60 42 C70 42 68 56 52 66 Z"), Coral.Dark);
    }

    /// <summary>What has come off somebody, and belongs to no puppet or coat yet.</summary>
    public static void Scraps(IconPen pen)
    {
        pen.Add(Polygon(5, 40, 10, 90, 18, 82, 62, 46, 54), Sun);
        pen.Add(Polygon(5, 10, 44, 54, 36, 64, 84, 20, 92), Mint);
        // The first two dashes lie on the yellow scrap, the other two on the green one, so both
        // must be there already.
        pen.Mark(Tube("M54 26 H64 M70 28 H78 M22 56 H30 M38 54 H46", 5), Cream.Light);
        pen.Mark(Tube("M62 82 C74 96 80 74 90 84", 4), Plum);
    }

    public static void Clover(IconPen pen)
    {
        pen.Add(Tube("M50 52 C54 72 62 84 74 92", 10), Mint);
        // The leaf points at 50 50, so its four copies meet there. The extra 45 degrees set them
        // on the diagonals, at 45, 135, 225 and 315.
        for (var leaf = 0; leaf < 4; leaf++) pen.Part(part => part.Add(Svg("M50 50 C22 42 24 10 40 12 Q48 13 50 22 Q52 13 60 12 C76 10 78 42 50 50 Z"), Mint), degrees: leaf * 90 + 45);
    }

    /// <summary>A clock without hands, for those that the program turns.</summary>
    public static void ClockFace(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Coral);
        pen.Add(Circle(50, 50, 30), Cream);
    }

    /// <summary>
    /// Starts at the middle of the face, so that turning the picture about 50 50 keeps the hand on
    /// its pivot. It is 22 long and stays within the pale dial, whose radius is 30.
    /// </summary>
    public static void ClockHand(IconPen pen) => pen.Mark(Tube("M50 50 V28", 8), Plum);
}
