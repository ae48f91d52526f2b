using System.Numerics;
using Knockabout.Engine.Scenes;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>What the template asked for, and what the layout has made of it.</summary>
public sealed partial class RectTransform
{
    static long changes;

    /// <summary>What the element is; plain rectangles of code are layers.</summary>
    [Cloned] internal UIKind Kind = UIKind.Plain;

    [Cloned] internal UILength Width, Height;

    /// <summary>The corner or side that it hangs on, from the upper left; null where it stands in line with others.</summary>
    [Cloned] internal Vector2? Hangs;

    /// <summary>Steps from that corner to the right and up; null keeps the margin.</summary>
    [Cloned] internal Vector2? At;

    /// <summary>Where it stands across the line, if not like its neighbours.</summary>
    [Cloned] internal float? Place;

    UIFlow? flow;
    UIGraphic? graphic;

    // The last sizes that were asked for, and the count of changes when they were found.
    (SKSize Room, SKSize Wanted, long When) measured, measuredBefore;
    long changed = ++changes;
    long hiddenIn = -1;
    bool isUnseen;

    internal UIFlow? Flow => flow ??= Get<UIFlow>();

    internal UIGraphic? Graphic => graphic ??= Get<UIGraphic>();

    internal bool IsStale { get; private set; } = true;

    /// <summary>Asks for a new layout, since what it holds or how it stands has changed.</summary>
    public void Touch()
    {
        for (var rect = this; rect is not null; rect = rect.Parent)
        {
            rect.changed = ++changes;
            rect.IsStale = true;
        }
    }

    internal void Settle() => IsStale = false;

    internal SKSize? Remembered(SKSize room)
    {
        if (measured.When > changed && measured.Room == room) return measured.Wanted;
        return measuredBefore.When > changed && measuredBefore.Room == room ? measuredBefore.Wanted : null;
    }

    internal SKSize Remember(SKSize room, SKSize wanted)
    {
        measuredBefore = measured;
        measured = (room, wanted, ++changes);
        return wanted;
    }

    /// <summary>Takes the box that the layout gives, counted from the parent's upper left corner.</summary>
    internal void Take(SKRect box, Vector2 parentSize, Vector2 parentPivot)
    {
        size = new(box.Width, box.Height);
        (settledIn, settledPivot) = (parentSize, parentPivot);
        var place = new Vector2(box.Left + pivot.X * size.X, -(box.Top + (1 - pivot.Y) * size.Y)) - new Vector2(parentPivot.X, parentPivot.Y - 1) * parentSize;
        if (Flat(Owner.LocalPosition) != place) Owner.LocalPosition = new Vector3(place, Owner.LocalPosition.Z);
    }

    /// <summary>Keeps what code has set while the parent changes its size.</summary>
    internal void Follow(Vector2 parentSize)
    {
        if (settledIn == parentSize && settledPivot == ParentPivot) return;
        var position = Flat(Owner.LocalPosition) - AnchorPoint(settledIn, settledPivot);
        size += (anchorMax - anchorMin) * (parentSize - settledIn);
        Owner.LocalPosition = new Vector3(AnchorPoint(parentSize) + position, Owner.LocalPosition.Z);
        (settledIn, settledPivot) = (parentSize, ParentPivot);
    }

    /// <summary>What is as large as its contents stays so wherever code has put it.</summary>
    internal void Fit(SKSize wanted)
    {
        if (anchorMin.X == anchorMax.X && Width.FitsContents) size.X = wanted.Width;
        if (anchorMin.Y == anchorMax.Y && Height.FitsContents) size.Y = wanted.Height;
    }

    /// <summary>The anchors that say the same as the template's words.</summary>
    internal void Fasten()
    {
        var (x, y) = (Hangs?.X ?? 0.5f, 1 - (Hangs?.Y ?? 0.5f));
        var (wide, high) = (UILayout.Fills(this, 0), UILayout.Fills(this, 1));
        (anchorMin, anchorMax) = (new(wide ? 0 : x, high ? 0 : y), new(wide ? 1 : x, high ? 1 : y));
    }

    /// <summary>When it came into sight, in real time. Hidden and shown again within a tick, it was there all along.</summary>
    internal double ShownAt { get; private set; }

    /// <summary>Since when anybody can have seen it: on slow machines the first picture of a new screen comes long after it.</summary>
    internal double SeenAt { get; private set; }

    protected override void OnEnable()
    {
        if (hiddenIn != Clock.Frame) (ShownAt, SeenAt, isUnseen) = (Clock.RealTime, Clock.RealTime, true);
        FamilyChanged();
    }

    internal void NotePicture()
    {
        if (isUnseen) (SeenAt, isUnseen) = (Clock.RealTime, false);
    }

    protected override void OnDisable()
    {
        hiddenIn = Clock.Frame;
        if (Kind.Name == "view") UIGuard.NoteGone(Owner);
        FamilyChanged();
    }

    internal override void FamilyChanged()
    {
        Touch();
        UIScreen.Note(this);
    }

    RectTransform Fresh()
    {
        UILayout.Freshen(this);
        return this;
    }
}
