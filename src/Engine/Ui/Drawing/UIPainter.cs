using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Walks a screen from back to front and lists what is in sight.</summary>
sealed class UIPainter(UIDrawList list, float blend)
{
    /// <summary>What lies on a button that can't be used is as pale as a label of its own would be.</summary>
    const float OutOfUse = 0.5f;

    static readonly UITexture white = MakeWhite();

    readonly List<Action> orders = [];

    UIWindow? window;

    /// <summary>Pixels of the window for one of the screen's.</summary>
    public float Scale { get; } = UIScreen.Scale;

    /// <summary>The moment that is shown, between two ticks, for what moves without end; see <see cref="Clock.Beat"/>.</summary>
    public float Time { get; } = (float)((Clock.RealTime - (1 - blend) * Clock.Step) % 1000);

    /// <summary>Asks for a texture to be painted before the list counts.</summary>
    public void Order(Action paint) => orders.Add(paint);

    /// <summary>Paints what was ordered, on all cores at once: a new screen has dozens of pieces. False when nothing was.</summary>
    public bool PaintOrders()
    {
        if (orders.Count == 0) return false;
        if (orders.Count == 1) orders[0]();
        else Parallel.ForEach(orders, paint => paint());
        orders.Clear();
        return true;
    }

    public void Draw(RectTransform rect, float alpha)
    {
        if (!rect.Owner.IsActive) return;
        if (rect.Get<CanvasGroup>() is { } group) alpha *= group.Alpha;
        if (alpha <= 0.002f) return;
        if (Loop.IsLive) rect.NotePicture(); // scripts press what they have made no picture of
        if (rect.Owner == UIFocus.Seen?.Owner) DrawFocused(rect, UIFocus.Seen, alpha);
        else rect.Graphic?.Draw(this, alpha);
        if (rect.Get<UIControl>() is { Interactable: false }) alpha *= OutOfUse;
        if (rect.Get<UIScroll>() is { } scroll) DrawScrolled(rect, scroll, alpha);
        else DrawChildren(rect, alpha);
    }

    /// <summary>What floats on its parent, like a badge, lies on top of its neighbours.</summary>
    void DrawChildren(RectTransform rect, float alpha)
    {
        var children = rect.Owner.Children;
        bool hasRiders = false;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].Get<RectTransform>() is not { } next) continue;
            if (next.Kind.Rides) hasRiders = true;
            else Draw(next, alpha);
        }
        if (UIFocus.Seen is { WantsRing: true, HasRingOnTop: true } focused && focused.Owner.Parent == rect.Owner)
        {
            DrawRing(focused.Get<RectTransform>()!, alpha);
            DrawRiders(focused.Owner, alpha);
        }
        if (hasRiders) DrawRiders(rect.Owner, alpha);
    }

    void DrawRiders(SceneObject parent, float alpha)
    {
        for (int i = 0; i < parent.Children.Count; i++)
            if (parent.Children[i].Get<RectTransform>() is { Kind.Rides: true } rider) Draw(rider, alpha);
    }

    void DrawFocused(RectTransform rect, UIControl focused, float alpha)
    {
        Widely(() => rect.Graphic?.Draw(this, alpha));
        if (focused is { WantsRing: true, HasRingOnTop: false }) DrawRing(rect, alpha);
    }

    void DrawRing(RectTransform focused, float alpha) => Widely(() => UIFocusFrame.Draw(this, focused, alpha));

    /// <summary>The edge of a list doesn't cut the ring around its first row.</summary>
    void Widely(Action draw)
    {
        var outer = window;
        window = window is null ? null : window with { Box = window.Box.Grow(UIFocusFrame.Margin * Scale) };
        draw();
        window = outer;
    }

    /// <summary>How far the soft shadow of what lies in a list reaches.</summary>
    const float Shadow = 16;

    const float FadeLength = 40;

    void DrawScrolled(RectTransform rect, UIScroll scroll, float alpha)
    {
        var outer = window;
        var matrix = SpaceOf(rect.Owner);
        var (low, high) = (-rect.Pivot * rect.CurrentSize, (Vector2.One - rect.Pivot) * rect.CurrentSize);
        var (from, to) = (ToPixels(matrix, new(low.X, high.Y)), ToPixels(matrix, new(high.X, low.Y)));
        // Where nothing is hidden, nothing is cut: soft shadows reach out of the list.
        var hidden = scroll.Hidden;
        float Spare(float more) => more > 1 ? 0 : Shadow * Scale;
        float Fade(float more) => Math.Clamp(more, 0, FadeLength) * Scale;
        window = new UIWindow(
            new(from.X - Spare(hidden.Left), from.Y - Spare(hidden.Top), to.X + Spare(hidden.Right), to.Y + Spare(hidden.Bottom)),
            new(Fade(hidden.Left), Fade(hidden.Top), Fade(hidden.Right), Fade(hidden.Bottom))).Within(outer);
        if (!window.IsEmpty) DrawChildren(rect, alpha);
        window = outer;
        scroll.DrawBar(this, alpha);
    }

    /// <summary>Shows a texture that was painted for the graphic with so much margin around it.</summary>
    public void Add(UITexture texture, UIGraphic graphic, float margin, float scale, Colour tint, float alpha) =>
        Add(texture, graphic.Owner, graphic.FromCorner(-margin, -margin), new Vector2(texture.Width, texture.Height) / scale, tint, alpha);

    public void Plain(UIGraphic graphic, Colour colour, float alpha) =>
        Add(white, graphic.Owner, graphic.FromCorner(0, 0), graphic.Rect.CurrentSize, graphic.Colour ?? colour, alpha);

    /// <summary>The corner is the upper left one, in the object's own space.</summary>
    public void Add(UITexture texture, SceneObject thing, Vector2 corner, Vector2 size, Colour tint, float alpha) =>
        Add(texture, SpaceOf(thing), corner, size, tint, alpha);

    public Matrix4x4 SpaceOf(SceneObject thing) => thing.DrawnMatrix(blend);

    public void Add(UITexture texture, Matrix4x4 space, Vector2 corner, Vector2 size, Colour tint, float alpha)
    {
        var at = ToPixels(space, corner);
        var right = ToPixels(space, corner + new Vector2(size.X, 0)) - at;
        var down = ToPixels(space, corner - new Vector2(0, size.Y)) - at;
        // Straight and at full size, its pixels have to meet the window's.
        if (right.Y == 0 && down.X == 0 && MathF.Abs(right.X - texture.Width) < 0.1f && MathF.Abs(down.Y - texture.Height) < 0.1f)
            at = new(MathF.Round(at.X), MathF.Round(at.Y));

        float opacity = alpha * tint.A / 255;
        UIVertex Corner(Vector2 place, float u, float v) =>
            new(place, new(u, v), (byte)(tint.R * opacity), (byte)(tint.G * opacity), (byte)(tint.B * opacity), (byte)(255 * opacity));
        var (a, b, c, d) = (Corner(at, 0, 0), Corner(at + right, 1, 0), Corner(at + right + down, 1, 1), Corner(at + down, 0, 1));
        if (window is null || window.Holds(a, b, c, d)) list.Add(texture, a, b, c, d);
        else window.Cut(list, texture, [a, b, c, d]);
    }

    Vector2 ToPixels(Matrix4x4 matrix, Vector2 point)
    {
        var place = Vector2.Transform(point, matrix);
        return new Vector2(place.X + UIScreen.Size.X / 2, UIScreen.Size.Y / 2 - place.Y) * Scale;
    }

    static UITexture MakeWhite()
    {
        var texture = new UITexture(4, 4);
        texture.Paint(canvas => canvas.Clear(SKColors.White));
        return texture;
    }
}
