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
    public static bool CanReach(UIControl control) => control.Exists() && control.CanBeUsed && IsReachable(control);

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
        if (Current is null || Current.Exists() && Current.CanBeUsed && (IsWritten || IsReachable(Current))) return;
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
        if (Current is { } current && UIPointers.Tell<ICancel>(current.Owner, h => h.OnCancel()) is not null) return;
        if (Reachable(control => control.IsWayOut).LastOrDefault() is { } way) UIPointers.Tell<ISubmit>(way.Owner, h => h.OnSubmit());
    }

    static void Begin()
    {
        var reachable = Reachable(control => control.TakesFocus);
        Show(true);
        Select(covered.FindLast(reachable.Contains) ?? reachable.Find(control => control.IsFirst) ?? reachable.FirstOrDefault());
    }

    static void Cycle(int by)
    {
        if (Current is null)
        {
            Begin();
            return;
        }
        var reachable = Reachable(control => control.TakesFocus);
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
        var from = BoxOf(Current);
        var next = Reachable(control => control.TakesFocus && control != Current).Select(control => (Control: control, Far: Distance(from, BoxOf(control), way)))
            .Where(found => found.Far < float.MaxValue).OrderBy(found => found.Far).FirstOrDefault().Control;
        if (next is not null) Go(next);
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
            if (around.GetAllInChildren<UIScroll>().Find(scroll => scroll.HasMore && IsUncovered(scroll)) is not { } found) continue;
            found.Leaf(pages);
            return;
        }
    }

    /// <summary>From edge to edge. What lies straight ahead is nearer than what lies aside.</summary>
    static float Distance((Vector2 Low, Vector2 High) from, (Vector2 Low, Vector2 High) to, Vector2 way)
    {
        var middles = (to.Low + to.High - from.Low - from.High) / 2;
        if (Vector2.Dot(middles, way) < 4) return float.MaxValue;
        var gap = Vector2.Max(Vector2.Zero, Vector2.Max(to.Low - from.High, from.Low - to.High));
        float ahead = MathF.Abs(Vector2.Dot(gap, way)), aside = gap.X + gap.Y - ahead;
        return ahead + 2.5f * aside + 0.1f * middles.Length();
    }

    static (Vector2 Low, Vector2 High) BoxOf(UIControl control)
    {
        var corners = control.Get<RectTransform>()!.WorldCorners();
        return (new(corners[0].X, corners[0].Y), new(corners[2].X, corners[2].Y));
    }

    static void Show(bool isShown)
    {
        if (IsShown == isShown) return;
        IsShown = isShown;
        Current?.Refresh();
    }

    /// <summary>In the order of the templates. What has scrolled out of a list counts as long as its list can be reached.</summary>
    static List<UIControl> Reachable(Func<UIControl, bool> isWanted) =>
        [.. UIScreen.Roots.SelectMany(root => root.Owner.GetAllInChildren<UIControl>()).Where(control => isWanted(control) && control.CanBeUsed && IsReachable(control))];

    static bool IsUncovered(UIScroll scroll) =>
        UIHits.At(UIScreen.ToPixels(scroll.Get<RectTransform>()!.WorldCentre)) is { } hit && (hit == scroll.Owner || hit.IsBelow(scroll.Owner));

    static bool IsReachable(UIControl control)
    {
        var rect = control.Get<RectTransform>()!;
        if (control.Owner.Parent?.GetInParents<UIScroll>() is { } scroll) return IsUncovered(scroll);
        // Something small, such as a badge, may lie on its middle.
        var centre = rect.WorldCentre;
        return IsHit(centre) || IsHit(centre - new Vector3(rect.Size.X * 0.4f, 0, 0)) || IsHit(centre + new Vector3(0, rect.Size.Y * 0.4f, 0));

        bool IsHit(Vector3 place) => UIHits.At(UIScreen.ToPixels(place)) is { } hit && (hit == control.Owner || hit.IsBelow(control.Owner));
    }
}
