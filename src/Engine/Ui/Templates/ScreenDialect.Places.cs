/*
 * Turns an element's attributes into its place and into the layout of its children. Build calls
 * Place first, for size and anchor on the RectTransform, then AddFlow, which adds components only
 * for what the attributes or the kind ask for. Both run inside Try, so a FormatException becomes a
 * fault in the log and the element is still built.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Where elements stand, as their attributes say.</summary>
sealed partial class ScreenDialect
{
    static void Place(RectTransform rect, UINode node)
    {
        var sizes = node["size"]?.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool fills = node["fill"] == "true";
        rect.Width = fills ? new(UISizing.Fill) : UILength.Read(node["width"] ?? sizes?[0]);
        // The last word of size is the height, so size="58" gives 58 both ways; fill="true"
        // overrides width, height and size.
        rect.Height = fills ? new(UISizing.Fill) : UILength.Read(node["height"] ?? sizes?[^1]);
        // "top right" gives (1, 0) and "top" gives (0.5, 0): a direction that isn't named is
        // centred.
        if (node["anchor"] is { } words) rect.Hangs = new Vector2(Part(words) ?? 0.5f, PartDown(words) ?? 0.5f);
        if (node["at"] is { } steps) rect.At = Pair(steps);
        rect.Place = Across(node["place"]);
    }

    /// <summary>
    /// The order of steps matters on failure: order="x" throws in int.Parse, so alpha, turn, spin
    /// and scroll stay, but page and flow are never reached.
    /// </summary>
    static void AddFlow(SceneObject thing, UINode node, UIKind kind)
    {
        if (node["alpha"] is { } alpha) thing.Add(new CanvasGroup { Alpha = Values.Number(alpha) });
        if (node["turn"] is { } turn) thing.LocalAngles = new(0, 0, -Values.Number(turn));
        if (node["spin"] is { } spin) thing.Add(new UISpin { speed = Values.Number(spin) });
        if (kind.Scrolls) thing.Add(new UIScroll { KeepsBarRoom = node["bar"] == "kept" });
        if (node["order"] is { } order) thing.Add(new UICanvas { order = int.Parse(order) });
        // A tab's page goes to its ButtonToggle in AddControl instead.
        if (node["page"] is { } page && kind.Name != "tab") thing.Add(new UIPage { Name = page });
        var (pad, gap) = (node["pad"] is { } room ? Pair(room) : new(kind.PadX, kind.PadY), node["gap"] is { } between ? Pair(between) : new(kind.Gap));
        var flow = FlowOf(node, kind);
        // A free element with padding still gets a UIFlow; without padding, its align and pack are
        // not read.
        if (flow == Flow.Free && pad == default) return;
        thing.Add<UIFlow>(line =>
        {
            (line.Flow, line.Pad, line.Spacing) = (flow, pad, gap);
            (line.Head, line.Foot) = (kind.Head, kind.Foot);
            line.Align = Across(node["align"]) ?? kind.Align;
            line.Pack = node["pack"] ?? "";
            if (node["columns"] is { } columns) line.Columns = int.Parse(columns);
            // cell="fill 80" is read as (0, 80).
            if (node["cell"] is { } cell) line.CellSize = Pair(cell.Replace("fill", "0"));
        });
    }

    /// <summary>
    /// A known flow word wins. Otherwise columns makes a grid, even of a list, whose kind is a
    /// column.
    /// </summary>
    static Flow FlowOf(UINode node, UIKind kind) => node["flow"] switch
    {
        "row" => Flow.Row,
        "column" => Flow.Column,
        "grid" => Flow.Grid,
        "free" => Flow.Free,
        _ => node["columns"] is not null ? Flow.Grid : kind.Flow,
    };

    static Vector2 Pair(string text)
    {
        var numbers = Values.Numbers(text, 2);
        return new(numbers[0], numbers[1]);
    }

    /// <summary>
    /// Null means that no word names a side, which lets callers fall back: Place to 0.5, Across to
    /// PartDown.
    /// </summary>
    static float? Part(string? words) => words is null ? null : words.Contains("left") ? 0 : words.Contains("right") ? 1 : null;

    static float? PartDown(string? words) => words is null ? null : words.Contains("top") ? 0 : words.Contains("bottom") ? 1 : null;

    /// <summary>A place across a line: left or top, center, right or bottom.</summary>
    internal static float? Across(string? word) => word == "center" ? 0.5f : Part(word) ?? PartDown(word);
}
