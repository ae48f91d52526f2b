using System.Numerics;
using Knockabout.Engine.Input;
using Raylib_cs;

namespace Knockabout.Window;

/// <summary>Turns what the window noticed since the last look into events.</summary>
sealed class InputReader
{
    const int Pads = 4;
    const float AxisStep = 0.01f;

    /// <summary>
    /// Of -1 to 1. The library calls a trigger pressed beyond 0.1: a worn one that trembles there would hammer for ever, and whoever
    /// hammers when a fight ends presses nothing on the screens that follow.
    /// </summary>
    const float TriggerDown = 0.4f, TriggerUp = 0.2f;

    static readonly MouseButton[] buttons = [MouseButton.Left, MouseButton.Right, MouseButton.Middle];

    readonly HashSet<KeyboardKey> keysDown = [];
    readonly List<KeyboardKey> released = [];
    readonly bool[] buttonsDown = new bool[buttons.Length];
    readonly Dictionary<int, Vector2> fingers = [];
    readonly HashSet<int> seenFingers = [];
    readonly bool[,] padDown = new bool[Pads, Enum.GetValues<PadButton>().Length];
    readonly float[,] padAxes = new float[Pads, Enum.GetValues<PadAxis>().Length];
    Vector2 mouse;
    bool hadFocus = true, wasAhead;
    int seenPresses;

    public InputReader() => PressCounter.Begin();

    /// <summary>From the window to the picture in it.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    public void Post()
    {
        bool hasFocus = Raylib.IsWindowFocused();
        if (hadFocus && !hasFocus) LetGo();
        bool isBack = hasFocus && !hadFocus;
        hadFocus = hasFocus;
        PostKeys();
        PostMouse();
        PostFingers();
        for (int pad = 0; pad < Pads; pad++) PostPad(pad, isBack);
    }

    void LetGo()
    {
        keysDown.Clear();
        Array.Clear(buttonsDown);
        Devices.ReleaseAll();
    }

    /// <summary>
    /// Presses come from a queue, so that a tap between two slow pictures counts, too. Letters have a queue of their own: each
    /// follows the key that wrote it, or the enter key after a word would come before its end.
    /// </summary>
    void PostKeys()
    {
        for (int pressed = Raylib.GetKeyPressed(); pressed != 0; pressed = Raylib.GetKeyPressed())
        {
            var key = (KeyboardKey)pressed;
            if (!keysDown.Add(key)) Post(key, false); // it came up since the last look, too
            Post(key, true);
            if (Writes(key)) PostLetter();
        }
        while (PostLetter()) { }

        foreach (var key in keysDown)
        {
            if (Raylib.IsKeyUp(key)) released.Add(key);
            else if (Raylib.IsKeyPressedRepeat(key) && KeyNames.Find(key) is var name and not Key.None) Devices.Post(new KeyRepeat(name));
        }
        foreach (var key in released)
        {
            keysDown.Remove(key);
            Post(key, false);
        }
        released.Clear();
    }

    bool Writes(KeyboardKey key) => key is >= KeyboardKey.Space and <= KeyboardKey.Grave or >= KeyboardKey.Kp0 and <= KeyboardKey.KpAdd
        && !keysDown.Contains(KeyboardKey.LeftControl) && !keysDown.Contains(KeyboardKey.RightControl);

    static bool PostLetter()
    {
        int letter = Raylib.GetCharPressed();
        if (letter != 0) Devices.Post(new TextEvent(char.ConvertFromUtf32(letter)));
        return letter != 0;
    }

    static void Post(KeyboardKey key, bool isDown)
    {
        if (KeyNames.Find(key) is var name and not Key.None) Devices.Post(new KeyEvent(name, isDown));
    }

    void PostMouse()
    {
        var place = Raylib.GetMousePosition() * Scale;
        if (place != mouse) Devices.Post(new PointerEvent(0, PointerMove.Moved, place));
        mouse = place;
        for (int i = 0; i < buttons.Length; i++)
        {
            bool isDown = Raylib.IsMouseButtonDown(buttons[i]);
            if (isDown == buttonsDown[i]) continue;
            buttonsDown[i] = isDown;
            if (i == 0 && isDown) seenPresses++;
            Devices.Post(new PointerEvent(0, isDown ? PointerMove.Pressed : PointerMove.Released, place, i));
        }
        PostUnseen(place);
        var wheel = Raylib.GetMouseWheelMoveV();
        if (wheel != default) Devices.Post(new ScrollEvent(place, wheel));
    }

    /// <summary>
    /// A click that began and ended between two looks. The news of a press may come before the library's: only when it is
    /// still ahead at the next look, the library has missed it.
    /// </summary>
    void PostUnseen(Vector2 place)
    {
        if (!hadFocus || !Raylib.IsCursorOnScreen()) seenPresses = PressCounter.Total;
        bool isAhead = PressCounter.Total > seenPresses;
        if (isAhead && wasAhead && !buttonsDown[0])
        {
            seenPresses++;
            Devices.Post(new PointerEvent(0, PointerMove.Pressed, place));
            Devices.Post(new PointerEvent(0, PointerMove.Released, place));
        }
        wasAhead = isAhead;
    }

    /// <summary>Only some systems tell fingers from the mouse.</summary>
    void PostFingers()
    {
        seenFingers.Clear();
        for (int i = 0; i < Raylib.GetTouchPointCount(); i++)
        {
            int finger = Raylib.GetTouchPointId(i) + 1;
            var place = Raylib.GetTouchPosition(i) * Scale;
            seenFingers.Add(finger);
            if (!fingers.TryGetValue(finger, out var before)) Devices.Post(new PointerEvent(finger, PointerMove.Pressed, place));
            else if (before != place) Devices.Post(new PointerEvent(finger, PointerMove.Moved, place));
            fingers[finger] = place;
        }
        foreach (var (finger, place) in fingers)
        {
            if (seenFingers.Contains(finger)) continue;
            fingers.Remove(finger);
            Devices.Post(new PointerEvent(finger, PointerMove.Released, place));
        }
    }

    /// <summary>One that is unplugged, or has run out of power, has let go of everything.</summary>
    /// <param name="isBack">The window has the focus again: whoever has tilted a stick all along goes on.</param>
    void PostPad(int pad, bool isBack)
    {
        for (int i = 0; i < padDown.GetLength(1); i++)
        {
            bool isDown = (PadButton)i switch
            {
                PadButton.LeftTrigger => IsPulled(GamepadAxis.LeftTrigger, padDown[pad, i]),
                PadButton.RightTrigger => IsPulled(GamepadAxis.RightTrigger, padDown[pad, i]),
                _ => Raylib.IsGamepadButtonDown(pad, KeyNames.PadButtons[i]),
            };
            if (isDown == padDown[pad, i]) continue;
            padDown[pad, i] = isDown;
            Devices.Post(new PadButtonEvent(pad, (PadButton)i, isDown));
        }
        for (int i = 0; i < padAxes.GetLength(1); i++)
        {
            float value = Raylib.GetGamepadAxisMovement(pad, (GamepadAxis)i) * ((PadAxis)i is PadAxis.LeftY or PadAxis.RightY ? -1 : 1);
            if (!isBack && MathF.Abs(value - padAxes[pad, i]) < AxisStep) continue;
            padAxes[pad, i] = value;
            Devices.Post(new PadAxisEvent(pad, (PadAxis)i, value));
        }

        bool IsPulled(GamepadAxis trigger, bool wasPulled) => Raylib.GetGamepadAxisMovement(pad, trigger) > (wasPulled ? TriggerUp : TriggerDown);
    }
}
