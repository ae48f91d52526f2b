/*
 * Adds larger stage parts to a MeshBuilder by computing their points from rules: boards, cloth,
 * ropes, checks and water. Workshop picks a public method by an element's name and calls it with
 * sizes and surfaces read from the attributes. Each method appends to the mesh it is given and
 * returns nothing; the two tone tables are shared, and only read. Parts are placed by matrix
 * products whose left factor acts first, so a turn written before a move turns the part about its
 * own origin.
 */
using System.Numerics;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;

namespace Knockabout.Toybox.Arenas;

/// <summary>Larger things that are knitted by rules rather than put together from forms.</summary>
public static class Stagecraft
{
    /// <summary>
    /// Board takes its tone number modulo the length, so tones may be added or dropped as long as
    /// one is left.
    /// </summary>
    static readonly uint[] plankTones = [0xE9B87C, 0xE2AC6C, 0xEFC48C, 0xDDA463, 0xE8B576];
    static readonly uint[] flagTones = [0xFF6B5E, 0xFFC93C, 0x3DDC97, 0x56C1FF, 0x8B6CFF];

    /// <summary>A planked floor with a round painted rim; its top is at y 0 and its middle at the origin.</summary>
    public static void Deck(this MeshBuilder mesh, Vector3 size, Attributes look)
    {
        const float Rim = 0.22f;
        float width = size.X, depth = size.Z;
        Surface rim = look.Surface, side = look.Second;
        // The row count is rounded and the boards are then stretched to fill the depth exactly: a
        // depth of 6 leaves 5.56 inside the rim, which gives 13 rows of about 0.428. When the
        // count rounds to 0 no board is laid.
        int count = (int)MathF.Round((depth - 2 * Rim) / 0.42f);
        float plank = (depth - 2 * Rim) / count, length = width - 2 * Rim;
        for (int i = 0; i < count; i++)
        {
            // Each row is two boards, joined at changing places.
            float joint = length * (0.35f + 0.3f * (i * 7 % 5) / 4f), z = -depth / 2 + Rim + plank * (i + 0.5f);
            // The joint steps through 0.35, 0.5, 0.65, 0.425 and 0.575 of the length and repeats
            // every five rows, so neighbouring rows don't part at the same place. The tone numbers
            // of a row differ by 2, which keeps its two boards apart in colour.
            Board(-length / 2, joint, z, i * 3);
            Board(-length / 2 + joint, length - joint, z, i * 3 + 2);
        }
        foreach (int end in new[] { -1, 1 })
        {
            // Each bar's middle lies half a rim inside the edge, so its outer face ends flush with
            // the given size. Its top is at -0.09 + 0.12 = 0.03, a little above the boards.
            mesh.In(Move(0, -0.09f, end * (depth - Rim) / 2)).Box(new(width, 0.24f, Rim), 0.10f, rim);
            mesh.In(Turn(90) * Move(end * (width - Rim) / 2, -0.09f, 0)).Box(new(depth, 0.24f, Rim), 0.10f, rim);
        }
        mesh.In(Move(0, -0.40f, 0)).Box(new(width - 0.2f, 0.46f, depth - 0.2f), 0.12f, side);
        // The top of this slab is at -0.10 + 0.06 = -0.04, the same height to which Plank bends
        // its edges, so no hole opens in the gaps of 0.012.
        mesh.In(Move(0, -0.10f, 0)).Box(new(width - 0.2f, 0.12f, depth - 0.2f), 0.02f, Surface.Wood(0x8A5A34)); // shows between the boards

        void Board(float from, float boardLength, float z, int tone) =>
            mesh.In(Move(from + boardLength / 2, 0, z)).Plank(boardLength - 0.012f, plank - 0.012f, Surface.Wood(plankTones[tone % plankTones.Length]));
    }

    /// <summary>Only the top of a board, with its edges bent down.</summary>
    static void Plank(this MeshBuilder mesh, float length, float width, Surface surface)
    {
        const float Round = 0.018f;
        // Turns a grid index from 0 to 3 into a coordinate: for a half of 1 they are -1, -0.982,
        // 0.982 and 1. The middle cell takes nearly all of the board, the outer ones just the bent
        // edge.
        static float Line(int i, float half) => i < 2 ? -half + i * Round : half - (3 - i) * Round;
        mesh.Sheet(3, 3, (row, column) =>
        {
            Vector3 outward = new(column == 0 ? -1 : column == 3 ? 1 : 0, 0, row == 0 ? -1 : row == 3 ? 1 : 0);
            bool edge = outward != default;
            // Edge points get a normal that leans outward and a little up, so the narrow border is
            // shaded as if it were round.
            return (new(Line(column, length / 2), edge ? -0.04f : 0, Line(row, width / 2)), edge ? Vector3.Normalize(outward + Vector3.UnitY * 0.4f) : Vector3.UnitY);
        }, (_, _) => surface);
    }

    /// <summary>A row of hanging half-rounds in changing colours, as below a toy theatre's stage.</summary>
    public static void Skirt(this MeshBuilder mesh, float width, Surface first, Surface second)
    {
        // The count is cut to a whole number and the pieces then spread over the full width: 3.2
        // gives 6 pieces about 0.533 apart. Below 0.5 there are none.
        int count = (int)(width / 0.5f);
        // The outline must stay in order around the shape: eleven points over half a turn for the
        // round bottom, then the two upper corners.
        Vector2[] drop = [.. Enumerable.Range(0, 11).Select(i => Around(-i * MathF.PI / 10) * new Vector2(0.235f, 0.34f)), new(-0.235f, 0.16f), new(0.235f, 0.16f)];
        for (int i = 0; i < count; i++)
        {
            float x = (i - (count - 1) / 2f) * width / count;
            mesh.In(Move(x, 0, 0)).Cutout(drop, 0.06f, i % 2 == 0 ? first : second);
            mesh.In(Move(x, -0.16f, 0.04f)).Ball(0.045f, Surface.Lacquer(Palette.Sun), 4);
        }
    }

    /// <summary>A line of flags that sags between two points.</summary>
    public static void Bunting(this MeshBuilder mesh, Vector3 from, Vector3 to, float sag, int flags)
    {
        // The factor 4t(1 - t) is 0 at both ends and 1 in the middle, so the line meets its two
        // points and hangs by exactly the given sag halfway.
        Vector3 At(float t) => Vector3.Lerp(from, to, t) - Vector3.UnitY * sag * 4 * t * (1 - t);
        mesh.Tube(0.018f, _ => Surface.Felt(0xE2BE86), [.. Enumerable.Range(0, 17).Select(i => At(i / 16f))]);
        Vector2[] flag = [new(-0.17f, 0), new(0.17f, 0), new(0.09f, -0.21f), new(0, -0.40f), new(-0.09f, -0.21f)];
        float turn = MathF.Atan2(from.Z - to.Z, to.X - from.X) * 180 / MathF.PI;
        for (int i = 0; i < flags; i++)
        {
            float t = (i + 0.5f) / flags;
            Vector3 place = At(t);
            // The height is compared 0.01 before and after t, which is 0.02 of the line, hence the
            // same share of the distance as the run.
            float slope = MathF.Atan2(At(t + 0.01f).Y - At(t - 0.01f).Y, Vector3.Distance(from, to) * 0.02f) * 180 / MathF.PI;
            // The outline is raised by 0.17 to lie around its middle and the finished flag lowered
            // again before it is turned, so it swings about its upper edge and hangs from the
            // line.
            mesh.In(Move(0, -0.17f, 0) * Turn(turn, slope) * Move(place.X, place.Y, place.Z)).Cutout([.. flag.Select(p => p + new Vector2(0, 0.17f))], 0.025f, Surface.Felt(flagTones[i % flagTones.Length]));
        }
    }

    /// <summary>A curtain in round folds, hanging down from the origin. Its cloth goes on above it: tall windows see higher than others.</summary>
    /// <param name="isTied">A cord gathers it at its middle.</param>
    public static void Curtain(this MeshBuilder mesh, float width, float height, int side, bool isTied)
    {
        const int Rows = 18, Columns = 48;
        const float Above = 8;
        Vector3 Point(float row, float column)
        {
            // Row 0 lies 8 above the origin, row 1 at the origin and row 19 at the full height
            // below it. Rows and columns are floats because the normals are taken from half steps.
            float v = row < 1 ? (row - 1) * Above / height : (row - 1) / Rows, u = column / Columns;
            // A tied curtain narrows to 0.45 of its width at 0.62 of its height and widens
            // smoothly away from there; at 0.82 it is back to about 0.8.
            float gather = !isTied ? 1 : 1 - 0.55f * MathF.Exp(-MathF.Pow((v - 0.62f) / 0.2f, 2));
            return new(side * u * width * gather, -v * height, 0.13f * MathF.Sin(u * MathF.Tau * 6) * (0.6f + 0.4f * gather));
        }
        mesh.Sheet(Rows + 1, Columns, (row, column) =>
        {
            Vector3 normal = Vector3.Cross(Point(row, column + 0.5f) - Point(row, column - 0.5f), Point(row - 0.5f, column) - Point(row + 0.5f, column));
            // A side of -1 mirrors x, which would turn the cross product round, so multiplying by
            // the side points the normal the same way for both curtains.
            return (Point(row, column), Vector3.Normalize(normal * side));
        }, (row, _) => row == Rows ? Surface.Felt(Palette.Sun) : Surface.Felt(0xE8434A));
        // The cord sits at the same 0.62 as the gathering. It spans -0.03 to 0.49 of the width,
        // just more than the 0.45 that the cloth has there.
        if (isTied) mesh.In(Move(side * width * 0.23f, -height * 0.62f, 0.0f)).Box(new(width * 0.52f, 0.12f, 0.36f), 0.055f, Surface.Lacquer(Palette.Sun));
    }

    /// <summary>Woven checks: where stripes cross the colour is full, where one runs it is half. Lies flat at y 0.</summary>
    public static void Checks(this MeshBuilder mesh, Vector3 size, Vector3 cell, Surface ground, Surface stripe)
    {
        // Cells are stretched to fit whole numbers of them, at least one each way: 1.2 with cells
        // of 0.5 gives two of 0.6.
        int rows = Math.Max((int)MathF.Round(size.Z / cell.Z), 1), columns = Math.Max((int)MathF.Round(size.X / cell.X), 1);
        Surface half = ground with { Colour = Colour.Lerp(ground.Colour, stripe.Colour, 0.5f) };
        mesh.Sheet(rows, columns,
            (row, column) => (new(((float)column / columns - 0.5f) * size.X, 0, ((float)row / rows - 0.5f) * size.Z), Vector3.UnitY),
            (row, column) => (row % 2 + column % 2) switch { 0 => ground, 1 => half, _ => stripe });
    }

    /// <summary>Water with round waves; crisp patches of the second colour play on it.</summary>
    public static void Pool(this MeshBuilder mesh, Vector3 size, float cell, Surface deep, Surface light)
    {
        int rows = (int)(size.Z / cell), columns = (int)(size.X / cell);
        // The long 1L keeps the product from wrapping round, and the room is checked before the
        // array is allocated.
        mesh.CheckRoom((rows + 1L) * (columns + 1));
        int[] vertices = new int[(rows + 1) * (columns + 1)];
        for (int i = 0; i < vertices.Length; i++)
        {
            float x = (i % (columns + 1) / (float)columns - 0.5f) * size.X, z = (i / (columns + 1) / (float)rows - 0.5f) * size.Z;
            // Two sines are added, so the waves reach up to twice size.Y above and below 0.
            float Height(float x, float z) => size.Y * (MathF.Sin(x * 1.1f + MathF.Sin(z * 0.8f)) + MathF.Sin(z * 1.4f + x * 0.35f));
            Vector3 normal = new(Height(x - 0.1f, z) - Height(x + 0.1f, z), 0.2f, Height(x, z - 0.1f) - Height(x, z + 0.1f));
            float play = MathF.Sin(x * 1.1f + 1.6f * MathF.Sin(z * 0.9f)) + MathF.Sin(z * 2.1f + 1.3f * MathF.Sin(x * 0.8f + 1));
            // The first number of Finish is above zero only where play exceeds 1.05, which
            // confines the second colour to patches. Play itself runs from -2 to 2.
            vertices[i] = mesh.Add(new Vertex(new(x, Height(x, z), z), Vector3.Normalize(normal), deep) { Paint = light.Colour, Finish = new(play - 1.05f, deep.Fuzz, deep.Gloss, Surface.Mirror) });
        }
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                int i = row * (columns + 1) + column;
                // The corners go around the cell; with 7 columns the first is 0, 1, 9, 8.
                mesh.Quad(vertices[i], vertices[i + 1], vertices[i + columns + 2], vertices[i + columns + 1]);
            }
    }

    /// <summary>Ropes that wind around a bent path in x and y, half of them the other way round.</summary>
    public static void Stocking(this MeshBuilder mesh, Vector3[] path, Vector3[] sizes, Surface rope, Surface second)
    {
        const int Ropes = 12;
        const float Twist = 0.21f;
        for (int i = 0; i < Ropes * 2; i++)
        {
            // Ropes come in pairs that start at the same angle, 30 degrees from the next pair, and
            // wind opposite ways. The twist counts per path point, not per length, so a path with
            // more points winds more.
            float start = i / 2 * MathF.Tau / Ropes, twist = i % 2 == 0 ? Twist : -Twist;
            Surface surface = i / 2 % 2 == 0 ? rope : second;
            mesh.Tube(0.035f, _ => surface, [.. path.Select((_, row) => At(row, start + row * twist))]);
        }

        Vector3 At(int row, float angle)
        {
            // The direction is taken between the neighbouring points, clamped at both ends. Sizes
            // needs an entry for every path point.
            Vector3 ahead = Vector3.Normalize(path[Math.Min(row + 1, path.Length - 1)] - path[Math.Max(row - 1, 0)]);
            Vector3 up = new(-ahead.Y, ahead.X, 0);
            return path[row] + up * MathF.Cos(angle) * sizes[row].X + Vector3.UnitZ * MathF.Sin(angle) * sizes[row].Y;
        }
    }

    /// <summary>Ropes crossing in a rectangle that sags by the size's y.</summary>
    public static void Net(this MeshBuilder mesh, Vector3 size, float cell, Surface rope)
    {
        // The factor 16 makes the sag full in the middle, where u and v are 0.5, while the whole
        // border stays at y 0.
        Vector3 At(float u, float v) => new((u - 0.5f) * size.X, -size.Y * 16 * u * (1 - u) * v * (1 - v), (v - 0.5f) * size.Z);
        int across = (int)(size.X / cell), along = (int)(size.Z / cell);
        for (int i = 0; i <= across; i++) mesh.Tube(0.022f, _ => rope, [.. Enumerable.Range(0, 9).Select(k => At((float)i / across, k / 8f))]);
        for (int i = 0; i <= along; i++) mesh.Tube(0.022f, _ => rope, [.. Enumerable.Range(0, 9).Select(k => At(k / 8f, (float)i / along))]);
    }
}
