/*
 * Build lays a grid over the lump's bounds and takes it through four passes that share the arrays
 * of one instance. Sample fills in distances, negative inside, and lists the blocks near the
 * surface; only these go on. FindCrossings notes where the surface passes through each of their
 * cells, Settle merges those cells into vertices, and Connect joins the vertices with quads.
 * Connect also looks into neighbouring blocks, so all blocks must be settled before the first is
 * connected.
 */
using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>
/// Turns a lump into a mesh: one vertex in each cell that the surface crosses, and one for a whole cube of cells where
/// the surface is nearly flat.
/// </summary>
public sealed class SurfaceNet
{
    /// <summary>
    /// Must be a power of two, because Settle halves a cube down to single cells: 4, 2, 1.
    /// </summary>
    const int Block = 4;

    /// <summary>Many times what the largest cloud takes.</summary>
    const int MostCells = 2_000_000;

    readonly record struct Crossing(Vector3 Point, Vector3 Normal);

    readonly Lump lump;
    readonly float cell, tolerance;
    readonly Vector3 low;
    readonly int nx, ny, nz, stepY, stepZ;
    readonly float[] values;
    /// <summary>
    /// crossingOf holds the index in crossings plus 1, so that 0 means none. vertexOf holds what
    /// addVertex returned, and means something only in cubes where Settle made a vertex, since 0
    /// can be a vertex too.
    /// </summary>
    readonly int[] crossingOf, vertexOf;
    readonly List<Crossing> crossings = [];
    readonly Func<Vector3, Vector3, ulong, int> addVertex;

    SurfaceNet(Lump lump, float cell, float tolerance, Func<Vector3, Vector3, ulong, int> addVertex)
    {
        (this.lump, this.cell, this.tolerance, this.addVertex) = (lump, cell, tolerance, addVertex);
        (low, Vector3 high) = lump.Bounds(cell * 2);
        Vector3 size = (high - low) / cell;
        if (size.X * size.Y * size.Z > MostCells) throw new InvalidOperationException("It is too large for such small cells.");
        (nx, ny, nz) = (Blocks(size.X), Blocks(size.Y), Blocks(size.Z));
        (stepY, stepZ) = (nx, nx * ny);
        values = new float[nx * ny * nz];
        crossingOf = new int[values.Length];
        vertexOf = new int[values.Length];

        // Counts samples, not cells: the smallest multiple of Block that is at least two more than
        // the whole cells, so the last sample lies beyond the upper bound. 10.3 cells give 15 / 4
        // * 4 = 12 samples, 11 cells give 16.
        static int Blocks(float cells) => ((int)cells + 1 + Block) / Block * Block;
    }

    /// <param name="addQuad">Takes corners that go round the front anticlockwise.</param>
    /// <param name="tolerance">How far the mesh may leave the surface to save triangles, in metres.</param>
    public static void Build(Lump lump, float cell, float tolerance, Func<Vector3, Vector3, ulong, int> addVertex, Action<int, int, int, int> addQuad)
    {
        SurfaceNet net = new(lump, cell, tolerance, addVertex);
        List<(int X, int Y, int Z, ulong Shapes)> blocks = net.Sample();
        foreach (var (x, y, z, _) in blocks) net.FindCrossings(x, y, z);
        foreach (var (x, y, z, shapes) in blocks) net.Settle(x, y, z, Block, shapes);
        foreach (var (x, y, z, _) in blocks) net.Connect(x, y, z, addQuad);
    }

    /// <summary>Samples the field, and finds the blocks near the surface with the shapes that matter there.</summary>
    List<(int, int, int, ulong)> Sample()
    {
        List<(int, int, int, ulong)> blocks = [];
        // The middle taken below is 1.5 cells from the block's first sample, and the block's last
        // cells end 2.5 cells beyond it. Their farthest corner is thus 2.5 × √3 = 4.33 cells away,
        // just within this reach of 4.4.
        float reach = cell * Block * 1.1f;
        for (int bz = 0; bz < nz; bz += Block)
            for (int by = 0; by < ny; by += Block)
                for (int bx = 0; bx < nx; bx += Block)
                {
                    Vector3 middle = low + (new Vector3(bx, by, bz) + new Vector3((Block - 1) * 0.5f)) * cell;
                    ulong shapes = lump.Near(middle, reach);
                    float distance = lump.Distance(middle, shapes);
                    bool far = MathF.Abs(distance) > reach;
                    if (!far) blocks.Add((bx, by, bz, shapes));
                    // A far block gets one distance throughout, which saves asking the lump 64
                    // times; its sign still tells inside from outside.
                    for (int z = bz; z < bz + Block; z++)
                        for (int y = by; y < by + Block; y++)
                            for (int x = bx; x < bx + Block; x++)
                                values[x + y * stepY + z * stepZ] = far ? distance : lump.Distance(low + new Vector3(x, y, z) * cell, shapes);
                }
        return blocks;
    }

    void FindCrossings(int bx, int by, int bz)
    {
        // A cell reads the samples one step further on each axis, so the last sample of the grid
        // starts no cell.
        for (int z = bz; z < Math.Min(bz + Block, nz - 1); z++)
            for (int y = by; y < Math.Min(by + Block, ny - 1); y++)
                for (int x = bx; x < Math.Min(bx + Block, nx - 1); x++)
                {
                    int i = x + y * stepY + z * stepZ;
                    if (Cross(i) is not { } crossing) continue;
                    crossings.Add(crossing with { Point = low + (new Vector3(x, y, z) + crossing.Point) * cell });
                    crossingOf[i] = crossings.Count;
                }
    }

    /// <summary>The middle of the crossings of a cell's edges, or nothing.</summary>
    Crossing? Cross(int i)
    {
        ReadOnlySpan<float> corners =
        [
            values[i], values[i + 1], values[i + stepY], values[i + stepY + 1],
            values[i + stepZ], values[i + stepZ + 1], values[i + stepZ + stepY], values[i + stepZ + stepY + 1]
        ];
        int inside = 0;
        foreach (float corner in corners) inside += corner < 0 ? 1 : 0;
        if (inside is 0 or 8) return null;

        Vector3 sum = default, normal = default;
        int count = 0;
        for (int a = 0; a < 8; a++)
        {
            // Corners weighted by their distances add up to the direction in which the distance
            // grows, which is outwards.
            normal += (Corner(a) - new Vector3(0.5f)) * corners[a];
            for (int bit = 1; bit < 8; bit <<= 1)
            {
                int b = a | bit;
                if (b == a || corners[a] < 0 == corners[b] < 0) continue;
                // The place along the edge where the distance would be 0 if it changed evenly:
                // corners of -1 and 3 give -1 / -4 = 0.25. The signs differ, so the divisor is not
                // 0. Taking only bits that a lacks visits each edge once.
                sum += Vector3.Lerp(Corner(a), Corner(b), corners[a] / (corners[a] - corners[b]));
                count++;
            }
        }
        return new(sum / count, Vector3.Normalize(normal));
    }

    static Vector3 Corner(int i) => new(i & 1, i >> 1 & 1, i >> 2);

    /// <summary>Makes one vertex for a cube of cells, or halves the cube where that would show.</summary>
    void Settle(int x, int y, int z, int size, ulong shapes)
    {
        Vector3 point = default, normal = default;
        int count = 0;
        ForCells(x, y, z, size, i =>
        {
            if (crossingOf[i] == 0) return;
            Crossing crossing = crossings[crossingOf[i] - 1];
            point += crossing.Point;
            normal += crossing.Normal;
            count++;
        });
        if (count == 0) return;
        point /= count;
        // Normals that agree add up to their count, and bend is 0; the more they spread, the
        // shorter the sum. Two normals 60° apart have a mean length of 0.87 and a bend of 0.37, so
        // a cube 4 cells wide scores about 1.5 cells, and is halved if the tolerance is 0.3 cells.
        float width = cell * size, bend = MathF.Sqrt(MathF.Max(1 - normal.Length() / count, 0));
        if (size > 1 && (width * bend > tolerance || lump.HasBorder(point, width * 0.8f, shapes)))
        {
            size /= 2;
            for (int i = 0; i < 8; i++) Settle(x + (i & 1) * size, y + (i >> 1 & 1) * size, z + (i >> 2) * size, size, shapes);
            return;
        }
        var (distance, slope) = lump.Slope(point, shapes);
        // The mean of the crossings lies off a curved surface, so one Newton step pulls it back.
        // At a distance of 0.01 with a slope of length 0.5, the factor is 0.04 and the move 0.02.
        // The floor and the clamp keep a nearly flat field from throwing the vertex far out of its
        // cube.
        point -= slope * Math.Clamp(distance / MathF.Max(slope.LengthSquared(), 0.05f), -width * 0.5f, width * 0.5f);
        int vertex = addVertex(point, Vector3.Normalize(slope), shapes);
        // The whole cube shares the vertex, so quads between its own cells come out with repeated
        // corners, and addQuad has to cope with them.
        ForCells(x, y, z, size, i => vertexOf[i] = vertex);
    }

    void ForCells(int x, int y, int z, int size, Action<int> act)
    {
        for (int k = 0; k < size; k++)
            for (int j = 0; j < size; j++)
                for (int i = 0; i < size; i++)
                    act(x + i + (y + j) * stepY + (z + k) * stepZ);
    }

    /// <summary>The four cells around an edge make a quad when the surface crosses that edge.</summary>
    void Connect(int bx, int by, int bz, Action<int, int, int, int> addQuad)
    {
        // Starts at 1 because Edge looks one cell back on two axes, and ends early because it
        // looks one sample ahead along the third.
        for (int z = Math.Max(bz, 1); z < Math.Min(bz + Block, nz - 1); z++)
            for (int y = Math.Max(by, 1); y < Math.Min(by + Block, ny - 1); y++)
                for (int x = Math.Max(bx, 1); x < Math.Min(bx + Block, nx - 1); x++)
                {
                    int i = x + y * stepY + z * stepZ;
                    Edge(i, 1, stepY, stepZ);
                    Edge(i, stepY, stepZ, 1);
                    Edge(i, stepZ, 1, stepY);
                }

        void Edge(int i, int along, int side1, int side2)
        {
            bool inside = values[i] < 0;
            if (inside == values[i + along] < 0) return;
            // The cells around the edge, anticlockwise when seen from its far end; this relies on
            // the axes being passed in cyclic order (x, y, z). If the near end is inside, the
            // front faces the far end and the order stands; otherwise it is reversed.
            int a = vertexOf[i], b = vertexOf[i - side1], c = vertexOf[i - side1 - side2], d = vertexOf[i - side2];
            if (inside) addQuad(a, b, c, d);
            else addQuad(d, c, b, a);
        }
    }
}
