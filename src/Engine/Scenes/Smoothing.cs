/*
 * Lists the objects whose Smooth is on. Remember snaps them, which gives DrawnMatrix its starting
 * point, and IsNeeded also looks at the parents, because a smooth parent carries its children
 * along.
 */
namespace Knockabout.Engine.Scenes;

/// <summary>Keeps where the smoothly drawn objects stood a tick ago.</summary>
static class Smoothing
{
    static readonly List<SceneObject> objects = [];

    public static void Set(SceneObject thing, bool isSmooth)
    {
        if (isSmooth) objects.Add(thing);
        else objects.Remove(thing);
    }

    public static void Remember()
    {
        foreach (var thing in objects) thing.Snap();
    }

    public static bool IsNeeded(SceneObject? thing)
    {
        for (; thing is not null; thing = thing.Parent)
            if (thing.Smooth) return true;
        return false;
    }
}
