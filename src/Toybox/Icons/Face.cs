/*
 * Composes animal faces: With turns a head and a list of pieces into one Icon, and the static
 * methods are those pieces, sharing the signature that With expects. Eye pieces take their places
 * from Left, Right and Eyes, often through Both, while mouths hang from Mouth and are centred on x
 * = 50. Some extras, such as Hat and Snore, ignore the face and sit at fixed places. The pieces
 * keep no state, so one can serve any number of faces.
 */
using Knockabout.Engine.Ui;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;
using static Knockabout.Engine.Ui.Shapes;

namespace Knockabout.Toybox.Icons;

/// <summary>A head without eyes and mouth, where they belong on it, and the pieces that make its moods.</summary>
readonly record struct Face(Icon Head, float Left, float Right, float Eyes, float Mouth)
{
    static readonly SKColor Tongue = SKColor.Parse("#FF7D8E");

    /// <summary>Lays the head and then whatever its mood consists of.</summary>
    public Icon With(params Action<IconPen, Face>[] mood)
    {
        // A lambda inside a struct cannot capture this, so it captures a copy.
        var face = this;
        return pen =>
        {
            face.Head(pen);
            // Pieces are painted in the order given, so a later one covers an earlier one, as
            // Shades do with Open.
            foreach (var piece in mood) piece(pen, face);
        };
    }

    public static void Open(IconPen pen, Face face) => face.Both((x, y) =>
    {
        pen.Mark(Oval(x, y, 7, 9), Plum);
        // The glint is shifted the same way in both eyes, not mirrored, as if from one light.
        pen.Mark(Circle(x - 2, y - 3.5f, 2.8f), SKColors.White);
    });

    /// <summary>
    /// The ends lie at y + 5 and the curve peaks at y - 3.5, an arch; Shut turns it over and sags
    /// to y + 3.5.
    /// </summary>
    public static void Glad(IconPen pen, Face face) => face.Both((x, y) => pen.Mark(Tube($"M{x - 9} {y + 5} Q{x} {y - 12} {x + 9} {y + 5}", 6), Plum));

    public static void Shut(IconPen pen, Face face) => face.Both((x, y) => pen.Mark(Tube($"M{x - 9} {y - 2} Q{x} {y + 9} {x + 9} {y - 2}", 6), Plum));

    public static void Wink(IconPen pen, Face face)
    {
        // Putting both eyes in one place makes Both draw only once, so the left eye is open and
        // the right one closed.
        Open(pen, face with { Right = face.Left });
        Glad(pen, face with { Left = face.Right });
    }

    /// <summary>
    /// The circles go from large to small, since each covers the middle of the one before.
    /// </summary>
    public static void Wide(IconPen pen, Face face) => face.Both((x, y) =>
    {
        pen.Mark(Circle(x, y, 15), Plum);
        pen.Mark(Circle(x, y, 11.5f), SKColors.White);
        pen.Mark(Circle(x, y, 4), Plum);
    });

    public static void Hearts(IconPen pen, Face face) => face.Both((x, y) => pen.Add(PrizeIcons.HeartShape(x, y, 0.3f), Coral));

    /// <summary>
    /// Draws both eyes in one path instead of through Both, because they mirror each other: the
    /// tips point inward, at left + 7 and right - 7.
    /// </summary>
    public static void Squeezed(IconPen pen, Face face)
    {
        var (left, right, y) = (face.Left, face.Right, face.Eyes);
        pen.Mark(Tube($"M{left - 8} {y - 8} L{left + 7} {y} L{left - 8} {y + 8} M{right + 8} {y - 8} L{right - 7} {y} L{right + 8} {y + 8}", 6), Plum);
    }

    public static void Dizzy(IconPen pen, Face face) => face.Both((x, y) =>
    {
        pen.Mark(Circle(x, y, 15), Plum);
        pen.Mark(Circle(x, y, 12), SKColors.White);
        // Three arcs of growing radius, each starting where the last one ended, wind outward from
        // the centre and stay within the white.
        pen.Mark(Tube($"M{x} {y} a4 4 0 0 1 7 -1 a7.5 7.5 0 0 1 -14 3 a8 8 0 0 1 8 -9", 3.2f), Grape.Dark);
    });

    public static void Shades(IconPen pen, Face face)
    {
        // The lenses reach 17 outward and 16 inward from the eyes, and the bridge runs from eye to
        // eye, so the three overlap and join into one shape.
        pen.Add(Join(Block(face.Left - 17, face.Eyes - 10, 33, 22, 9), Block(face.Right - 16, face.Eyes - 10, 33, 22, 9), Block(face.Left, face.Eyes - 9, face.Right - face.Left, 8, 2)), Night);
        face.Both((x, y) => pen.Mark(Tube($"M{x - 8} {y + 2} L{x} {y - 5}", 4), SKColors.White));
    }

    /// <summary>
    /// The inner ends lie 8 lower than the outer ones, which looks angry; Worried slopes the other
    /// way.
    /// </summary>
    public static void Cross(IconPen pen, Face face) =>
        pen.Mark(Tube($"M{face.Left - 12} {face.Eyes - 19} L{face.Left + 9} {face.Eyes - 11} M{face.Right + 12} {face.Eyes - 19} L{face.Right - 9} {face.Eyes - 11}", 6.5f), Plum);

    public static void Worried(IconPen pen, Face face) =>
        pen.Mark(Tube($"M{face.Left - 11} {face.Eyes - 11} L{face.Left + 7} {face.Eyes - 18} M{face.Right + 11} {face.Eyes - 11} L{face.Right - 7} {face.Eyes - 18}", 5.5f), Plum);

    public static void Smile(IconPen pen, Face face) => pen.Mark(Tube($"M36 {face.Mouth - 3} Q50 {face.Mouth + 11} 64 {face.Mouth - 3}", 5.5f), Plum);

    public static void Frown(IconPen pen, Face face) => pen.Mark(Tube($"M38 {face.Mouth + 6} Q50 {face.Mouth - 7} 62 {face.Mouth + 6}", 5.5f), Plum);

    /// <summary>
    /// The three waves are 10, 11 and 11 wide, so they run from 34 to 66.
    /// </summary>
    public static void Wobble(IconPen pen, Face face) => pen.Mark(Tube($"M34 {face.Mouth + 3} q5 -8 10 0 q6 8 11 0 q6 -8 11 0", 5), Plum);

    public static void Gasp(IconPen pen, Face face) => pen.Mark(Oval(50, face.Mouth + 2, 8, 10), Plum);

    public static void Laugh(IconPen pen, Face face)
    {
        var y = face.Mouth - 7;
        pen.Mark(Svg($"M32 {y} H68 C68 {y + 16} 60 {y + 23} 50 {y + 23} C40 {y + 23} 32 {y + 16} 32 {y} Z"), Plum);
        pen.Mark(Oval(50, y + 17, 9, 4.5f), Tongue);
    }

    public static void Lick(IconPen pen, Face face)
    {
        // The smile's lowest point is at Mouth + 4 and the tongue starts at Mouth + 3, so it has
        // to be painted afterwards to cover the line.
        Smile(pen, face);
        pen.Mark(Svg($"M50 {face.Mouth + 3} h14 v9 a7 7 0 0 1 -14 0 Z"), Tongue);
    }

    public static void Grin(IconPen pen, Face face)
    {
        var y = face.Mouth - 8;
        pen.Mark(Svg($"M24 {y} H76 C72 {y + 20} 62 {y + 22} 50 {y + 22} C38 {y + 22} 28 {y + 20} 24 {y} Z"), Plum);
        // The steps add up to 46 across and 0 down, so four teeth run from x = 27 to 73 and close
        // along the upper edge of the mouth.
        pen.Mark(Svg($"M27 {y} l6 9 l6 -9 l5.500 9 l5.500 -9 l5.500 9 l5.500 -9 l6 9 l6 -9 Z"), SKColors.White);
    }

    /// <summary>
    /// Moves each cheek outward from the middle: the rabbit's eyes at 36 and 64 give 28 and 72.
    /// </summary>
    public static void Blush(IconPen pen, Face face) => face.Both((x, y) => pen.Mark(Oval(x + (x < 50 ? -8 : 8), y + 15, 9, 6), Rose.Base));

    public static void Tears(IconPen pen, Face face) => face.Both((x, y) => pen.Mark(Svg($"M{x - 6} {y + 6} h12 V{y + 40} a6 6 0 0 1 -12 0 Z"), Sky.Base));

    public static void Sweat(IconPen pen, Face face) => pen.Add(Svg("M86 8 C94 20 97 26 97 32 A11 11 0 0 1 75 32 C75 26 78 20 86 8 Z"), Sky);

    public static void Snore(IconPen pen, Face face)
    {
        pen.Add(Tube("M70 24 h14 l-14 15 h14", 6), Sky);
        pen.Add(Tube("M87 4 h9 l-9 10 h9", 5), Sky);
    }

    public static void Steam(IconPen pen, Face face)
    {
        pen.Add(Join(Circle(7, 80, 7), Circle(15, 74, 8)), Cloud);
        pen.Add(Join(Circle(93, 80, 7), Circle(85, 74, 8)), Cloud);
    }

    /// <summary>
    /// Part turns what is drawn on p, so the plaster and its pad tilt together.
    /// </summary>
    public static void Plaster(IconPen pen, Face face) => pen.Part(degrees: -28, part: p =>
    {
        p.Add(Block(46, 14, 40, 17, 8), Cream);
        p.Mark(Block(58, 16, 16, 13, 3), Rose.Base);
    });

    public static void Hat(IconPen pen, Face face)
    {
        pen.Add(Polygon(4, 50, 8, 68, 34, 32, 34), Grape);
        pen.Mark(Tube("M42 26 L57 29", 5), Sun.Base);
        pen.Add(Circle(50, 10, 5), Sun); // within the picture, whose edge cuts in large
    }

    void Both(Action<float, float> draw)
    {
        draw(Left, Eyes);
        // Skips the second eye when both share one place, which Wink relies on.
        if (Right != Left) draw(Right, Eyes);
    }
}
