/*
 * Draws the signs for the places a menu leads to, each from simple shapes laid back to front on a
 * square of 100 by 100. Friends places the same bust twice through Part, and the letters borrow
 * their heart from PrizeIcons. PuppetHead is shared in turn with MoveIcons, so a change to it
 * shows there as well.
 */
using Knockabout.Engine.Ui;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Where the menu leads.</summary>
static class MenuIcons
{
    public static void Home(IconPen pen)
    {
        // The chimney ends at y 46, below the slope of the roof, which is drawn later and hides
        // its foot.
        pen.Add(Block(66, 16, 13, 30, 3), Cream);
        pen.Add(Block(21, 40, 58, 47, 8), Cream);
        pen.Add(Polygon(9, 50, 8, 96, 54, 4, 54), Coral);
        pen.Add(Svg("M40 87 V70 A10 10 0 0 1 60 70 V87 Z"), Wood);
    }

    public static void Play(IconPen pen) => pen.Add(Polygon(12, 22, 8, 94, 50, 22, 92), Mint);

    public static void Shop(IconPen pen)
    {
        pen.Add(Block(17, 36, 66, 51, 7), Cream);
        pen.Add(Block(56, 58, 17, 29, 5), Wood);
        pen.Add(Block(26, 58, 17, 15, 4), Sky);
        // Four strips of 20 start at x 10, 30, 50 and 70, and so overhang the wall, which spans 17
        // to 83. Whole numbers keep a decimal comma out of the path text, whatever the culture.
        for (var i = 0; i < 4; i++)
            pen.Add(Svg($"M{10 + i * 20} 14 h20 v27 a10 10 0 0 1 -20 0 Z"), i % 2 == 0 ? Coral : Cream);
    }

    public static void Bag(IconPen pen)
    {
        pen.Add(Tube("M38 26 V18 A12 10 0 0 1 62 18 V26", 8), Wood);
        pen.Add(Block(10, 46, 20, 34, 8), Mint);
        pen.Add(Block(70, 46, 20, 34, 8), Mint);
        pen.Add(Svg("M20 50 A30 30 0 0 1 80 50 V78 A10 10 0 0 1 70 88 H30 A10 10 0 0 1 20 78 Z"), Mint);
        pen.Add(Block(32, 56, 36, 24, 8), Sun);
        pen.Mark(Block(45, 54, 10, 12, 4), Plum);
    }

    public static void Wardrobe(IconPen pen)
    {
        pen.Add(Polygon(6, 32, 14, 68, 14, 96, 34, 84, 56, 74, 50, 74, 88, 26, 88, 26, 50, 16, 56, 4, 34), Grape);
        pen.Add(Svg("M36 13 A14 13 0 0 0 64 13 Z"), Cream);
        pen.Mark(Burst(50, 56, 5, 14, 7, 2), Sun.Base);
    }

    public static void Friends(IconPen pen)
    {
        // The smaller puppet goes first, to stand behind the other.
        pen.Part(p => Puppet(p, Sky), 22, -6, 0.78f);
        pen.Part(p => Puppet(p, Sun), -14, 5, 0.95f);
    }

    public static void Chat(IconPen pen)
    {
        // Bubble and tail are joined so that no edge divides them.
        pen.Add(Join(Block(8, 14, 84, 58, 24), Polygon(4, 24, 60, 52, 66, 24, 92)), Sky);
        foreach (var x in (ReadOnlySpan<float>)[30, 50, 70]) pen.Mark(Circle(x, 43, 6.5f), Plum);
    }

    public static void Mail(IconPen pen)
    {
        pen.Add(Block(7, 20, 86, 62, 10), Cream);
        pen.Add(Polygon(8, 6, 20, 94, 20, 50, 62), Cream);
        pen.Add(PrizeIcons.HeartShape(50, 54, 0.3f), Coral);
    }

    public static void OpenLetter(IconPen pen)
    {
        pen.Add(Polygon(8, 7, 46, 50, 12, 93, 46), Cream);
        pen.Add(Block(21, 18, 58, 56, 5), Cloud);
        pen.Mark(PrizeIcons.HeartShape(50, 38, 0.26f), Coral.Base);
        // The front comes last, so that the paper seems to stick out of the envelope. Its V dips
        // to y 72 in the middle, well below the heart's point at about 48.
        pen.Add(Svg("M7 45 L50 72 L93 45 V80 A9 9 0 0 1 84 89 H16 A9 9 0 0 1 7 80 Z"), Cream);
    }

    public static void Settings(IconPen pen)
    {
        var cog = Circle(50, 50, 32);
        // A bar runs right through the middle and makes two opposite teeth, so four turns of 45
        // degrees give eight. Each bar is disposed at the end of its pass, after Join has taken it
        // into the cog.
        for (var i = 0; i < 4; i++)
        {
            using var teeth = Block(40, 7, 20, 86, 6);
            teeth.Transform(SKMatrix.CreateRotationDegrees(i * 45, 50, 50));
            cog = Join(cog, teeth);
        }
        pen.Add(cog, Cloud);
        pen.Add(Circle(50, 50, 13), Grape);
    }

    public static void Quests(IconPen pen)
    {
        pen.Add(Block(16, 14, 68, 76, 10), Cream);
        pen.Add(Block(34, 6, 32, 18, 7), Sun);
        // Rows lie 23 apart, at y 45 and 68. The first tick goes from 45 down to 51 and up to 39.
        for (var i = 0; i < 2; i++)
        {
            pen.Mark(Tube($"M27 {45 + i * 23} l6 6 l10 -12", 6), Mint.Dark);
            pen.Mark(Tube($"M54 {45 + i * 23} h18", 6), Plum);
        }
    }

    /// <summary>A plush bust, for everything that is about players.</summary>
    static void Puppet(IconPen pen, Tone tone)
    {
        pen.Add(Svg("M16 92 A34 30 0 0 1 84 92 Z"), tone);
        pen.Add(PuppetHead(), tone);
        pen.Mark(Oval(41, 42, 3.5f, 5), Plum);
        pen.Mark(Oval(59, 42, 3.5f, 5), Plum);
    }

    /// <summary>
    /// Eyes are drawn by the callers at fixed places, so whoever moves the head must move them in
    /// Puppet and in MoveIcons.Face.
    /// </summary>
    public static SKPath PuppetHead() => Join(Circle(50, 42, 26), Circle(30, 22, 11), Circle(70, 22, 11));
}
