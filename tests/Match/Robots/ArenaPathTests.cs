/*
 * Checks the robots' navigation grid against the blocks of real arenas. BlocksAt takes an arena's
 * solids at one moment, WalkGrid measures them, and Walk retraces a path in small steps, asking
 * FaultAt whether there is ground underfoot and room for the body. Faults are gathered as text, so
 * that one run can report several. Two further tests look for a needless leap and compare a grid
 * that is measured again and again with a new one.
 */
using System.Numerics;
using Knockabout.Engine.Navigation;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Tests.Robots;

public class ArenaPathTests
{
    /// <summary>
    /// Foot is the width from which a gap is no longer bridged, Unevenness the difference in height
    /// below which two surfaces count as the same ground.
    /// </summary>
    const float Foot = 0.4f, Unevenness = 0.4f;

    /// <summary>Walks every path between two spawns, at several moments of the arena's timetable.</summary>
    [Theory]
    [InlineData("Sky")]
    [InlineData("Kitchen")]
    [InlineData("Bath")]
    [InlineData("Train")]
    [InlineData("Yard")]
    [InlineData("Pitch")]
    public void No_path_leads_over_an_edge_or_through_a_solid(string name)
    {
        var arena = new Arena(name);
        var grid = new WalkGrid();
        List<Corner> path = [];
        List<string> faults = [];
        foreach (float time in new[] { 0f, 9.5f, 13f })
        {
            var blocks = BlocksAt(arena, time);
            grid.Measure(blocks, 12);
            foreach (var from in arena.Spawns)
                foreach (var to in arena.Spawns)
                    if (from != to && grid.FindPath(from + Vector3.UnitY, to + Vector3.UnitY, Areas.All, path)) Walk(path, blocks, faults);
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults.Distinct().Take(10)));
    }

    /// <summary>Where board and bed overlap in the bath the way led up onto the tray, and down again.</summary>
    [Fact]
    public void Nobody_climbs_who_can_walk()
    {
        var grid = new WalkGrid();
        List<Corner> path = [];
        grid.Measure(BlocksAt(new Arena("Bath"), 0), 12);
        Assert.True(grid.FindPath(new(3.9f, 0.2f, 1.3f), new(3.4f, 0, 0), Areas.All, path));
        Assert.DoesNotContain(path, c => c.IsLeap);
    }

    /// <summary>Only what has moved is measured again.</summary>
    [Theory]
    [InlineData("Sky")]
    [InlineData("Train")]
    [InlineData("Yard")]
    public void An_arena_in_motion_has_the_ground_that_it_would_have_at_rest(string name)
    {
        var arena = new Arena(name);
        var grid = new WalkGrid();
        for (float time = 0; time < 16; time += 0.5f)
        {
            var blocks = BlocksAt(arena, time);
            var fresh = new WalkGrid();
            grid.Measure(blocks, 12);
            fresh.Measure(blocks, 12);
            // Goes row by row in steps of 0.3: once X has reached 10, the next point starts at -10
            // again with Z raised by 0.3.
            for (var point = new Vector3(-10, 1, -6); point.Z < 6; point = point.X < 10 ? point with { X = point.X + 0.3f } : new(-10, 1, point.Z + 0.3f))
                Assert.Equal((fresh.Nearest(point, 0.3f, Areas.All, out var there), there), (grid.Nearest(point, 0.3f, Areas.All, out var here), here));
        }
    }

    static List<Block> BlocksAt(Arena arena, float time) =>
        [.. arena.Solids.Select(s => new Block(s.Form, s.Size, s.Place * (s.Mover?.At(time) ?? Matrix4x4.Identity)))];

    static void Walk(List<Corner> path, List<Block> blocks, List<string> faults)
    {
        for (int i = 1; i < path.Count; i++)
        {
            var (from, to) = (path[i - 1].Place, path[i].Place);
            if (path[i].IsLeap)
            {
                if (to.Y > from.Y + WalkGrid.HighestClimb || Vector3.Distance(from, to) > 4) faults.Add($"leap from {from} to {to}");
                continue;
            }
            float foot = from.Y; // at the foot of a ramp the straight line runs above the ground
            // The divisor keeps the samples 0.1 apart: a leg of length 2 advances way by 0.05. Two
            // corners in one place give an infinite step, hence a single sample.
            for (float way = 0; way <= 1; way += 0.1f / Vector3.Distance(from, to))
            {
                var point = Vector3.Lerp(from, to, way);
                // Follows the ground from the last height: the highest top close to it wins, and
                // where there is none the old height stays, for FaultAt to judge.
                foot = blocks.Select(b => b.Cut(point.X, point.Z, out var layer) ? layer.Top : float.MinValue).Where(top => MathF.Abs(top - foot) < Unevenness).DefaultIfEmpty(foot).Max();
                if (FaultAt(point with { Y = foot }, blocks) is { } fault) faults.Add($"{fault} at {point} from {from} to {to}");
            }
        }
    }

    static string? FaultAt(Vector3 point, List<Block> blocks)
    {
        // A block is in the way if it rises more than 0.4 above the foot and begins less than 1
        // above it. What is lower is a step, what begins higher leaves headroom.
        if (blocks.Exists(b => b.Cut(point.X, point.Z, out var layer) && layer.Top > point.Y + Unevenness && layer.Bottom < point.Y + 1)) return "a solid";
        return GapAt(point, Vector3.UnitX, blocks) < Foot || GapAt(point, Vector3.UnitZ, blocks) < Foot ? null : "no ground";
    }

    /// <summary>
    /// Feels both ways from the point, up to Foot each: ground 0.1 back and 0.2 ahead gives about
    /// 0.3, which is bridged, while nothing on either side gives about 0.8.
    /// </summary>
    static float GapAt(Vector3 point, Vector3 way, List<Block> blocks)
    {
        float before = 0, behind = 0;
        while (before < Foot && !IsCarried(point - way * before, blocks)) before += 0.02f;
        while (behind < Foot && !IsCarried(point + way * behind, blocks)) behind += 0.02f;
        return before + behind;
    }

    static bool IsCarried(Vector3 point, List<Block> blocks) =>
        blocks.Exists(b => b.Cut(point.X, point.Z, out var layer) && MathF.Abs(layer.Top - point.Y) < Unevenness);
}
