using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// The control that keys and gamepads act on. Arrows and sticks move it to the nearest control in their direction, as far as
/// a pointer could reach that one, so a dialog keeps it to itself.
/// </summary>
public static partial class UIFocus
{
    /// <summary>Seconds without a press after which nobody still means the fight. Not everybody hammers fast.</summary>
    const float EndOfHammering = 1;

    /// <summary>Whoever thinks about the next word of a line still doesn't see that its field is gone.</summary>
    const float EndOfWriting = 3;

    /// <summary>In which whoever presses something sees what has come up over it.</summary>
    const float SecondsToLook = 2;

    /// <summary>Seconds without a press after which whoever uses keys waits for something.</summary>
    const float EndOfBusiness = 4;

    /// <summary>The ticks in which somebody last asked to play by keys, and in which a screen last took a press.</summary>
    static long playedAt = long.MinValue / 2, pressedAt = long.MinValue / 2;

    static double lastKey = double.MinValue;

    static bool isLent, isHammering;

    /// <summary>The field in which somebody wrote is gone, and they haven't looked up yet.</summary>
    static bool isCutOff;

    static double cutOffAt;

    /// <summary>The player went there, so it needs no second look.</summary>
    static bool isSought;

    /// <summary>The focus was put there while it was hidden, and nobody can know.</summary>
    static bool isUnseen;

    static double hiddenAt;

    /// <summary>The focus is where it was before something else came up, and whoever uses keys counts on it.</summary>
    static bool isBack;

    /// <summary>Where the next letter belongs, wherever the focus is.</summary>
    static UIInput? awaiting;

    public static UIControl? Current { get; private set; }

    /// <summary>Somebody is pressing keys or leading a stick just now, whatever for.</summary>
    public static bool IsBusy => Clock.RealTime - Math.Max(lastKey, nextStep) < EndOfBusiness;

    /// <summary>The focus shows itself as soon as somebody uses keys, and hides when the mouse is used again.</summary>
    internal static bool IsShown { get; private set; }

    /// <summary>What the player sees the focus on.</summary>
    internal static UIControl? Seen => IsShown && !isUnseen && Current.Exists() ? Current : null;

    /// <summary>
    /// Asked each tick by whoever plays by keys. Screens then leave them alone, unless something lies over the scene
    /// or somebody writes: then the keys are theirs, and this says no. So is the press that has just closed the last of it.
    /// </summary>
    public static bool MayPlay()
    {
        playedAt = Clock.Frame;
        return !HasKeys() && pressedAt != Clock.Frame;
    }

    /// <summary>A bar beside the scene has the keys, until it gives them back to who plays.</summary>
    public static bool IsLent
    {
        get => isLent;
        set
        {
            isLent = value;
            Select(null);
            if (value) Show(true);
        }
    }

    /// <summary>Something is shown as long as Tab is held, so the focus stays.</summary>
    public static bool LeavesTab { get; set; }

    /// <summary>It can be used, and nothing lies over it.</summary>
    public static bool CanReach(UIControl control) => control.Exists() && control.CanBeUsed && UIReach.Has(control);

    public static void Select(UIControl? control)
    {
        if (control == Current) return;
        var last = Current;
        (Current, isSought, isUnseen, isBack, here) = (control, false, false, false, control is null ? null : Place.Of(control));
        if (last.Exists()) UIPointers.Tell<IDeselected>(last.Owner, h => h.OnDeselected());
        last?.Refresh();
        if (control is null) return;
        UIPointers.Tell<ISelected>(control.Owner, h => h.OnSelected());
        control.Refresh();
    }

    /// <summary>Be it the screen's main button: whoever has used the mouse until now sees it before they press it.</summary>
    /// <param name="isSudden">Nobody waited for it: also who uses keys sees it only by their next press, or once they have had time to look.</param>
    public static void BeginAt(UIControl? control, bool isSudden = false)
    {
        Select(control);
        (isUnseen, hiddenAt) = (isSudden || !IsShown, Clock.RealTime);
        control?.Refresh();
    }

    internal static void AwaitLetters(UIInput field) => awaiting = field;

    /// <summary>For a game that begins anew.</summary>
    internal static void Reset()
    {
        left.Clear();
        returning.Clear();
        (Current, IsShown, isLent, LeavesTab, isHammering, isSteering, isSought, isBack) = (null, false, false, false, false, false, false, false);
        (stick, tilted, nextStep, steeredAt, tiltedAt, playedAt, pressedAt, lastKey) = (default, default, double.MinValue, double.MinValue, double.MinValue, long.MinValue / 2, long.MinValue / 2, double.MinValue);
        (held, heldStep, here, before, awaiting, isCutOff) = (null, null, null, null, null, false);
        UIGuard.Reset();
    }

    internal static void PointerPressed(SceneObject? over)
    {
        Show(false);
        Select(UIPointers.Listener<ISelected>(over)?.Get<UIControl>());
    }

    internal static void Handle(InputEvent next)
    {
        if (next is not (KeyEvent or KeyRepeat or TextEvent or PadButtonEvent)) return;
        bool isPlayed = IsPlayed && !HasKeys();
        // What it opens over the scene is answered by keys, too. And who fights with a gamepad has no mouse at hand afterwards.
        if (next is KeyEvent { Key: Key.Escape, IsDown: true } or PadButtonEvent { Button: PadButton.Start, IsDown: true } || isPlayed && next is PadButtonEvent) Show(true);
        if (IsHammered(next, isPlayed) || isPlayed) return;
        pressedAt = Clock.Frame;
        if (next is KeyEvent { IsDown: true } or PadButtonEvent { IsDown: true }) UIGuard.NoteSign(next);
        if (Current is not UIInput && awaiting is { } waiting && waiting.IsBegunBy(next) && CanReach(waiting)) waiting.Activate();
        if (LeavesField(next)) return;
        if (Current is UIInput { IsOn: true } field && (IsTooEarly(next, field) || field.Take(next)))
        {
            UIGuard.Takes(field, isSought: true);
            return;
        }
        // Something may have come up within this tick.
        Follow();
        switch (next)
        {
            case KeyEvent { IsDown: true } key: Press(key.Key); break;
            case KeyEvent { Key: Key.Enter or Key.PadEnter or Key.Space } or PadButtonEvent { IsDown: false, Button: PadButton.South }: LetGo(); break;
            case KeyRepeat repeat when StepOf(repeat.Key) is { } step: Step(step); break;
            case KeyRepeat { Key: Key.PageUp or Key.PageDown } repeat: Press(repeat.Key); break;
            case PadButtonEvent { IsDown: true } button: Press(button.Button); break;
        }
    }

    /// <summary>A second press of what has opened the field would send off a name that was only proposed.</summary>
    static bool IsTooEarly(InputEvent next, UIInput field) => next is KeyEvent { IsDown: true, Key: Key.Enter or Key.PadEnter } && UIGuard.IsNew(field);

    /// <summary>Who writes goes on, whatever comes up; but a gamepad writes nothing, and means what lies over the field.</summary>
    static bool LeavesField(InputEvent next)
    {
        if (next is not PadButtonEvent { IsDown: true } || !IsWritten || !Current.Exists() || UIReach.Has(Current)) return false;
        Select(null);
        Begin();
        return true;
    }

    internal static void Tick()
    {
        Follow();
        if (IsPlayed && !HasKeys())
        {
            (isSteering, steeredAt, heldStep, tilted) = (true, Clock.RealTime, null, default);
            Select(null);
            // What comes up after the brawl begins anew.
            before = null;
            left.Clear();
            return;
        }
        if (IsShown && isUnseen && Clock.RealTime - hiddenAt > SecondsToLook) Show(true);
        // Who uses keys goes on with them on the next screen.
        if (Current is null && IsShown) Begin();
        if (Current is { } current) UIPointers.Tell<IWhileSelected>(current.Owner, h => h.WhileSelected());
        FollowStick();
        RepeatStep();
        if (Devices.Axis(PadAxis.RightY) is var tilt && MathF.Abs(tilt) > StickAt) Leaf(-tilt * PageSpeed * Clock.Step);
    }

    static bool IsPlayed => Clock.Frame - playedAt is 0 or 1;

    static bool IsPressingOn => Clock.RealTime - lastKey < EndOfHammering;

    static bool IsWritten => Current is UIInput { IsEditing: true };

    static bool HasKeys() => isLent || IsWritten || UIHits.At(Devices.ScreenSize / 2) is not null;

    /// <summary>Whoever hammers on keys or steers in a fight, or writes a line, doesn't mean the screen that comes up meanwhile, until there is a pause.</summary>
    static bool IsHammered(InputEvent next, bool isPlayed)
    {
        if (next is not (KeyEvent { IsDown: true } or PadButtonEvent { IsDown: true })) return false;
        bool isWriting = isCutOff && next is KeyEvent { Key: <= Key.D9 or Key.Space or Key.Enter };
        bool goesOn = IsPressingOn || isWriting && Clock.RealTime - cutOffAt < EndOfWriting;
        lastKey = Clock.RealTime;
        isCutOff &= goesOn;
        return isHammering = !IsMeantForScreen(next) && (isPlayed || isHammering && (goesOn || isSteering));
    }

    /// <summary>Nobody fights with these. Whoever was cut off while writing may still hit them for the field.</summary>
    static bool IsMeantForScreen(InputEvent press) => IsWritten || !isCutOff
        && press is KeyEvent { Key: Key.Escape or Key.Enter or Key.PadEnter or Key.Tab or Key.PageUp or Key.PageDown } or PadButtonEvent { Button: PadButton.Start or PadButton.Select };

    static void Show(bool isShown)
    {
        if (IsShown == isShown && !(isShown && isUnseen)) return;
        (IsShown, isUnseen) = (isShown, false);
        Current?.Refresh();
    }
}
