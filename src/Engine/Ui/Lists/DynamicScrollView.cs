using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Shows any number of entries through a screenful of item views: those that leave the window on one side come back on the
/// other, bound to the next entries. It stands on a list, whose direction, columns and gaps it follows; the first row is the prototype.
/// </summary>
[Supplied(typeof(UIScroll))]
public sealed class DynamicScrollView : Component
{
    /// <summary>How many entries there are; the owner sets it whenever that changes.</summary>
    public int totalItemCount = 99;

    public RectTransform? itemPrototype;

    readonly LinkedList<RectTransform> views = [];

    UIScroll scroll = null!;
    Vector2 itemSize, gap, builtFor;
    int perLine, firstIndex, shownCount;
    bool isRow, isStretched, forceMoveToEnd;

    /// <summary>It stays there when something comes up beside the list and makes its window smaller.</summary>
    bool showedEnd;

    /// <summary>The entry at the window's start.</summary>
    public int FirstShown => IsBuilt ? (int)(Scrolled / LineStep + 0.01f) * perLine : 0;

    bool IsBuilt => views.Count > 0;

    /// <summary>From the start of one line to the start of the next.</summary>
    float LineStep => Along(itemSize + gap);

    float Scrolled => Along(scroll.Offset);

    float ContentLength => Math.Max(0, Lines(totalItemCount) * LineStep - Along(gap));

    /// <summary>Lines that may leave the window before their views are used elsewhere.</summary>
    int SpareLines => perLine == 1 ? 2 : 1;

    /// <summary>For an entry that comes next: goes there as soon as their number changes.</summary>
    public void ForceMoveToEnd() => forceMoveToEnd = true;

    /// <summary>The window shows the end of the list, to within half an item.</summary>
    public bool IsBottom() => !IsBuilt || Scrolled + Along(scroll.ViewportSize) >= Along(scroll.ContentSize) - 0.5f * Along(itemSize);

    /// <summary>Of the entries that there are now, also when the list is first seen later.</summary>
    public void MoveToEnd()
    {
        showedEnd = true;
        if (!IsBuilt) return;
        if (totalItemCount != shownCount) FollowCount();
        scroll.Offset = scroll.ContentSize;
    }

    /// <summary>Shows the entry as the first in the window, or as near to that as the end allows.</summary>
    public void MoveTo(int index)
    {
        if (!IsBuilt) Build();
        scroll.Offset = (isRow ? Vector2.UnitX : Vector2.UnitY) * (index / perLine * LineStep);
    }

    /// <summary>Binds all item views again, after the entries have changed.</summary>
    public void Refresh()
    {
        if (!IsBuilt)
        {
            if (Owner.IsActive) Build(); // else its prototype would be seen first
            return;
        }
        firstIndex = Math.Max(0, (int)(Scrolled / LineStep)) * perLine;
        int index = firstIndex;
        foreach (var view in views) Bind(view, index++);
    }

    public void ResizeContent()
    {
        float length = ContentLength;
        var pad = scroll.Get<UIFlow>()?.Pad ?? default;
        scroll.Content!.Size = isRow ? new(length + 2 * pad.X, scroll.ViewportSize.Y) : new(scroll.ViewportSize.X, length + 2 * pad.Y);
        _ = scroll.ContentSize;
    }

    protected override void OnUpdate()
    {
        if (!IsBuilt || builtFor != scroll.ViewportSize) Build();
        if (totalItemCount != shownCount) FollowCount();
        float first = firstIndex / perLine * LineStep;
        if (MathF.Abs(Scrolled - first) > views.Count / perLine * LineStep) Refresh();
        while (Scrolled - firstIndex / perLine * LineStep > SpareLines * LineStep) Recycle(isForward: true);
        while (firstIndex > 0 && Scrolled < firstIndex / perLine * LineStep) Recycle(isForward: false);
        showedEnd = Scrolled > 0 && IsBottom();
    }

    void FollowCount()
    {
        shownCount = totalItemCount;
        FitWidth();
        ResizeContent();
        bool wasAtEnd = Scrolled > 0 && IsBottom(); // a list that was too short to scroll stays at its start
        if (forceMoveToEnd || wasAtEnd) MoveToEnd();
        forceMoveToEnd = false;
        Refresh();
    }

    void Recycle(bool isForward)
    {
        for (int i = 0; i < perLine; i++)
        {
            var view = isForward ? views.First!.Value : views.Last!.Value;
            views.Remove(view);
            if (isForward)
            {
                views.AddLast(view);
                Bind(view, firstIndex++ + views.Count);
            }
            else
            {
                views.AddFirst(view);
                Bind(view, --firstIndex);
            }
        }
    }

    void Bind(RectTransform view, int index)
    {
        bool isShown = index >= 0 && index < totalItemCount;
        view.Owner.Active = isShown;
        if (!isShown) return;
        var pad = scroll.Get<UIFlow>()?.Pad ?? default;
        var (line, place) = (index / perLine, index % perLine);
        var cell = isRow ? new Vector2(line, place) : new(place, line);
        view.AnchoredPosition = new Vector2(1, -1) * (pad + cell * (itemSize + gap));
        foreach (var item in view.Owner.GetAll<IDynamicScrollViewItem>()) Loop.Guard(() => item.OnUpdateItem(index));
    }

    void Build()
    {
        scroll = Get<UIScroll>()!;
        itemPrototype ??= Owner.Children[0].Get<RectTransform>()!;
        Measure();
        scroll.Content ??= MakeContent();
        builtFor = scroll.ViewportSize;
        int lines = (int)(Along(builtFor) / LineStep) + (perLine == 1 ? 3 : 2);
        while (views.Count < lines * perLine) views.AddLast(MakeView());
        FollowCount();
        foreach (var view in views) view.Size = itemSize;
        if (showedEnd) MoveToEnd();
    }

    /// <summary>The prototype is as large as the list's layout makes it when it stands there alone.</summary>
    void Measure()
    {
        var flow = Get<UIFlow>()!;
        isRow = flow.Flow == Flow.Row;
        gap = flow.Spacing;
        if (itemPrototype!.Owner.Active) itemSize = itemPrototype.Size;
        perLine = 1;
        isStretched = !isRow && UILayout.Fills(itemPrototype, 0);
        if (flow.Flow == Flow.Grid)
        {
            float room = scroll.ViewportSize.X - 2 * flow.Pad.X - UILayout.BarRoom;
            perLine = flow.Columns > 0 ? flow.Columns : Math.Max(1, (int)((room + gap.X) / (itemSize.X + gap.X)));
            isStretched = flow.CellSize.X <= 0;
            if (!isStretched) itemSize.X = flow.CellSize.X;
            if (flow.CellSize.Y > 0) itemSize.Y = flow.CellSize.Y;
        }
        itemPrototype.Owner.Active = false;
    }

    /// <summary>Entries share the whole width as long as no bar is needed beside them.</summary>
    void FitWidth()
    {
        if (!isStretched) return;
        var pad = Get<UIFlow>()!.Pad;
        bool hasBar = scroll.KeepsBarRoom || ContentLength + 2 * pad.Y > scroll.ViewportSize.Y + 1;
        float room = scroll.ViewportSize.X - 2 * pad.X - (hasBar ? UILayout.BarRoom : 0), width = (room - gap.X * (perLine - 1)) / perLine;
        if (width == itemSize.X) return;
        itemSize.X = width;
        foreach (var view in views) view.Size = itemSize;
    }

    RectTransform MakeContent()
    {
        var holder = new SceneObject("content") { Layer = Owner.Layer };
        var content = holder.Add<RectTransform>(rect => rect.Hangs = Vector2.Zero);
        holder.SetParent(Owner, keepPlace: false);
        content.AnchorMin = content.AnchorMax = content.Pivot = new(0, 1);
        content.AnchoredPosition = Vector2.Zero;
        return content;
    }

    RectTransform MakeView()
    {
        var view = Templates.Clone(itemPrototype!.Owner, scroll.Content!.Owner);
        view.Name = $"{views.Count}";
        var rect = view.Get<RectTransform>()!;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0, 1);
        return rect;
    }

    int Lines(int count) => (count + perLine - 1) / perLine;

    float Along(Vector2 size) => isRow ? size.X : size.Y;
}
