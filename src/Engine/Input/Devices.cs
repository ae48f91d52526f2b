using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Input;

/// <summary>What keyboard, pointers and gamepads do in this tick, whoever moves them: a hand or a script.</summary>
public static class Devices
{
    /// <summary>Sticks never rest quite in the middle, and triggers rest at -1.</summary>
    const float ClearlyPushed = 0.5f;

    static readonly Queue<InputEvent> posted = new();
    static readonly List<InputEvent> events = [];
    static readonly HashSet<Key> keysDown = [];
    static readonly HashSet<(int, PadButton)> buttonsDown = [];
    static readonly Dictionary<(int, PadAxis), float> axes = [];
    static readonly Dictionary<int, Vector2> pointersDown = [];

    /// <summary>All events of this tick, in order.</summary>
    public static IReadOnlyList<InputEvent> Events => events;

    /// <summary>The size of the window's picture in pixels.</summary>
    public static Vector2 ScreenSize { get; set; } = new(1920, 1080);

    public static Vector2 MousePosition { get; private set; }

    /// <summary>Fingers on the screen and the pressed mouse, by pointer number.</summary>
    public static IReadOnlyDictionary<int, Vector2> PointersDown => pointersDown;

    /// <summary>What somebody plays with, by the last press: signs on the screen follow it. The mouse goes with the keys.</summary>
    public static DeviceKind InUse { get; private set; }

    public static void Post(InputEvent next) => posted.Enqueue(next);

    public static bool IsDown(Key key) => keysDown.Contains(key);

    public static bool WasPressed(Key key) => Went(key, isDown: true);

    public static bool WasReleased(Key key) => Went(key, isDown: false);

    /// <summary>On any gamepad: some machines take a mouse for the first one.</summary>
    public static bool IsDown(PadButton button)
    {
        foreach (var (_, down) in buttonsDown)
            if (down == button) return true;
        return false;
    }

    public static bool WasPressed(PadButton button)
    {
        foreach (var next in events)
            if (next is PadButtonEvent { IsDown: true } press && press.Button == button) return true;
        return false;
    }

    /// <summary>Of the gamepad on which it is pushed farthest.</summary>
    public static float Axis(PadAxis axis)
    {
        float farthest = 0;
        foreach (var ((_, pushed), value) in axes)
            if (pushed == axis && MathF.Abs(value) > MathF.Abs(farthest)) farthest = value;
        return farthest;
    }

    /// <summary>Lets go of everything, as when the window loses the focus, and of what no tick has heard of yet.</summary>
    public static void ReleaseAll()
    {
        InputEvent[] waiting = [.. posted];
        foreach (var key in keysDown) Post(new KeyEvent(key, false));
        foreach (var (pad, button) in buttonsDown) Post(new PadButtonEvent(pad, button, false));
        foreach (var (pad, axis) in axes.Keys) Post(new PadAxisEvent(pad, axis, 0));
        foreach (var (pointer, position) in pointersDown) Post(new PointerEvent(pointer, PointerMove.Released, position));
        foreach (var press in waiting)
            if (ReleaseOf(press) is { } release) Post(release);
    }

    /// <summary>
    /// Hands over what was posted since the last tick. A press and its release never share a tick:
    /// whoever asks for the state once a tick would miss the shortest taps, and what was held with them. Gamepads are heard whatever window is in front:
    /// while nobody sees this one, they play another game.
    /// </summary>
    internal static void Deliver()
    {
        events.Clear();
        while (posted.TryPeek(out var next) && !IsReleaseOfThisTick(next))
        {
            posted.Dequeue();
            if (SceneTree.IsPaused && ReleaseOf(next) is not null) continue;
            events.Add(next);
            Note(next);
        }
    }

    static InputEvent? ReleaseOf(InputEvent press) => press switch
    {
        KeyEvent { IsDown: true } key => key with { IsDown = false },
        PadButtonEvent { IsDown: true } button => button with { IsDown = false },
        PadAxisEvent { Value: not 0 } axis => axis with { Value = 0 },
        PointerEvent { Move: PointerMove.Pressed } pointer => pointer with { Move = PointerMove.Released },
        _ => null,
    };

    /// <summary>Asked many times in every tick, so it makes nothing that has to be cleared away.</summary>
    static bool Went(Key key, bool isDown)
    {
        foreach (var next in events)
            if (next is KeyEvent press && press.Key == key && press.IsDown == isDown) return true;
        return false;
    }

    static bool IsReleaseOfThisTick(InputEvent next) => next switch
    {
        KeyEvent { IsDown: false } => events.Exists(e => e is KeyEvent { IsDown: true }), // of any key: Control was down when V was pressed
        PadButtonEvent { IsDown: false } button => events.Contains(button with { IsDown = true }),
        PointerEvent { Move: PointerMove.Released } up =>
            events.Any(e => e is PointerEvent { Move: PointerMove.Pressed } down && (down.Pointer, down.Button) == (up.Pointer, up.Button)),
        _ => false,
    };

    static void Note(InputEvent next)
    {
        switch (next)
        {
            case KeyEvent key:
                if (key.IsDown) InUse = DeviceKind.Keys;
                if (key.IsDown) keysDown.Add(key.Key);
                else keysDown.Remove(key.Key);
                break;
            case PadButtonEvent button:
                if (button.IsDown) InUse = DeviceKind.Pad;
                if (button.IsDown) buttonsDown.Add((button.Pad, button.Button));
                else buttonsDown.Remove((button.Pad, button.Button));
                break;
            case PadAxisEvent axis:
                axes[(axis.Pad, axis.Axis)] = axis.Value;
                if (axis.Axis <= PadAxis.RightY && MathF.Abs(axis.Value) > ClearlyPushed) InUse = DeviceKind.Pad;
                break;
            case PointerEvent pointer:
                Note(pointer);
                break;
        }
    }

    static void Note(PointerEvent pointer)
    {
        if (pointer.Pointer == 0) MousePosition = pointer.Position;
        if (pointer.Button != 0) return;
        if (pointer.Move == PointerMove.Pressed) InUse = pointer.Pointer == 0 ? DeviceKind.Keys : DeviceKind.Touch;
        if (pointer.Move == PointerMove.Released) pointersDown.Remove(pointer.Pointer);
        else if (pointer.Move == PointerMove.Pressed || pointersDown.ContainsKey(pointer.Pointer)) pointersDown[pointer.Pointer] = pointer.Position;
    }
}
