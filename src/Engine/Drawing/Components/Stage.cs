using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>Everything that can be seen at the moment, from where, and in which light.</summary>
public static class Stage
{
    const int FewPuppets = 5;

    static readonly List<Visual> visuals = [];
    static readonly List<Camera> cameras = [];
    static readonly Light daylight = new();

    /// <summary>The camera that was switched on last; null while screens cover everything.</summary>
    public static Camera? Camera => cameras.Count > 0 ? cameras[^1] : null;

    public static Light Light { get; private set; } = daylight;

    /// <summary>How dazzled the player is whose eyes the camera lends, from 0 to 1.</summary>
    public static float Dazzle { get; set; }

    /// <summary>So many puppets that nobody looks at one of them for long.</summary>
    public static bool IsCrowded => visuals.Count(visual => visual is PuppetView) > FewPuppets;

    public static void Collect(DrawList list, float blend)
    {
        foreach (var visual in visuals)
            if (visual.Owner.Layer != Layers.Hidden) Add(visual, list, blend);
    }

    /// <summary>Nothing is seen of a puppet, say, that only a pack's table knows; the others are.</summary>
    static void Add(Visual visual, DrawList list, float blend)
    {
        try
        {
            visual.AddTo(list, blend);
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            list.Tint = default;
            Log.Failure($"{visual.GetType().Name} of {visual.Owner.Name}", e);
        }
    }

    /// <summary>Where a point of the world appears on the screen, in pixels from the upper left; null behind the camera.</summary>
    public static Vector2? OnScreen(Vector3 point, float blend = 1)
    {
        if (Camera is not { } camera) return null;
        var screen = Input.Devices.ScreenSize;
        var seen = camera.View(blend).Project(point, screen.X / screen.Y);
        return seen.Z > View.Near ? new Vector2(seen.X, seen.Y) * screen : null;
    }

    internal static void Enter(Visual visual) => visuals.Add(visual);

    internal static void Leave(Visual visual) => visuals.Remove(visual);

    internal static void Enter(Camera camera) => cameras.Add(camera);

    internal static void Leave(Camera camera) => cameras.Remove(camera);

    internal static void Illuminate(Light? light) => Light = light ?? daylight;
}
