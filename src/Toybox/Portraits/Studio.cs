using System.Numerics;
using Knockabout.Engine.Settings;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Portraits;

/// <summary>Sets the scenes of portraits. Views and places are given as the viewer has them: x to the right, z towards the camera.</summary>
static class Studio
{
    static readonly Lazy<string> folder = new(() => BuildCache.Folder("portraits", typeof(Studio).Assembly));

    /// <summary>Paths also come from packs' tables, and the picture is kept under them: none leads out of the folder.</summary>
    public static Portrait Portrait(string path, int width, int height, Func<Portrait.Scene> compose) =>
        path.Contains("..", StringComparison.Ordinal) || Path.IsPathRooted(path) ? throw new FormatException("no picture has such a name") : new(width, height, compose, Path.Combine(folder.Value, path));

    /// <param name="add">Gets a list that waits for its meshes.</param>
    /// <param name="shadows">Middle and radius of what throws shadows.</param>
    public static Portrait.Scene Scene(Action<DrawList> add, View view, Vector4 shadows)
    {
        var list = new DrawList { Waits = true };
        add(list);
        return new(list, new View(AcrossZ(view.Eye), AcrossZ(view.Target), view.Degrees), new Light { ShadowArea = shadows * new Vector4(1, 1, -1, 1) });
    }

    /// <summary>From a place on the table, as the viewer has it, to the world; toys then face the camera.</summary>
    public static Matrix4x4 OnTable(in Matrix4x4 place) => AcrossX(place) * Turn(180);

    /// <summary>The angle that shows so much to each side of what is that far away.</summary>
    public static float AngleFor(float half, float distance) => MathF.Atan(half / distance) * 360 / MathF.PI;
}
