/*
 * Portrays one prop or one wearable thing in a square picture, by composing a scene and a camera
 * that fits it. Prop takes its pose from the table of stances and its camera from Frame, which
 * measures the turned bounds; Thing has one pose for the back and one for other slots, and judges
 * its camera from the mesh's size. Both place the model through Studio.OnTable, so their measuring
 * must mirror with AcrossX before it applies the same pose, or the picture is off centre.
 */
using System.Numerics;
using Knockabout.Toybox.Props;
using Knockabout.Toybox.Puppets;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Portraits;

/// <summary>Props, hats, glasses and held things alone on a clear ground.</summary>
static class ThingPortraits
{
    const int Size = 256;
    const float Distance = 12, Margin = 1.06f;

    static readonly Vector3 toEye = Vector3.Normalize(new(0, 0.24f, 1));

    /// <summary>How props lie that don't stand, turned and leaning, in degrees.</summary>
    static readonly Dictionary<string, (float Turn, float Lean)> stances = new()
    {
        ["freezing-gun"] = (62, 0), ["ice-machine"] = (62, 0), ["boxing-glove-gun"] = (62, 0), ["boxing-glove"] = (-70, 0), ["arc-gun"] = (62, 0), ["plunger-launcher"] = (62, 0), ["small-rocket-launcher"] = (62, 0),
        ["big-rocket-launcher"] = (62, 0), ["small-rocket"] = (62, 0), ["big-rocket"] = (62, 0), ["swing-hammer"] = (30, 0), ["giant-hammer"] = (30, 0), ["confusion-bomb"] = (8, 0),
        ["whoopee-cushion"] = (8, 52), ["fish"] = (62, 0), ["rubber-duck"] = (28, 0), ["shield"] = (-12, 0), ["frying-pan"] = (-10, 0), ["jet-pack"] = (160, 0), ["bomber-pack"] = (160, 0),
        ["spring-shoe"] = (24, 0), ["toy-bike"] = (58, 0), ["air-bag"] = (6, 0), ["surprise-box"] = (-18, 0), ["small-chest"] = (-12, 0),
        ["treasure-chest"] = (-15, 0), ["surprise-chest"] = (-15, 0), ["lucky-chest"] = (-15, 0), ["welcome-box"] = (-18, 0), ["big-chest"] = (-18, 0), ["paw-ball"] = (20, 0),
    };

    public static Portrait Prop(string path, string name) => Studio.Portrait(path, Size, Size, () =>
    {
        var toy = AllProps.Find(name).Finish();
        // The table wins; an unlisted power box is turned by -10 degrees, and other unlisted props
        // stay as modelled.
        var (turn, lean) = stances.GetValueOrDefault(name, name.StartsWith("power-box", StringComparison.Ordinal) ? (-10, 0) : default);
        var place = Turn(0, 0, lean) * Turn(turn);
        return Studio.Scene(list => toy.AddTo(list, Studio.OnTable(place), loaded: true), Frame(toy, place), new(0, 0.5f, 0, 1.5f));
    });

    public static Portrait Thing(string path) => Studio.Portrait(path, Size, Size, () =>
    {
        var thing = Things.Find(path);
        var mesh = thing.Body.Mesh;
        var place = Turn(thing.Slot == Slot.Back ? 160 : -16, 8);
        var middle = Vector3.Transform(AcrossX((mesh.Low + mesh.High) / 2), place);
        var size = mesh.High - mesh.Low;
        // Half the longest side and 26 percent more, with depth counted by half: 0.4 wide, 0.3
        // high and 1.0 deep gives 0.5 * 0.63 = 0.315.
        float half = MathF.Max(MathF.Max(size.X, size.Z * 0.5f), size.Y) * 0.63f;
        var view = new View(middle + Vector3.Normalize(new(0, 0.2f, 1)) * Distance, middle, Studio.AngleFor(half, Distance));
        return Studio.Scene(list => list.Add(mesh, Studio.OnTable(place)), view, new(0, middle.Y, 0, 1.5f));
    });

    /// <summary>Just wide enough for the prop and what it is loaded with.</summary>
    static View Frame(Toy toy, Matrix4x4 place)
    {
        var (low, high) = toy.Bounds;
        // A shot is measured from its own origin, so its bounds move to the gun point before the
        // two boxes are joined.
        if (toy.Shot?.Bounds is { } shot) (low, high) = (Vector3.Min(low, toy.GunPoint + shot.Low), Vector3.Max(high, toy.GunPoint + shot.High));
        var up = Vector3.Cross(toEye, Vector3.UnitX);
        // These start the wrong way round, so that the first corner sets both.
        Vector2 least = new(9), most = new(-9);
        for (int i = 0; i < 8; i++)
        {
            // The bits of i choose the corner: 5 takes high X, low Y and high Z.
            var corner = Vector3.Transform(AcrossX(new Vector3((i & 1) == 0 ? low.X : high.X, (i & 2) == 0 ? low.Y : high.Y, (i & 4) == 0 ? low.Z : high.Z)), place);
            var seen = new Vector2(corner.X, Vector3.Dot(corner, up));
            (least, most) = (Vector2.Min(least, seen), Vector2.Max(most, seen));
        }
        Vector2 middle = (least + most) / 2, half = (most - least) / 2;
        // Depth along the line of sight is left out, as it doesn't shift the middle of the
        // picture.
        var target = new Vector3(middle.X, 0, 0) + up * middle.Y;
        return new(target + toEye * Distance, target, Studio.AngleFor(MathF.Max(half.X, half.Y) * Margin, Distance));
    }
}
