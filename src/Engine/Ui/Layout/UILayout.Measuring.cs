/*
 * Works out sizes from the inside out, without moving anything. Measure settles what is written in
 * pixels or percent and asks Wanted for the rest, which goes through Content to the children and
 * so back to Measure. Sizes and Cells divide the room of a line or grid; the placing half of the
 * class calls them too, so that measured and placed sizes follow the same rules.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>How large an element wants to be in the room that there is.</summary>
static partial class UILayout
{
    /// <summary>
    /// Lengths that say fill or fit, or nothing, come out as the contents want them; stretching to
    /// the room is left to the callers, which ask Fills.
    /// </summary>
    public static SKSize Measure(RectTransform rect, SKSize room)
    {
        var (width, height) = (rect.Width.In(room.Width), rect.Height.In(room.Height));
        if (width is { } w && height is { } h) return new(w, h);
        // A settled side replaces the room's, so the contents of something 50% wide in a room of
        // 400 are measured at 200. The answer is remembered for exactly this inner size.
        var inner = new SKSize(width ?? room.Width, height ?? room.Height);
        var wanted = rect.Remembered(inner) ?? rect.Remember(inner, Wanted(rect, inner));
        return new(width ?? wanted.Width, height ?? wanted.Height);
    }

    /// <summary>Whether the element takes all the room there is, in width (0) or height (1).</summary>
    public static bool Fills(RectTransform rect, int side)
    {
        var written = side == 0 ? rect.Width : rect.Height;
        if (written.Sizing == UISizing.Fill) return true;
        // Any other written length, even fit, overrules what the kind would do, and so does
        // hanging on a corner or side.
        if (written.Sizing != UISizing.Unsaid || rect.Hangs is not null) return false;
        if (rect.Kind.IsBehind) return true;
        var around = rect.Parent is { } parent ? FlowOf(parent) : Flow.Free;
        if (rect.Kind.IsSpacer) return around == (side == 0 ? Flow.Row : Flow.Column);
        return side == 0 && rect.Kind.IsWide && around == Flow.Column;
    }

    static SKSize Wanted(RectTransform rect, SKSize room)
    {
        var children = Flowing(rect);
        // Under Flow.Free the list is empty here even if there are children, so the graphic is
        // asked first. Only if it has no size of its own do the children decide.
        if (children.Count == 0 && rect.Graphic is { } graphic && graphic.Measure(room) is { } own) return own;
        var frame = Frame(rect);
        var inner = new SKSize(room.Width - frame.Width, room.Height - frame.Height);
        // Free children count whether they hang or not; in a row, column or grid those that hang
        // add nothing to the size.
        if (FlowOf(rect) == Flow.Free) children = [.. Children(rect)];
        return Content(rect, children, inner) + frame;
    }

    static SKSize Frame(RectTransform rect) =>
        rect.Flow is { } flow ? new SKSize(2 * flow.Pad.X, 2 * flow.Pad.Y + flow.Head + flow.Foot) : default;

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
                // Rounds up: 7 children in 3 columns give (7 + 2) / 3 = 3 rows.
                int rows = (children.Count + columns - 1) / columns;
                var gap = rect.Flow!.Spacing;
                // Each cell brings a gap and the last one is taken back: 3 cells of 100 with gaps
                // of 10 are 3 * 110 - 10 = 320.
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
        // The gaps are taken off first. In a row of 500 with three children and gaps of 10, 480 is
        // left; a child of 100 leaves 380, which two filling ones share at 190 each.
        float left = Along(room, isRow) - rect.Flow!.Gap(isRow) * (children.Count - 1);
        int filling = children.Count(child => Fills(child, isRow ? 0 : 1));
        // Two rounds: children that yield are measured last, in what the others have left, but
        // keep their index in the result.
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
            // The others may have used more than there is, hence the 0. What is left stays
            // unchanged in this loop, so all shares are equal.
            float part = Math.Max(0, left / filling);
            sizes[i] = Measure(children[i], isRow ? new(part, room.Height) : new(room.Width, part));
            // When placing, the share holds even if the contents want more or less; when
            // measuring, the wanted size stays.
            if (mayShare) sizes[i] = isRow ? new(part, sizes[i].Height) : new(sizes[i].Width, part);
        }
        return sizes;
    }

    /// <summary>All cells of a grid are equal: as large as it says, else as wide as the columns allow and as high as the highest child.</summary>
    static (int Columns, SKSize Cell) Cells(UIFlow flow, List<RectTransform> children, SKSize room)
    {
        var (width, height) = (flow.CellSize.X, flow.CellSize.Y);
        float gap = flow.Spacing.X;
        if (width == 0 && flow.Columns == 0) width = children.Max(child => Measure(child, room).Width);
        // One gap is added to the room because the last cell needs none: (500 + 10) / (120 + 10)
        // is 3.9, so 3 columns. Both callers rule out an empty list, for which Clamp and Max would
        // throw.
        int columns = flow.Columns > 0 ? flow.Columns : Math.Clamp((int)((room.Width + gap) / (width + gap)), 1, children.Count);
        if (width == 0) width = (room.Width - gap * (columns - 1)) / columns;
        // Comes after the width, because the height of the contents may depend on it.
        if (height == 0) height = children.Max(child => Measure(child, new(width, room.Height)).Height);
        return (columns, new(width, height));
    }
}
