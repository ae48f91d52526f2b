using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Tests.Actor;

public class GroundShapeTests : FreshGame
{
    /// <summary>Seen from the camera, what reached beyond a rail was a pale line below it.</summary>
    [Theory]
    [InlineData("Kitchen", -1, -3.5f, -4.1f)]    // nothing is near
    [InlineData("Kitchen", -1, -4.35f, -4.7f)]   // the rail's middle
    [InlineData("Sky", 3, -4.45f, -4.8f)]
    [InlineData("Yard", -0.05f, -4.7f, -5)]      // between two rails, at the lawn's edge
    public void The_players_ring_ends_below_a_rail_and_at_an_edge(string arena, float x, float feet, float end)
    {
        SceneTree.Create("stage").Add<ArenaStage>(stage => stage.arena = arena);
        Loop.Run(0.1f);
        var ring = GroundShape.Around(new(x, 0.05f, feet), 0.6f);
        Assert.Equal(end, Vector3.Transform(new(0, 0, -0.6f), ring).Z, 0.02f);
        Assert.Equal(feet + 0.6f, Vector3.Transform(new(0, 0, 0.6f), ring).Z, 0.02f);
    }
}
