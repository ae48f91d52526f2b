using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>What a pointer could reach at the moment, and which of it comes next in a direction.</summary>
static partial class UIReach
{
    /// <summary>Farther than anything on a screen.</summary>
    const float Elsewhere = 10_000;

    /// <summary>A card so much wider than high is a row of a list.</summary>
    const float Wide = 4;

    /// <summary>Up and down lead so far aside before they come to what one only reads or leaves by.</summary>
    const float Detour = 2000;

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
        // And an area behind a small menu is larger than the screen.
        var edge = UIScreen.Size / 2 - Vector2.One;
        return IsHit(centre) || IsHit(centre with { X = Math.Max(centre.X - rect.Size.X * 0.4f, -edge.X) }) || IsHit(centre with { Y = Math.Min(centre.Y + rect.Size.Y * 0.4f, edge.Y) });

        // A bar that slides in comes from beyond the edge, where no dialog covers it.
        bool IsHit(Vector3 place) => UIScreen.IsOnScreen(place) && UIHits.At(UIScreen.ToPixels(place)) is { } hit && (hit == control.Owner || hit.IsBelow(control.Owner));
    }

    /// <summary>Arrows also lead to what a screen is about while that is out of use: there the player waits, and not beside it.</summary>
    public static UIControl? Next(UIControl current, Vector2 way)
    {
        var seen = Seen(control => control.TakesFocus && (control.CanBeUsed || control is { IsFirst: true, IsOn: true } && control.Choices() is null));
        return Next(current, way, seen) ?? (way.X != 0 && TabsOf(current) is not null && !IsInBar(current) ? NearestSign(current, way, seen) : null);
    }

    /// <summary>The page beside a tab may have nothing to use yet.</summary>
    static UIControl? NearestSign(UIControl tab, Vector2 way, List<UIControl> among)
    {
        var from = UIBox.Of(tab).Middle;
        return among.FindAll(control => control is { IsMarginal: true, IsWayOut: false } && Vector2.Dot(UIBox.Of(control).Middle - from, way) > 0).MinBy(control => Vector2.Distance(UIBox.Of(control).Middle, from));
    }

    /// <summary>The nearest of them in that direction.</summary>
    public static UIControl? Next(UIControl current, Vector2 way, List<UIControl> among)
    {
        UIControl? next = null;
        float nearest = float.MaxValue;
        foreach (var control in among)
        {
            if (control == current || IsOnAnother(control, current) || Distance(current, control, way) is var far && far >= nearest) continue;
            (next, nearest) = (control, far);
        }
        if (next is null || ListOf(current) == ListOf(next)) return next;
        return way.X != 0 ? Across(current, next, way, among) : Into(next, among);
    }

    /// <summary>What removes something comes after what it belongs to.</summary>
    static bool IsOnAnother(UIControl control, UIControl current) =>
        control.IsNeverFirst && control.Owner.Parent?.GetInParents<UIControl>() is { CanBeUsed: true } whole && !current.Owner.IsBelow(whole.Owner) && current != whole;

    /// <summary>
    /// Right and left lead onto the panel beside, wherever its buttons lie on it: nobody should pass them on the way to what stands behind.
    /// Up and down stay off it, as long as anything else lies ahead, and in a list to its end.
    /// </summary>
    static float Distance(UIControl current, UIControl control, Vector2 way)
    {
        var (list, other) = (ListOf(current), ListOf(control));
        var (from, to) = (UIBox.Of(current), UIBox.Of(control));
        if (list is not null && list != other) from = from.MovedInto(UIBox.Of(list));
        if (way.X != 0 ? IsOutOfRow(current, control, from, to) || IsPastList(list, other, from, to) : IsTabAside(control, from) || IsListAside(list, other)) return float.MaxValue;
        if (other is not null && other != list && !UIBox.Of(other).Has(to.Middle)) return float.MaxValue; // it has scrolled away

        float far = Distance(from, to, way);
        if (far == float.MaxValue) return far;
        if (control.IsMarginal && (control.IsWayOut || !current.IsMarginal)) far += way.Y != 0 ? Detour : IsOnTheWay(control, current) ? 2 * Elsewhere : 0;
        if (way.Y != 0 && list is not null && list != other) far += Elsewhere;
        if (way.Y != 0 && RowOf(control) is { } row && LeadsInto(row, RowOf(current)) && from.IsInColumnOf(UIBox.Of(row))) far = Math.Min(far, Distance(from, UIBox.Of(row), way) + far / Elsewhere);
        // What lies over a panel has it beneath, not beside. And pictures on it are no reason to go there.
        if (PanelBeside(current, control) is not { } panel || UIBox.Of(panel).Has(from.Middle) || way.X != 0 && control.IsMarginal && IsOnTheWay(control, current)) return far;
        if (way.X != 0) return Math.Min(far, Distance(from, UIBox.Of(panel), way) + far / Elsewhere);
        return far + (from.IsInColumnOf(UIBox.Of(panel)) ? 0 : Elsewhere);
    }

    /// <summary>Whoever comes from a list or from tabs wants to do something with what is chosen there, and reads on the way back.</summary>
    static bool IsOnTheWay(UIControl control, UIControl current) => current.Choices() is { } choices && !control.Owner.IsBelow(choices);

    /// <summary>From edge to edge. What lies straight ahead is nearer than what lies aside. Right and left stay in their row as long as it goes on.</summary>
    static float Distance(UIBox from, UIBox to, Vector2 way)
    {
        var middles = to.Middle - from.Middle;
        if (Vector2.Dot(middles, way) < 4) return float.MaxValue;
        // A small cross on a big card lies to its right, say, and not on the way down as well.
        if (from.Has(to.Middle) && Vector2.Dot(middles, way) < middles.Length() * MathF.Sqrt(0.5f)) return float.MaxValue;
        var gap = Vector2.Max(Vector2.Zero, Vector2.Max(to.Low - from.High, from.Low - to.High));
        float ahead = MathF.Abs(Vector2.Dot(gap, way)), aside = gap.X + gap.Y - ahead;
        // At the edge of a screen arrows stay where they are: what lies above is no farther left.
        if (ahead == 0 && aside > 0) return float.MaxValue;
        return ahead + 2.5f * aside + 0.1f * middles.Length() + (way.X != 0 && aside > 0 ? Elsewhere : 0);
    }

    /// <summary>Right and left keep to a row of tabs until it ends on its panel, or off it, and lead to what one only reads or leaves by within its own narrow row.</summary>
    static bool IsOutOfRow(UIControl current, UIControl control, UIBox from, UIBox to) =>
        control.IsMarginal ? from.Middle.Y < to.Low.Y || from.Middle.Y > to.High.Y : !from.IsInRowOf(to) && (IsInBar(control) || IsInBar(current) && PanelBeside(control, current) is null);

    /// <summary>Right and left keep to their row of a list, and then leave it for what lies beside all of it. They lead to no list above or below.</summary>
    static bool IsPastList(RectTransform? list, RectTransform? other, UIBox from, UIBox to)
    {
        if (list == other) return list is not null && !from.IsInRowOf(to);
        if (list is not null && !from.IsInRowOf(to) && to.IsInColumnOf(UIBox.Of(list))) return true;
        return other is not null && UIBox.Of(other) is var window && !from.IsInRowOf(window) && from.IsInColumnOf(window);
    }

    /// <summary>Up and down stay on a page whose tabs stand in a column beside it.</summary>
    static bool IsTabAside(UIControl control, UIBox from) => TabsOf(control) is { } tabs && UIBox.Of(tabs) is var bar && from.IsInRowOf(bar) && !from.IsInColumnOf(bar);

    /// <summary>Nor do they lead from the end of a list into the one beside it.</summary>
    static bool IsListAside(RectTransform? list, RectTransform? other) =>
        list is not null && other is not null && list != other && UIBox.Of(list) is var here && here.IsInRowOf(UIBox.Of(other)) && !here.IsInColumnOf(UIBox.Of(other));

    static bool IsInBar(UIControl control) => TabsOf(control) is { } tabs && tabs.Size.Y < 1.5f * control.Get<RectTransform>()!.Size.Y;

    static RectTransform? TabsOf(UIControl control) => control.Choices()?.Get<RectTransform>() is { Kind.Name: "tabs" } tabs ? tabs : null;

    public static bool IsOpenTab(UIControl control) => control is ButtonToggle { isOn: true, IsAnswer: false } && TabsOf(control) is not null;

    /// <summary>Where the page begins that the tab names, or else the one that lies below its tabs, or between a column of them and the other edge of the screen.</summary>
    public static UIControl? OnPageOf(UIControl tab) =>
        (tab is ButtonToggle { Page: { } page } ? BeginningOf(page) : null) ?? TopOf(Next(tab, IsInBar(tab) ? -Vector2.UnitY : UIBox.Of(tab).Middle.X > 0 ? -Vector2.UnitX : Vector2.UnitX));

    /// <summary>A list begins at its top, beside whichever of its rows the tab lies.</summary>
    static UIControl? TopOf(UIControl? next) =>
        next is null || IsChosen(next) || ListOf(next) is not { } list ? next
        : All(control => control.TakesFocus && ListOf(control) == list && UIBox.Of(control).IsInColumnOf(UIBox.Of(next))).MaxBy(control => UIBox.Of(control).Middle.Y);

    /// <summary>Its first control, or the one beside that which is lit: another press there changes nothing.</summary>
    static UIControl? BeginningOf(SceneObject page)
    {
        var controls = All(control => control.TakesFocus && control.Owner.IsBelow(page));
        return controls.Find(control => control.Get<UIGraphic>()?.On == true && control.Owner.Parent == controls[0].Owner.Parent) ?? controls.FirstOrDefault();
    }

    static RectTransform? ListOf(UIControl control) => control.Owner.Parent?.GetInParents<UIScroll>()?.Get<RectTransform>();

    /// <summary>From outside, or from one panel to the next. On the cards of a list each button keeps its column.</summary>
    static bool LeadsInto(RectTransform row, RectTransform? own) => own is null || own != row && own.Kind.Name == "panel" && row.Kind.Name == "panel";

    /// <summary>From outside, up and down lead into a wide card, wherever its buttons lie on it. In wide windows the cards of a row are wide, too, and the whole row counts.</summary>
    static RectTransform? RowOf(UIControl control)
    {
        RectTransform? row = null;
        for (var thing = control.Owner.Parent; thing is not null; thing = thing.Parent)
            if (thing.Get<RectTransform>() is { Kind.Name: "card" or "panel" } card && card.Size.X > Wide * card.Size.Y) row = card;
        return row;
    }

    /// <summary>The largest one that <paramref name="control"/> lies on without <paramref name="current"/>.</summary>
    static RectTransform? PanelBeside(UIControl current, UIControl control)
    {
        RectTransform? panel = null;
        for (var thing = control.Owner.Parent; thing is not null && !current.Owner.IsBelow(thing); thing = thing.Parent)
            if (thing.Get<RectTransform>() is { Kind.Name: "panel" } found) panel = found;
        return panel;
    }
}
