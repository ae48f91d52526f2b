/*
 * Draws heads as layers of vector shapes on an IconPen, in coordinates from about 0 to 100 with y
 * downwards. Of turns a name into a drawing method by way of heads, and nothing is drawn until
 * that method is called with a pen. Fox, Bear and the other animals leave out the eyes; the
 * puppets built on them call the animal first and then Eyes. What is drawn later lies on top, so
 * the order of the calls matters.
 */
using Knockabout.Engine.Ui;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>The heads of the cast, for places too small for a rendered portrait.</summary>
static class PuppetIcons
{
    static readonly Tone Orange = Tone.Of("#FFB877", "#FF8A3D", "#D0552A");

    /// <summary>
    /// Inside this class the name wins over a Night from a static using, so a change here reaches
    /// only these drawings.
    /// </summary>
    static readonly Tone Night = Tone.Of("#6A5590", "#44325F", "#2C1F42");

    /// <summary>
    /// Keys ignore case and are compared with what stands before the dash: rusk-glad finds Rusk,
    /// but a key with a dash of its own would never be found. With this form of initializer a
    /// repeated key silently replaces the earlier one instead of throwing. Odds borrows the head of
    /// Shabao.
    /// </summary>
    static readonly Dictionary<string, Icon> heads = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Rusk"] = Rusk, ["Mochi"] = Mochi, ["Quiff"] = Quiff, ["Plop"] = Plop, ["Adun"] = Adun, ["阿墩"] = Adun, ["Shabao"] = Shabao, ["鲨宝"] = Shabao, ["Tuba"] = Tuba,
        ["Soot"] = Soot, ["Hugs"] = Hugs, ["Melba"] = Melba, ["Linen"] = Linen, ["Odds"] = Shabao,
    };

    /// <summary>Glad ones, as in Rusk-glad, have the same drawing. Whoever has none of its own looks like a bear from afar.</summary>
    public static Icon Of(string puppet) => heads.GetValueOrDefault(puppet.Split('-')[0], Bramble);

    /// <summary>
    /// Has no entry in heads because it is the default of the lookup; even the name Bramble gets
    /// here only by not being found.
    /// </summary>
    static void Bramble(IconPen pen)
    {
        Bear(pen);
        Eyes(pen, 32, 68, 46);
    }

    public static void Rusk(IconPen pen)
    {
        Fox(pen);
        Eyes(pen, 33, 67, 50);
    }

    public static void Fox(IconPen pen)
    {
        pen.Add(Polygon(6, 14, 8, 46, 26, 18, 56), Orange);
        pen.Add(Polygon(6, 86, 8, 54, 26, 82, 56), Orange);
        pen.Add(Svg("M50 20 C76 20 90 40 92 62 C80 82 66 88 50 88 C34 88 20 82 8 62 C10 40 24 20 50 20 Z"), Orange);
        pen.Mark(Svg("M50 56 C62 52 78 54 90 63 C78 82 66 87 50 87 C34 87 22 82 10 63 C22 54 38 52 50 56 Z"), Cream.Base);
        pen.Mark(Oval(50, 65, 6.5f, 5), Plum);
    }

    public static void Mochi(IconPen pen)
    {
        Rabbit(pen);
        Eyes(pen, 36, 64, 60);
    }

    public static void Rabbit(IconPen pen)
    {
        pen.Add(Svg("M40 46 C22 34 16 4 30 1 C45 -2 48 24 50 42 Z"), Cream);
        pen.Add(Svg("M56 44 C54 22 62 3 77 4 C93 6 100 30 94 44 C90 52 81 50 80 40 C79 32 76 28 73 34 C70 40 70 42 68 46 Z"), Cream);
        pen.Mark(Svg("M40 36 C29 26 27 12 32 10 C39 9 42 22 43 36 Z"), Rose.Base);
        // Comes after the ears to cover their lower ends. Its top is at 65 - 28 = 37, so the rose
        // inside of the left ear, which stops at 36, stays in view.
        pen.Add(Oval(50, 65, 34, 28), Cream);
        pen.Mark(Oval(50, 70, 4.5f, 3.5f), Rose.Dark);
        pen.Mark(Oval(26, 73, 6, 4), Rose.Base);
        pen.Mark(Oval(74, 73, 6, 4), Rose.Base);
    }

    public static void Quiff(IconPen pen)
    {
        Duck(pen);
        Eyes(pen, 35, 65, 47);
    }

    public static void Duck(IconPen pen)
    {
        pen.Add(Svg("M46 26 C34 16 36 4 44 8 C46 -2 58 0 57 8 C66 4 68 16 56 26 Z"), Sun);
        pen.Add(Circle(50, 54, 36), Sun);
        pen.Add(Oval(50, 69, 22, 11), Orange);
        // The curve only bends towards its control point: its middle is at (69 + 2 * 76 + 69) / 4
        // = 72.5, well inside the beak.
        pen.Mark(Tube("M34 69 Q50 76 66 69", 3), Plum);
    }

    public static void Plop(IconPen pen)
    {
        Frog(pen);
        // The eyes sit on the two bulges of Frog, whose centres are at 27 and 73; they have to
        // move together.
        Eyes(pen, 27, 73, 27);
        pen.Mark(Tube("M22 60 Q50 78 78 60", 5), Plum);
    }

    public static void Frog(IconPen pen)
    {
        pen.Add(Circle(27, 28, 18), Mint);
        pen.Add(Circle(73, 28, 18), Mint);
        pen.Add(Oval(50, 58, 44, 31), Mint);
    }

    public static void Adun(IconPen pen)
    {
        Bull(pen);
        Eyes(pen, 32, 68, 44);
    }

    public static void Bull(IconPen pen)
    {
        pen.Add(Tube("M22 34 C10 30 8 20 12 12 M78 34 C90 30 92 20 88 12", 11), Cream);
        pen.Add(Block(13, 20, 74, 60, 28), Wood);
        pen.Add(Oval(50, 70, 30, 19), Sand);
        pen.Mark(Oval(41, 66, 4, 4.5f), Plum);
        pen.Mark(Oval(59, 66, 4, 4.5f), Plum);
        // The ends are 16 apart on a radius of 9, and the flags choose the short arc below them,
        // so the ring hangs about 5 deep, down to 81.
        pen.Mark(Tube("M42 76 A9 9 0 0 0 58 76", 5), Sun.Base);
    }

    public static void Shabao(IconPen pen)
    {
        Shark(pen);
        // Repeats the 29, 71 and 46 that Eyes gets below, so whoever moves the eyes has to change
        // both.
        Face.Grin(pen, new(Shark, 29, 71, 46, 72));
        Eyes(pen, 29, 71, 46);
    }

    public static void Shark(IconPen pen)
    {
        pen.Add(Svg("M40 28 C42 12 52 4 64 4 C60 14 62 22 66 30 Z"), Sky);
        pen.Add(Oval(50, 56, 41, 34), Sky);
        pen.Mark(Svg("M12 62 C30 50 70 50 88 62 C80 84 64 89 50 89 C36 89 20 84 12 62 Z"), Cream.Light);
    }

    static void Tuba(IconPen pen)
    {
        pen.Add(Oval(17, 44, 16, 24), Rose);
        pen.Add(Oval(83, 44, 16, 24), Rose);
        pen.Add(Circle(50, 46, 33), Rose);
        pen.Add(Tube("M50 56 C49 76 52 92 70 86", 15), Rose);
        Eyes(pen, 33, 67, 42);
    }

    static void Soot(IconPen pen)
    {
        pen.Add(Polygon(6, 12, 8, 46, 28, 14, 58), Night);
        pen.Add(Polygon(6, 88, 8, 54, 28, 86, 58), Night);
        pen.Add(Oval(50, 56, 42, 34), Night);
        // These discs reach 13 up and down and the eyes only 8.5, so Eyes has to follow them or
        // would be covered.
        pen.Mark(Oval(31, 52, 12, 13), Sun.Light);
        pen.Mark(Oval(69, 52, 12, 13), Sun.Light);
        pen.Mark(Oval(50, 66, 5, 4), Rose.Base);
        Eyes(pen, 32, 68, 52);
    }

    static void Hugs(IconPen pen)
    {
        // Both arms are one shape behind the body, which hides their inner ends. The right one is
        // 8 higher than the left on purpose of the path, not by mirroring.
        pen.Add(Tube("M28 62 L14 62 L14 46 M72 54 L86 54 L86 38", 13), Mint);
        pen.Add(Block(25, 14, 50, 78, 24), Mint);
        pen.Add(Circle(50, 12, 9), Rose);
        pen.Mark(Tube("M40 68 Q50 77 60 68", 4), Plum);
        Eyes(pen, 39, 61, 52);
    }

    static void Melba(IconPen pen)
    {
        pen.Add(Svg("M17 42 C2 32 8 10 30 11 L70 11 C92 10 98 32 83 42 L83 82 C83 89 79 92 73 92 L27 92 C21 92 17 89 17 82 Z"), Wood);
        pen.Mark(Svg("M25 38 C14 32 18 19 32 19 L68 19 C82 19 86 32 75 38 L75 78 C75 83 73 84 69 84 L31 84 C27 84 25 83 25 78 Z"), Cream.Base);
        pen.Mark(Tube("M42 68 Q50 74 58 68", 4), Plum);
        Eyes(pen, 38, 62, 52);
    }

    static void Linen(IconPen pen)
    {
        pen.Add(Svg("M14 62 C12 36 26 18 44 16 C44 10 50 4 58 4 C56 10 58 14 62 18 C78 24 88 40 86 62 L86 88 C78 94 72 82 62 90 C54 95 46 95 38 90 C28 82 22 94 14 88 Z"), Cloud);
        pen.Mark(Oval(26, 64, 6, 4), Rose.Light);
        pen.Mark(Oval(74, 64, 6, 4), Rose.Light);
        pen.Mark(Oval(50, 68, 5, 6), Plum);
        Eyes(pen, 36, 64, 50);
    }

    public static void Bear(IconPen pen)
    {
        pen.Add(Circle(20, 26, 16), Grape);
        pen.Add(Circle(80, 26, 16), Grape);
        pen.Add(Oval(50, 54, 42, 36), Grape);
        pen.Mark(Oval(50, 70, 22, 17), Cloud.Light);
        pen.Mark(Oval(50, 60, 7, 5), Plum);
    }

    static void Eyes(IconPen pen, float left, float right, float y)
    {
        foreach (var x in (ReadOnlySpan<float>)[left, right])
        {
            pen.Mark(Oval(x, y, 6.5f, 8.5f), Plum);
            // The glint goes up and to the left in both eyes and isn't mirrored: for an eye at 32,
            // 46 it lies at 30, 42.5.
            pen.Mark(Circle(x - 2, y - 3.5f, 2.5f), SKColors.White);
        }
    }
}
