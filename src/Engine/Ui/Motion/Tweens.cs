/*
 * Moves one property of an object from its present value to a target. The start is read at the
 * call, not at the first step, and each step writes start plus distance times the eased part. Two
 * tweens on one property therefore both run, and the one started later writes last; Tween.KillAll
 * ends the earlier ones.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>The usual movements, as short calls on what moves.</summary>
public static class Tweens
{
    /// <summary>
    /// Depth is set to 1, not to the given scale.
    /// </summary>
    public static Tween ScaleTo(this SceneObject thing, float scale, float seconds) => thing.ScaleTo(new Vector3(scale, scale, 1), seconds);

    public static Tween ScaleTo(this SceneObject thing, Vector3 scale, float seconds)
    {
        var from = thing.LocalScale;
        return Tween.Run(thing, seconds, part => thing.LocalScale = from + (scale - from) * part);
    }

    /// <summary>Within its parent.</summary>
    public static Tween MoveTo(this SceneObject thing, Vector3 place, float seconds)
    {
        var from = thing.LocalPosition;
        thing.Smooth = true;
        return Tween.Run(thing, seconds, part => thing.LocalPosition = from + (place - from) * part);
    }

    public static Tween MoveTo(this RectTransform rect, Vector2 anchoredPosition, float seconds)
    {
        var from = rect.AnchoredPosition;
        rect.Owner.Smooth = true;
        // Lerp doesn't clamp, so an easing may pass the target: BackOut gives about 1.09 halfway,
        // which on a way from 0 to 100 is 109.
        return Tween.Run(rect.Owner, seconds, part => rect.AnchoredPosition = Vector2.Lerp(from, anchoredPosition, part));
    }

    public static Tween FadeTo(this CanvasGroup group, float alpha, float seconds)
    {
        float from = group.Alpha;
        return Tween.Run(group.Owner, seconds, part => group.Alpha = from + (alpha - from) * part);
    }

    public static Tween FillTo(this UIGraphic graphic, float value, float seconds)
    {
        float from = graphic.Value;
        return Tween.Run(graphic.Owner, seconds, part => graphic.Value = from + (value - from) * part);
    }

    public static Tween ScrollTo(this UIScroll scroll, Vector2 normalizedPosition, float seconds)
    {
        var from = scroll.NormalizedPosition;
        return Tween.Run(scroll.Owner, seconds, part => scroll.NormalizedPosition = Vector2.Lerp(from, normalizedPosition, part));
    }
}
