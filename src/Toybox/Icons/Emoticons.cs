using Knockabout.Engine.Ui;
using static Knockabout.Toybox.Icons.Face;

namespace Knockabout.Toybox.Icons;

/// <summary>Little pictures for the chat, by the names that stand in the messages: the cast in every mood, and what they throw at one another.</summary>
static class Emoticons
{
    static readonly Face Fox = new(PuppetIcons.Fox, 33, 67, 47, 78), Rabbit = new(PuppetIcons.Rabbit, 36, 64, 60, 81), Duck = new(PuppetIcons.Duck, 34, 66, 45, 70),
        Frog = new(PuppetIcons.Frog, 27, 73, 27, 62), Bull = new(PuppetIcons.Bull, 32, 68, 42, 80), Shark = new(PuppetIcons.Shark, 28, 72, 44, 72), Bear = new(PuppetIcons.Bear, 32, 68, 46, 73);

    public static readonly (string Name, Icon Icon)[] All =
    [
        ("Laugh", Fox.With(Glad, Laugh)), ("Love", Rabbit.With(Hearts, Smile)), ("Cool", Duck.With(Shades)), ("Lick", Frog.With(Wink, Lick)),
        ("Angry", Bull.With(Steam, Open, Cross)), ("Grin", Shark.With(Glad, Grin)), ("Sleep", Bear.With(Shut, Gasp, Snore)), ("Wink", Fox.With(Wink, Smile)),
        ("Cry", Frog.With(Squeezed, Frown, FrogTears)), ("Shy", Rabbit.With(Shut, Blush, Smile)), ("Ouch", Duck.With(Squeezed, Plaster)), ("Shock", Frog.With(Wide, Gasp)),
        ("Sad", Fox.With(Open, Worried, Frown)), ("Dizzy", Bull.With(Dizzy)), ("Party", Bear.With(Glad, Laugh, Hat)), ("Sweat", Shark.With(Open, Worried, Wobble, Sweat)),
        ("Joy", Rabbit.With(Glad, Blush, Laugh)), ("Grumpy", Bear.With(Open, Cross, Frown)), ("Smug", Duck.With(Wink)), ("Tears", Bull.With(Shut, Worried, Tears)),
        ("Knocked", Fox.With(Dizzy, Wobble)), ("Hungry", Shark.With(Hearts, Grin)), ("Happy", Frog.With(Glad, Laugh)), ("Scared", Rabbit.With(Wide, Wobble)),
        ("Fist", MoveIcons.Fist), ("Bomb", PropIcons.Bomb), ("Banana", PropIcons.BananaPeel), ("Ghost", PropIcons.Ghost),
        ("Heart", PrizeIcons.Heart), ("Trophy", PrizeIcons.Trophy), ("Gift", MoreIcons.Gift), ("Crown", MoreIcons.Crown),
    ];

    // A frog's eyes sit so high that its tears fall beside the mouth.
    static void FrogTears(IconPen pen, Face face) => Tears(pen, face with { Eyes = face.Eyes + 16, Left = face.Left - 8, Right = face.Right + 8 });
}
