/*
 * Draws two signs on an IconPen, with the outer limbs and frames first and the fine marks last.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>What the developers' own screens show.</summary>
static class ToolIcons
{
    public static void Console(IconPen pen)
    {
        pen.Add(Block(8, 15, 84, 70, 12), Night);
        pen.Mark(Tube("M26 38 L40 50 L26 62", 8), Mint.Base);
        pen.Mark(Tube("M50 64 H70", 8), Cream.Light);
    }

    public static void Bug(IconPen pen)
    {
        pen.Add(Tube("M12 40 L30 48 M88 40 L70 48 M8 66 H28 M92 66 H72 M38 18 L44 30 M62 18 L56 30", 7), Night);
        pen.Add(Circle(50, 34, 16), Night);
        // Its top at 62 - 28 = 34 overlaps the head, which reaches down to 50, so it has to be
        // added after it.
        pen.Add(Oval(50, 62, 29, 28), Coral);
        pen.Mark(Tube("M50 38 V88", 5), Plum);
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(36, 56), (64, 56), (38, 74), (62, 74)]) pen.Mark(Circle(x, y, 5), Plum);
    }
}
