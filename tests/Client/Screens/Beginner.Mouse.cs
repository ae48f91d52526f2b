/*
 * Turns the keys that the beginner wants held into presses, moves and releases of one pointer.
 * Hold and Post call Point, which picks either the steps or one button and does nothing if the
 * finger is at it already. Move posts the event and remembers its place, where the next release
 * happens.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Tests.Ui;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The mouse is one finger: it either steers or presses one of the screen's buttons.</summary>
sealed partial class Beginner
{
    const float Reach = 0.9f, Push = 100;

    static readonly Vector2 stick = new(250, 850);

    static readonly Dictionary<Key, string> buttons = new()
    {
        [Key.Space] = "_mainAction _mainActionClickArea", [Key.J] = "_jumpAction _jumpActionClickArea", [Key.K] = "_grabAction _grabActionClickArea",
        [Key.L] = "_headButtAction _headButtActionClickArea", [Key.O] = "_itemSlot1Btn",
    };

    Key[] pointed = [];
    Vector2 mouse;

    static bool IsPeteNear => Pete is { } pete && (pete.Position - Me!.Position).Length() < Reach;

    /// <summary>Whoever is to walk somewhere and press something does one after the other.</summary>
    void Point(Key[] keys)
    {
        Key[] steps = [.. keys.Except(buttons.Keys)], presses = [.. keys.Intersect(buttons.Keys).Take(1)];
        // Walking with K, for example, drags the stick until Pete is within 0.9, and only then
        // presses the grab button.
        var wanted = presses.Length > 0 && (steps.Length == 0 || IsPeteNear) ? presses : steps;
        if (wanted.SequenceEqual(pointed)) return;
        if (pointed.Length > 0) Move(PointerMove.Released, mouse);
        pointed = wanted;
        if (wanted.Length == 0) return;
        Move(PointerMove.Pressed, wanted == steps ? stick : Hand.PlaceOf(Hand.Find(buttons[wanted[0]])));
        // The screen's y grows downwards, so S adds and W subtracts: D with W drags from (250,
        // 850) to (350, 750).
        if (wanted == steps) Move(PointerMove.Moved, stick + Push * new Vector2(Along(Key.D, Key.A), Along(Key.S, Key.W)));

        float Along(Key there, Key back) => (steps.Contains(there) ? 1 : 0) - (steps.Contains(back) ? 1 : 0);
    }

    void Move(PointerMove move, Vector2 place) => Devices.Post(new PointerEvent(0, move, mouse = place));
}
