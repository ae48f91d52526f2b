using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// The control that keys and gamepads act on. Arrows and sticks move it to the nearest control in their direction, as far as
/// a pointer could reach that one, so a dialog keeps it to itself.
/// </summary>
public static class UIFocus
{
    const float FirstRepeat = 0.4f, NextRepeat = 0.12f, StickAt = 0.6f, Pause = 0.4f;

    /// <summary>Nobody answers sooner what came up by itself: such a press was meant for what was there before.</summary>
    const float Reaction = 0.25f;

    /// <summary>How much of a window a key leafs on, and a stick in a second.</summary>
    const float PageStep = 0.8f, PageSpeed = 2;

    /// <summary>What had the focus until something was laid over it, the latest last. It gets it back.</summary>
    static readonly List<UIControl> covered = [];

    static Vector2 held;
    static double nextStep;
    static long playedAt = long.MinValue / 2;
    static bool isLent;
    static double lastPress, lostAt, submittedAt;
    static bool isHammering;

    public static UIControl? Current { get; private set; }

    /// <summary>The focus shows itself as soon as somebody uses keys, and hides when the mouse is used again.</summary>
    internal static bool IsShown { get; private set; }

    /// <summary>
    /// Asked each tick by whoever plays by keys. Screens then leave them alone, unless something lies over the scene
    /// or somebody writes: then the keys are theirs, and this says no.
    /// </summary>
    public static bool MayPlay()
    {
        playedAt = Clock.Frame;
        return !HasKeys();
    }

    /// <summary>A bar beside the scene has the keys, until it gives them back to who plays.</summary>
    public static bool IsLent
    {
        get => isLent;
        set
        {
            isLent = value;
            Select(null);
            Show(value);
        }
    }

    /// <summary>It can be used, and nothing lies over it.</summary>
    public static bool CanReach(UIControl control) => control.Exists() && control.CanBeUsed && UIReach.Has(control);

    public static void Select(UIControl? control)
    {
        if (control == Current) return;
        var before = Current;
        Current = control;
        if (before.Exists()) UIPointers.Tell<IDeselected>(before.Owner, h => h.OnDeselected());
        before?.Refresh();
        if (control is null) return;
        UIPointers.Tell<ISelected>(control.Owner, h => h.OnSelected());
        control.Refresh();
    }

    /// <summary>For a game that begins anew.</summary>
    internal static void Reset()
    {
        covered.Clear();
        (Current, IsShown, isLent, isHammering) = (null, false, false, false);
        (held, nextStep, playedAt, lastPress) = (default, 0, long.MinValue / 2, 0);
        (lostAt, submittedAt) = (double.MinValue, double.MinValue);
    }

    internal static void PointerPressed(SceneObject? over)
    {
        Show(false);
        Select(UIPointers.Listener<ISelected>(over)?.Get<UIControl>());
    }

    internal static void Handle(InputEvent next)
    {
        bool isPlayed = IsPlayed && !HasKeys();
        if (IsHammered(next, isPlayed) || isPlayed) return;
        if (Current is UIInput { IsOn: true } field && field.Take(next)) return;
        switch (next)
        {
            case KeyEvent { IsDown: true } key: Press(key.Key); break;
            case KeyRepeat repeat when StepOf(repeat.Key) is { } step: Step(step); break;
            case KeyRepeat { Key: Key.PageUp or Key.PageDown } repeat: Press(repeat.Key); break;
            case PadButtonEvent { IsDown: true } button: Press(button.Button); break;
        }
    }

    /// <summary>Whoever hammers a key in a fight doesn't mean the screen that comes up meanwhile, until there is a pause.</summary>
    static bool IsHammered(InputEvent next, bool isPlayed)
    {
        if (next is not (KeyEvent { IsDown: true, Key: Key.Enter or Key.PadEnter or Key.Space } or PadButtonEvent { IsDown: true, Button: PadButton.South })) return false;
        bool goesOn = Clock.RealTime - lastPress < Pause;
        lastPress = Clock.RealTime;
        return isHammering = isPlayed || isHammering && goesOn;
    }

    internal static void Tick()
    {
        LetGoOfCovered();
        if (IsPlayed && !HasKeys()) return;
        // Who uses keys goes on with them on the next screen.
        if (Current is null && IsShown) Begin();
        if (Current is { } current) UIPointers.Tell<IWhileSelected>(current.Owner, h => h.WhileSelected());
        FollowStick();
        if (Devices.Axis(PadAxis.RightY) is var tilt && MathF.Abs(tilt) > StickAt) Leaf(-tilt * PageSpeed * Clock.Step);
    }

    /// <summary>A dialog may have opened, or the control may be gone or out of use. Whoever writes goes on, whatever comes up meanwhile.</summary>
    static void LetGoOfCovered()
    {
        covered.RemoveAll(control => !control.Exists());
        if (Current is null || Current.Exists() && Current.CanBeUsed && (IsWritten || UIReach.Has(Current))) return;
        covered.Remove(Current);
        if (Current.Exists()) covered.Add(Current);
        Select(null);
        if (Clock.RealTime - submittedAt > Reaction) lostAt = Clock.RealTime;
    }

    static bool IsPlayed => Clock.Frame - playedAt is 0 or 1;

    static bool IsWritten => Current is UIInput { IsEditing: true };

    static bool HasKeys() => isLent || IsWritten || UIHits.At(Devices.ScreenSize / 2) is not null;

    static void Press(Key key)
    {
        if (StepOf(key) is { } step) Step(step);
        else if (key is Key.Enter or Key.PadEnter or Key.Space) Submit();
        else if (key == Key.Tab) Cycle(Devices.IsDown(Key.LeftShift) || Devices.IsDown(Key.RightShift) ? -1 : 1);
        else if (key == Key.Escape) Leave();
        else if (key is Key.PageUp or Key.PageDown) Leaf(key == Key.PageDown ? PageStep : -PageStep);
    }

    static void Press(PadButton button)
    {
        switch (button)
        {
            case PadButton.Up: Step(Vector2.UnitY); break;
            case PadButton.Down: Step(-Vector2.UnitY); break;
            case PadButton.Right: Step(Vector2.UnitX); break;
            case PadButton.Left: Step(-Vector2.UnitX); break;
            case PadButton.South: Submit(); break;
            case PadButton.East: Leave(); break;
        }
    }

    static Vector2? StepOf(Key key) => key switch
    {
        Key.Up => Vector2.UnitY,
        Key.Down => -Vector2.UnitY,
        Key.Right => Vector2.UnitX,
        Key.Left => -Vector2.UnitX,
        _ => null,
    };

    static void FollowStick()
    {
        var stick = new Vector2(Devices.Axis(PadAxis.LeftX), Devices.Axis(PadAxis.LeftY));
        var step = MathF.Abs(stick.X) > MathF.Abs(stick.Y) ? new Vector2(MathF.Sign(stick.X), 0) : new Vector2(0, MathF.Sign(stick.Y));
        if (stick.Length() < StickAt) step = default;
        if (step == held && (step == default || Clock.RealTime < nextStep)) return;
        nextStep = Clock.RealTime + (step == held ? NextRepeat : FirstRepeat);
        held = step;
        if (step != default) Step(step);
    }

    static void Submit()
    {
        if (Clock.RealTime - lostAt < Reaction) return;
        submittedAt = Clock.RealTime;
        bool isKnown = Current is not null;
        // The button that a screen is about needs no looking for.
        if (Current is null) Begin();
        else Show(true);
        if (Current is { } current && (isKnown || current.IsFirst)) UIPointers.Tell<ISubmit>(current.Owner, h => h.OnSubmit());
    }

    /// <summary>Escape and B close what is open, or go back.</summary>
    static void Leave()
    {
        bool isTaken = false;
        if (Current is { } current) UIPointers.Tell<ICancel>(current.Owner, h => isTaken |= h.OnCancel());
        if (!isTaken && UIReach.All(control => control.IsWayOut).LastOrDefault() is { } way) UIPointers.Tell<ISubmit>(way.Owner, h => h.OnSubmit());
    }

    static void Begin()
    {
        var reachable = UIReach.All(control => control.TakesFocus);
        Show(true);
        // Nobody who comes to a screen with Enter still under the finger wants to be led out again.
        Select(covered.FindLast(reachable.Contains) ?? reachable.Find(control => control.IsFirst) ?? reachable.Find(control => !control.IsWayOut) ?? reachable.FirstOrDefault());
    }

    static void Cycle(int by)
    {
        if (Current is null)
        {
            Begin();
            return;
        }
        var reachable = UIReach.All(control => control.TakesFocus);
        Show(true);
        if (reachable.Count > 0) Go(reachable[(Math.Max(0, reachable.IndexOf(Current)) + by + reachable.Count) % reachable.Count]);
    }

    static void Step(Vector2 way)
    {
        if (Current is null)
        {
            Begin();
            return;
        }
        Show(true);
        foreach (var component in Current.Owner.Components)
            if (component is IMove mover && mover.OnMove((int)way.X, (int)way.Y)) return;
        if (UIReach.Next(Current, way) is { } next) Go(next);
    }

    static void Go(UIControl control)
    {
        Select(control);
        control.Owner.GetInParents<UIScroll>()?.Reveal(control.Get<RectTransform>()!);
    }

    /// <summary>Moves the list or the long text that lies nearest to the focus.</summary>
    static void Leaf(float pages)
    {
        if (Current is null) Begin();
        for (var around = Current?.Owner; around is not null; around = around.Parent)
        {
            if (around.GetAllInChildren<UIScroll>().Find(scroll => scroll.HasMore && UIReach.IsUncovered(scroll)) is not { } found) continue;
            found.Leaf(pages);
            return;
        }
    }

    static void Show(bool isShown)
    {
        if (IsShown == isShown) return;
        IsShown = isShown;
        Current?.Refresh();
    }
}
