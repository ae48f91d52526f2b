using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>What each key and button does.</summary>
public static partial class UIFocus
{
    const float FirstRepeat = 0.4f, NextRepeat = 0.12f, StickAt = 0.6f;

    /// <summary>Seconds for which the stick rests when somebody has stopped steering a puppet.</summary>
    const float EndOfSteering = 1;

    /// <summary>A stick that hangs would keep its player out of all screens for ever.</summary>
    const float LongestSteering = 5;

    /// <summary>How far a stick trembles where it is held or hangs; whoever steers moves it farther.</summary>
    const float Tremble = 0.15f;

    /// <summary>How much of a window a key leafs on, and a stick in a second.</summary>
    const float PageStep = 0.8f, PageSpeed = 2;

    /// <summary>A key holds what it presses, as a finger does.</summary>
    static readonly PointerData finger = new(id: -1);

    static UIControl? held;
    static PadButton? heldStep;
    static bool isLeaving;
    static Vector2 stick, tilted;
    static double nextStep = double.MinValue, steeredAt = double.MinValue, tiltedAt = double.MinValue;

    /// <summary>The stick hasn't rested since the scene was played.</summary>
    static bool isSteering;

    static void Press(Key key)
    {
        if (StepOf(key) is { } step) Step(step);
        else if (key is Key.Enter or Key.PadEnter or Key.Space) Hold();
        else if (key == Key.Tab && !LeavesTab) Cycle(Devices.IsDown(Key.LeftShift) || Devices.IsDown(Key.RightShift) ? -1 : 1);
        else if (key == Key.Escape) GoBack();
        else if (key is Key.PageUp or Key.PageDown) Leaf(key == Key.PageDown ? PageStep : -PageStep);
        else if (key <= Key.D9) PressAnywhere();
    }

    static void Press(PadButton button)
    {
        if (StepOf(button) is { } step)
        {
            Step(step);
            (heldStep, nextStep) = (button, Clock.RealTime + FirstRepeat);
            return;
        }
        switch (button)
        {
            case PadButton.South: Hold(); break;
            case PadButton.East: GoBack(); break;
            case PadButton.LeftShoulder: Turn(-1); break;
            case PadButton.RightShoulder: Turn(1); break;
            case PadButton.Start: PressAnywhere(onlyToLeave: true); break;
            default: PressAnywhere(); break;
        }
    }

    /// <summary>Any button is anywhere for whoever has no pointer. But Start may ask for a pause, and then it mustn't lead on as well.</summary>
    static void PressAnywhere(bool onlyToLeave = false)
    {
        var area = UIReach.All(control => control.IsAnywhere && (control.IsWayOut || !onlyToLeave)).LastOrDefault();
        if (area is null || !UIGuard.Takes(area)) return;
        Show(true);
        UIPointers.Tell<ISubmit>(area.Owner, h => h.OnSubmit());
    }

    /// <summary>To the next page, however far its tab is from the focus.</summary>
    static void Turn(int by)
    {
        var tabs = UIReach.All(control => control is ButtonToggle && control.Choices()?.Get<RectTransform>()?.Kind.Name == "tabs");
        if (tabs.Find(tab => tab is ButtonToggle { isOn: true }) is not { } chosen)
        {
            PressAnywhere();
            return;
        }
        tabs.RemoveAll(tab => tab.Choices() != chosen.Choices());
        var next = tabs[(tabs.IndexOf(chosen) + by + tabs.Count) % tabs.Count];
        if (Current is null) Begin();
        else Show(true);
        if (!IsForAllPages(Current)) Select(next);
        before = here; // a question that the page begins with leads back to it, and not to the page before
        UIPointers.Tell<ISubmit>(next.Owner, h => h.OnSubmit());
    }

    /// <summary>The big button that plays whatever is chosen: whoever leafs through games or friends from there still wants to press it.</summary>
    static bool IsForAllPages(UIControl? control) => control is { IsFirst: true } && control.Get<UIGraphic>()?.Style == "hero";

    static Vector2? StepOf(Key key) => key switch
    {
        Key.Up => Vector2.UnitY,
        Key.Down => -Vector2.UnitY,
        Key.Right => Vector2.UnitX,
        Key.Left => -Vector2.UnitX,
        _ => null,
    };

    static Vector2? StepOf(PadButton button) => button switch
    {
        PadButton.Up => Vector2.UnitY,
        PadButton.Down => -Vector2.UnitY,
        PadButton.Right => Vector2.UnitX,
        PadButton.Left => -Vector2.UnitX,
        _ => null,
    };

    /// <summary>The last one counts a little more: between two of them, or at the edge, a thumb that trembles would run through the screen.</summary>
    static Vector2 StepOf(Vector2 tilt)
    {
        if (tilt.Length() < (stick == default ? StickAt : StickAt - Tremble)) return default;
        float across = MathF.Abs(tilt.X) + (stick.X != 0 ? Tremble : 0), along = MathF.Abs(tilt.Y) + (stick.Y != 0 ? Tremble : 0);
        return across > along ? new(MathF.Sign(tilt.X), 0) : new(0, MathF.Sign(tilt.Y));
    }

    /// <summary>A key that is held tells of itself again and again; a gamepad's button doesn't.</summary>
    static void RepeatStep()
    {
        if (heldStep is not { } button) return;
        if (!Devices.IsDown(button)) heldStep = null;
        else if (Clock.RealTime >= nextStep)
        {
            nextStep = Clock.RealTime + NextRepeat;
            Step(StepOf(button)!.Value);
        }
    }

    static void FollowStick()
    {
        var tilt = new Vector2(Devices.Axis(PadAxis.LeftX), Devices.Axis(PadAxis.LeftY));
        var step = StepOf(tilt);
        if (Vector2.Distance(tilt, tilted) > 2 * Tremble) (tilted, tiltedAt) = (tilt, Clock.RealTime);
        if (IsStillSteering(step != default && Clock.RealTime - tiltedAt < LongestSteering)) return;
        if (step == stick && (step == default || Clock.RealTime < nextStep)) return;
        nextStep = Clock.RealTime + (step == stick ? NextRepeat : FirstRepeat);
        stick = step;
        if (step != default) Step(step);
    }

    /// <summary>Whoever ran about when the fight ended doesn't mean the page that comes up, nor does who still hammers.</summary>
    static bool IsStillSteering(bool isPushed)
    {
        isSteering = isSteering && (isPushed || Clock.RealTime - steeredAt < EndOfSteering) || isHammering && IsPressingOn;
        if (isSteering && isPushed) steeredAt = Clock.RealTime;
        return isSteering;
    }

    static void Hold()
    {
        bool isKnown = Current is not null, isHidden = isUnseen;
        // The button that a screen is about needs no looking for.
        if (Current is null) Begin();
        else Show(true);
        if (Current is not { } current || isHidden || !isKnown && (!current.IsFirst || current.MustBeSeen) || !UIGuard.Takes(current, isSought: isSought)) return;
        held = current;
        finger.Position = UIScreen.ToPixels(current.Get<RectTransform>()!.WorldCentre);
        if (current is UIButton) UIPointers.Tell<IPointerDown>(current.Owner, h => h.OnPointerDown(finger));
    }

    /// <summary>What has lost the focus meanwhile isn't pressed, as little as by a finger that has left it.</summary>
    static void LetGo()
    {
        if (held is not { } control) return;
        held = null;
        if (!control.Exists()) return;
        if (control is UIButton) UIPointers.Tell<IPointerUp>(control.Owner, h => h.OnPointerUp(finger));
        if (control == Current) Submit(control);
    }

    /// <summary>Whoever presses what is chosen already wants to do something with it.</summary>
    static void Submit(UIControl control)
    {
        bool wasChosen = UIReach.IsChosen(control), wasOpen = UIReach.IsOpenTab(control);
        UIPointers.Tell<ISubmit>(control.Owner, h => h.OnSubmit());
        if (control.Repeats || control != Current) return;
        var next = wasChosen && UIReach.IsChosen(control) ? UIReach.Deed(control)
            : wasOpen ? ChosenAt(UIReach.OnPageOf(control))
            : control is UISlider ? ChosenAt(UIReach.Next(control, Vector2.UnitX)) : null; // its own steps only move the knob
        if (next is not null) Go(next);
    }

    /// <summary>Of a choice what is chosen there: whoever presses once more changes nothing.</summary>
    static UIControl? ChosenAt(UIControl? next) => next?.Choices()?.GetAllInChildren<ButtonToggle>().Find(choice => choice.Get<UIGraphic>()?.On == true) ?? next;

    /// <summary>Escape and B close what is open, or go back.</summary>
    static void GoBack()
    {
        bool isTaken = false;
        if (Current is { } current) UIPointers.Tell<ICancel>(current.Owner, h => isTaken |= h.OnCancel());
        if (isTaken || UIReach.All(control => control.IsWayOut).LastOrDefault() is not { } way || !UIGuard.Takes(way)) return;
        isLeaving = true;
        UIPointers.Tell<ISubmit>(way.Owner, h => h.OnSubmit());
        isLeaving = false;
    }

    static void Cycle(int by) => Seek(() =>
    {
        var reachable = UIReach.All(control => control.TakesFocus);
        if (reachable.Count > 0) Go(reachable[(Math.Max(0, reachable.IndexOf(Current!)) + by + reachable.Count) % reachable.Count]);
    });

    static void Step(Vector2 way) => Seek(() =>
    {
        foreach (var component in Current!.Owner.Components)
            if (component is IMove mover && mover.OnMove((int)way.X, (int)way.Y)) return;
        if (UIReach.Next(Current, way) is { } next) Go(way.Y != 0 && next is ButtonToggle { IsAnswer: true } ? ChosenAt(next)! : next, isStep: true);
        else if (way.Y != 0) Leaf(-way.Y * PageStep / 2, scroll => !scroll.Owner.GetAllInChildren<UIControl>().Exists(control => control.TakesFocus)); // what one only reads
    });

    /// <summary>The first press only shows where the focus is; on a whole screen there is nothing to see. In any case the player looks there.</summary>
    static void Seek(Action move)
    {
        bool isKnown = Current is not null;
        if (!isKnown) Begin();
        Show(true);
        if (isKnown || Current is { IsAnywhere: true, WantsRing: false }) move();
        isSought = true;
    }

    static void Go(UIControl control, bool isStep = false)
    {
        Select(control);
        control.Owner.GetInParents<UIScroll>()?.Reveal(control.Get<RectTransform>()!, showsNext: isStep);
    }

    /// <summary>Moves the list or the long text that lies nearest to the focus.</summary>
    static void Leaf(float pages, Func<UIScroll, bool>? isMeant = null)
    {
        if (Current is null) Begin();
        for (var around = Current?.Owner; around is not null; around = around.Parent)
        {
            if (around.GetAllInChildren<UIScroll>().Find(scroll => scroll.HasMore && isMeant?.Invoke(scroll) != false && UIReach.IsUncovered(scroll)) is not { } found) continue;
            found.Leaf(pages);
            return;
        }
    }
}
