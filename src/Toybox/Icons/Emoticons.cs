/*
 * Builds the named chat pictures by combining a Face for each animal with mood pieces, or by
 * taking a finished icon through Thing. The table stickers gives each name two pictures and a list
 * of moves, and All unfolds every entry into one still picture and its numbered moving ones. Icons
 * are delegates, so building the table paints nothing; that happens when a pen is passed in. Lower
 * and FrogTears adapt a mood piece by handing it a shifted copy of the face.
 */
using Knockabout.Engine.Ui;
using static Knockabout.Toybox.Icons.Face;

namespace Knockabout.Toybox.Icons;

/// <summary>
/// Little pictures for the chat, by the names that stand in the messages: the cast in every mood, and what they throw at one another.
/// Over a puppet they move: "Laugh" has the four pictures "Laugh 1" to "Laugh 4".
/// </summary>
static class Emoticons
{
    /// <summary>
    /// The numbers are the x of the left and right eye, then the heights of eyes and mouth. Static
    /// fields are set in textual order, so these heads and the move lists must stay above stickers,
    /// which reads them at once. Each pair of eyes lies evenly around x = 50, where the mouths are
    /// centred.
    /// </summary>
    static readonly Face Fox = new(PuppetIcons.Fox, 33, 67, 47, 78), Rabbit = new(PuppetIcons.Rabbit, 36, 64, 60, 81), Duck = new(PuppetIcons.Duck, 34, 66, 45, 70),
        Frog = new(PuppetIcons.Frog, 27, 73, 27, 62), Bull = new(PuppetIcons.Bull, 32, 68, 42, 80), Shark = new(PuppetIcons.Shark, 28, 72, 44, 72), Bear = new(PuppetIcons.Bear, 32, 68, 46, 73);

    /// <summary>How the four pictures lie, a little smaller than the still one so that there is room.</summary>
    static readonly (float X, float Y, float Size, float Degrees)[]
        rock = [(0, 0, 0.9f, -8), (0, 0, 0.9f, 0), (0, 0, 0.9f, 8), (0, 0, 0.9f, 0)],
        hop = [(0, 5, 0.88f, 0), (0, -1, 0.88f, -5), (0, -5, 0.88f, 0), (0, -1, 0.88f, 5)],
        beat = [(0, 0, 0.82f, 0), (0, 0, 0.9f, 0), (0, 0, 1, 0), (0, 0, 0.92f, 0)],
        tremble = [(-3, 0, 0.92f, -2), (3, 0, 0.92f, 2), (-3, 1, 0.92f, 1), (3, -1, 0.92f, -1)];

    /// <summary>Each with the face it makes in between, and how it moves.</summary>
    static readonly (string Name, Icon Icon, Icon Other, (float X, float Y, float Size, float Degrees)[] Moves)[] stickers =
    [
        ("Laugh", Fox.With(Glad, Laugh), Fox.With(Squeezed, Laugh), hop), ("Love", Rabbit.With(Hearts, Smile), Rabbit.With(Hearts, Blush, Laugh), beat),
        ("Cool", Duck.With(Shades), Duck.With(Open, Lower(Shades)), rock), ("Lick", Frog.With(Wink, Lick), Frog.With(Wink, Smile), rock),
        ("Angry", Bull.With(Steam, Open, Cross), Bull.With(Open, Lower(Cross)), tremble), ("Grin", Shark.With(Glad, Grin), Shark.With(Open, Grin), rock),
        ("Sleep", Bear.With(Shut, Gasp, Snore), Bear.With(Shut, Smile), beat), ("Wink", Fox.With(Wink, Smile), Fox.With(Open, Smile), rock),
        ("Cry", Frog.With(Squeezed, Frown, FrogTears), Frog.With(Squeezed, Wobble, Lower(FrogTears)), tremble), ("Shy", Rabbit.With(Shut, Blush, Smile), Rabbit.With(Open, Blush, Smile), rock),
        ("Ouch", Duck.With(Squeezed, Plaster), Duck.With(Dizzy, Plaster), tremble), ("Shock", Frog.With(Wide, Gasp), Frog.With(Wide, Lower(Gasp)), beat),
        ("Sad", Fox.With(Open, Worried, Frown), Fox.With(Shut, Worried, Frown), rock), ("Dizzy", Bull.With(Dizzy), Bull.With(Lower(Dizzy)), rock),
        ("Party", Bear.With(Glad, Laugh, Hat), Bear.With(Glad, Smile, Hat), hop), ("Sweat", Shark.With(Open, Worried, Wobble, Sweat), Shark.With(Open, Worried, Frown), tremble),
        ("Joy", Rabbit.With(Glad, Blush, Laugh), Rabbit.With(Glad, Blush, Smile), hop), ("Grumpy", Bear.With(Open, Cross, Frown), Bear.With(Shut, Lower(Cross), Frown), tremble),
        ("Smug", Duck.With(Wink), Duck.With(Open), rock), ("Tears", Bull.With(Shut, Worried, Tears), Bull.With(Shut, Worried, Lower(Tears)), tremble),
        ("Knocked", Fox.With(Dizzy, Wobble), Fox.With(Lower(Dizzy), Frown), rock), ("Hungry", Shark.With(Hearts, Grin), Shark.With(Hearts, Laugh), beat),
        ("Happy", Frog.With(Glad, Laugh), Frog.With(Open, Smile), hop), ("Scared", Rabbit.With(Wide, Wobble), Rabbit.With(Wide, Gasp), tremble),
        Thing("Fist", MoveIcons.Fist, beat), Thing("Bomb", PropIcons.BrightBomb, tremble), Thing("Banana", PropIcons.BananaPeel, rock), Thing("Ghost", PropIcons.Ghost, hop),
        Thing("Heart", PrizeIcons.Heart, beat), Thing("Trophy", PrizeIcons.Trophy, hop), Thing("Gift", MoreIcons.Gift, tremble), Thing("Crown", MoreIcons.Crown, rock),
    ];

    /// <summary>
    /// Pictures 1 and 4 show Icon, 2 and 3 show Other, so a repeating loop holds each face for two
    /// pictures. "Laugh" yields "Laugh" first, unmoved, and then "Laugh 1" to "Laugh 4". The number
    /// of moves decides how many follow. The sequence is worked out anew, with new delegates, at
    /// each enumeration.
    /// </summary>
    public static IEnumerable<(string Name, Icon Icon)> All => stickers.SelectMany(sticker =>
        sticker.Moves.Select((move, i) => ($"{sticker.Name} {i + 1}", Moved(i is 1 or 2 ? sticker.Other : sticker.Icon, move))).Prepend((sticker.Name, sticker.Icon)));

    /// <summary>
    /// Wraps the icon in another one, which paints it as a shifted, scaled and turned part when it
    /// is drawn.
    /// </summary>
    static Icon Moved(Icon icon, (float X, float Y, float Size, float Degrees) move) => pen => pen.Part(icon, move.X, move.Y, move.Size, move.Degrees);

    /// <summary>
    /// Uses one icon for both pictures, so a thing is animated by its moves alone.
    /// </summary>
    static (string, Icon, Icon, (float, float, float, float)[]) Thing(string name, Icon icon, (float, float, float, float)[] moves) => (name, icon, icon, moves);

    /// <summary>
    /// Works only on pieces that read Eyes or Mouth; those with fixed places, such as Hat or Sweat,
    /// would not move. The duck's Shades drop from 45 to 52, so that the open eyes at 45 peep over
    /// the rim.
    /// </summary>
    static Action<IconPen, Face> Lower(Action<IconPen, Face> piece) => (pen, face) => piece(pen, face with { Eyes = face.Eyes + 7, Mouth = face.Mouth + 4 });

    // A frog's eyes sit so high that its tears fall beside the mouth.
    static void FrogTears(IconPen pen, Face face) => Tears(pen, face with { Eyes = face.Eyes + 16, Left = face.Left - 8, Right = face.Right + 8 });
}
