/*
 * Puts a puppet before a wall at several heights and headings, steers it with simulated buttons
 * and checks that it ends up on top.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Tests.Actor;

public sealed class ClimbTests : ActorTest
{
    /// <summary>Aslant one hand takes hold lower than the other, and held them below the edge for ever.</summary>
    [Theory]
    [InlineData(1.5f, 0)]
    [InlineData(1.5f, 45)]
    [InlineData(1.6f, -45)]
    public void Whoever_comes_to_a_wall_from_any_side_pulls_up(float height, float yaw)
    {
        // The box is centred at half its height, so it spans from 0 up to height; its near face
        // lies at z = 4 - 3 = 1, half a metre before the puppet.
        var wall = SceneTree.Create("wall");
        (wall.Position, wall.Layer) = (new(0, height / 2, 4), Layers.Ground);
        wall.Add<BoxCollider>(b => b.size = new(14, height, 6));
        var puppet = Enter("puppet", new(0, 0.05f, 0.5f), yaw);
        Loop.Run(0.5);
        var (x, z) = MathF.SinCos(yaw * MathF.PI / 180);
        puppet.Inputindex = DirectionHelper.GetIndex(new Vector2(x, z));
        puppet.HumanActorAction2Down();
        Loop.Run(0.6);
        puppet.HumanActorAction1Down();
        Loop.Run(2);
        Assert.InRange(puppet.Position.Y, height, height + 2);
    }
}
