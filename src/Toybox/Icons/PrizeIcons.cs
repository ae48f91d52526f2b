using Knockabout.Engine.Ui;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>What can be won, earned and spent.</summary>
static class PrizeIcons
{
    public static void Trophy(IconPen pen)
    {
        pen.Add(Tube("M26 24 H14 V32 A16 16 0 0 0 30 48 M74 24 H86 V32 A16 16 0 0 1 70 48", 8), Sun);
        pen.Add(Block(42, 54, 16, 22, 3), Sun);
        pen.Add(Svg("M24 14 A5 5 0 0 1 29 9 H71 A5 5 0 0 1 76 14 V36 A26 26 0 0 1 24 36 Z"), Sun);
        // The foot starts at y 73 and covers the end of the stem, which reaches 76.
        pen.Add(Block(27, 73, 46, 17, 6), Wood);
        pen.Mark(Burst(50, 34, 5, 14, 7, 2), Cream.Light);
    }

    public static void SeasonPass(IconPen pen)
    {
        pen.Add(Tube("M34 28 L50 8 L66 28", 7), Coral);
        pen.Add(Block(17, 24, 66, 68, 11), Grape);
        pen.Add(Burst(50, 54, 5, 23, 12, 4), Sun);
        pen.Mark(Block(34, 80, 32, 5, 2.5f), Cream.Light);
    }

    public static void Chest(IconPen pen)
    {
        pen.Add(Block(9, 42, 82, 46, 8), Wood);
        pen.Add(Svg("M9 50 V38 A24 24 0 0 1 33 14 H67 A24 24 0 0 1 91 38 V50 Z"), Wood);
        // Both bands run from y 14 to 88 across lid and box, so they follow the two.
        pen.Add(Block(20, 14, 12, 74, 3), Sun);
        pen.Add(Block(68, 14, 12, 74, 3), Sun);
        pen.Add(Block(39, 40, 22, 26, 7), Sun);
        pen.Mark(Circle(50, 51, 4.5f), Plum);
    }

    public static void Coin(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Sun);
        pen.Mark(Circle(50, 50, 30), Sun.Dark);
        // One unit smaller and shifted by 1 and 2, it leaves a dark rim of 2 on the left and 3 at
        // the top, which makes the face look sunken.
        pen.Mark(Circle(51, 52, 29), Sun.Light);
        Paw(pen, Sun.Dark);
    }

    public static void Gem(IconPen pen)
    {
        pen.Add(Polygon(6, 28, 12, 72, 12, 96, 40, 50, 94, 4, 40), Rose);
        pen.Mark(Svg("M32 40 H68 L50 84 Z"), Rose.Light);
        pen.Mark(Svg("M32 40 L40 18 H60 L68 40 Z"), SKColors.White);
    }

    public static void Ticket(IconPen pen) => pen.Part(degrees: -14, part: p =>
    {
        // The circles are centred on the short edges, x 5 and 95, so half of each bites into the
        // ticket. They are needed just for the cut and are disposed when the lambda ends.
        using var notches = Join(Circle(5, 50, 9), Circle(95, 50, 9));
        p.Add(Block(5, 24, 90, 52, 9).Op(notches, SKPathOp.Difference), Coral);
        p.Mark(Burst(42, 50, 5, 16, 8, 2), Cream.Light);
        p.Mark(Tube("M70 33 v4 M70 48 v4 M70 63 v4", 5), Cream.Light);
    });

    public static void Heart(IconPen pen) => pen.Add(HeartShape(50, 50, 1), Coral);

    /// <summary>
    /// Centred at 53 because a star reaches further up than down: its tip is at y 4 and its feet at
    /// about 93, nearly the same margin on both sides.
    /// </summary>
    public static void Star(IconPen pen) => pen.Add(Burst(50, 53, 5, 49, 25, 7), Sun);

    public static SKPath HeartShape(float x, float y, float scale)
    {
        var heart = Svg("M0 40 C-26 22 -43 6 -43 -13 A22 22 0 0 1 0 -23 A22 22 0 0 1 43 -13 C43 6 26 22 0 40 Z");
        // The path is built around 0 0, scaled first and then moved, so x and y aren't scaled.
        // With 50, 54 and 0.3 its lowest point, 0 40, lands on 50 66. Each call changes a path of
        // its own.
        heart.Transform(SKMatrix.CreateScaleTranslation(scale, scale, x, y));
        return heart;
    }

    static void Paw(IconPen pen, SKColor colour)
    {
        pen.Mark(Oval(50, 58, 12, 10), colour);
        pen.Mark(Oval(36, 46, 5, 6.5f), colour);
        pen.Mark(Oval(50, 40, 5, 6.5f), colour);
        pen.Mark(Oval(64, 46, 5, 6.5f), colour);
    }
}
