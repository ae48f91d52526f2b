using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// An object's rectangle on a screen. Lengths are pixels at 1080 lines, x runs right and y up. Templates say what an
/// element wants and its parent lays it out; once code has set an anchor or a position, that rules instead.
/// </summary>
public sealed partial class RectTransform : Component
{
    [Cloned] Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f);
    [Cloned] Vector2 size;

    /// <summary>The parent's size and pivot that the place was last settled for.</summary>
    [Cloned] Vector2 settledIn, settledPivot;

    /// <summary>Where the rectangle is fastened, in parts of its parent from the lower left.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Refasten(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => Refasten(ref anchorMax, value); }

    /// <summary>The point of the rectangle that positions, turns and scales refer to.</summary>
    public Vector2 Pivot { get => pivot; set => Refasten(ref pivot, value); }

    public Vector2 Size
    {
        get => Fresh().size;
        set
        {
            if (Width == new UILength(UISizing.Pixels, value.X) && Height == new UILength(UISizing.Pixels, value.Y)) return;
            Fresh();
            (Width, Height) = (new(UISizing.Pixels, value.X), new(UISizing.Pixels, value.Y));
            if (IsPlacedByCode) Resize(value);
            Touch();
        }
    }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => Flat(Fresh().Owner.LocalPosition) - AnchorPoint(ParentSize);
        set
        {
            Fresh();
            MoveTo(AnchorPoint(ParentSize) + value);
        }
    }

    /// <summary>How much larger than the span between its anchors: 0 fills a parent that the rectangle is stretched over.</summary>
    public Vector2 SizeDelta
    {
        get => Fresh().size - (anchorMax - anchorMin) * ParentSize;
        set => SetEdges(OffsetMin - pivot * (value - SizeDelta), OffsetMax + (Vector2.One - pivot) * (value - SizeDelta));
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin { get => AnchoredPosition - pivot * SizeDelta; set => SetEdges(value, OffsetMax); }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax { get => AnchoredPosition + (Vector2.One - pivot) * SizeDelta; set => SetEdges(OffsetMin, value); }

    public RectTransform? Parent => Owner.Parent?.Get<RectTransform>();

    /// <summary>Lower left, upper left, upper right, lower right, from the middle of the screen.</summary>
    public Vector3[] WorldCorners()
    {
        Fresh();
        var (low, high) = (-pivot * size, (Vector2.One - pivot) * size);
        return [Owner.ToWorld(new(low, 0)), Owner.ToWorld(new(low.X, high.Y, 0)), Owner.ToWorld(new(high, 0)), Owner.ToWorld(new(high.X, low.Y, 0))];
    }

    /// <summary>The middle of the rectangle, wherever its pivot is.</summary>
    public Vector3 WorldCentre => Fresh().Owner.ToWorld(new((new Vector2(0.5f) - pivot) * size, 0));

    internal bool IsPlacedByCode => placedByCode;

    internal Vector2 CurrentSize => size;

    Vector2 ParentSize => Parent?.size ?? UIScreen.Size;

    Vector2 ParentPivot => Parent?.pivot ?? new(0.5f);

    /// <summary>Counted from the parent's pivot, like local positions.</summary>
    Vector2 AnchorPoint(Vector2 parentSize) => AnchorPoint(parentSize, ParentPivot);

    Vector2 AnchorPoint(Vector2 parentSize, Vector2 parentPivot) => (anchorMin + (anchorMax - anchorMin) * pivot - parentPivot) * parentSize;

    [Cloned] bool placedByCode;

    void Refasten(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        var (position, delta) = (AnchoredPosition, SizeDelta);
        field = value;
        Resize(delta + (anchorMax - anchorMin) * ParentSize, isAsked: false);
        MoveTo(AnchorPoint(ParentSize) + position);
        Touch();
    }

    void SetEdges(Vector2 low, Vector2 high)
    {
        var delta = high - low;
        Resize(delta + (anchorMax - anchorMin) * ParentSize);
        MoveTo(AnchorPoint(ParentSize) + low + pivot * delta);
    }

    void MoveTo(Vector2 place)
    {
        Owner.LocalPosition = new Vector3(place, Owner.LocalPosition.Z);
        placedByCode = true;
        (settledIn, settledPivot) = (ParentSize, ParentPivot);
    }

    /// <param name="isAsked">Otherwise what is as large as its contents stays so.</param>
    void Resize(Vector2 value, bool isAsked = true)
    {
        if (size == value) return;
        size = value;
        if (anchorMin.X == anchorMax.X && (isAsked || !Width.FitsContents)) Width = new(UISizing.Pixels, value.X);
        if (anchorMin.Y == anchorMax.Y && (isAsked || !Height.FitsContents)) Height = new(UISizing.Pixels, value.Y);
        Touch();
    }

    static Vector2 Flat(Vector3 position) => new(position.X, position.Y);
}
