/*
 * Walks the trees under UIScreen.Roots backwards, so that what comes later, and so lies on top, is
 * asked first. At turns pixels into units once, Below and Among call each other down the tree, and
 * the first object that Catches accepts wins. Contains stands by itself and takes a point in those
 * units.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Finds what lies under a point of the window, the topmost first.</summary>
static class UIHits
{
    /// <summary>Pixels from the lower left.</summary>
    public static SceneObject? At(Vector2 pixels)
    {
        // The origin moves from the lower left corner to the middle: at scale 2 and size 960 by
        // 540, pixel (1920, 1080) becomes (480, 270).
        var point = pixels / UIScreen.Scale - UIScreen.Size / 2;
        for (int i = UIScreen.Roots.Count - 1; i >= 0; i--)
            if (Below(UIScreen.Roots[i], point) is { } hit) return hit;
        return null;
    }

    static SceneObject? Below(RectTransform rect, Vector2 point)
    {
        if (!rect.Owner.IsActive || rect.Kind.IsPart || rect.Get<CanvasGroup>() is { blocksPointers: false }) return null;
        bool isInside = Contains(rect, point);
        // A scroll clips its children, while those of anything else are found even where they
        // stick out of it.
        if (!isInside && rect.Get<UIScroll>() is not null) return null;
        return Among(rect, point, riders: true) ?? Among(rect, point, riders: false) ?? (isInside && Catches(rect) ? rect.Owner : null);
    }

    static SceneObject? Among(RectTransform rect, Vector2 point, bool riders)
    {
        var children = rect.Owner.Children;
        for (int i = children.Count - 1; i >= 0; i--)
            if (children[i].Get<RectTransform>() is { } child && child.Kind.Rides == riders && Below(child, point) is { } hit) return hit;
        return null;
    }

    public static bool Contains(RectTransform rect, Vector2 point)
    {
        if (!Matrix4x4.Invert(rect.Owner.WorldMatrix, out var inverse)) return false;
        // The inverse measures from the pivot, and this from the lower left corner: with pivot 0.5
        // and width 100, -50 becomes 0.
        var place = Vector2.Transform(point, inverse) + rect.Pivot * rect.CurrentSize;
        return place.X >= 0 && place.Y >= 0 && place.X <= rect.CurrentSize.X && place.Y <= rect.CurrentSize.Y;
    }

    /// <summary>Surfaces stop a pointer, and so does everything that listens to it; writing, gauges and decoration let it through.</summary>
    static bool Catches(RectTransform rect)
    {
        if (rect.Kind.Catches) return true;
        if (rect.Get<UISlider>() is { IsGauge: true }) return false;
        foreach (var component in rect.Owner.Components)
            if (component.IsOn && component is IPointerDown or IPointerClick or IPointerEnter or IPointerUp or IDrag or IDragBegin) return true;
        return false;
    }
}
