/*
 * Draws signs for play and its results on a square of 100 by 100, where y grows downwards. A
 * method lays its shapes from back to front, so the order of the calls decides what covers what.
 * Add takes a Tone and Mark a single colour, hence Mint.Base where a mark needs a shade of a tone.
 * Most signs stand alone, but the six places share Medal and differ in tone and number.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Signs for modes, matches and their results.</summary>
static class MatchIcons
{
    public static void Ball(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Cream);
        pen.Mark(Polygon(3, 50, 34, 66, 46, 60, 65, 40, 65, 34, 46), Plum);
        // Seams start about two units inside the corners of the middle patch and end about two
        // units inside the outer ones, so no gap shows: the upper seam runs from y 36 to 20,
        // between a corner at 34 and a tip at 22.
        pen.Mark(Tube("M50 36 V20 M64 47 L80 41 M59 64 L69 78 M41 64 L31 78 M36 47 L20 41", 4.5f), Plum);
        pen.Mark(Polygon(2, 39, 10, 61, 10, 50, 22), Plum);
        pen.Mark(Polygon(2, 90, 34, 91, 56, 78, 42), Plum);
        pen.Mark(Polygon(2, 10, 34, 9, 56, 22, 42), Plum);
        pen.Mark(Polygon(2, 62, 90, 80, 77, 68, 76), Plum);
        pen.Mark(Polygon(2, 38, 90, 20, 77, 32, 76), Plum);
    }

    public static void Target(IconPen pen)
    {
        // Legs come first, as their upper ends at y 74 lie within the disc's radius of 40 and are
        // hidden by it. The rings follow from large to small, or the largest would cover the rest.
        pen.Add(Tube("M32 74 L22 92 M68 74 L78 92", 11), Wood);
        pen.Add(Circle(50, 46, 40), Coral);
        pen.Add(Circle(50, 46, 25), Cream);
        pen.Add(Circle(50, 46, 11), Coral);
    }

    /// <summary>A scholar's cap: lessons.</summary>
    public static void Cap(IconPen pen)
    {
        pen.Add(Svg("M26 48 V72 C36 84 64 84 74 72 V48 Z"), Grape);
        // The board hides the upper corners of the part below it, so it has to follow it. The cord
        // then starts at the board's middle, 50 40.
        pen.Add(Polygon(4, 50, 16, 96, 40, 50, 64, 4, 40), Grape);
        pen.Add(Tube("M50 40 L86 48 V66", 5), Sun);
        pen.Add(Oval(86, 74, 7, 11), Sun);
    }

    /// <summary>A hand that shows where to press.</summary>
    public static void Finger(IconPen pen)
    {
        // Joined into one shape, the fingers lose the edges between them. The two marks below put
        // those back at x 49 and 63, where neighbouring fingers overlap.
        pen.Add(Join(Tube("M40 56 V16", 18), Tube("M56 56 V44 M70 60 V48", 16), Svg("M22 54 C14 46 6 56 14 64 L30 86 C34 92 40 94 46 94 H58 C72 94 78 84 78 74 V50 H32 V62 Z")), Cream);
        pen.Mark(Tube("M49 48 V60 M63 50 V60", 3.5f), Plum);
    }

    /// <summary>Points down at the player's own puppet.</summary>
    public static void Marker(IconPen pen) => pen.Add(Polygon(12, 4, 14, 96, 14, 50, 92), Sun);

    public static void Pause(IconPen pen)
    {
        pen.Add(Block(20, 16, 22, 68, 9), Sky);
        pen.Add(Block(58, 16, 22, 68, 9), Sky);
    }

    public static void Robot(IconPen pen)
    {
        pen.Add(Tube("M50 24 V12", 7), Cloud);
        pen.Add(Circle(50, 11, 8), Coral);
        pen.Add(Block(6, 42, 16, 26, 7), Sky);
        pen.Add(Block(78, 42, 16, 26, 7), Sky);
        // Covers the inner 7 units of both ears: the left one spans x 6 to 22 and the head begins
        // at 15.
        pen.Add(Block(15, 24, 70, 62, 18), Cloud);
        pen.Mark(Block(25, 36, 50, 26, 12), Plum);
        pen.Mark(Circle(39, 49, 6), Mint.Base);
        pen.Mark(Circle(61, 49, 6), Mint.Base);
        pen.Mark(Tube("M40 73 H60", 5), Plum);
    }

    /// <summary>Stars around a head that was hit: out.</summary>
    public static void Dizzy(IconPen pen)
    {
        pen.Add(Circle(50, 58, 32), Grape);
        pen.Mark(Tube("M32 46 L44 58 M44 46 L32 58 M56 46 L68 58 M68 46 L56 58", 5), Plum);
        // T mirrors the last control point, 44 68, about 50 74 to get 56 80, which turns the mouth
        // into a wave.
        pen.Mark(Tube("M38 74 Q44 68 50 74 T62 74", 4.5f), Plum);
        pen.Add(Burst(20, 24, 5, 16, 7, 2), Sun);
        pen.Add(Burst(52, 13, 5, 12, 5.5f, 2), Sun);
        pen.Add(Burst(82, 26, 5, 16, 7, 2), Sun);
    }

    /// <summary>For whoever fell off.</summary>
    public static void Plaster(IconPen pen) => pen.Part(degrees: -35, part: p =>
    {
        p.Add(Block(4, 32, 92, 36, 17), Sand);
        p.Mark(Block(32, 32, 36, 36, 4), Cream.Light);
        // Two columns of holes lie on the strip and two on the pad, which spans x 32 to 68, so the
        // pad must be there before them. All of it is drawn level and tilted by Part.
        foreach (var x in new[] { 18, 82, 44, 56 })
        {
            p.Mark(Circle(x, 43, 3), Sand.Dark);
            p.Mark(Circle(x, 57, 3), Sand.Dark);
        }
    });

    /// <summary>Its jaws are open: it bites.</summary>
    public static void Stapler(IconPen pen)
    {
        pen.Add(Block(6, 74, 88, 16, 7), Cloud);
        pen.Add(Polygon(3, 10, 75, 16, 60, 22, 75), Cream);
        pen.Add(Polygon(3, 26, 75, 32, 60, 38, 75), Cream);
        // Reaches down to y 78 on the right, over the base that begins at 74, and so looks hinged
        // there while the left side gapes.
        pen.Add(Polygon(8, 8, 10, 95, 46, 95, 78, 76, 78, 2, 38), Coral);
        pen.Mark(Circle(32, 33, 6), Plum);
    }

    public static void First(IconPen pen) => Medal(pen, Sun, "M42 43 L51 36 V65");

    public static void Second(IconPen pen) => Medal(pen, Cloud, "M40 43 C42 33 60 34 59 44 C58 52 42 56 40 65 H60");

    public static void Third(IconPen pen) => Medal(pen, Wood, "M41 39 C46 32 59 35 58 43 C58 49 52 50 49 50 C53 50 60 51 59 58 C58 67 44 68 40 61");

    public static void Fourth(IconPen pen) => Medal(pen, Sky, "M55 66 V35 L38 56 H61");

    public static void Fifth(IconPen pen) => Medal(pen, Sky, "M58 35 H43 L41 48 C46 44 60 45 59 55 C59 67 45 68 40 61");

    public static void Sixth(IconPen pen) => Medal(pen, Sky, "M57 35 C46 36 41 46 41 54 C41 68 60 68 60 56 C60 45 44 45 42 55");

    /// <summary>
    /// The number is path data for a stroke, not a digit, and is written in the coordinates of the
    /// disc before it is shrunk and raised.
    /// </summary>
    static void Medal(IconPen pen, Tone tone, string number)
    {
        pen.Add(Polygon(3, 30, 56, 52, 66, 40, 97, 28, 86, 13, 88), Coral);
        pen.Add(Polygon(3, 70, 56, 48, 66, 60, 97, 72, 86, 87, 88), Coral);
        // Only the disc, its face and the number are moved as one; the ribbons stay where they
        // are, with their upper ends behind the disc.
        pen.Part(degrees: 0, y: -9, size: 0.88f, part: p =>
        {
            p.Add(Burst(50, 50, 14, 46, 40, 5), tone);
            p.Mark(Circle(50, 50, 31), tone.Light);
            p.Mark(Tube(number, 9), Plum);
        });
    }
}
