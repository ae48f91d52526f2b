using System.Collections;
using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A bubble that points at what it is about.</summary>
public sealed class UIMessageBoxButtonTip : UIPassingMessage
{
    /// <summary>Where the bubble lies, seen from what it is about.</summary>
    public enum Direction { Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight }

    /// <summary>Units by which the tail sticks out, and in which it doesn't leave a side: the corner is round.</summary>
    const float Tail = 20, Corner = 46;

    static readonly (Vector2 Pivot, string Tail)[] places =
    [
        (new(0.5f, 0), "bottom"), (new(0.5f, 1), "top"), (new(1, 0.5f), "right"), (new(0, 0.5f), "left"),
        (new(1, 0), "bottom"), (new(0, 0), "bottom"), (new(1, 1), "top"), (new(0, 1), "top"),
    ];

    public UIGraphic thisAnim = null!;

    Action? closeCallBack;

    /// <summary>On the next page the bubble would point at something else.</summary>
    SceneObject? about;

    public static UIMessageBoxButtonTip? Show(string mMessage, RectTransform? target, Direction dir, int mDuration = 0, Action? closeCallBack = null)
    {
        var tip = Show(mMessage, target?.WorldCentre, dir, mDuration, closeCallBack, target?.Size ?? default);
        tip?.about = target?.Owner;
        return tip;
    }

    /// <param name="target">Where on the screen; null keeps the template's place.</param>
    /// <param name="size">Of what lies there and stays uncovered: a press may just have changed it.</param>
    public static UIMessageBoxButtonTip? Show(string mMessage, Vector3? target, Direction dir, int mDuration, Action? closeCallBack, Vector2 size = default)
    {
        var tip = Show<UIMessageBoxButtonTip>(mMessage, null, mDuration, null, MessageBoxButtons.None);
        if (tip is null) return null;
        if (target is { } place) tip.Place(place, size, dir);
        tip.closeCallBack = closeCallBack;
        return tip;
    }

    protected override IEnumerator Pass()
    {
        double start = Clock.RealTime;
        yield return null;
        while (Clock.RealTime - start < duration + 1 && about is not { IsActive: false }) yield return null;
        closeCallBack?.Invoke();
        CloseSelf();
    }

    void Place(Vector3 target, Vector2 size, Direction dir)
    {
        // Above what stands at the upper edge there is no room.
        if (target.Y + thisAnim.Rect.Size.Y > UIScreen.Size.Y / 2)
            dir = dir switch { Direction.Top => Direction.Bottom, Direction.TopLeft => Direction.BottomLeft, Direction.TopRight => Direction.BottomRight, _ => dir };
        var (pivot, side) = places[(int)dir];
        thisAnim.Rect.Pivot = pivot;
        thisAnim.Rect.AnchorMin = thisAnim.Rect.AnchorMax = new(0.5f);
        thisAnim.Owner.Position = target + Beside(size, pivot, side);
        StayOnScreen();
        bool isAcross = side is "left" or "right";
        thisAnim["tail"] = isAcross ? side : string.Create(CultureInfo.InvariantCulture, $"{side} {target.X - thisAnim.Rect.WorldCorners()[0].X:0}");
    }

    static Vector3 Beside(Vector2 size, Vector2 pivot, string side) => side switch
    {
        "left" => new(size.X / 2 + Tail, 0, 0),
        "right" => new(-size.X / 2 - Tail, 0, 0),
        "top" => new((pivot.X * 2 - 1) * Corner, -size.Y / 2 - Tail, 0),
        _ => new((pivot.X * 2 - 1) * Corner, size.Y / 2, 0), // its box has room for a tail below
    };

    void StayOnScreen()
    {
        const float Margin = 12;
        var (corners, half) = (thisAnim.Rect.WorldCorners(), UIScreen.Size / 2 - new Vector2(Margin));
        thisAnim.Owner.Position += new Vector3(Back(corners[0].X, corners[2].X, half.X), Back(corners[0].Y, corners[2].Y, half.Y), 0);

        static float Back(float low, float high, float edge) => low < -edge ? -edge - low : high > edge ? edge - high : 0;
    }
}
