using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>All screens in the window. They count in pixels of a picture 1080 high; wide and high windows add room.</summary>
public static class UIScreen
{
    const float Width = 1920, Height = 1080;

    static readonly List<RectTransform> roots = [];

    static UIScreen()
    {
        Loop.Add(Phase.Input, Listen);
        Loop.Add(Phase.LateUpdate, Refresh);
    }

    /// <summary>Pixels of the window for one of the screen's.</summary>
    public static float Scale => Math.Max(0.05f, Math.Min(Devices.ScreenSize.X / Width, Devices.ScreenSize.Y / Height));

    public static Vector2 Size => Devices.ScreenSize / Scale;

    /// <summary>So many were drawn so far.</summary>
    public static long Pictures { get; private set; }

    /// <summary>Screens that stand by themselves, the nearest last.</summary>
    internal static IReadOnlyList<RectTransform> Roots => roots;

    /// <summary>Lists what to draw now, over the 3D picture; <paramref name="blend"/> runs from the last tick (0) to this one (1).</summary>
    public static void Draw(UIDrawList list, float blend)
    {
        Pictures++;
        if (Loop.IsLive) UIGuard.NotePicture();
        Refresh();
        var painter = new UIPainter(list, blend);
        do
        {
            list.Clear();
            foreach (var root in roots) painter.Draw(root, 1);
        }
        while (painter.PaintOrders());
    }

    /// <summary>From window pixels, counted from the lower left, to where objects of screens stand.</summary>
    public static Vector3 ToWorld(Vector2 pixels) => new(pixels / Scale - Size / 2, 0);

    public static Vector2 ToPixels(Vector3 place) => (new Vector2(place.X, place.Y) + Size / 2) * Scale;

    /// <summary>Whether it lies over some of a box, whose place is told in pixels from the upper left.</summary>
    public static bool Covers(RectTransform rect, Vector2 middle, Vector2 size)
    {
        var centre = ToPixels(rect.WorldCentre);
        var (apart, room) = (Vector2.Abs(middle - centre with { Y = Devices.ScreenSize.Y - centre.Y }), (rect.Size * Scale + size) / 2);
        return apart.X < room.X && apart.Y < room.Y;
    }

    internal static bool IsOnScreen(Vector3 place) => MathF.Abs(place.X) <= Size.X / 2 && MathF.Abs(place.Y) <= Size.Y / 2;

    /// <summary>Notes whether a rectangle stands by itself now.</summary>
    internal static void Note(RectTransform rect)
    {
        roots.Remove(rect);
        if (!rect.IsOn || rect.Parent is not null) return;
        int order = OrderOf(rect);
        int place = roots.FindIndex(other => OrderOf(other) > order);
        roots.Insert(place < 0 ? roots.Count : place, rect);
    }

    static int OrderOf(RectTransform rect) => rect.Get<UICanvas>()?.order ?? 0;

    static void Refresh()
    {
        for (int i = 0; i < roots.Count; i++) UILayout.Freshen(roots[i], Size);
    }

    static void Listen()
    {
        Refresh();
        foreach (var next in Devices.Events.ToArray())
        {
            UIPointers.Handle(next);
            UIFocus.Handle(next);
        }
        UIPointers.Tick();
        UIFocus.Tick();
    }
}
