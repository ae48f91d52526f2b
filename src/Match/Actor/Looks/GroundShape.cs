using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>A flat figure that lies on the ground ahead of who stands at its origin: a fill and a border.</summary>
sealed class GroundShape
{
    const float Border = 0.07f, Head = 0.9f, AboveGround = 0.05f, DeepestFall = 30;
    const float Ankle = 0.1f, DeepestStep = 0.4f, UnderRail = 0.25f;
    const int Steps = 40;

    static readonly int ground = Layers.Mask("Ground", "Static", "StaticGrab", "Wall");
    static readonly Dictionary<string, GroundShape> known = [];

    readonly Model fill, border;
    readonly Dictionary<(uint, float), Effect> coloured = [];

    /// <param name="outline">Anticlockwise, with x to the right and y ahead; from the middle, no part hides another.</param>
    GroundShape(Vector2[] outline, Vector2 middle)
    {
        var inner = new Vector2[outline.Length];
        for (int i = 0; i < outline.Length; i++) inner[i] = outline[i] + Inward(outline, i) * Border;
        fill = Flat([middle, .. inner], (i, next) => [0, 1 + i, 1 + next]);
        border = Flat([.. outline, .. inner], (i, next) => [i, next, outline.Length + next, i, outline.Length + next, outline.Length + i]);

        Model Flat(Vector2[] points, Func<int, int, int[]> corners) => new(() => new Mesh(
            [.. points.Select(p => new Vertex(new(p.X, 0, p.Y), Vector3.UnitY, Surface.Glow(0xFFFFFF, 0)))],
            [.. Enumerable.Range(0, outline.Length).SelectMany(i => corners(i, (i + 1) % outline.Length)).Select(i => (ushort)i)]));
    }

    /// <summary>Where figures lie for somebody up there; nowhere over a drop.</summary>
    public static Vector3? GroundBelow(Vector3 place) =>
        PhysicsQueries.Ray(place, -Vector3.UnitY, DeepestFall, ground, out var below) ? below.Point + Vector3.UnitY * AboveGround : null;

    /// <summary>
    /// Where a circle lies around somebody's feet, pressed flat by what is nearer than its rim: beyond a rail it would come
    /// out as a line below it, and beyond an edge hang in the air.
    /// </summary>
    public static Matrix4x4 Around(Vector3 feet, float radius)
    {
        var (left, right, back, front) = (Room(-Vector3.UnitX), Room(Vector3.UnitX), Room(-Vector3.UnitZ), Room(Vector3.UnitZ));
        return Matrix4x4.CreateScale((left + right) / 2 / radius, 1, (back + front) / 2 / radius)
            * Matrix4x4.CreateTranslation(feet + new Vector3(right - left, 0, front - back) / 2);

        float Room(Vector3 way)
        {
            var (ankle, rim) = (Vector3.UnitY * Ankle, feet + way * radius);
            if (PhysicsQueries.Ray(feet + ankle, way, radius, ground, out var rail)) return MathF.Min(rail.Distance + UnderRail, radius);
            if (PhysicsQueries.Ray(rim + ankle, -Vector3.UnitY, Ankle + DeepestStep, ground, out _)) return radius;
            return PhysicsQueries.Ray(rim - ankle, -way, radius, ground, out var edge) ? radius - edge.Distance : radius;
        }
    }

    public void Lay(DrawList list, uint colour, Vector3 feet, Vector3 ahead)
    {
        var side = Vector3.Cross(Vector3.UnitY, ahead);
        list.Add(In(colour), new(side.X, side.Y, side.Z, 0, 0, 1, 0, 0, ahead.X, ahead.Y, ahead.Z, 0, feet.X, feet.Y, feet.Z, 1), 0);
    }

    /// <param name="density">How much of the ground its inside hides.</param>
    public Effect In(uint colour, float density = 0.25f)
    {
        if (!coloured.TryGetValue((colour, density), out var effect))
            coloured[(colour, density)] = effect = new Effect(Part(fill, density), Part(border, 0.85f)) { Loops = true };
        return effect;

        Emitter Part(Model shape, float opacity) => new(shape, 1, 0)
        {
            Vary = 0, Size = 1, Sizes = Vector4.One, Facing = Facing.Still, Colours = [colour], Opacity = new(opacity),
        };
    }

    public static GroundShape Circle(float radius) => Find($"circle {radius}", () => new(Arc(radius, 0, MathF.Tau, Steps), default));

    /// <param name="angle">In degrees.</param>
    public static GroundShape Cone(float angle, float radius) => Find($"cone {angle} {radius}", () =>
    {
        float half = angle * MathF.PI / 360;
        return new([Vector2.Zero, .. Arc(radius, MathF.PI / 2 - half, 2 * half, Steps)], new(0, radius * 0.5f));
    });

    public static GroundShape Arrow(float width, float length) => Find($"arrow {width} {length}", () =>
    {
        float side = width / 2, neck = length - Head;
        return new([new(-side, 0.5f), new(side, 0.5f), new(side, neck), new(side + 0.3f, neck), new(0, length), new(-side - 0.3f, neck), new(-side, neck)], new(0, neck));
    });

    static GroundShape Find(string name, Func<GroundShape> make)
    {
        if (!known.TryGetValue(name, out var shape)) known[name] = shape = make();
        return shape;
    }

    static Vector2[] Arc(float radius, float from, float angle, int steps) =>
        [.. Enumerable.Range(0, steps).Select(i => from + angle * i / (angle >= MathF.Tau ? steps : steps - 1)).Select(a => new Vector2(MathF.Cos(a), MathF.Sin(a)) * radius)];

    /// <summary>So that the border has the same width on both sides of a corner.</summary>
    static Vector2 Inward(Vector2[] outline, int corner)
    {
        var here = outline[corner];
        var before = Vector2.Normalize(here - outline[(corner + outline.Length - 1) % outline.Length]);
        var after = Vector2.Normalize(outline[(corner + 1) % outline.Length] - here);
        var (left, right) = (new Vector2(-before.Y, before.X), new Vector2(-after.Y, after.X));
        return (left + right) / MathF.Max(1 + Vector2.Dot(left, right), 0.3f);
    }
}
