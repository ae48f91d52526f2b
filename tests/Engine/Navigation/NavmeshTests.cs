/*
 * Builds small grounds out of boxes and asks an agent for paths, nearest points and brinks on
 * them. The constructor lays a surface, an agent of the same type and a floor whose top is at y =
 * 0 and which reaches 5 m from the middle along x and z; tests add obstacles to it and then query.
 * Colliders that move count only after the loop has run for a while, whereas a moved surface
 * counts at once.
 */
using System.Numerics;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Navigation;

public class NavmeshTests : FreshGame
{
    readonly NavmeshAgent agent;
    /// <summary>
    /// FindPath writes its corners here, and the last one is where the path ends, which need not be
    /// the goal that was asked for.
    /// </summary>
    readonly List<Corner> corners = [];

    public NavmeshTests()
    {
        SceneTree.Create("surface").Add<NavmeshSurface>().agentType = 1;
        agent = SceneTree.Create("walker").Add<NavmeshAgent>();
        agent.agentType = 1;
        Box("floor", new(0, -0.5f, 0), new(10, 1, 10));
    }

    [Fact]
    public void A_wall_is_walked_round()
    {
        // Spans x from -5 to 3, so the only way round leads through the gap between 3 and the
        // floor's edge at 5.
        Box("wall", new(-1, 1, 0), new(8, 2, 0.4f));
        Assert.True(agent.FindPath(new(-3, 1, -3), new(-3, 1, 3), Areas.All, corners));
        Assert.Contains(corners, c => c.Place.X > 3.2f);
        Assert.DoesNotContain(corners, c => c.IsLeap);
        Assert.InRange(Vector3.Distance(corners[^1].Place, new(-3, 0, 3)), 0, 0.3f);
    }

    /// <summary>Robots went other ways in a replay, as slabs that overlap were seen in the order in which others had gone before.</summary>
    [Fact]
    public void The_same_scene_has_the_same_floor_again()
    {
        float before = Floor();
        foreach (var thing in new[] { "floor", "slab" }) SceneTree.FindObject(thing)!.Destroy();
        Loop.Run(1);
        Box("floor", new(0, -0.5f, 0), new(10, 1, 10));
        Assert.Equal(before, Floor());

        float Floor()
        {
            // The slab's top is at -0.492 + 0.5 = 0.008, a mere 8 mm above the floor, so which of
            // the two wins shows in the height found. The heights are compared without tolerance,
            // as a replay needs the very same number.
            Box("slab", new(0, -0.492f, 0), new(4, 1, 4));
            Loop.Run(1);
            Assert.True(agent.Sample(new(0, 1, 0), 1, Areas.All, out var found));
            return found.Y;
        }
    }

    /// <summary>Robots ran to and fro before whatever stood in the middle, as the shorter way changed with each step of their rival.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void Whoever_runs_already_goes_on_to_the_same_side(int side)
    {
        Box("wall", new(0, 1, 0), new(4, 2, 0.4f));
        // The start lies 0.4 m off the middle, which makes the way round the other end shorter.
        // The last argument, pointing towards the given side, has to outweigh that.
        Assert.True(agent.FindPath(new(-0.4f * side, 1, -1), new(0, 1, 2), Areas.All, corners, new(1.4f * side, 0, 0)));
        Assert.Contains(corners, c => c.Place.X * side > 2);
    }

    /// <summary>They roll on a ball, which stops at a step: robots ran against it for seconds.</summary>
    [Theory]
    [InlineData(0.05f, false)]
    [InlineData(0.15f, true)]
    public void A_kerb_is_hopped_onto(float height, bool isHop)
    {
        Box("slab", new(3, height / 2, 0), new(4, height, 10));
        Assert.True(agent.FindPath(new(-3, 1, 0), new(3, 1, 0), Areas.All, corners));
        Assert.Equal(isHop, corners.Exists(c => c.IsLeap));
        Assert.Equal(height, corners[^1].Place.Y, 0.01f);
    }

    [Fact]
    public void A_ramp_leads_up_and_a_leap_leads_down()
    {
        Box("stage", new(3, 0.75f, 3), new(4, 1.5f, 4));
        // The tilt of 0.36 lifts the upper end by 2.2 * sin 0.36 = 0.77 m. With the thickness, its
        // top edge is at about 1.48, so 2 cm are left to the stage at 1.5 and can be walked; the
        // lower edge dips just below the floor.
        var ramp = Box("ramp", new(-1, 0.52f, 3), new(4.4f, 0.4f, 2));
        ramp.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.36f);

        Assert.True(agent.FindPath(new(-4, 1, -4), new(3, 2.5f, 3), Areas.All, corners));
        Assert.Equal(1.5f, corners[^1].Place.Y, 0.01f);
        Assert.DoesNotContain(corners, c => c.IsLeap);

        Assert.True(agent.FindPath(new(3, 2.5f, 2), new(3, 1, -3), Areas.All, corners));
        Assert.Single(corners, c => c.IsLeap);
    }

    /// <summary>Whoever sleeps on a ledge has to be within reach, but only of those who can climb it.</summary>
    [Theory]
    [InlineData(1.7f, true)]
    [InlineData(2.1f, false)]
    public void A_ledge_is_climbed_where_hands_reach_it(float height, bool isReachable)
    {
        Box("ledge", new(3, height / 2, 3), new(3, height, 3));
        Assert.True(agent.FindPath(new(-4, 1, 3), new(3, height + 1, 3), Areas.All, corners));
        // FindPath succeeds in both cases. At 2.1 m the path ends on the floor beside the ledge,
        // hence the expected height of 0.
        Assert.Equal(isReachable ? height : 0, corners[^1].Place.Y, 0.01f);
        Assert.Equal(isReachable, corners.Exists(c => c.IsLeap));
    }

    /// <summary>Robots that jumped at a see-saw were thrown off by it, over and over.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_leaps_onto_what_gives_way(bool isFirm)
    {
        // A kinematic body is not moved by loads and counts as firm ground. One that is not
        // kinematic may tip, so the path then has to do without a leap.
        Box("plank", new(3, 0.3f, 3), new(3, 0.6f, 3)).Add<Body>().Kinematic = isFirm;
        Assert.True(agent.FindPath(new(-4, 1, 3), new(3, 1.6f, 3), Areas.All, corners));
        Assert.Equal(isFirm, corners.Exists(c => c.IsLeap));
    }

    /// <summary>Robots took a run-up on a see-saw to leap off its side, and it tipped under them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Off_what_gives_way_one_steps(bool isFirm)
    {
        Box("plank", new(3, 0.25f, 3), new(3, 0.5f, 3)).Add<Body>().Kinematic = isFirm;
        Assert.True(agent.FindPath(new(3, 1.5f, 3), new(-4, 1, 3), Areas.All, corners));
        Assert.InRange(corners[^1].Place.X, -4.2f, -3.8f);
        // The goal on the floor is reached either way; only the manner of leaving the plank
        // differs, with a leap from firm ground and without one from a loose plank.
        Assert.Equal(isFirm, corners.Exists(c => c.IsLeap));
    }

    [Fact]
    public void Ground_that_moves_takes_its_paths_along()
    {
        var raft = Box("raft", new(0, -0.5f, 8), new(4, 1, 4));
        // The point hovers 1 m above the raft while the reach is 0.3 m, so the reach cannot
        // include the height. The raft covers z from 6 to 10: 9 is on it, 11 is not until it has
        // moved by 2.
        Assert.True(agent.Sample(new(0, 1, 9), 0.3f, Areas.All, out _));
        Assert.False(agent.Sample(new(0, 1, 11), 0.3f, Areas.All, out _));

        raft.LocalPosition += Vector3.UnitZ * 2;
        Loop.Run(0.6);
        Assert.True(agent.Sample(new(0, 1, 11), 0.3f, Areas.All, out _));
    }

    /// <summary>A flood lifts all floors: robots stood below theirs until the next look.</summary>
    [Fact]
    public void Who_moves_the_surface_takes_its_paths_along_at_once()
    {
        Assert.True(agent.Sample(new(1, 1, 0), 1, Areas.All, out var before));
        var surface = SceneTree.FindObject("surface")!;
        surface.SetPlace(new(0, 0.4f, 0), Turns.FromAngles(0, 0, 10));
        Assert.True(agent.Sample(new(1, 1, 0), 1, Areas.All, out var after));
        // No tick has run since the surface was moved, so the old paths must have been carried
        // along rigidly, just as ToWorld carries the point. Only the later run looks at the
        // colliders again and finds the floor where it was.
        Assert.Equal(surface.ToWorld(before).Y, after.Y, 0.05f);
        Assert.True(agent.FindPath(new(-3, 1, -3), new(3, 1, 3), Areas.All, corners));
        Assert.Equal(surface.ToWorld(new(3, 0, 3)).Y, corners[^1].Place.Y, 0.05f);

        Loop.Run(0.6);
        Assert.True(agent.Sample(new(1, 1, 0), 1, Areas.All, out after));
        Assert.Equal(0, after.Y, 0.01f); // the floor itself has stayed
    }

    [Fact]
    public void The_brink_can_be_left_out()
    {
        // Areas are bits in a mask, one for each area number; clearing a bit bars that area. The
        // nearest point then lies further in from the edge at x = 5.
        int inner = Areas.All & ~(1 << Areas.Number("Walkable2"));
        Assert.True(agent.Sample(new(4.6f, 1, 0), 1, Areas.All, out var near));
        Assert.True(agent.Sample(new(4.6f, 1, 0), 1, inner, out var safe));
        Assert.True(safe.X < near.X);
        Assert.False(agent.Sample(new(7, 1, 0), 1, Areas.All, out _));
    }

    /// <summary>Robots brake before a brink. Those who braked before walls, too, never got away from them.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.2f, true)]
    [InlineData(0.6f, false)]
    public void A_wall_keeps_from_falling_and_a_kerb_does_not(float height, bool isBrink)
    {
        if (height > 0) Box("border", new(4.8f, height / 2, 0), new(0.4f, height, 10));
        // The edge is 1.5 m ahead. Without a border a look of 1 m ends before it and finds
        // nothing; with one, a look of 3 m goes past it, and only the border's height decides.
        Assert.Equal(isBrink, agent.HasBrink(new(3.5f, 0, 0), Vector3.UnitX, height == 0 ? 1 : 3));
        Assert.False(agent.HasBrink(new(3.5f, 0, 0), -Vector3.UnitX, 3));
    }

    [Fact]
    public void Under_a_raised_plank_one_falls()
    {
        // The plank begins where the floor ends, but its underside is at 0.75, so it neither bars
        // the way nor carries on the ground.
        Box("plank", new(5.6f, 0.8f, 0), new(1.2f, 0.1f, 10));
        Assert.True(agent.HasBrink(new(3.5f, 0, 0), Vector3.UnitX, 3));
    }

    [Fact]
    public void Out_of_reach_means_as_near_as_possible()
    {
        Box("shelf", new(3, 2, 3), new(3, 0.5f, 3));
        Assert.True(agent.FindPath(new(-4, 1, -4), new(3, 3, 3), Areas.All, corners));
        Assert.Equal(0, corners[^1].Place.Y, 0.01f);
        Assert.InRange(Vector3.Distance(corners[^1].Place, new(3, 0, 3)), 0, 2.5f);
    }

    static SceneObject Box(string name, Vector3 middle, Vector3 size)
    {
        var box = SceneTree.Create(name);
        box.Layer = Layers.Ground;
        box.LocalPosition = middle;
        box.Add<BoxCollider>().size = size;
        return box;
    }
}
