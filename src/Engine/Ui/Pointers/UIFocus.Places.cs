using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Where the focus goes when what had it is covered, gone or out of use.</summary>
public static partial class UIFocus
{
    /// <summary>Where the focus was until something else took it or its place went, the latest last. There it goes on.</summary>
    static readonly List<Place> left = [];

    /// <summary>Of what has the focus now, and of what had it at the beginning of this tick.</summary>
    static Place? here, before;

    /// <summary>Screens that were made anew since the focus last began somewhere, and the way to what had it on them before.</summary>
    static readonly Dictionary<SceneObject, int[]> returning = [];

    /// <param name="Time">When it was last seen there.</param>
    sealed record Place(UIControl Control, SceneObject Screen, Vector3 Centre, double Time)
    {
        public string Name { get; } = Control.Owner.Name;

        public static Place Of(UIControl control) => new(control, ScreenOf(control.Owner), control.Get<RectTransform>()!.WorldCentre, Clock.RealTime);
    }

    /// <summary>The way from parent to child to what has the focus on a screen. Null for whoever uses no keys, or is led out.</summary>
    public static int[]? WayOn(SceneObject screen)
    {
        if (!IsShown || isLeaving) return null;
        if (!IsOn(Current) && returning.TryGetValue(screen, out var way)) return way; // another screen came before anybody saw it
        var control = IsOn(Current) ? Current : left.FindLast(place => IsOn(place.Control))?.Control;
        return control is null or { IsWayOut: true } or { IsNeverFirst: true } ? null : WayTo(control, screen);

        bool IsOn(UIControl? control) => control.Exists() && control.Owner.IsBelow(screen);
    }

    /// <summary>There the screen begins, but not for whoever comes back to where they were.</summary>
    public static void Suggest(UIControl control)
    {
        if (Current is null && IsShown) Begin();
        if (!isBack) Select(control);
    }

    /// <summary>The focus goes on where it was when that screen was left.</summary>
    public static void ReturnTo(SceneObject screen, int[] way) => returning[screen] = way;

    /// <summary>On to what the screen is about, even while that is out of use, for what has done its part there.</summary>
    /// <param name="isSudden">Somebody else has moved it: a press on its way was for what had the focus.</param>
    public static void GoOnFrom(UIControl control, bool isSudden = false)
    {
        bool isHere = control == Current || Current is null && left.LastOrDefault()?.Control == control; // covered for a moment, it would have the focus back
        if (!isHere || ScreenOf(control.Owner).GetAllInChildren<UIControl>().Find(other => other is { IsFirst: true, IsOn: true }) is not { } first) return;
        Select(first);
        if (isSudden && IsShown) UIGuard.ExpectSurprise();
        before = here; // nor back, if something comes up over it at once
    }

    /// <summary>On to what the screen has waited for, unless the player has gone somewhere else.</summary>
    public static void GoOnTo(UIControl control)
    {
        bool mayGo = IsShown && !isSought && !IsWritten && Current is not null && ScreenOf(Current.Owner) == ScreenOf(control.Owner);
        if (mayGo && CanReach(control)) Select(control);
    }

    /// <summary>Whoever has just opened a list by keys means what is in it.</summary>
    public static void GoInto(UIControl control)
    {
        if (IsShown) Select(control);
    }

    /// <summary>On to another one of its screen, also if something lies over both until the player has read it.</summary>
    public static void Replace(UIControl control, UIControl other)
    {
        if (control == Current && IsShown) Go(other);
        else if (control == Current) Select(other); // under a mouse no list moves
        else if (left.RemoveAll(place => place.Control == control) > 0) ComeBackTo(other);
    }

    /// <summary>What lies over its screen has the focus until it closes.</summary>
    public static void ComeBackTo(UIControl control) => Keep(Place.Of(control));

    /// <summary>Whoever writes goes on, whatever comes up meanwhile. A button that is out of use for a while keeps the focus, or the next press would be for another.</summary>
    static void Follow()
    {
        left.RemoveAll(place => !place.Screen.Exists());
        // Something else may have taken the focus before anybody saw what it covers, or beside it.
        if (before is not null && before.Control != Current && before.Control.Exists() && (before.Screen != here?.Screen || !UIReach.Has(before.Control))) Keep(before);
        if (Current is not null)
        {
            if (Current.Exists() && Current.IsOn && (IsWritten || UIReach.Has(Current))) here = Place.Of(Current);
            else
            {
                if (IsWritten) (isHammering, isCutOff, cutOffAt) = (true, true, Clock.RealTime);
                Keep(here!);
                Select(null);
            }
        }
        before = here;
    }

    static void Keep(Place place)
    {
        left.RemoveAll(other => other.Control == place.Control);
        left.Add(place);
    }

    /// <summary>Back to what was covered; else beside what is gone, or to where a page that has come up begins; else to where the screen begins.</summary>
    static void Begin()
    {
        var reachable = UIReach.All(control => control.TakesFocus);
        Show(true);
        if (reachable.Count == 0) return;
        var known = left.FindLast(place => reachable.Contains(place.Control) && !IsAnew(place))?.Control ?? reachable.Find(IsReturning);
        Go(known ?? Beside(reachable) ?? First(reachable) ?? ChosenBeside(reachable.Find(IsInside), reachable) ?? reachable[0]);
        isBack = known is not null;
        // What could have had it back and didn't has had its turn, and so has a button that is gone: when it comes up again, its row may show something else.
        left.RemoveAll(place => reachable.Contains(place.Control) || IsGone(place.Control) && reachable.Exists(control => control.Owner.IsBelow(place.Screen)));
        foreach (var screen in returning.Keys.Where(screen => !screen.Exists() || reachable.Exists(control => control.Owner.IsBelow(screen))).ToArray()) returning.Remove(screen);
    }

    /// <summary>By itself, and not with its page, which may be back soon.</summary>
    static bool IsGone(UIControl control) => !control.Exists() || !control.Owner.Active;

    /// <summary>A cross that has been pressed and comes up again sends somebody else away.</summary>
    static bool IsAnew(Place place) => place.Control.IsNeverFirst && place.Control.ShownAt > place.Time;

    /// <summary>A button rather than a whole screen around it.</summary>
    static UIControl? First(List<UIControl> reachable) =>
        ChosenBeside(reachable.Find(control => control is { IsFirst: true, IsAnywhere: false }) ?? reachable.Find(control => control.IsFirst), reachable);

    /// <summary>Of tabs and rows the chosen one: the next press mustn't leave the page that has just come up.</summary>
    static UIControl? ChosenBeside(UIControl? first, List<UIControl> reachable) =>
        first?.Choices() is { } row && reachable.Find(control => control.Get<UIGraphic>()?.On == true && control.Choices() == row) is { } chosen ? chosen : first;

    /// <summary>Nobody who comes to a screen wants to be led out again at once, or to count their coins.</summary>
    static bool IsInside(UIControl control) => control is { IsWayOut: false, IsNeverFirst: false };

    static bool IsReturning(UIControl control) => returning.Any(screen => control.Owner.IsBelow(screen.Key) && WayTo(control, screen.Key).SequenceEqual(screen.Value));

    static int[] WayTo(UIControl control, SceneObject screen)
    {
        var way = new Stack<int>();
        for (var thing = control.Owner; thing != screen; thing = thing.Parent!) way.Push(thing.SiblingIndex);
        return [.. way];
    }

    /// <summary>Next to the button of one row stands the same one of another. Of tabs only the open one counts: all have the same name.</summary>
    static UIControl? Beside(List<UIControl> reachable)
    {
        for (int i = left.Count - 1; i >= 0; i--)
        {
            var gone = left[i];
            var beside = reachable.FindAll(control => (control.IsFirst || IsInside(control)) && control.Owner.IsBelow(gone.Screen));
            if (beside.Count == 0) continue;
            var fresh = beside.FindAll(control => control.ShownAt >= gone.Time);
            return First(fresh) ?? Nearest(beside.FindAll(control => control.Owner.Name == gone.Name && control.Get<RectTransform>()!.Kind.Name != "tab")) ?? ChosenBeside(fresh.FirstOrDefault(), fresh) ?? ChosenBeside(Nearest(beside), beside);

            UIControl? Nearest(List<UIControl> among) => among.MinBy(control => Vector3.Distance(control.Get<RectTransform>()!.WorldCentre, gone.Centre));
        }
        return null;
    }

    static SceneObject ScreenOf(SceneObject thing)
    {
        while (thing.Parent is { } around && thing.Get<RectTransform>()?.Kind.Name != "view") thing = around;
        return thing;
    }
}
