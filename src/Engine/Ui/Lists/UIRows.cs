using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Rows made from the first one, which stands in the template. They are used again, and hidden where there is nothing to show.</summary>
public sealed class UIRows<TRow>(TRow original) where TRow : Component
{
    readonly List<TRow> rows = [original];

    /// <summary>Those that show something.</summary>
    public IEnumerable<TRow> Shown => rows.Where(row => row.Owner.Active);

    /// <summary>What can't be shown is left out, and costs the player neither the others nor the rest of the screen.</summary>
    public void Fill<T>(IReadOnlyList<T> items, Action<TRow, T> show)
    {
        for (int i = 0; i < items.Count; i++)
        {
            if (i == rows.Count) Add();
            var (row, item) = (rows[i], items[i]);
            row.Owner.Active = true;
            if (!Loop.Guard(() => show(row, item))) row.Owner.Active = false;
        }
        for (int i = items.Count; i < rows.Count; i++) rows[i].Owner.Active = false;
    }

    /// <summary>Whoever has the focus in a list that is sorted anew takes it along.</summary>
    public void Fill<T>(IReadOnlyList<T> items, Action<TRow, T> show, Func<TRow, T, bool> isSame)
    {
        int from = rows.FindIndex(row => UIFocus.Current?.Owner is { } focus && (focus == row.Owner || focus.IsBelow(row.Owner)));
        int to = from < 0 ? -1 : items.ToList().FindIndex(item => isSame(rows[from], item));
        while (to >= rows.Count) Add();
        if (to >= 0)
        {
            var (row, place) = (rows[from], rows[to].Owner.SiblingIndex);
            rows.RemoveAt(from);
            rows.Insert(to, row);
            row.Owner.SiblingIndex = place;
        }
        Fill(items, show);
    }

    void Add() => rows.Add(Templates.Clone(original.Owner, original.Owner.Parent).Get<TRow>()!);

    /// <summary>Moves a long list to the row that is meant, if it is there.</summary>
    public void Reveal(Func<TRow, bool> isMeant)
    {
        if (Shown.FirstOrDefault(isMeant) is { } row) row.Owner.GetInParents<UIScroll>()?.Reveal(row.Get<RectTransform>()!);
    }

    /// <summary>What has changed its place in the list takes the focus along, once nothing lies over it any more.</summary>
    public void Follow(Func<TRow, bool> isMeant)
    {
        Reveal(isMeant);
        if (Shown.FirstOrDefault(isMeant)?.Get<UIControl>() is { } control) UIFocus.ComeBackTo(control);
    }
}
