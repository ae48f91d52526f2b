using System.Numerics;

namespace Knockabout.Engine.Navigation;

/// <summary>
/// Where puppets can stand and walk, measured with plumb lines a quarter of a metre apart. Each line keeps up to three
/// floors above each other. A place's margin tells how many places lie between it and the nearest brink or wall; places
/// without a margin can't be walked. A height is not a number where there is nothing, and infinite where there is no standing.
/// </summary>
public sealed partial class WalkGrid
{
    public const float Cell = 0.25f;

    /// <summary>How much higher the next place may be to be reached in stride, up a slope.</summary>
    public const float Stride = 0.2f;

    /// <summary>Nobody rolls up a higher step, nor up the end of a see-saw that stands higher.</summary>
    const float Kerb = 0.09f, LowEnd = 0.16f;

    const int Floors = 3, MostMargin = 3, MostLayers = 32;
    const float Headroom = 1.3f, Flat = 0.8f, Hair = 0.01f;

    static readonly int[] columns = [1, -1, 0, 0, 1, 1, -1, -1], rows = [0, 0, 1, -1, 1, -1, 1, -1];

    readonly List<Block> known = [], changed = [], inRow = [], changedInRow = [];
    float[] heights = [], undersides = [];
    byte[] margins = [];
    bool[] tips = [];
    Vector2[] rises = [];
    Vector2 corner;
    int width, depth;

    /// <summary>Measures anew where something has come, gone or moved since the last time.</summary>
    /// <param name="reach">How far the grid may stretch from the world's middle, in metres.</param>
    public void Measure(List<Block> blocks, float reach)
    {
        FindChanges(blocks);
        if (changed.Count == 0) return;
        bool isWhole = Spread(blocks, reach);
        for (int row = 0; row < depth; row++) MeasureRow(row, blocks, isWhole);
        BridgeGaps(blocks);
        Array.Clear(margins);
        for (int margin = 1; margin <= MostMargin; margin++) WidenMargins(margin);
    }

    void FindChanges(List<Block> blocks)
    {
        changed.Clear();
        for (int i = 0; i < Math.Max(blocks.Count, known.Count); i++)
        {
            if (i < blocks.Count && i < known.Count && blocks[i] == known[i]) continue;
            if (i < blocks.Count) changed.Add(blocks[i]);
            if (i < known.Count) changed.Add(known[i]);
        }
        known.Clear();
        known.AddRange(blocks);
    }

    /// <summary>Answers whether places have got other numbers.</summary>
    bool Spread(List<Block> blocks, float reach)
    {
        var before = (corner, width, depth);
        Vector3 low = new(reach), high = new(-reach);
        foreach (var block in blocks) (low, high) = (Vector3.Min(low, block.Low), Vector3.Max(high, block.High));
        (low, high) = (Vector3.Max(low, new(-reach)), Vector3.Min(high, new(reach)));
        corner = new Vector2(MathF.Floor(low.X / Cell), MathF.Floor(low.Z / Cell)) * Cell;
        width = Math.Max(0, (int)((high.X - corner.X) / Cell) + 1);
        depth = Math.Max(0, (int)((high.Z - corner.Y) / Cell) + 1);
        // Whatever swings over the edge of an arena widens the grid and narrows it again.
        if (heights.Length >= width * depth * Floors) return before != (corner, width, depth);

        heights = new float[width * depth * Floors];
        margins = new byte[heights.Length];
        tips = new bool[heights.Length];
        rises = new Vector2[heights.Length];
        undersides = new float[width * depth];
        PrepareSearch();
        return true;
    }

    void MeasureRow(int row, List<Block> blocks, bool isWhole)
    {
        float z = corner.Y + (row + 0.5f) * Cell;
        FindThoseAt(z, changed, changedInRow, Cell); // bridges over gaps depend on the next place, too
        if (!isWhole && changedInRow.Count == 0) return;
        FindThoseAt(z, blocks, inRow, 0);

        Span<Block.Layer> layers = stackalloc Block.Layer[MostLayers];
        for (int column = 0; column < width; column++)
        {
            float x = corner.X + (column + 0.5f) * Cell;
            if (!isWhole && !HasChangedAt(x)) continue;
            int count = 0;
            float underside = float.PositiveInfinity;
            foreach (var block in inRow)
                if (count < MostLayers && block.Cut(x, z, out var layer)) underside = MathF.Min(underside, (layers[count++] = layer).Bottom);
            undersides[row * width + column] = underside;
            int place = (row * width + column) * Floors;
            var floors = heights.AsSpan(place, Floors);
            floors.Fill(float.NaN);
            FindFloors(layers[..count], floors, rises.AsSpan(place, Floors), tips.AsSpan(place, Floors));
        }
    }

    static void FindThoseAt(float z, List<Block> blocks, List<Block> found, float margin)
    {
        found.Clear();
        foreach (var block in blocks)
            if (block.Low.Z - margin <= z && block.High.Z + margin >= z) found.Add(block);
    }

    bool HasChangedAt(float x)
    {
        foreach (var block in changedInRow)
            if (block.Low.X - Cell <= x && block.High.X + Cell >= x) return true;
        return false;
    }

    /// <summary>A floor is a flat top with nothing in the way of a head above it.</summary>
    static void FindFloors(ReadOnlySpan<Block.Layer> layers, Span<float> floors, Span<Vector2> rises, Span<bool> tips)
    {
        int count = 0;
        foreach (var layer in layers)
        {
            if (layer.Flatness < Flat || count == Floors || !IsFree(layer.Top, layers)) continue;
            if (!HasFloorAt(layer.Top, floors[..count])) (floors[count], rises[count], tips[count++]) = (layer.Top, layer.Rise, layer.Tips);
        }
        if (count == 0 && layers.Length > 0) floors[0] = float.PositiveInfinity;
    }

    static bool IsFree(float height, ReadOnlySpan<Block.Layer> layers)
    {
        foreach (var layer in layers)
            if (layer.Top > height + Hair && layer.Bottom < height + Headroom) return false;
        return true;
    }

    /// <summary>Where two slabs overlap there is one floor: nobody could walk from the one to the other.</summary>
    static bool HasFloorAt(float height, ReadOnlySpan<float> floors)
    {
        foreach (float floor in floors)
            if (MathF.Abs(floor - height) <= Hair) return true;
        return false;
    }

    /// <summary>Nobody falls into a gap as wide as a foot.</summary>
    void BridgeGaps(List<Block> blocks)
    {
        for (int row = 1; row < depth - 1; row++)
            for (int column = 1; column < width - 1; column++)
            {
                int place = (row * width + column) * Floors;
                if (!float.IsNaN(heights[place])) continue;
                if (!Bridge(place, Floors, Vector3.UnitX, blocks)) Bridge(place, width * Floors, Vector3.UnitZ, blocks);
            }
    }

    bool Bridge(int place, int step, Vector3 way, List<Block> blocks)
    {
        float one = heights[place - step], other = heights[place + step], between = (one + other) / 2;
        if (!(MathF.Abs(one - other) < Stride)) return false;
        var middle = PointOf(place) with { Y = between };
        if (!HasGround(middle - way * Cell / 2, blocks) && !HasGround(middle + way * Cell / 2, blocks)) return false;
        heights[place] = between;
        tips[place] = tips[place - step] && tips[place + step];
        rises[place] = new Vector2(way.X, way.Z) * (other - one) / (2 * Cell);
        return true;
    }

    static bool HasGround(Vector3 point, List<Block> blocks)
    {
        foreach (var block in blocks)
            if (block.Cut(point.X, point.Z, out var layer) && MathF.Abs(layer.Top - point.Y) < Stride) return true;
        return false;
    }

    void WidenMargins(int margin)
    {
        for (int row = 1; row < depth - 1; row++)
            for (int column = 1; column < width - 1; column++)
                for (int floor = 0; floor < Floors; floor++)
                {
                    int place = (row * width + column) * Floors + floor;
                    if (margins[place] == margin - 1 && float.IsFinite(heights[place]) && HasAllNeighbours(place, margin - 1)) margins[place] = (byte)margin;
                }
    }

    /// <summary>The place one step further, if it can be reached in stride. Ways 0 to 3 go straight, 4 to 7 across.</summary>
    int Neighbour(int place, int way)
    {
        int cell = place / Floors * Floors + (columns[way] + rows[way] * width) * Floors;
        for (int floor = cell; floor < cell + Floors; floor++)
            if (IsInStride(place, floor)) return floor;
        return -1;
    }

    bool IsInStride(int from, int to)
    {
        float up = heights[to] - heights[from];
        if (tips[from] != tips[to]) return MathF.Abs(up) < LowEnd;
        return MathF.Abs(up) < Stride && (up < Kerb || StepUp(from, to) < Kerb);
    }

    /// <summary>Halfway between two places, where the slopes of both end.</summary>
    float StepUp(int from, int to)
    {
        int first = from / Floors, last = to / Floors;
        var half = new Vector2(last % width - first % width, last / width - first / width) * Cell / 2;
        return heights[to] - heights[from] - Vector2.Dot(rises[from] + rises[to], half);
    }

    bool HasAllNeighbours(int place, int margin)
    {
        for (int way = 0; way < 8; way++)
        {
            int next = Neighbour(place, way);
            if (next < 0 || margins[next] < margin) return false;
        }
        return true;
    }
}
