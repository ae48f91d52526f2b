/*
 * Draws its signs on an IconPen from the back layer to the front. Quiet and Mute pass a drawing
 * from DeviceIcons to Crossed, which strikes it through, and Like takes its heart from PrizeIcons,
 * so changes there show here too. Trumpet and Dice draw inside Part, which tilts all their layers
 * together.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Signs for players and for what they do with one another.</summary>
static class SocialIcons
{
    /// <summary>
    /// The circle is made of two half arcs, because an SVG arc that ends where it starts draws
    /// nothing. Its centre is 40, 60, and the shaft starts about 25 from there, within the stroke
    /// that covers 15 to 29.
    /// </summary>
    public static void Boy(IconPen pen) => pen.Add(Tube("M18 60 a22 22 0 1 0 44 0 a22 22 0 1 0 -44 0 M58 42 L82 18 M60 16 H84 V40", 14), Sky);

    public static void Girl(IconPen pen) => pen.Add(Tube("M27 33 a23 23 0 1 0 46 0 a23 23 0 1 0 -46 0 M50 58 V91 M34 75 H66", 14), Rose);

    public static void Pin(IconPen pen)
    {
        // The arc spans 68, twice its radius, so the head is a half circle with its top at 38 - 34
        // = 4.
        pen.Add(Svg("M50 95 C28 68 16 54 16 38 A34 34 0 0 1 84 38 C84 54 72 68 50 95 Z"), Coral);
        pen.Mark(Circle(50, 38, 13), Cream.Light);
    }

    /// <summary>For what everybody shall hear.</summary>
    public static void Trumpet(IconPen pen) => pen.Part(degrees: -16, part: p =>
    {
        p.Add(Tube("M34 60 L42 84", 13), Wood);
        p.Add(Svg("M18 36 H42 C58 34 72 24 82 12 V86 C72 74 58 64 42 62 H18 A8 8 0 0 1 10 54 V44 A8 8 0 0 1 18 36 Z"), Coral);
        p.Add(Block(76, 10, 14, 78, 7), Cream);
    });

    public static void Smile(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Sun);
        pen.Mark(Oval(35, 42, 5.5f, 8), Plum);
        pen.Mark(Oval(65, 42, 5.5f, 8), Plum);
        pen.Mark(Tube("M30 62 Q50 82 70 62", 7), Plum);
    }

    public static void Dots(IconPen pen)
    {
        foreach (var x in (ReadOnlySpan<float>)[20, 50, 80]) pen.Mark(Circle(x, 50, 9), Plum);
    }

    /// <summary>Something by chance.</summary>
    public static void Dice(IconPen pen) => pen.Part(degrees: 12, part: p =>
    {
        p.Add(Block(14, 14, 72, 72, 18), Coral);
        // Drawn in the same Part as the block, or the spots would stay upright while the block
        // turns.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(34, 34), (66, 34), (50, 50), (34, 66), (66, 66)]) p.Mark(Circle(x, y, 7), Cream.Light);
    });

    public static void Send(IconPen pen)
    {
        pen.Add(Polygon(7, 6, 46, 94, 10, 66, 90, 42, 62), Sky);
        pen.Mark(Tube("M42 62 L78 26", 5), Plum);
    }

    public static void Stop(IconPen pen) => pen.Add(Block(20, 20, 60, 60, 14), Coral);

    /// <summary>Nobody gets past.</summary>
    public static void NoEntry(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Coral);
        pen.Mark(Block(24, 42, 52, 16, 6), Cream.Light);
    }

    public static void Radar(IconPen pen)
    {
        pen.Add(Circle(50, 50, 42), Mint);
        // A wedge from straight up to about 75 degrees clockwise. The blip at 66, 32 lies inside
        // it, so both have to move together.
        pen.Mark(Svg("M50 50 L50 12 A38 38 0 0 1 86 40 Z"), Cream.Light.WithAlpha(190));
        pen.Mark(Tube("M28 50 a22 22 0 1 0 44 0 a22 22 0 1 0 -44 0", 4), Mint.Dark);
        pen.Mark(Circle(50, 50, 7), Plum);
        pen.Mark(Circle(66, 32, 6), Coral.Base);
    }

    /// <summary>A rattle, for friends who shake together.</summary>
    public static void Shake(IconPen pen)
    {
        // Starts about 24 from the centre of the head, whose radius of 30 then hides the end.
        pen.Add(Tube("M58 60 L84 88", 13), Wood);
        pen.Add(Circle(42, 42, 30), Coral);
        pen.Mark(Svg("M15 50 C30 62 52 52 64 22 L70 32 C66 62 44 76 24 64 Z"), Sun.Base);
        pen.Mark(Tube("M76 18 Q86 26 86 38 M10 74 Q16 86 28 90", 7), Plum);
    }

    public static void Quiet(IconPen pen) => Crossed(pen, DeviceIcons.Speaker);

    public static void Mute(IconPen pen) => Crossed(pen, DeviceIcons.Microphone);

    /// <summary>Holds the number of whoever won no medal.</summary>
    public static void Place(IconPen pen) => pen.Add(Circle(50, 50, 34), Cream);

    /// <summary>The heart of those who have not liked yet.</summary>
    public static void Like(IconPen pen) => pen.Add(PrizeIcons.HeartShape(50, 50, 1), Cloud);

    /// <summary>
    /// The device goes first, since the bar has to lie over it. Any Icon will do, as long as it
    /// fills about the same square.
    /// </summary>
    static void Crossed(IconPen pen, Icon device)
    {
        device(pen);
        pen.Add(Tube("M14 12 L86 88", 11), Coral);
    }
}
