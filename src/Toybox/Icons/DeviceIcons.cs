/*
 * Draws pictures of input and sound devices, each method painting one onto the pen it is given and
 * keeping no state. Coordinates lie in a square of about 100 units with y downward, and later
 * shapes cover earlier ones, so the order of calls matters.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Sound and controls.</summary>
static class DeviceIcons
{
    public static void Microphone(IconPen pen)
    {
        // The arc of radius 28 around (50, 44) reaches down to y = 72, just where the stem begins.
        pen.Add(Tube("M22 44 A28 28 0 0 0 78 44 M50 72 V88 M34 90 H66", 9), Cloud);
        pen.Add(Block(32, 6, 36, 58, 18), Coral);
        pen.Mark(Tube("M42 24 H58 M42 36 H58", 5), Coral.Dark);
    }

    public static void Speaker(IconPen pen)
    {
        pen.Add(Tube("M66 34 A22 22 0 0 1 66 66 M78 20 A42 42 0 0 1 78 80", 9), Sky);
        pen.Add(Polygon(7, 8, 34, 28, 34, 54, 12, 54, 88, 28, 66, 8, 66), Cream);
    }

    public static void Gamepad(IconPen pen)
    {
        pen.Add(Svg("M28 24 H72 C90 24 98 50 96 70 C95 84 80 86 73 74 L68 66 H32 L27 74 C20 86 5 84 4 70 C2 50 10 24 28 24 Z"), Grape);
        pen.Mark(Tube("M28 38 V54 M20 46 H36", 7), Plum);
        pen.Mark(Circle(66, 52, 5), Sun.Base);
        pen.Mark(Circle(78, 42, 5), Coral.Base);
    }

    public static void Keyboard(IconPen pen)
    {
        pen.Add(Block(4, 22, 92, 58, 11), Cloud);
        // Four keys to a row: i = 6 is column 2, row 1, so it lies at x = 52, y = 47.
        for (var i = 0; i < 8; i++) pen.Mark(Block(14 + i % 4 * 19, 32 + i / 4 * 15, 14, 10, 3), i == 2 ? Coral.Base : Plum);
        pen.Mark(Block(28, 62, 44, 9, 3), Plum);
    }

    public static void Mouse(IconPen pen)
    {
        pen.Add(Svg("M22 46 V36 A28 28 0 0 1 50 8 V46 Z"), Coral);
        pen.Add(Svg("M78 46 V36 A28 28 0 0 0 50 8 V46 Z"), Cloud);
        pen.Add(Svg("M22 46 H78 V64 A28 28 0 0 1 22 64 Z"), Cloud);
        // Comes last and is centred on x = 50, to lie over the seam between the buttons.
        pen.Add(Block(44, 22, 12, 20, 6), Sun);
    }
}
