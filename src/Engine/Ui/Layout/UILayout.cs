using System.Numerics;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Gives every element its size and place. Measure asks what it wants, Place tells it what it gets.
/// Whatever hasn't changed since the last time keeps its places.
/// </summary>
static class UILayout
{
    // How far a badge looks over the corner that it sits on.
    const float RideOut = 10;

    public const float BarRoom = 24;

    const float Endless = 100000;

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
        if (isBusy || !root.IsStale && root.CurrentSize == window) return;
        isBusy = true;
        try
        {
            root.Take(SKRect.Create(window.X, window.Y), window, new(0.5f));
            Arrange(root);
        }
        finally
        {
            isBusy = false;
        }
    }

    static void Place(RectTransform child, SKRect box, RectTransform parent)
    {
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
        scroll.Settle();
        if (!scroll.HasBar) return;
        Fill(rect, room with { Right = room.Right - BarRoom });
        scroll.Settle();
    }

    static void Fill(RectTransform rect, SKRect room)
    {
        foreach (var child in Children(rect))
        {
            if (Flows(child)) continue;
            if (child.IsPlacedByCode) Follow(child, rect);
            else Place(child, Hanging(child, rect, room), rect);
        }
        var flowing = Flowing(rect);
        if (flowing.Count == 0) return;
        if (FlowOf(rect) == Flow.Grid) Grid(rect, flowing, room);
        else Line(rect, flowing, room, FlowOf(rect) == Flow.Row);
    }

    static void Follow(RectTransform child, RectTransform parent)
    {
        var before = child.CurrentSize;
        child.Follow(parent.CurrentSize);
        if (child.IsStale) child.Fit(Measure(child, new(parent.CurrentSize.X, parent.CurrentSize.Y)));
        if (before != child.CurrentSize || child.IsStale) Arrange(child);
    }

    public static SKSize Measure(RectTransform rect, SKSize room)
    {
        var (width, height) = (rect.Width.In(room.Width), rect.Height.In(room.Height));
        if (width is { } w && height is { } h) return new(w, h);
        var inner = new SKSize(width ?? room.Width, height ?? room.Height);
        var wanted = rect.Remembered(inner) ?? rect.Remember(inner, Wanted(rect, inner));
        return new(width ?? wanted.Width, height ?? wanted.Height);
    }

    /// <summary>Whether the element takes all the room there is, in width (0) or height (1).</summary>
    public static bool Fills(RectTransform rect, int side)
    {
        var written = side == 0 ? rect.Width : rect.Height;
        if (written.Sizing == UISizing.Fill) return true;
        if (written.Sizing != UISizing.Unsaid || rect.Hangs is not null) return false;
        if (rect.Kind.IsBehind) return true;
        var around = rect.Parent is { } parent ? FlowOf(parent) : Flow.Free;
        if (rect.Kind.IsSpacer) return around == (side == 0 ? Flow.Row : Flow.Column);
        return side == 0 && rect.Kind.IsWide && around == Flow.Column;
    }

    static Flow FlowOf(RectTransform rect) => rect.Flow?.Flow ?? Flow.Free;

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

    static bool Flows(RectTransform child) => child.Hangs is null && FlowOf(child.Parent!) != Flow.Free;

    static SKSize Wanted(RectTransform rect, SKSize room)
    {
        var children = Flowing(rect);
        if (children.Count == 0 && rect.Graphic is { } graphic && graphic.Measure(room) is { } own) return own;
        var frame = Frame(rect);
        var inner = new SKSize(room.Width - frame.Width, room.Height - frame.Height);
        if (FlowOf(rect) == Flow.Free) children = [.. Children(rect)];
        return Content(rect, children, inner) + frame;
    }

    static SKSize Frame(RectTransform rect) =>
        rect.Flow is { } flow ? new SKSize(2 * flow.Pad.X, 2 * flow.Pad.Y + flow.Head + flow.Foot) : default;

    static SKRect Room(RectTransform rect)
    {
        var (size, flow) = (rect.CurrentSize, rect.Flow);
        return flow is null ? new(0, 0, size.X, size.Y)
            : new(flow.Pad.X, flow.Pad.Y + flow.Head, size.X - flow.Pad.X, size.Y - flow.Pad.Y - flow.Foot);
    }

    static SKSize Content(RectTransform rect, List<RectTransform> children, SKSize room)
    {
        if (children.Count == 0) return default;
        switch (FlowOf(rect))
        {
            case Flow.Free:
                var free = children.ConvertAll(child => Measure(child, room));
                return new(free.Max(size => size.Width), free.Max(size => size.Height));
            case Flow.Grid:
                var (columns, cell) = Cells(rect.Flow!, children, room);
                int rows = (children.Count + columns - 1) / columns;
                var gap = rect.Flow!.Spacing;
                return new(columns * (cell.Width + gap.X) - gap.X, rows * (cell.Height + gap.Y) - gap.Y);
            default:
                bool isRow = FlowOf(rect) == Flow.Row;
                var sizes = Sizes(rect, children, room, isRow, mayShare: false);
                float along = sizes.Sum(size => Along(size, isRow)) + rect.Flow!.Gap(isRow) * (children.Count - 1);
                float across = sizes.Max(size => Along(size, !isRow));
                return isRow ? new(along, across) : new(across, along);
        }
    }

    static float Along(SKSize size, bool isRow) => isRow ? size.Width : size.Height;

    /// <summary>A name takes what its neighbours leave.</summary>
    static bool Yields(RectTransform child) => child.Graphic?["lines"] == "1";

    /// <summary>Sizes along a row or column. Those that fill share what the others leave, unless only the wanted size is asked for.</summary>
    static SKSize[] Sizes(RectTransform rect, List<RectTransform> children, SKSize room, bool isRow, bool mayShare)
    {
        var sizes = new SKSize[children.Count];
        float left = Along(room, isRow) - rect.Flow!.Gap(isRow) * (children.Count - 1);
        int filling = children.Count(child => Fills(child, isRow ? 0 : 1));
        foreach (bool yields in (ReadOnlySpan<bool>)[false, true])
            for (int i = 0; i < children.Count; i++)
            {
                if (Fills(children[i], isRow ? 0 : 1) || Yields(children[i]) != yields) continue;
                sizes[i] = Measure(children[i], isRow ? new(left, room.Height) : new(room.Width, left));
                left -= Along(sizes[i], isRow);
            }
        for (int i = 0; i < children.Count; i++)
        {
            if (!Fills(children[i], isRow ? 0 : 1)) continue;
            float part = Math.Max(0, left / filling);
            sizes[i] = Measure(children[i], isRow ? new(part, room.Height) : new(room.Width, part));
            if (mayShare) sizes[i] = isRow ? new(part, sizes[i].Height) : new(sizes[i].Width, part);
        }
        return sizes;
    }

    static void Line(RectTransform rect, List<RectTransform> children, SKRect room, bool isRow)
    {
        var scroll = rect.Get<UIScroll>();
        var wide = scroll is null ? room.Size : isRow ? new(Endless, room.Height) : new(room.Width, Endless);
        var sizes = Sizes(rect, children, wide, isRow, mayShare: scroll is null);
        float gap = rect.Flow!.Gap(isRow);
        float spare = Along(room.Size, isRow) - sizes.Sum(size => Along(size, isRow)) - gap * (children.Count - 1);
        float at = isRow ? room.Left : room.Top;
        if (rect.Flow.Pack == "center") at += spare / 2;
        if (rect.Flow.Pack == "end") at += spare;
        if (rect.Flow.Pack == "between" && children.Count > 1) gap += Math.Max(0, spare / (children.Count - 1));
        for (int i = 0; i < children.Count; i++)
        {
            var size = sizes[i];
            if (Fills(children[i], isRow ? 1 : 0)) size = isRow ? new(size.Width, room.Height) : new(room.Width, size.Height);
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
        float spare = room.Width - Math.Min(columns, children.Count) * (cell.Width + gap.X) + gap.X;
        float left = room.Left + spare * (flow.Align ?? 0);
        for (int i = 0; i < children.Count; i++)
        {
            var box = SKRect.Create(left + i % columns * (cell.Width + gap.X), room.Top + i / columns * (cell.Height + gap.Y), cell.Width, cell.Height);
            Place(children[i], Scrolled(box, scroll), rect);
        }
    }

    static SKRect Scrolled(SKRect box, UIScroll? scroll)
    {
        if (scroll is not null) box.Offset(-scroll.Offset.X, -scroll.Offset.Y);
        return box;
    }

    /// <summary>All cells of a grid are equal: as large as it says, else as wide as the columns allow and as high as the highest child.</summary>
    static (int Columns, SKSize Cell) Cells(UIFlow flow, List<RectTransform> children, SKSize room)
    {
        var (width, height) = (flow.CellSize.X, flow.CellSize.Y);
        float gap = flow.Spacing.X;
        if (width == 0 && flow.Columns == 0) width = children.Max(child => Measure(child, room).Width);
        int columns = flow.Columns > 0 ? flow.Columns : Math.Clamp((int)((room.Width + gap) / (width + gap)), 1, children.Count);
        if (width == 0) width = (room.Width - gap * (columns - 1)) / columns;
        if (height == 0) height = children.Max(child => Measure(child, new(width, room.Height)).Height);
        return (columns, new(width, height));
    }

    /// <summary>
    /// Something that hangs on a corner or side. Without steps from there it keeps the padding of what it stands in,
    /// which on a screen is the safe margin.
    /// </summary>
    static SKRect Hanging(RectTransform child, RectTransform parent, SKRect room)
    {
        var (wide, high) = (Fills(child, 0), Fills(child, 1));
        bool toEdge = child.At is not null || wide && high || FlowOf(parent) != Flow.Free;
        var area = toEdge ? new(0, 0, parent.CurrentSize.X, parent.CurrentSize.Y) : room;
        var size = Measure(child, area.Size);
        if (wide) size.Width = area.Width;
        if (high) size.Height = area.Height;
        var (hangs, step) = (child.Hangs ?? new(0.5f), child.At ?? default);
        var place = SKRect.Create(area.Left + (area.Width - size.Width) * hangs.X + step.X, area.Top + (area.Height - size.Height) * hangs.Y - step.Y, size.Width, size.Height);
        if (child.Kind.Rides) place.Offset(Math.Min(RideOut, size.Width / 4) * (2 * hangs.X - 1), Math.Min(RideOut, size.Height / 4) * (2 * hangs.Y - 1));
        return place;
    }
}
