/*
 * Draws larger signs for the shell on an IconPen, from the back layer to the front. Parts that
 * should look like one piece are merged with Join before they are added, while separate calls give
 * layers of their own. Pinwheel differs in that it draws one blade four times, turned by Part.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Signs for settings, the connection and the guide.</summary>
static class ShellIcons
{
    /// <summary>A mitten that points to the upper left, where its finger tip is what it shows.</summary>
    public static void Pointer(IconPen pen)
    {
        pen.Add(Polygon(7, 66, 78, 84, 60, 97, 76, 79, 95), Sky);
        pen.Add(Join(Tube("M17 17 L46 46", 19), Tube("M50 40 L70 58 M40 52 L58 70", 28), Tube("M34 66 L48 66", 17)), Sun);
        pen.Mark(Tube("M60 36 L70 45 M68 34 L76 42", 4), Sun.Dark);
    }

    public static void Screen(IconPen pen)
    {
        pen.Add(Tube("M50 70 V88 M32 89 H68", 12), Cloud);
        // Reaches down to 14 + 60 = 74 and so covers the top of the stand, which starts at 70.
        pen.Add(Block(8, 14, 84, 60, 11), Grape);
        pen.Add(Block(17, 23, 66, 42, 5), Sky);
        pen.Mark(Svg("M21 61 C34 42 44 50 52 56 C62 44 72 46 79 61 Z"), Mint.Base);
        pen.Mark(Circle(66, 35, 6), Sun.Base);
    }

    public static void Plug(IconPen pen)
    {
        pen.Add(Tube("M50 70 C50 92 76 92 90 84", 9), Grape);
        pen.Add(Tube("M36 14 V36 M64 14 V36", 10), Cloud);
        pen.Add(Join(Block(22, 32, 56, 18, 7), Circle(50, 52, 24)), Coral);
    }

    public static void Download(IconPen pen)
    {
        pen.Add(Tube("M14 62 V84 H86 V62", 13), Grape);
        // The shaft ends at 42 and the head begins at 36; without this overlap Join would leave a
        // gap.
        pen.Add(Join(Tube("M50 14 V42", 18), Polygon(5, 24, 36, 76, 36, 50, 66)), Mint);
    }

    public static void Person(IconPen pen)
    {
        pen.Add(Svg("M12 90 C12 62 30 56 50 56 C70 56 88 62 88 90 Z"), Sky);
        pen.Add(Join(Circle(50, 34, 22), Circle(31, 17, 9), Circle(69, 17, 9)), Sun);
        pen.Mark(Circle(42, 33, 3.6f), Plum);
        pen.Mark(Circle(58, 33, 3.6f), Plum);
    }

    /// <summary>What turns while an answer is on its way.</summary>
    public static void Pinwheel(IconPen pen)
    {
        Tone[] tones = [Sun, Coral, Sky, Mint];
        for (var i = 0; i < 4; i++)
        {
            // Copied for the lambda, which would otherwise share i with the whole loop and read
            // past the array if it ran after the end.
            var tone = tones[i];
            pen.Part(blade => blade.Add(Svg("M50 50 L50 12 C66 8 84 18 82 36 C80 46 64 50 50 50 Z"), tone), degrees: 90 * i);
        }
        pen.Add(Circle(50, 50, 8), Cream);
    }
}
