using System.Numerics;

namespace Knockabout.Engine.Navigation;

/// <summary>From points in the scene to places on the grid and back.</summary>
public sealed partial class WalkGrid
{
    /// <summary>Puppets are where their chest is, so the floor may lie that far below.</summary>
    const float ChestHeight = 1.5f;

    /// <summary>Nobody who runs on stops at anything lower.</summary>
    const float KneeHeight = 0.45f;

    /// <summary>The nearest point on which one can stand.</summary>
    public bool Nearest(Vector3 point, float radius, int mask, out Vector3 found)
    {
        int place = PlaceNear(point, radius, mask);
        found = place < 0 ? point : Onto(place, point);
        return place >= 0;
    }

    /// <summary>Whether somebody who runs straight on falls. A wall or ropes stop them before, the raised end of a see-saw doesn't.</summary>
    public bool HasBrink(Vector3 from, Vector3 way, float distance)
    {
        float height = from.Y;
        for (float far = 0; far <= distance; far += Cell / 2)
        {
            var point = from + way * far;
            int cell = CellAt(point.X, point.Z);
            if (cell < 0) return true;
            int floor = TopFloor(cell, height + KneeHeight), top = TopFloor(cell);
            if (floor >= 0 && heights[floor] > height - ChestHeight) height = heights[floor];
            else return top < 0 || heights[top] <= height || undersides[cell / Floors] > height + KneeHeight;
        }
        return false;
    }

    /// <summary>The highest that isn't above the limit, or -1.</summary>
    int TopFloor(int cell, float limit = float.PositiveInfinity)
    {
        int top = -1;
        for (int floor = cell; floor < cell + Floors; floor++)
            if (heights[floor] <= limit && (top < 0 || heights[floor] > heights[top])) top = floor;
        return top;
    }

    int PlaceNear(Vector3 point, float radius, int mask)
    {
        int reach = (int)MathF.Ceiling(radius / Cell);
        int middleColumn = (int)MathF.Floor((point.X - corner.X) / Cell), middleRow = (int)MathF.Floor((point.Z - corner.Y) / Cell);
        int best = -1;
        float nearest = float.MaxValue;
        for (int row = Math.Max(0, middleRow - reach); row <= Math.Min(depth - 1, middleRow + reach); row++)
            for (int column = Math.Max(0, middleColumn - reach); column <= Math.Min(width - 1, middleColumn + reach); column++)
                for (int place = (row * width + column) * Floors, end = place + Floors; place < end; place++)
                {
                    if (!IsOpen(place, mask)) continue;
                    float distance = DistanceTo(place, point, radius);
                    if (distance < nearest) (best, nearest) = (place, distance);
                }
        return best;
    }

    /// <summary>A floor overhead is further away than it looks.</summary>
    float DistanceTo(int place, Vector3 point, float radius)
    {
        var way = Onto(place, point) - point;
        float aside = new Vector2(way.X, way.Z).Length();
        if (aside > radius || -way.Y > MathF.Max(radius, ChestHeight) || way.Y > radius) return float.MaxValue;
        return aside + (way.Y > 0 ? Stride + way.Y * 4 : -way.Y * 0.5f);
    }

    /// <summary>The point itself, moved onto the place.</summary>
    Vector3 Onto(int place, Vector3 point)
    {
        var middle = PointOf(place);
        return new(Math.Clamp(point.X, middle.X - Cell / 2, middle.X + Cell / 2), middle.Y, Math.Clamp(point.Z, middle.Z - Cell / 2, middle.Z + Cell / 2));
    }

    Vector3 PointOf(int place)
    {
        int cell = place / Floors;
        return new(corner.X + (cell % width + 0.5f) * Cell, heights[place], corner.Y + (cell / width + 0.5f) * Cell);
    }

    int CellAt(float x, float z)
    {
        int column = (int)MathF.Floor((x - corner.X) / Cell), row = (int)MathF.Floor((z - corner.Y) / Cell);
        return column < 0 || row < 0 || column >= width || row >= depth ? -1 : (row * width + column) * Floors;
    }

    bool IsOpen(int place, int mask) => margins[place] > 0 && (mask >> (margins[place] == 1 ? Areas.Rim : Areas.Walkable) & 1) != 0;
}
