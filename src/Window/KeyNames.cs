/*
 * Translates by two tables: keys through a dictionary built once from matching enum names, which
 * Find reads, and gamepad buttons through an array indexed by the game's own button number.
 */
using Knockabout.Engine.Input;
using Raylib_cs;

namespace Knockabout.Window;

/// <summary>The window library's names for keys and buttons, and the game's.</summary>
static class KeyNames
{
    /// <summary>
    /// A game key whose name the library's enum lacks makes Enum.Parse throw here, so a new key may
    /// need a case in TheirName.
    /// </summary>
    static readonly Dictionary<KeyboardKey, Key> keys = Enum.GetValues<Key>().Where(key => key != Key.None)
        .ToDictionary(key => Enum.Parse<KeyboardKey>(TheirName(key)));

    /// <summary>In the order of <see cref="PadButton"/>.</summary>
    public static readonly GamepadButton[] PadButtons =
    [
        GamepadButton.RightFaceDown, GamepadButton.RightFaceRight, GamepadButton.RightFaceLeft, GamepadButton.RightFaceUp,
        GamepadButton.LeftTrigger1, GamepadButton.RightTrigger1, GamepadButton.LeftTrigger2, GamepadButton.RightTrigger2,
        GamepadButton.LeftFaceUp, GamepadButton.LeftFaceDown, GamepadButton.LeftFaceLeft, GamepadButton.LeftFaceRight,
        GamepadButton.LeftThumb, GamepadButton.RightThumb, GamepadButton.MiddleRight, GamepadButton.MiddleLeft,
    ];

    public static Key Find(KeyboardKey key) => keys.GetValueOrDefault(key);

    /// <summary>
    /// D3 is three past D0 and gives "Three"; Pad7 gives "Kp7". Both ranges must stay unbroken and
    /// in order.
    /// </summary>
    static string TheirName(Key key) => key switch
    {
        >= Key.D0 and <= Key.D9 => ((string[])["Zero", "One", "Two", "Three", "Four", "Five", "Six", "Seven", "Eight", "Nine"])[key - Key.D0],
        >= Key.Pad0 and <= Key.Pad9 => "Kp" + (key - Key.Pad0),
        Key.PadEnter => "KpEnter",
        Key.PadAdd => "KpAdd",
        Key.PadSubtract => "KpSubtract",
        _ => key.ToString(),
    };
}
