/*
 * Builds the rank crests from two shared pieces, Wings and Crest, which the ranks call with their
 * own tones and number of feathers. Wings has to come first, so that the shield covers the inner
 * ends of the feathers. Legend has as many feathers as Crystal and stands out by its crown, which
 * goes on last.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>Crests of the ranks: each has more about it than the one before.</summary>
static class RankIcons
{
    public static void Bronze(IconPen pen) => Crest(pen, Wood, Sand);

    public static void Silver(IconPen pen)
    {
        Wings(pen, Cloud, 1);
        Crest(pen, Cloud, Sky);
    }

    public static void Gold(IconPen pen)
    {
        Wings(pen, Sun, 2);
        Crest(pen, Sun, Coral);
    }

    public static void Crystal(IconPen pen)
    {
        Wings(pen, Sky, 3);
        Crest(pen, Sky, Cloud);
    }

    /// <summary>The highest: its stars are counted without end.</summary>
    public static void Legend(IconPen pen)
    {
        Wings(pen, Sun, 3);
        Crest(pen, Grape, Sun);
        pen.Part(MoreIcons.Crown, 0, -37, 0.42f);
    }

    static void Crest(IconPen pen, Tone tone, Tone star)
    {
        pen.Add(Svg("M50 14 C58 21 68 23 78 22 C82 54 72 78 50 92 C28 78 18 54 22 22 C32 23 42 21 50 14 Z"), tone);
        // An alpha of 110 out of 255 lets the shield's own tone show through.
        pen.Mark(Svg("M50 25 C56 29 63 31 70 31 C71 54 64 70 50 80 C36 70 29 54 30 31 C37 31 44 29 50 25 Z"), tone.Dark.WithAlpha(110));
        pen.Add(Burst(50, 52, 5, 19, 9.5f, 3), star);
    }

    /// <summary>
    /// Takes 0 to 3 feathers a side, from the lowest up; a fourth would run past the arrays.
    /// </summary>
    static void Wings(IconPen pen, Tone tone, int feathers)
    {
        string[] left = ["M26 64 L15 70", "M24 50 L10 53", "M24 36 L8 35"], right = ["M74 64 L85 70", "M76 50 L90 53", "M76 36 L92 35"];
        for (var i = 0; i < feathers; i++)
        {
            pen.Add(Tube(left[i], 11), tone);
            pen.Add(Tube(right[i], 11), tone);
        }
    }
}
