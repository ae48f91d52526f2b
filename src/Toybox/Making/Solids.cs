using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>Rounded basic forms; everything on the stage is put together from these.</summary>
public static class Solids
{
    /// <summary>A box with round edges around the origin.</summary>
    public static void Box(this MeshBuilder mesh, Vector3 size, float round, Surface surface)
    {
        int bend = round < 0.06f ? 1 : round < 0.3f ? 2 : 3;
        Vector3 half = size / 2, core = half - new Vector3(round);
        for (int axis = 0; axis < 3; axis++)
            for (int sign = -1; sign <= 1; sign += 2)
                mesh.Sheet(bend * 2 + 1, bend * 2 + 1, (row, column) => Point(axis, sign, row, column), (_, _) => surface);

        // A point of the cube's grid, pulled onto the round edge of its core.
        (Vector3, Vector3) Point(int axis, int sign, int row, int column)
        {
            Vector3 cube = default;
            cube[axis] = half[axis] * sign;
            cube[(axis + 1) % 3] = Line(row, half[(axis + 1) % 3]);
            cube[(axis + 2) % 3] = Line(column, half[(axis + 2) % 3]);
            Vector3 inner = Vector3.Clamp(cube, -core, core);
            Vector3 normal = Vector3.Normalize(cube - inner);
            return (inner + normal * round, normal);
        }

        float Line(int i, float end) => i <= bend ? -end + round * i / bend : end - round * (bend * 2 + 1 - i) / bend;
    }

    /// <summary>Turns a profile of (radius, height) points about the y axis; a repeated point makes a hard edge.</summary>
    public static void Lathe(this MeshBuilder mesh, Vector2[] profile, Func<int, int, Surface> surface, int steps = 28)
    {
        Vector2[] normals = [.. profile.Select((_, i) => ProfileNormal(profile, i))];
        mesh.Sheet(profile.Length - 1, steps, (row, column) =>
        {
            float angle = column * MathF.Tau / steps;
            Vector3 outward = new(MathF.Sin(angle), 0, MathF.Cos(angle));
            Vector3 Turned(Vector2 p) => outward * p.X + Vector3.UnitY * p.Y;
            return (Turned(profile[row]), Turned(normals[row]));
        }, surface);
    }

    public static void Lathe(this MeshBuilder mesh, Vector2[] profile, Surface surface, int steps = 28) => mesh.Lathe(profile, (_, _) => surface, steps);

    public static void Ball(this MeshBuilder mesh, float radius, Surface surface, int rings = 12) =>
        mesh.Lathe([.. Enumerable.Range(0, rings + 1).Select(i => Around(i * MathF.PI / rings - MathF.PI / 2) * radius)], surface, rings * 2);

    /// <summary>A cylinder with round rims, standing on the origin, striped in bands around it or along it.</summary>
    public static void Drum(this MeshBuilder mesh, float radius, float height, float round, Surface first, Surface second, int bands = 1, bool upright = false, int steps = 32)
    {
        const int Bend = 3;
        List<Vector2> profile = [new(0, 0)];
        for (int i = 0; i <= Bend; i++) profile.Add(new Vector2(radius - round, round) + Around(i * MathF.PI / 2 / Bend - MathF.PI / 2) * round);
        int rows = upright ? 1 : bands;
        for (int i = 1; i < rows; i++) profile.Add(new(radius, round + (height - 2 * round) * i / rows));
        for (int i = 0; i <= Bend; i++) profile.Add(new Vector2(radius - round, height - round) + Around(i * MathF.PI / 2 / Bend) * round);
        profile.Add(new(0, height));
        mesh.Lathe([.. profile], (row, column) => (upright ? column * bands / steps : Math.Clamp(row - Bend - 1, 0, rows - 1)) % 2 == 0 ? first : second, steps);
    }

    /// <summary>A rope or pipe along points.</summary>
    public static void Tube(this MeshBuilder mesh, float radius, Func<int, Surface> surface, params Vector3[] path)
    {
        const int Sides = 8;
        Vector3 across = Vector3.UnitY;
        (Vector3 Across, Vector3 Up)[] frames = [.. path.Select((_, i) => Frame(i))];
        mesh.Sheet(path.Length - 1, Sides, (row, side) =>
        {
            Vector2 turn = Around(side * MathF.Tau / Sides);
            Vector3 normal = frames[row].Across * turn.X + frames[row].Up * turn.Y;
            return (path[row] + normal * radius, normal);
        }, (row, _) => surface(row));

        // Each frame is the last one, bent along, so that the skin does not twist.
        (Vector3, Vector3) Frame(int i)
        {
            Vector3 ahead = Vector3.Normalize(path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)]);
            if (MathF.Abs(Vector3.Dot(across, ahead)) > 0.95f) across = Vector3.UnitX;
            across = Vector3.Normalize(across - ahead * Vector3.Dot(across, ahead));
            return (across, Vector3.Cross(across, ahead));
        }
    }

    /// <summary>
    /// A flat shape in x and y with a soft edge: flags, stars, boards cut to a form. Its middle must see all of its edge.
    /// Given a round of its own it may be thick and has sharper corners, like a building block.
    /// </summary>
    public static void Cutout(this MeshBuilder mesh, Vector2[] outline, float thickness, Surface surface, float round = 0)
    {
        float half = thickness / 2;
        if (round == 0) round = half;
        else outline = [.. outline.SelectMany((p, i) => Corner(outline[(i + outline.Length - 1) % outline.Length], p, outline[(i + 1) % outline.Length], round))];
        (float Inset, float Depth, Vector2 Normal)[] front = [(9, half, new(0, 1)), (1, half, new(0, 1)), (0.3f, half - 0.3f * round, new(0.7f, 0.7f)), (0, half - round, new(1, 0))];
        var back = front.Reverse().Select(r => (r.Inset, Depth: -r.Depth, Normal: r.Normal with { Y = -r.Normal.Y }));
        (float Inset, float Depth, Vector2 Normal)[] rows = [.. front, .. half == round ? back.Skip(1) : back];
        mesh.Sheet(rows.Length - 1, outline.Length, (row, column) =>
        {
            Vector2 point = outline[column % outline.Length];
            Vector2 along = outline[(column + 1) % outline.Length] - outline[(column + outline.Length - 1) % outline.Length];
            Vector2 outward = Vector2.Normalize(new(along.Y, -along.X));
            if (Vector2.Dot(outward, point) < 0) outward = -outward;
            var (inset, depth, normal) = rows[row];
            Vector2 place = inset > 1 ? Vector2.Zero : point - outward * inset * round;
            return (new Vector3(place, depth), new Vector3(outward * normal.X, normal.Y));
        }, (_, _) => surface);
    }

    static Vector2[] Corner(Vector2 before, Vector2 corner, Vector2 after, float round)
    {
        Vector2 a = corner + Vector2.Normalize(before - corner) * round, b = corner + Vector2.Normalize(after - corner) * round;
        return [a, Vector2.Lerp((a + b) / 2, corner, 0.4f), b];
    }

    public static Vector2[] Star(int points, float outer, float inner) =>
        [.. Enumerable.Range(0, points * 2).Select(i => Around(i * MathF.PI / points + MathF.PI / 2) * (i % 2 == 0 ? outer : inner))];

    public static Vector2 Around(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    static Vector2 ProfileNormal(Vector2[] profile, int i)
    {
        Vector2 along = profile[Math.Min(i + 1, profile.Length - 1)] - profile[Math.Max(i - 1, 0)];
        return along == default ? Vector2.UnitX : Vector2.Normalize(new(along.Y, -along.X));
    }
}
