using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A window onto contents that are longer than it: dragged, thrown, wheeled, or moved by their bar.</summary>
public class UIScroll : Component, IDragReady, IDrag, IDragBegin, IDragEnd, IPointerDown, IWheel
{
    const float BarWidth = 18, WheelStep = 90, Slowing = 4.5f, RevealMargin = 54, LeastThumb = 44;

    /// <summary>Seconds without a move after which a drag has ended and nothing is thrown.</summary>
    const double Rest = 0.15;

    [Cloned] Vector2 offset;

    /// <summary>Its rows leave room for a bar also while there is none: something outside is in line with them.</summary>
    [Cloned] internal bool KeepsBarRoom;

    Vector2 content, thrown;
    RectTransform? inner;
    UITexture? bar;
    (float From, float To, float Height, float Scale) painted;
    double movedAt;
    bool isDragged, isOnBar;

    /// <summary>Raised after every move.</summary>
    public event Action? Scrolled;

    /// <summary>Holds the contents where code places them itself; without it they are the children.</summary>
    public RectTransform? Content
    {
        get => inner;
        set
        {
            inner = value;
            Rect.Touch();
        }
    }

    public Vector2 ContentSize => Fresh().content;

    public Vector2 ViewportSize => Rect.Size;

    /// <summary>How far the contents are moved to the left and up. Whoever sets it also stops what was thrown.</summary>
    public Vector2 Offset
    {
        get => offset;
        set
        {
            thrown = default;
            MoveTo(value);
        }
    }

    /// <summary>From 0 to 1; x runs right, and y is 1 at the top.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var room = Fresh().Room;
            return new(room.X > 0 ? offset.X / room.X : 0, room.Y > 0 ? 1 - offset.Y / room.Y : 1);
        }
        set => Offset = new Vector2(value.X, 1 - value.Y) * Fresh().Room;
    }

    /// <summary>Longer than its window.</summary>
    internal bool HasMore => Room != Vector2.Zero;

    internal bool HasBar => !IsRow && Length > Rect.CurrentSize.Y + 1;

    /// <summary>How far more contents lie beyond each edge, along the way that the list runs.</summary>
    internal SKRect Hidden => IsRow ? new(offset.X, 0, Room.X - offset.X, 0) : new(0, offset.Y, 0, Room.Y - offset.Y);

    RectTransform Rect => Get<RectTransform>()!;

    bool IsRow => Rect.Flow?.Flow == Flow.Row;

    Vector2 Room => Vector2.Max(Vector2.Zero, content - Rect.CurrentSize);

    /// <summary>Whether the middle of something inside hasn't scrolled away.</summary>
    public bool Shows(RectTransform child) => UIBox.Of(Rect).Has(UIBox.Of(child).Middle);

    /// <summary>Moves as little as it takes to show the whole of something inside.</summary>
    /// <param name="showsNext">And what comes next beside it, for who goes on there.</param>
    public void Reveal(RectTransform child, bool showsNext = false)
    {
        Fresh(); // rows that have just come have no place yet
        var corners = child.WorldCorners();
        var window = Rect.WorldCorners();
        float Step(float low, float high, float from, float to)
        {
            float size = high - low, margin = showsNext ? Math.Max(RevealMargin, Math.Min(size, (to - from - size) / 2)) : RevealMargin;
            return low < from + margin ? low - from - margin : high > to - margin ? high - to + margin : 0;
        }
        Offset += new Vector2(Step(corners[0].X, corners[2].X, window[0].X, window[2].X), -Step(corners[0].Y, corners[2].Y, window[0].Y, window[2].Y));
    }

    /// <summary>Moves on by so many windows, backwards below 0.</summary>
    internal void Leaf(float pages) => Offset += (IsRow ? Vector2.UnitX : Vector2.UnitY) * pages * Rect.CurrentSize;

    public void OnPointerDown(PointerData pointer)
    {
        if (IsOnBar(pointer.Position)) MoveBar(Local(pointer.Position));
    }

    /// <summary>Comes for anything in the list, too: a finger on it stops what was thrown.</summary>
    public void OnDragReady(PointerData pointer) => thrown = default;

    public void OnDragBegin(PointerData pointer) =>
        (isDragged, isOnBar, thrown, movedAt) = (true, IsOnBar(pointer.PressPosition), default, Clock.RealTime);

    public void OnDrag(PointerData pointer)
    {
        if (isOnBar)
        {
            MoveBar(Local(pointer.Position));
            return;
        }
        var step = new Vector2(-pointer.Delta.X, pointer.Delta.Y) / UIScreen.Scale;
        MoveTo(offset + step);
        thrown = Vector2.Lerp(thrown, step / Math.Max(Clock.Step, (float)(Clock.RealTime - movedAt)), 0.4f);
        movedAt = Clock.RealTime;
    }

    public void OnDragEnd(PointerData pointer)
    {
        if (isOnBar || Clock.RealTime - movedAt > Rest) thrown = default;
        isDragged = false;
    }

    public void OnWheel(PointerData pointer)
    {
        float steps = pointer.Wheel.Y != 0 ? -pointer.Wheel.Y : pointer.Wheel.X;
        Offset += (IsRow ? Vector2.UnitX : Vector2.UnitY) * steps * WheelStep;
    }

    protected override void OnUpdate()
    {
        if (isDragged || thrown == default) return;
        MoveTo(offset + thrown * Clock.Step);
        thrown *= 1 - Slowing * Clock.Step;
        if (thrown.Length() < 8) thrown = default;
    }

    protected override void OnDestroy() => bar?.Dispose();

    /// <summary>Told by the layout that everything has its place.</summary>
    internal void Settle()
    {
        content = inner is { } made ? made.CurrentSize : Extent();
        var next = Vector2.Clamp(offset, Vector2.Zero, Room);
        if (next == offset) return;
        Shift(offset - next);
        offset = next;
    }

    internal void DrawBar(UIPainter painter, float alpha)
    {
        if (!HasBar) return;
        float height = Rect.CurrentSize.Y - 16;
        float thumb = Math.Max(LeastThumb / height, Rect.CurrentSize.Y / Length), from = offset.Y / Room.Y * (1 - thumb);
        var next = (from, from + thumb, height, painter.Scale);
        if (next != painted || bar is null) PaintBar(next);
        var corner = new Vector2((1 - Rect.Pivot.X) * Rect.CurrentSize.X - BarWidth - 4, (1 - Rect.Pivot.Y) * Rect.CurrentSize.Y - 4);
        painter.Add(bar!, Owner, corner, new Vector2(bar!.Width, bar.Height) / painter.Scale, Colour.White, alpha);
    }

    float Length => IsRow ? content.X : content.Y;

    void PaintBar((float From, float To, float Height, float Scale) next)
    {
        painted = next;
        int width = (int)MathF.Ceiling((BarWidth + 8) * next.Scale), height = (int)MathF.Ceiling((next.Height + 8) * next.Scale);
        if (bar is null || bar.Width != width || bar.Height != height)
        {
            bar?.Dispose();
            bar = new UITexture(width, height);
        }
        bar.Paint(canvas =>
        {
            canvas.Scale(next.Scale);
            ScrollBar.Paint(canvas, SKRect.Create(4, 4, BarWidth, next.Height), next.From, next.To);
        });
    }

    bool IsOnBar(Vector2 pixels) => HasBar && Local(pixels).X > Rect.CurrentSize.X - BarWidth - 6;

    /// <summary>The middle of the thumb goes where the pointer is.</summary>
    void MoveBar(Vector2 place)
    {
        float height = Rect.CurrentSize.Y, thumb = Math.Max(LeastThumb, height * height / Length);
        Offset = new(0, (place.Y - thumb / 2) / (height - thumb) * Room.Y);
    }

    /// <summary>From the upper left corner.</summary>
    Vector2 Local(Vector2 pixels)
    {
        var place = Owner.ToLocal(UIScreen.ToWorld(pixels));
        return new(place.X + Rect.Pivot.X * Rect.CurrentSize.X, (1 - Rect.Pivot.Y) * Rect.CurrentSize.Y - place.Y);
    }

    void MoveTo(Vector2 place)
    {
        var next = Vector2.Clamp(place, Vector2.Zero, Room);
        if (next == offset) return;
        Shift(offset - next);
        offset = next;
        Scrolled?.Invoke();
    }

    void Shift(Vector2 by)
    {
        var step = new Vector3(by.X, -by.Y, 0);
        if (inner is { } made) made.Owner.LocalPosition += step;
        else
            foreach (var child in Owner.Children)
                if (child.Get<RectTransform>() is { Hangs: null }) child.LocalPosition += step;
    }

    /// <summary>How far the children reach, with the room around them.</summary>
    Vector2 Extent()
    {
        var (far, pad) = (Vector2.Zero, Rect.Flow?.Pad ?? default);
        foreach (var child in Owner.Children)
        {
            if (!child.Active || child.Get<RectTransform>() is not { Hangs: null } rect) continue;
            var corner = new Vector2(child.LocalPosition.X, -child.LocalPosition.Y) + new Vector2(1 - rect.Pivot.X, rect.Pivot.Y) * rect.CurrentSize;
            far = Vector2.Max(far, corner + new Vector2(Rect.Pivot.X, 1 - Rect.Pivot.Y) * Rect.CurrentSize + offset);
        }
        return far + pad;
    }

    UIScroll Fresh()
    {
        _ = Rect.Size;
        return this;
    }
}
