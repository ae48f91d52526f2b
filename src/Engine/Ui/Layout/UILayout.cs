/*
 * Walks down from the root and settles each rectangle before its children. Freshen gives the root
 * the window's size and calls Arrange, which fills the room inside the padding: hanging children
 * go through Hanging, those placed by code through Follow, and the rest through Line or Grid.
 * Place hands a child its box and calls Arrange again only if the child is stale or has another
 * size. Boxes are measured from the parent's top left corner, with y growing downwards.
 */
using System.Numerics;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Gives every element its size and place. Measure asks what it wants, Place tells it what it gets.
/// Whatever hasn't changed since the last time keeps its places.
/// </summary>
static partial class UILayout
{
    // How far a badge looks over the corner that it sits on.
    const float RideOut = 10;

    /// <summary>
    /// Width kept free at the right for a scroll bar. DynamicScrollView subtracts the same number
    /// when it works out its columns and widths, so the two must agree.
    /// </summary>
    public const float BarRoom = 24;

    /// <summary>
    /// Stands for unlimited room along a line that scrolls. Line then asks for no sharing, or a
    /// filling child would become this long.
    /// </summary>
    const float Endless = 100000;

    /// <summary>
    /// Shared by all roots: while one pass runs, any call of Freshen returns at once, and its
    /// caller sees the sizes as they are at that moment.
    /// </summary>
    static bool isBusy;

    /// <summary>Lays the screen of this rectangle out, if anything in it has changed.</summary>
    public static void Freshen(RectTransform rect)
    {
        if (isBusy) return;
        while (rect.Parent is { } parent) rect = parent;
        Freshen(rect, UIScreen.Size);
    }

    public static void Freshen(RectTransform root, Vector2 window)
    {
        // A pass needs a reason: the root is stale or the window has another size.
        if (isBusy || !root.IsStale && root.CurrentSize == window) return;
        isBusy = true;
        try
        {
            root.Take(SKRect.Create(window.X, window.Y), window, new(0.5f));
            Arrange(root);
        }
        finally
        {
            // Also runs when a pass throws; otherwise the flag would stay set and no later call
            // would lay anything out.
            isBusy = false;
        }
    }

    static void Place(RectTransform child, SKRect box, RectTransform parent)
    {
        // Compared before Take hands over the new box. A child that merely moves keeps the places
        // inside it, since those are relative to it.
        bool isSame = child.CurrentSize == new Vector2(box.Width, box.Height);
        child.Take(box, parent.CurrentSize, parent.Pivot);
        if (!isSame || child.IsStale) Arrange(child);
    }

    /// <summary>Places all children in a rectangle whose size is settled.</summary>
    static void Arrange(RectTransform rect)
    {
        rect.Settle();
        var room = Room(rect);
        Fill(rect, room);
        if (rect.Get<UIScroll>() is not { } scroll) return;
        // The first filling uses the whole width, and from it the scroll finds out whether a bar
        // is needed. If so, or if room is always kept for one, a room that ends at 400 is filled
        // again up to 376, and the scroll settles anew because narrower contents may be higher.
        scroll.Settle();
        if (!scroll.HasBar && !scroll.KeepsBarRoom) return;
        Fill(rect, room with { Right = room.Right - BarRoom });
        scroll.Settle();
    }

    static void Fill(RectTransform rect, SKRect room)
    {
        foreach (var child in Children(rect))
        {
            // These wait for Line or Grid below, which need all of them at once to share out the
            // room.
            if (Flows(child)) continue;
            if (child.IsPlacedByCode) Follow(child, rect);
            else Place(child, Hanging(child, rect, room), rect);
        }
        var flowing = Flowing(rect);
        if (flowing.Count == 0) return;
        if (FlowOf(rect) == Flow.Grid) Grid(rect, flowing, room);
        else Line(rect, flowing, room, FlowOf(rect) == Flow.Row);
    }

    /// <summary>
    /// The code's own placing is kept: the child only learns its parent's size, and is measured in
    /// all of that, padding included, when it is stale.
    /// </summary>
    static void Follow(RectTransform child, RectTransform parent)
    {
        var before = child.CurrentSize;
        child.Follow(parent.CurrentSize);
        if (child.IsStale) child.Fit(Measure(child, new(parent.CurrentSize.X, parent.CurrentSize.Y)));
        if (before != child.CurrentSize || child.IsStale) Arrange(child);
    }

    static Flow FlowOf(RectTransform rect) => rect.Flow?.Flow ?? Flow.Free;

    /// <summary>
    /// Parts, inactive or destroyed objects and those without a rectangle take neither room nor a
    /// place.
    /// </summary>
    static IEnumerable<RectTransform> Children(RectTransform rect)
    {
        var children = rect.Owner.Children;
        for (int i = 0; i < children.Count; i++)
            if (children[i] is { Active: true, IsDestroyed: false } child && child.Get<RectTransform>() is { Kind.IsPart: false } found) yield return found;
    }

    static List<RectTransform> Flowing(RectTransform rect)
    {
        if (FlowOf(rect) == Flow.Free) return [];
        return [.. Children(rect).Where(Flows)];
    }

    /// <summary>
    /// A child that hangs stands outside the line even in a row, column or grid. The child must
    /// have a parent.
    /// </summary>
    static bool Flows(RectTransform child) => child.Hangs is null && FlowOf(child.Parent!) != Flow.Free;

    /// <summary>
    /// A size of 400 by 300 with a pad of 20 and 10 and a head of 40 leaves 20 to 380 across and 50
    /// to 290 down.
    /// </summary>
    static SKRect Room(RectTransform rect)
    {
        var (size, flow) = (rect.CurrentSize, rect.Flow);
        return flow is null ? new(0, 0, size.X, size.Y)
            : new(flow.Pad.X, flow.Pad.Y + flow.Head, size.X - flow.Pad.X, size.Y - flow.Pad.Y - flow.Foot);
    }

    static void Line(RectTransform rect, List<RectTransform> children, SKRect room, bool isRow)
    {
        var scroll = rect.Get<UIScroll>();
        var wide = scroll is null ? room.Size : isRow ? new(Endless, room.Height) : new(room.Width, Endless);
        var sizes = Sizes(rect, children, wide, isRow, mayShare: scroll is null);
        float gap = rect.Flow!.Gap(isRow);
        // In a row of 500, three children of 100 with gaps of 10 spare 180: "center" starts at 90,
        // "end" at 180, and "between" widens each gap to 100. Without a scroll it can be negative,
        // and a centred line then sticks out equally on both sides.
        float spare = Along(room.Size, isRow) - sizes.Sum(size => Along(size, isRow)) - gap * (children.Count - 1);
        if (scroll is not null) spare = Math.Max(0, spare); // nobody can scroll to what lies before the beginning
        float at = isRow ? room.Left : room.Top;
        if (rect.Flow.Pack == "center") at += spare / 2;
        if (rect.Flow.Pack == "end") at += spare;
        if (rect.Flow.Pack == "between" && children.Count > 1) gap += Math.Max(0, spare / (children.Count - 1));
        for (int i = 0; i < children.Count; i++)
        {
            var size = sizes[i];
            // This is the side across the line; the share along it has been settled by Sizes.
            if (Fills(children[i], isRow ? 1 : 0)) size = isRow ? new(size.Width, room.Height) : new(room.Width, size.Height);
            // The child's own wish goes before that of the line. Without either, children stand in
            // the middle of a row and at the left of a column.
            float part = children[i].Place ?? rect.Flow.Align ?? (isRow ? 0.5f : 0);
            var box = isRow
                ? SKRect.Create(at, room.Top + (room.Height - size.Height) * part, size.Width, size.Height)
                : SKRect.Create(room.Left + (room.Width - size.Width) * part, at, size.Width, size.Height);
            Place(children[i], Scrolled(box, scroll), rect);
            at += Along(size, isRow) + gap;
        }
    }

    static void Grid(RectTransform rect, List<RectTransform> children, SKRect room)
    {
        var flow = rect.Flow!;
        var scroll = rect.Get<UIScroll>();
        var (columns, cell) = Cells(flow, children, room.Size);
        var gap = flow.Spacing;
        // Columns that stay empty don't count: two children in three columns are aligned as a
        // pair.
        float spare = room.Width - Math.Min(columns, children.Count) * (cell.Width + gap.X) + gap.X;
        float left = room.Left + spare * (flow.Align ?? 0);
        int rows = (children.Count + columns - 1) / columns;
        // Rows only move apart, never closer than the written gap: 3 rows of 100 in a height of
        // 500 get (500 - 300) / 2 = 100.
        if (flow.Pack == "between" && rows > 1) gap.Y = Math.Max(gap.Y, (room.Height - rows * cell.Height) / (rows - 1));
        for (int i = 0; i < children.Count; i++)
        {
            var box = SKRect.Create(left + i % columns * (cell.Width + gap.X), room.Top + i / columns * (cell.Height + gap.Y), cell.Width, cell.Height);
            // With 5 children in 3 columns the last one stands in the second column and reaches to
            // the end of the third.
            if (flow.Pack == "fill" && i == children.Count - 1) box.Right = left + columns * (cell.Width + gap.X) - gap.X;
            Place(children[i], Scrolled(box, scroll), rect);
        }
    }

    /// <summary>
    /// The box is a copy, so the caller's stays as it is. A growing offset moves the contents left
    /// and up.
    /// </summary>
    static SKRect Scrolled(SKRect box, UIScroll? scroll)
    {
        if (scroll is not null) box.Offset(-scroll.Offset.X, -scroll.Offset.Y);
        return box;
    }

    /// <summary>
    /// Something that hangs on a corner or side. Without steps from there it keeps the padding of what it stands in,
    /// which on a screen is the safe margin.
    /// </summary>
    static SKRect Hanging(RectTransform child, RectTransform parent, SKRect room)
    {
        var (wide, high) = (Fills(child, 0), Fills(child, 1));
        // The padding is kept only by a child without steps, in a parent without a line, that
        // doesn't fill both ways.
        bool toEdge = child.At is not null || wide && high || FlowOf(parent) != Flow.Free;
        var area = toEdge ? new(0, 0, parent.CurrentSize.X, parent.CurrentSize.Y) : room;
        var size = Measure(child, area.Size);
        if (wide) size.Width = area.Width;
        if (high) size.Height = area.Height;
        var (hangs, step) = (child.Hangs ?? new(0.5f), child.At ?? default);
        // Hanging at (1, 0) puts something 100 wide at 300 in an area of 400, at the top. Steps
        // count upwards, so a step of (-20, -10) leads to 280 across and 10 down.
        var place = SKRect.Create(area.Left + (area.Width - size.Width) * hangs.X + step.X, area.Top + (area.Height - size.Height) * hangs.Y - step.Y, size.Width, size.Height);
        float aside = parent.Kind.Name == "tab" ? -RideOut : RideOut; // the next tab would lie over it
        // The factor turns 0, 0.5 and 1 into -1, 0 and 1, so it moves outwards from its corner and
        // stays put where it is centred. A small badge moves by a quarter of its size at most: 6
        // for one of 24. On a tab the sideways step goes inwards.
        if (child.Kind.Rides) place.Offset(Math.Min(aside, size.Width / 4) * (2 * hangs.X - 1), Math.Min(RideOut, size.Height / 4) * (2 * hangs.Y - 1));
        return place;
    }
}
