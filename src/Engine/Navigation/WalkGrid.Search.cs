using System.Numerics;

namespace Knockabout.Engine.Navigation;

/// <summary>The shortest way between two places that keeps away from brinks.</summary>
public sealed partial class WalkGrid
{
    /// <summary>How far up, down and across nothing a puppet jumps, in metres; from higher up it comes further.</summary>
    const float MostDown = 2.6f, MostGap = 1.5f, GapForHeight = 0.6f, LongestLeap = 3.2f;

    /// <summary>Up to here one jumps onto a ledge, and up to there one climbs it.</summary>
    public const float HighestJump = 0.8f, HighestClimb = 1.8f;

    /// <summary>Metres down from which on one falls off an edge, and from the last place on it to the first one below.</summary>
    public const float HighEnough = 0.7f;

    const float NextToEdge = 1.1f;

    const int RoomToStop = 3, RoomToStand = 1, MostVisits = 3000;
    const float LeapCost = 6, GapCost = 16, ClimbCost = 30, ArmsLength = 1, RunUp = 1.2f;

    static readonly float[] costs = [0, 3, 1.5f, 1];

    readonly PriorityQueue<int, float> open = new();
    readonly List<int> steps = [];
    float[] travelled = [];
    int[] origins = [], visits = [];
    int visit;

    /// <summary>Finds corners to walk by. Where the end can't be reached, they lead as near to it as possible.</summary>
    /// <param name="runsOn">How far one still comes as one runs: of two ways round something, the one on which one is already is the shorter one.</param>
    public bool FindPath(Vector3 from, Vector3 to, int mask, List<Corner> corners, Vector3 runsOn = default)
    {
        corners.Clear();
        int start = PlaceNear(from, 0.5f, -1), end = PlaceNear(to, 0.5f, mask);
        if (start >= 0 && heights[start] > from.Y) start = PlaceNear(from, 1, -1); // a ledge beside, while the floor itself begins a step away
        if (start < 0 || end < 0) return false;

        if (!IsClear(start, end))
        {
            int ahead = FloorAt(PointOf(start) + runsOn);
            if (ahead >= 0 && margins[ahead] > 0 && IsClear(start, ahead)) start = ahead;
            end = Search(start, end, mask);
        }
        Straighten(start, end, corners);
        return true;
    }

    void PrepareSearch()
    {
        travelled = new float[heights.Length];
        origins = new int[heights.Length];
        visits = new int[heights.Length];
    }

    /// <summary>Gives the end, or the reachable place nearest to it; the way back to the start lies in the origins.</summary>
    int Search(int start, int end, int mask)
    {
        visit++;
        open.Clear();
        var goal = PointOf(end);
        int best = start, left = MostVisits;
        float nearest = float.MaxValue;
        Reach(start, start, 0, goal);
        while (open.TryDequeue(out int place, out float hope) && left > 0)
        {
            if (place == end) return end;
            float distance = Vector3.Distance(PointOf(place), goal);
            if (hope > travelled[place] + distance + 0.001f) continue; // a shorter way to it was found since
            left--;
            if (distance < nearest) (best, nearest) = (place, distance);
            for (int way = 0; way < 8; way++)
            {
                int next = Neighbour(place, way);
                if (next >= 0 && IsOpen(next, mask)) Reach(next, place, travelled[place] + StepLength(way) * costs[margins[next]], goal);
                else if (Leap(place, way, mask, out float effort) is var landing and >= 0)
                    Reach(landing, place, travelled[place] + Vector3.Distance(PointOf(place), PointOf(landing)) + effort, goal);
            }
        }
        return best;
    }

    void Reach(int place, int origin, float way, Vector3 goal)
    {
        if (visits[place] == visit && travelled[place] <= way) return;
        (visits[place], travelled[place], origins[place]) = (visit, way, origin);
        open.Enqueue(place, way + Vector3.Distance(PointOf(place), goal));
    }

    /// <summary>
    /// Where one lands who jumps straight over a brink, or climbs: the first place on which there is room to stand. What tips throws off whoever jumps at it,
    /// and gives way under whoever jumps off: from there one only steps down.
    /// </summary>
    int Leap(int place, int way, int mask, out float effort)
    {
        float height = heights[place], length = StepLength(way), gap = 0;
        int column = place / Floors % width, row = place / Floors / width;
        bool isClimb = false;
        effort = 0;
        for (float far = length; far <= LongestLeap; far += length)
        {
            (column, row) = (column + columns[way], row + rows[way]);
            if (column < 0 || row < 0 || column >= width || row >= depth) return -1;
            int top = TopFloor((row * width + column) * Floors);
            float down = top < 0 ? float.PositiveInfinity : height - heights[top];
            isClimb |= down < -HighestJump;
            if (isClimb && (gap > 0 || far > ArmsLength || !(down is >= -HighestClimb and < -HighestJump))) return -1;
            if (tips[place] ? !(down is >= 0 and <= HighestJump) : top >= 0 && tips[top]) return -1;
            effort = isClimb ? ClimbCost : tips[place] ? 0 : LeapCost + gap * GapCost;
            if (!(down <= MostDown)) gap += length;
            else if (IsOpen(top, mask)) return gap <= MostGap + down * GapForHeight && HasRoom(top, way, isClimb || tips[place] ? RoomToStand : RoomToStop) ? top : -1;
        }
        return -1;
    }

    /// <summary>Nobody stops at once after a leap. Whoever climbs comes slowly.</summary>
    bool HasRoom(int place, int way, int steps)
    {
        for (int step = 0; step < steps; step++)
        {
            place = Neighbour(place, way);
            if (place < 0 || margins[place] == 0) return false;
        }
        return true;
    }

    static float StepLength(int way) => way < 4 ? Cell : Cell * 1.414f;

    /// <summary>Leaves out the corners that can be cut.</summary>
    void Straighten(int start, int end, List<Corner> corners)
    {
        steps.Clear();
        if (IsClear(start, end)) steps.AddRange(end, start);
        else
        {
            for (int place = end; place != start; place = origins[place]) steps.Add(place);
            steps.Add(start);
        }
        corners.Add(new Corner(PointOf(start), false));
        for (int i = steps.Count - 1; i > 0;)
        {
            int next = i - 1;
            bool isBrink = !IsClear(steps[i], steps[next]), isLeap = isBrink && !tips[steps[i]];
            if (isLeap && !IsStepDown(PointOf(steps[i]), PointOf(steps[next])) && HasGap(steps[i], steps[next])) AddRunUp(steps[i], steps[next], corners);
            while (!isBrink && next > 0 && IsClear(steps[i], steps[next - 1])) next--;
            corners.Add(new Corner(PointOf(steps[next]), isLeap));
            i = next;
        }
    }

    /// <summary>With ground right below the edge nobody has to leap: one lands there however slowly one comes.</summary>
    public static bool IsStepDown(Vector3 from, Vector3 to) => from.Y - to.Y > HighEnough && new Vector2(to.X - from.X, to.Z - from.Z).Length() < NextToEdge;

    /// <summary>Whether one would fall between the two. Where not, one hops from anywhere.</summary>
    bool HasGap(int from, int to)
    {
        Vector3 start = PointOf(from), way = PointOf(to) - start;
        int count = (int)(new Vector2(way.X, way.Z).Length() / Cell * 2);
        for (int i = 1; i < count; i++)
        {
            var point = start + way * i / count;
            int floor = TopFloor(CellAt(point.X, point.Z));
            if (floor < 0 || point.Y - heights[floor] > HighEnough) return true;
        }
        return false;
    }

    /// <summary>Who leaps has to come from the right side: the way leads over a place a little further back.</summary>
    void AddRunUp(int from, int to, List<Corner> corners)
    {
        var takeOff = PointOf(from);
        var way = (PointOf(to) - takeOff) with { Y = 0 };
        int start = FloorAt(takeOff - Vector3.Normalize(way) * RunUp);
        if (start < 0 || margins[start] == 0 || !IsClear(start, from)) return;
        corners.RemoveAt(corners.Count - 1);
        corners.Add(new Corner(PointOf(start), false));
        corners.Add(new Corner(takeOff, false));
    }

    /// <summary>Whether one can walk straight on without coming nearer to a brink than either end is.</summary>
    bool IsClear(int from, int to)
    {
        Vector3 start = PointOf(from), way = PointOf(to) - start;
        int margin = Math.Min(2, (int)Math.Min(margins[from], margins[to])), count = (int)(new Vector2(way.X, way.Z).Length() / Cell * 2) + 1;
        int last = from;
        for (int i = 1; i <= count; i++)
        {
            var point = start + way * i / count;
            int floor = FloorAt(point with { Y = heights[last] });
            if (floor < 0 || margins[floor] < margin || !IsInStride(last, floor)) return false;
            last = floor;
        }
        return MathF.Abs(heights[last] - heights[to]) < Stride;
    }

    int FloorAt(Vector3 point)
    {
        int cell = CellAt(point.X, point.Z);
        if (cell < 0) return -1;
        for (int floor = cell; floor < cell + Floors; floor++)
            if (MathF.Abs(heights[floor] - point.Y) < Stride) return floor;
        return -1;
    }
}
