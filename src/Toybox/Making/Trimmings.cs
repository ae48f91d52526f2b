using System.Numerics;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;

namespace Knockabout.Toybox.Making;

/// <summary>What many props wear: paints, eyes, hoops, straps and wind-up keys.</summary>
public static class Trimmings
{
    public static readonly Surface Red = Surface.Lacquer(0xFF5145), Gold = Surface.Lacquer(Palette.Sun), Green = Surface.Lacquer(0x2FCB86);
    public static readonly Surface Blue = Surface.Lacquer(0x3FAEF5), Violet = Surface.Lacquer(0x8462F5), Pink = Surface.Lacquer(0xFF7FA8);
    public static readonly Surface Cream = Surface.Paint(Palette.Cream), Dark = Surface.Lacquer(0x3B3050), Oak = Surface.Wood(0xD99A55), Rope = Surface.Felt(0xE2BE86);

    public static Matrix4x4 Stretch(float x, float y, float z) => Matrix4x4.CreateScale(x, y, z);

    /// <summary>Lays what stands upright so that it points ahead.</summary>
    public static Matrix4x4 Ahead(float x, float y, float z) => Turn(0, 0, 90) * Move(x, y, z);

    /// <summary>Evenly spaced values, with both ends.</summary>
    public static IEnumerable<float> Steps(int count, float from, float to) => Enumerable.Range(0, count + 1).Select(i => from + (to - from) * i / count);

    /// <summary>A pair of bulging eyes that look ahead from a place between them.</summary>
    public static void Eyes(this MeshBuilder mesh, Matrix4x4 place, float radius, float apart)
    {
        foreach (int side in new[] { -1, 1 })
            mesh.Eye(Move(side * apart, 0, 0) * place, radius, -side * 0.16f);
    }

    /// <param name="look">To which side, −0.3 to 0.3.</param>
    public static void Eye(this MeshBuilder mesh, Matrix4x4 place, float radius, float look)
    {
        Matrix4x4 eye = Scale(radius) * place;
        mesh.In(Stretch(1, 1.15f, 0.6f) * eye).Ball(1, Cream, 10);
        mesh.In(Stretch(0.58f, 0.66f, 0.3f) * Move(look, -0.05f, 0.42f) * eye).Ball(1, Dark, 8);
        mesh.In(Move(look - 0.2f, 0.24f, 0.66f) * eye).Ball(0.17f, Surface.Glow(0xFFFFFF, 0.4f), 4);
    }

    /// <summary>A simple eye for small things.</summary>
    public static void Bead(this MeshBuilder mesh, Matrix4x4 place, float radius)
    {
        mesh.In(Stretch(1, 1, 0.6f) * Scale(radius) * place).Ball(1, Cream, 6);
        mesh.In(Stretch(0.6f, 0.65f, 0.3f) * Move(0, 0, 0.42f) * Scale(radius) * place).Ball(1, Dark, 5);
    }

    /// <summary>A bent line on the front, such as a mouth or a brow; negative bends hang.</summary>
    public static void Smile(this MeshBuilder mesh, Matrix4x4 place, float width, float bend, float thick, Surface surface) =>
        mesh.In(place).Tube(thick, _ => surface, [.. Steps(8, -1, 1).Select(t => new Vector3(t * width / 2, (t * t - 0.5f) * bend, -t * t * width * 0.12f))]);

    /// <summary>A ring around the y axis.</summary>
    public static void Hoop(this MeshBuilder mesh, float radius, float thick, Surface surface, int steps = 28) =>
        mesh.Lathe([.. Steps(8, 0, MathF.Tau).Select(a => new Vector2(radius, 0) + Around(a) * thick)], surface, steps);

    /// <summary>Turned about the y axis with a profile that changes on the way round; it takes height (0 to 1) and angle. A second surface takes every other eighth.</summary>
    public static void Mould(this MeshBuilder mesh, int rows, int steps, Func<float, float, Vector2> profile, Surface surface, Surface? and = null)
    {
        Vector3 At(float row, float column)
        {
            float angle = column * MathF.Tau / steps;
            Vector2 p = profile(Math.Clamp(row / rows, 0, 1), angle);
            return new(MathF.Sin(angle) * p.X, p.Y, MathF.Cos(angle) * p.X);
        }
        mesh.Sheet(rows, steps, (row, column) =>
        {
            Vector3 normal = Vector3.Cross(At(row, column + 0.3f) - At(row, column - 0.3f), At(row + 0.3f, column) - At(row - 0.3f, column));
            return (At(row, column), row == rows ? Vector3.UnitY : Vector3.Normalize(normal));
        }, (_, column) => column * 8 / steps % 2 == 1 ? and ?? surface : surface);
    }

    public static void Coil(this MeshBuilder mesh, float radius, float height, float thick, int turns, Surface surface) =>
        mesh.Tube(thick, _ => surface, [.. Steps(turns * 12, 0, turns * MathF.Tau).Select(a => new Vector3(MathF.Cos(a) * radius, a / (turns * MathF.Tau) * height, MathF.Sin(a) * radius))]);

    /// <summary>A flat band along a path; size gives half its width and thickness from start (0) to end (1).</summary>
    public static void Strap(this MeshBuilder mesh, Vector3 up, Func<float, Vector2> size, Surface top, Surface bottom, params Vector3[] path)
    {
        const int Sides = 12;
        int last = path.Length - 1;
        mesh.Sheet(last, Sides, (row, side) =>
        {
            Vector3 ahead = Vector3.Normalize(path[Math.Min(row + 1, last)] - path[Math.Max(row - 1, 0)]);
            Vector3 across = Vector3.Normalize(Vector3.Cross(ahead, up)), above = Vector3.Cross(across, ahead);
            Vector2 half = Vector2.Max(size((float)row / last), new(0.0005f)), turn = Around(side * MathF.Tau / Sides);
            return (path[row] + across * turn.X * half.X + above * turn.Y * half.Y, Vector3.Normalize(across * turn.X / half.X + above * turn.Y / half.Y));
        }, (_, side) => side < Sides / 2 ? top : bottom);
    }

    /// <summary>A flash of lightning, 1 m high.</summary>
    public static void Bolt(this MeshBuilder mesh, Matrix4x4 place, Surface surface) =>
        mesh.In(place).Cutout([new(0.16f, 0.5f), new(-0.26f, -0.05f), new(-0.03f, -0.05f), new(-0.16f, -0.5f), new(0.26f, 0.08f), new(0.03f, 0.08f)], 0.14f, surface);

    /// <summary>A clockwork key that sticks out upward.</summary>
    public static void Key(this MeshBuilder mesh, Matrix4x4 place)
    {
        mesh.In(place).Drum(0.018f, 0.09f, 0.006f, Gold, Gold, steps: 14);
        foreach (int side in new[] { -1, 1 })
            mesh.In(Turn(0, 0, 90) * Stretch(1, 0.85f, 1) * Move(side * 0.052f, 0.12f, 0) * place).Hoop(0.042f, 0.018f, Gold, 16);
    }

    /// <summary>A pistol grip below the origin, leaning back, with its trigger.</summary>
    public static void Handle(this MeshBuilder mesh, Matrix4x4 place, Surface surface)
    {
        mesh.In(Move(0, -0.10f, 0) * Turn(0, 0, 14) * place).Box(new(0.085f, 0.24f, 0.11f), 0.04f, surface);
        mesh.In(Turn(0, 90) * Move(0, -0.05f, 0.10f) * place).Hoop(0.05f, 0.014f, Gold, 16);
    }

    /// <summary>An open pipe along y.</summary>
    public static void Pipe(this MeshBuilder mesh, float radius, float length, float flare, Surface surface, Surface band, int steps = 28)
    {
        float lip = radius * 0.16f, wide = radius + flare;
        Vector2[] profile =
        [
            new(0, 0), new(radius * 0.8f, 0), new(radius, lip), new(radius, length * 0.12f), new(radius * 1.1f, length * 0.13f), new(radius * 1.1f, length * 0.2f), new(radius, length * 0.21f),
            new(radius, length * 0.76f), new(wide, length - lip), new(wide, length), new(wide - lip, length + lip * 0.6f), new(wide - 2 * lip, length), new(radius * 0.7f, length * 0.7f), new(0, length * 0.68f)
        ];
        mesh.Lathe(profile, (row, _) => row is 4 or 5 or 8 or 9 or 10 ? band : row > 10 ? Dark : surface, steps);
    }
}
