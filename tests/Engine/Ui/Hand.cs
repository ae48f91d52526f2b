/*
 * Turns gestures into device events, and Do ticks the loop once after each, so a test can look at
 * the result as soon as a call returns. Press, Down and Tap first let See tick until the guard no
 * longer shields the control; Up, Move, Hammer and Type don't wait. Places given to these methods
 * count Y from the top, while the UI's pixels count it from the bottom, and Flip turns one into
 * the other.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tests.Ui;

/// <summary>Uses screens as players do: by pointer and keys, tick by tick.</summary>
public static class Hand
{
    public static Vector2 PlaceOf(SceneObject thing)
    {
        var place = UIScreen.ToPixels(thing.Get<RectTransform>()!.WorldCentre);
        return new(place.X, Devices.ScreenSize.Y - place.Y);
    }

    public static void Press(string name, int pointer = 0) => Press(Find(name), pointer);

    public static void Press(SceneObject thing, int pointer = 0)
    {
        // This waits for the thing itself, while Down waits for whatever is hit at its middle,
        // which may be something that covers it.
        See(thing.Get<UIControl>(), Flip(PlaceOf(thing)));
        Down(PlaceOf(thing), pointer);
        Up(PlaceOf(thing), pointer);
    }

    public static void Down(Vector2 place, int pointer = 0)
    {
        // Where nothing listens the control is null, See returns at once and the event is posted
        // all the same.
        See(UIPointers.Listener<IPointerDown>(UIHits.At(Flip(place)))?.Get<UIControl>(), Flip(place));
        Do(new PointerEvent(pointer, PointerMove.Pressed, place));
    }

    public static void Up(Vector2 place, int pointer = 0) => Do(new PointerEvent(pointer, PointerMove.Released, place));

    public static void Move(Vector2 place, int pointer = 0) => Do(new PointerEvent(pointer, PointerMove.Moved, place));

    public static void Drag(SceneObject thing, Vector2 by)
    {
        var from = PlaceOf(thing);
        Down(from);
        // Five equal moves: a drag by 100 passes 20, 40, 60, 80 and 100, and the release comes
        // where the last move ended.
        for (int i = 1; i <= 5; i++) Move(from + by * i / 5);
        Up(from + by);
    }

    public static void Tap(params Key[] keys)
    {
        foreach (var key in keys)
        {
            // Enter goes to the focused control or, without focus, to the first one marked
            // IsFirst, so that is the one to wait for. Escape goes to the last way out.
            if (key == Key.Enter) See(UIFocus.Current ?? UIReach.All(control => control.IsFirst).FirstOrDefault(), default);
            if (key == Key.Escape) See(UIReach.All(control => control.IsWayOut).LastOrDefault(), default);
            Hammer(key);
        }
    }

    /// <summary>Without a look at what has come up.</summary>
    public static void Hammer(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Do(new KeyEvent(key, true));
            Do(new KeyEvent(key, false));
        }
    }

    public static void Type(string text) => Do(new TextEvent(text));

    public static SceneObject Find(string name) => SceneTree.FindObject(name) ?? throw new InvalidOperationException($"nothing active is called {name}");

    /// <summary>People look at what has come up before they press it.</summary>
    static void See(UIControl? control, Vector2 pixels)
    {
        while (control.Exists() && UIGuard.Shields(control, pixels)) Loop.Tick();
    }

    static Vector2 Flip(Vector2 place) => place with { Y = Devices.ScreenSize.Y - place.Y };

    static void Do(InputEvent next)
    {
        Devices.Post(next);
        Loop.Tick();
    }
}
