/*
 * Reduces a control to an upright rectangle, from which overlap and position are judged.
 */
using System.Numerics;

namespace Knockabout.Engine.Ui;

/// <summary>Where something lies on the screen.</summary>
readonly record struct UIBox(Vector2 Low, Vector2 High)
{
    public Vector2 Middle => (Low + High) / 2;

    public static UIBox Of(UIControl control) => Of(control.Get<RectTransform>()!);

    public static UIBox Of(RectTransform rect)
    {
        var corners = rect.WorldCorners();
        return new(new(corners[0].X, corners[0].Y), new(corners[2].X, corners[2].Y));
    }

    /// <summary>
    /// A point exactly on an edge is outside.
    /// </summary>
    public bool Has(Vector2 place) => place.X > Low.X && place.Y > Low.Y && place.X < High.X && place.Y < High.Y;

    public bool IsInRowOf(UIBox other) => Low.Y < other.High.Y && High.Y > other.Low.Y;

    public bool IsInColumnOf(UIBox other) => Low.X < other.High.X && High.X > other.Low.X;

    /// <summary>Where a list brings it to show it.</summary>
    public UIBox MovedInto(UIBox list)
    {
        // Per axis, a box from 120 to 140 in a list from 0 to 100 moves by 0 - 40, to 80 to 100.
        var by = Vector2.Max(Vector2.Zero, list.Low - Low) - Vector2.Max(Vector2.Zero, High - list.High);
        return new(Low + by, High + by);
    }
}
