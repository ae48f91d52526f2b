using System.Collections;
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A bubble that points at what it is about.</summary>
public sealed class UIMessageBoxButtonTip : UIPassingMessage
{
    /// <summary>Where the bubble lies, seen from what it is about.</summary>
    public enum Direction { Top, Bottom, Left, Right, TopLeft, TopRight, BottomLeft, BottomRight }

    static readonly (Vector2 Pivot, string Tail)[] places =
    [
        (new(0.5f, 0), "bottom"), (new(0.5f, 1), "top"), (new(1, 0.5f), "right"), (new(0, 0.5f), "left"),
        (new(1, 0), "bottom right"), (new(0, 0), "bottom left"), (new(1, 1), "top right"), (new(0, 1), "top left"),
    ];

    public UIGraphic thisAnim = null!;

    Action? closeCallBack;

    public static UIMessageBoxButtonTip? Show(string mMessage, RectTransform? target, Direction dir, int mDuration = 0, Action? closeCallBack = null) =>
        Show(mMessage, target?.WorldCentre, dir, mDuration, closeCallBack);

    /// <param name="target">Where on the screen; null keeps the template's place.</param>
    public static UIMessageBoxButtonTip? Show(string mMessage, Vector3? target, Direction dir, int mDuration, Action? closeCallBack)
    {
        var tip = Show<UIMessageBoxButtonTip>(mMessage, null, mDuration, null, MessageBoxButtons.None);
        if (tip is null) return null;
        if (target is { } place) tip.Place(place, dir);
        tip.closeCallBack = closeCallBack;
        return tip;
    }

    protected override IEnumerator Pass()
    {
        double start = Clock.RealTime;
        yield return null;
        while (Clock.RealTime - start < duration) yield return null;
        yield return Wait.Seconds(1);
        closeCallBack?.Invoke();
        CloseSelf();
    }

    void Place(Vector3 target, Direction dir)
    {
        // Above what stands at the upper edge there is no room.
        if (target.Y + thisAnim.Rect.Size.Y > UIScreen.Size.Y / 2)
            dir = dir switch { Direction.Top => Direction.Bottom, Direction.TopLeft => Direction.BottomLeft, Direction.TopRight => Direction.BottomRight, _ => dir };
        if (Enum.IsDefined(dir)) (thisAnim.Rect.Pivot, thisAnim["tail"]) = places[(int)dir];
        thisAnim.Rect.AnchorMin = thisAnim.Rect.AnchorMax = new(0.5f);
        thisAnim.Owner.Position = target;
        StayOnScreen();
    }

    void StayOnScreen()
    {
        const float Margin = 12;
        var (corners, half) = (thisAnim.Rect.WorldCorners(), UIScreen.Size / 2 - new Vector2(Margin));
        thisAnim.Owner.Position += new Vector3(Back(corners[0].X, corners[2].X, half.X), Back(corners[0].Y, corners[2].Y, half.Y), 0);

        static float Back(float low, float high, float edge) => low < -edge ? -edge - low : high > edge ? edge - high : 0;
    }
}
