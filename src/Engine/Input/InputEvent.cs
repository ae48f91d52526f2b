using System.Numerics;

namespace Knockabout.Engine.Input;

/// <summary>Something that a player did. Windows and scripts post them; a tick delivers them in order.</summary>
public abstract record InputEvent;

public sealed record KeyEvent(Key Key, bool IsDown) : InputEvent;

/// <summary>Typed text, after keyboard layout and input method. A key that is held repeats itself here and as a <see cref="KeyRepeat"/>.</summary>
public sealed record TextEvent(string Text) : InputEvent;

public sealed record KeyRepeat(Key Key) : InputEvent;

/// <summary>A finger or the mouse, in window pixels from the upper left. The mouse's left button is pointer 0, fingers are 1 and up.</summary>
public sealed record PointerEvent(int Pointer, PointerMove Move, Vector2 Position, int Button = 0) : InputEvent;

public enum PointerMove { Moved, Pressed, Released }

public sealed record ScrollEvent(Vector2 Position, Vector2 Steps) : InputEvent;

public sealed record PadButtonEvent(int Pad, PadButton Button, bool IsDown) : InputEvent;

/// <summary>From -1 to 1; right and up are positive.</summary>
public sealed record PadAxisEvent(int Pad, PadAxis Axis, float Value) : InputEvent;
