using System.Numerics;

namespace Knockabout.Engine.Ui;

/// <summary>What a pointer could reach at the moment, and which of it comes next in a direction.</summary>
static class UIReach
{
    /// <summary>Farther than anything on a screen.</summary>
    const float Elsewhere = 10_000;

    /// <summary>In the order of the templates. What has scrolled out of a list counts as long as its list can be reached.</summary>
    public static List<UIControl> All(Func<UIControl, bool> isWanted) => Seen(control => isWanted(control) && control.CanBeUsed);

    static List<UIControl> Seen(Func<UIControl, bool> isWanted) =>
        [.. UIScreen.Roots.SelectMany(root => root.Owner.GetAllInChildren<UIControl>()).Where(control => isWanted(control) && Has(control))];

    public static bool IsUncovered(UIScroll scroll) =>
        UIHits.At(UIScreen.ToPixels(scroll.Get<RectTransform>()!.WorldCentre)) is { } hit && (hit == scroll.Owner || hit.IsBelow(scroll.Owner));

    public static bool Has(UIControl control)
    {
        var rect = control.Get<RectTransform>()!;
        if (control.Owner.Parent?.GetInParents<UIScroll>() is { } scroll) return IsUncovered(scroll);
        // Something small, such as a badge, may lie on its middle.
        var centre = rect.WorldCentre;
        return IsHit(centre) || IsHit(centre - new Vector3(rect.Size.X * 0.4f, 0, 0)) || IsHit(centre + new Vector3(0, rect.Size.Y * 0.4f, 0));

        // A bar that slides in comes from beyond the edge, where no dialog covers it.
        bool IsHit(Vector3 place) => UIScreen.IsOnScreen(place) && UIHits.At(UIScreen.ToPixels(place)) is { } hit && (hit == control.Owner || hit.IsBelow(control.Owner));
    }

    /// <summary>Arrows also lead to what a screen is about while that is out of use: there the player waits, and not beside it.</summary>
    public static UIControl? Next(UIControl current, Vector2 way) =>
        Next(current, way, Seen(control => control.TakesFocus && (control.CanBeUsed || control is { IsFirst: true, IsOn: true } && control.Choices() is null)));

    /// <summary>The nearest of them in that direction.</summary>
    public static UIControl? Next(UIControl current, Vector2 way, List<UIControl> among)
    {
        var from = BoxOf(current);
        return among.Where(control => control != current).Select(control => (Control: control, Far: Distance(current, from, control, way)))
            .Where(found => found.Far < float.MaxValue).OrderBy(found => found.Far).FirstOrDefault().Control;
    }

    /// <summary>
    /// Right and left lead onto the panel beside, wherever its buttons lie on it: nobody should pass them on the way to what stands behind.
    /// Up and down stay off it, as long as anything else lies ahead.
    /// </summary>
    static float Distance(UIControl current, (Vector2 Low, Vector2 High) from, UIControl control, Vector2 way)
    {
        float far = Distance(from, BoxOf(control), way) + (IsAside(control, from, way) ? Elsewhere : 0);
        if (far == float.MaxValue || PanelBeside(current, control) is not { } panel) return far;
        var box = BoxOf(panel);
        if (way.X != 0) return Math.Min(far, Distance(from, box, way) + far / Elsewhere);
        return far + (box.Low.X > from.High.X || box.High.X < from.Low.X ? Elsewhere : 0);
    }

    /// <summary>The largest one that <paramref name="control"/> lies on without <paramref name="current"/>.</summary>
    static RectTransform? PanelBeside(UIControl current, UIControl control)
    {
        RectTransform? panel = null;
        for (var thing = control.Owner.Parent; thing is not null && !current.Owner.IsBelow(thing); thing = thing.Parent)
            if (thing.Get<RectTransform>() is { Kind.Name: "panel" } found) panel = found;
        return panel;
    }

    static RectTransform? TabsOf(UIControl control) => control.Choices()?.Get<RectTransform>() is { Kind.Name: "tabs" } tabs ? tabs : null;

    /// <summary>From edge to edge. What lies straight ahead is nearer than what lies aside. Right and left stay in their row as long as it goes on.</summary>
    static float Distance((Vector2 Low, Vector2 High) from, (Vector2 Low, Vector2 High) to, Vector2 way)
    {
        var middles = (to.Low + to.High - from.Low - from.High) / 2;
        if (Vector2.Dot(middles, way) < 4) return float.MaxValue;
        // A small cross on a big card lies to its right, say, and not on the way down as well.
        if (IsWithin(to, from) && Vector2.Dot(middles, way) < middles.Length() * MathF.Sqrt(0.5f)) return float.MaxValue;
        var gap = Vector2.Max(Vector2.Zero, Vector2.Max(to.Low - from.High, from.Low - to.High));
        float ahead = MathF.Abs(Vector2.Dot(gap, way)), aside = gap.X + gap.Y - ahead;
        // At the edge of a screen right and left stay where they are: what lies above is no farther left.
        if (way.X != 0 && ahead == 0 && aside > 0) return float.MaxValue;
        bool isElsewhere = aside > 0 && (way.X != 0 || ahead == 0);
        return ahead + 2.5f * aside + 0.1f * middles.Length() + (isElsewhere ? Elsewhere : 0);
    }

    static bool IsWithin((Vector2 Low, Vector2 High) inner, (Vector2 Low, Vector2 High) outer) =>
        inner.Low.X > outer.Low.X && inner.Low.Y > outer.Low.Y && inner.High.X < outer.High.X && inner.High.Y < outer.High.Y;

    /// <summary>Up and down stay on a page whose tabs stand in a column beside it, right and left on one whose tabs or purses lie above.</summary>
    static bool IsAside(UIControl control, (Vector2 Low, Vector2 High) from, Vector2 way)
    {
        var rect = control.Get<RectTransform>()!;
        if ((rect.Kind.Name == "purse" ? rect : TabsOf(control)) is not { } bar) return false;
        var (low, high) = BoxOf(bar);
        bool isInRow = from.Low.Y < high.Y && from.High.Y > low.Y;
        return way.Y == 0 ? !isInRow : isInRow && (from.Low.X > high.X || from.High.X < low.X);
    }

    static (Vector2 Low, Vector2 High) BoxOf(UIControl control) => BoxOf(control.Get<RectTransform>()!);

    static (Vector2 Low, Vector2 High) BoxOf(RectTransform rect)
    {
        var corners = rect.WorldCorners();
        return (new(corners[0].X, corners[0].Y), new(corners[2].X, corners[2].Y));
    }
}
