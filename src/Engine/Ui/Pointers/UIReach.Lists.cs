using System.Numerics;

namespace Knockabout.Engine.Ui;

/// <summary>Into lists, and on from what is chosen there.</summary>
static partial class UIReach
{
    /// <summary>In a list, and not among tabs: those are chosen as soon as they are pressed.</summary>
    public static bool IsChosen(UIControl control) => ListOf(control) is not null && (control is ButtonToggle { isOn: true } || control.Get<UIGraphic>()?.On == true);

    /// <summary>What one does with what is chosen in a list: the primary button around it.</summary>
    public static UIControl? Deed(UIControl chosen)
    {
        var list = ListOf(chosen);
        var deeds = All(control => control.Get<UIGraphic>()?.Style == "primary" && ListOf(control) != list);
        for (var around = list?.Owner.Parent; around is not null; around = around.Parent)
            if (deeds.Find(control => control.Owner.IsBelow(around)) is { } deed) return deed;
        return null;
    }

    /// <summary>
    /// Right and left lead out of a list from what is chosen to what one does with it, and into a list to what is chosen there,
    /// or to what it is about, however far up that stands.
    /// </summary>
    static UIControl Across(UIControl current, UIControl nearest, Vector2 way, List<UIControl> among)
    {
        if (IsChosen(current) && Deed(current) is { } deed && Distance(UIBox.Of(current), UIBox.Of(deed), way) < float.MaxValue) return deed;
        if (ListOf(nearest) is not { } list || current.Owner.IsBelow(list.Owner)) return nearest;
        var window = UIBox.Of(list);
        var seen = among.FindAll(control => ListOf(control) == list && window.Has(UIBox.Of(control).Middle));
        return seen.Find(IsChosen) ?? (nearest.IsFirst ? nearest : seen.Find(control => control.IsFirst)) ?? nearest;
    }

    /// <summary>Up and down lead to what is chosen in a row.</summary>
    static UIControl Into(UIControl nearest, List<UIControl> among)
    {
        if (ListOf(nearest) is not { } list) return nearest;
        var (row, window) = (UIBox.Of(nearest), UIBox.Of(list));
        return among.Find(control => ListOf(control) == list && IsChosen(control) && window.Has(UIBox.Of(control).Middle) && UIBox.Of(control).IsInRowOf(row)) ?? nearest;
    }
}
