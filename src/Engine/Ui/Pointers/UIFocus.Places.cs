using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Where the focus goes when what had it is covered, gone or out of use.</summary>
public static partial class UIFocus
{
    /// <summary>Many a button takes a breath after a press, and keeps the focus meanwhile.</summary>
    const float Patience = 0.7f;

    /// <summary>What had the focus until something was laid over it, the latest last. It gets it back.</summary>
    static readonly List<UIControl> covered = [];

    /// <summary>What has just lost the focus to something else, perhaps to a field of the dialog that covers it.</summary>
    static UIControl? left;

    static Place place;
    static Place? lost;

    /// <summary>A screen that was made anew, and the way to what had the focus on it before.</summary>
    static (SceneObject Screen, int[] Way)? returning;

    /// <summary>Where the focus was, and when it was last of use there.</summary>
    readonly record struct Place(SceneObject Screen, string Name, Vector3 Centre, double Time);

    /// <summary>The way from parent to child to what has the focus on a screen. Null for whoever uses no keys, or is led out.</summary>
    public static int[]? WayOn(SceneObject screen)
    {
        var control = Current.Exists() && Current.Owner.IsBelow(screen) ? Current : covered.FindLast(control => control.Exists() && control.Owner.IsBelow(screen));
        return !IsShown || isLeaving || control is null or { IsWayOut: true } ? null : WayTo(control, screen);
    }

    /// <summary>The focus goes on where it was when that screen was left.</summary>
    public static void ReturnTo(SceneObject screen, int[] way) => returning = (screen, way);

    static void Leave(UIControl? before)
    {
        left = before;
        place = place with { Time = Clock.RealTime };
        if (!before.Exists()) return;
        UIPointers.Tell<IDeselected>(before.Owner, h => h.OnDeselected());
        before.Refresh();
    }

    /// <summary>Whoever writes goes on, whatever comes up meanwhile.</summary>
    static void Follow()
    {
        covered.RemoveAll(control => !control.Exists());
        if (left.Exists() && left != Current && !UIReach.Has(left)) Cover(left);
        left = null;
        if (Current is null) return;
        bool isSeen = Current.Exists() && Current.IsOn && (IsWritten || UIReach.Has(Current));
        if (isSeen && Current.CanBeUsed) place = new(ScreenOf(Current.Owner), Current.Owner.Name, Current.Get<RectTransform>()!.WorldCentre, Clock.RealTime);
        else if (!isSeen || Clock.RealTime - place.Time > Patience) Lose(Current);
    }

    static void Lose(UIControl control)
    {
        lost = control.Exists() && control.CanBeUsed ? null : place;
        Select(null);
        left = null;
        if (control.Exists()) Cover(control);
    }

    static void Cover(UIControl control)
    {
        covered.Remove(control);
        covered.Add(control);
    }

    /// <summary>Back to what was covered; else to where a page that has come up begins, or beside what is gone; else to where the screen begins.</summary>
    static void Begin()
    {
        var reachable = UIReach.All(control => control.TakesFocus);
        Show(true);
        if (reachable.Count == 0) return;
        Select(covered.FindLast(reachable.Contains) ?? reachable.Find(IsReturning) ?? Nearest(reachable) ?? reachable.Find(control => control.IsFirst) ?? reachable.Find(IsInside) ?? reachable[0]);
        // What could have had it back and didn't has had its turn.
        covered.RemoveAll(reachable.Contains);
        (lost, returning) = (null, null);
    }

    /// <summary>Nobody who comes to a screen wants to be led out again at once, or to count their coins.</summary>
    static bool IsInside(UIControl control) => !control.IsWayOut && control.Get<RectTransform>()!.Kind.Name != "purse";

    static bool IsReturning(UIControl control) => returning is var (screen, way) && control.Owner.IsBelow(screen) && WayTo(control, screen).SequenceEqual(way);

    static int[] WayTo(UIControl control, SceneObject screen)
    {
        var way = new Stack<int>();
        for (var thing = control.Owner; thing != screen; thing = thing.Parent!) way.Push(thing.SiblingIndex);
        return [.. way];
    }

    /// <summary>Beside the button of one row stands the same one of the next.</summary>
    static UIControl? Nearest(List<UIControl> reachable)
    {
        if (lost is not { } gone || !gone.Screen.Exists() || !gone.Screen.IsActive) return null;
        var beside = reachable.FindAll(control => control.Owner.IsBelow(gone.Screen));
        return beside.Find(control => control.IsFirst && control.ShownAt >= gone.Time)
            ?? beside.MinBy(control => (control.Owner.Name != gone.Name, Vector3.Distance(control.Get<RectTransform>()!.WorldCentre, gone.Centre)));
    }

    static SceneObject ScreenOf(SceneObject thing)
    {
        while (thing.Parent is { } around && thing.Get<RectTransform>()?.Kind.Name != "view") thing = around;
        return thing;
    }
}
