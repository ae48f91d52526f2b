/*
 * Puts puppets at chosen spots of an arena, steers them for some seconds and checks by position
 * where they ended. Fighter starts a match on a map and returns its second puppet once combat has
 * begun; Run then holds one direction while the loop ticks. Most walks are preceded by a Run
 * without direction, in which the puppet and what it stands on come to rest. The bounds are world
 * coordinates of the arenas, so moving a piece there can mean new numbers here.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Arenas;

/// <summary>Seesaws, ramps, nets and tipping plates under somebody's feet.</summary>
public class WalkingTests : FreshGame
{
    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    [InlineData(0.6f)]
    public void Whoever_stands_before_the_seesaws_lower_end_walks_up(float z)
    {
        var puppet = Fighter("Map501", new(1.2f, 0.9f, 0.6f));
        Run(puppet, default, 1.5f);

        puppet._puppet.Stand(new(2, 0.05f, z), 0);
        Run(puppet, default, 1);
        Run(puppet, new(-1, 0), 2.5f);
        Assert.InRange(puppet.Position.X, -9, 0);
    }

    /// <summary>Rails and ground held them, too: they stood like rocks, and after two minutes the pressure shot whoever lay there out of the arena.</summary>
    [Theory]
    [InlineData("Sky")]
    [InlineData("Kitchen")]
    [InlineData("Yard")]
    public void What_hangs_on_a_hinge_bears_nothing_but_its_weight(string arena)
    {
        // The stage is built without a match, so no puppet's weight gets into the measured force.
        SceneTree.Create("stage").Add<ArenaStage>(stage => stage.arena = arena);
        Loop.Run(3);
        // Single also demands that the arena has exactly one hinge.
        var hinge = SceneTree.FindAll<ConfigurableJoint>().Single(joint => joint.angularMotion == JointMotion.Hinge);
        Assert.InRange(hinge.Force, 300, 500);
    }

    [Theory]
    [InlineData(-1.4f)]
    [InlineData(1.4f)]
    public void The_seesaw_tips_under_whoever_steps_onto_its_end(float x)
    {
        // Both ends start at the same height and have to end in the same range, so the test holds
        // for either direction of tipping.
        var puppet = Fighter("Map501", new(x, 0.55f, 3.8f));
        Run(puppet, default, 1);
        Assert.InRange(puppet.Position.Y, 0.5f, 0.85f);
    }

    /// <summary>The ball under them jammed between the block and the lawn.</summary>
    [Fact]
    public void Whoever_is_pressed_against_the_yards_blocks_walks_off()
    {
        var puppet = Fighter("Map603", default);
        // Nine starting points from -6 to -4. The step of 0.25 is exact in floating point, so the
        // last one isn't lost to rounding.
        for (float x = -6; x <= -4; x += 0.25f)
        {
            puppet._puppet.Stand(new(x, 0.01f, 3.25f), 0);
            Run(puppet, default, 0.5f);
            Run(puppet, new(0, -1), 1);
            // The walk starts at Z = 3.25, so less than 0.75 of way in a second counts as being
            // stuck.
            Assert.InRange(puppet.Position.Z, -5, 2.5f);
        }
    }

    /// <summary>By a few steps against it.</summary>
    [Fact]
    public void The_yards_dummy_swings_back()
    {
        var puppet = Fighter("Map603", new(5.5f, 0.05f, 2.2f));
        var dummy = SceneTree.FindAll<ConfigurableJoint>().Single(joint => joint.angularMotion == JointMotion.Hinge).Owner;
        Run(puppet, new(0, -1), 0.8f);
        // The lower bound proves that the steps pushed the dummy at all; without it, the check for
        // swinging back would pass on one that never moved.
        Assert.InRange(Lean(), 10, 31);
        // The puppet is taken away first, as it would otherwise stand in the way of the dummy's
        // return.
        puppet._puppet.Stand(new(0, 0.05f, 2.2f), 0);
        Run(puppet, default, 6);
        Assert.InRange(Lean(), 0, 5);

        float Lean() => Directions.DegreesBetween(dummy.Up, Vector3.UnitY);
    }

    /// <summary>A robot ran on the spot behind the stage's barrels for fourteen seconds: its foot had slid under their round edge.</summary>
    [Fact]
    public void Whoever_lands_behind_a_barrel_runs_off()
    {
        var puppet = Fighter("Map501", new(-6.43f, 0, 0.22f));
        Run(puppet, default, 0.3f);
        Run(puppet, new(0.7f, 0.6f), 2);
        Assert.InRange(puppet.Position.X, -5, 9);
    }

    [Fact]
    public void The_ramp_leads_from_the_deck_to_the_roof()
    {
        var puppet = Fighter("Map501", new(2, 0.05f, 2));
        Run(puppet, new(0, 1), 1);
        Run(puppet, new(1, 0), 1.7f);
        // It started at height 0.05, so only a climb reaches 1.4.
        Assert.InRange(puppet.Position.Y, 1.4f, 3);
    }

    /// <summary>They used to hang below its rim, and to hop there.</summary>
    [Theory]
    [InlineData(2.4f, -1.4f)]
    [InlineData(3.5f, -2.2f)]
    [InlineData(4.6f, -3)]
    public void One_walks_off_the_yards_net(float x, float z)
    {
        var puppet = Fighter("Map603", new(x, 0.3f, z));
        Run(puppet, default, 0.5f);
        Run(puppet, new(0, 1), 1.5f);
        // Z tells that the puppet got off the net, and the height below that it didn't sink under
        // the rim.
        Assert.InRange(puppet.Position.Z, -0.4f, 4.8f);
        Assert.InRange(puppet.Position.Y, 0.3f, 1.2f);
    }

    /// <summary>They ran on the spot before its second post for half a second and more.</summary>
    [Fact]
    public void The_yards_gate_holds_nobody_who_leans_on_the_rail()
    {
        const int Runs = 20;
        const float Still = 0.01f;
        var puppet = Fighter("Map603", new(-3, 0.05f, -2));
        var hips = puppet._interactionSystem.hips;
        float standing = 0;
        for (int run = 0; run < Runs; run++)
        {
            // The starts differ a little from run to run: x goes from -1.2 to -2.15 and z takes
            // -4.35, -4.25 and -4.15 in turn, so that the post is met at many angles.
            puppet._puppet.Stand(new(-1.2f - 0.05f * run, 0.05f, -4.35f + 0.1f * (run % 3)), 90);
            Run(puppet, new(0.7f, -0.7f), 0.4f);
            // Goes on until the hips are past the gate at X = 1.5 or have dropped below -0.2. The
            // limit on standing ends the loop for a puppet that never gets through: it stops after
            // 20 s in total, an average of 1 s per run, which fails below.
            for (float x = hips.Position.X; hips.Position is { X: < 1.5f, Y: > -0.2f } && standing < Runs; x = hips.Position.X)
            {
                Run(puppet, new(0.7f, -0.7f), Clock.Step);
                // A step that gains less than 0.01 in X counts as standing, and so does one that
                // goes backwards.
                if (hips.Position.X - x < Still) standing += Clock.Step;
            }
        }
        Assert.InRange(standing / Runs, 0, 0.3f);
    }

    /// <summary>Its hinge gave way to the side, too.</summary>
    [Theory]
    [InlineData(2.1f)]
    [InlineData(4.1f)]
    public void Nobody_slides_off_the_side_of_the_kitchens_plate(float x)
    {
        var puppet = Fighter("Map605", new(x, 0.15f, -5.1f));
        Run(puppet, default, 2);
        // The puppet gets no input, so whatever it moves sideways comes from the plate.
        Assert.InRange(puppet.Position.X, x - 0.3f, x + 0.3f);
        Assert.InRange(puppet.Position.Y, 0.3f, 1);
    }

    /// <summary>It lifts its inner rim while somebody stands outside.</summary>
    [Theory]
    [InlineData(3.1f, -2.9f)]
    [InlineData(3.6f, -3.1f)]
    [InlineData(2.3f, -3.2f)]
    public void Nobody_is_caught_under_the_kitchens_plate(float x, float z)
    {
        var inside = Fighter("Map605", default);
        var outside = HumanData.GetAllHumanControllerInGroupID(Brawl.Group).First(c => c != inside);
        for (int round = 0; round < 3; round++)
        {
            // The order makes the trap: somebody on the outer side lifts the inner rim, the puppet
            // walks in beneath it, then the weight is taken off and the plate comes down. From
            // there it has to get at least 1 unit back out in 1.5 s.
            inside._puppet.Stand(new(x, 0.05f, z), 180);
            outside._puppet.Stand(new(3.1f, 0.1f, -5.7f), 0);
            Run(inside, new(0, -1), 0.4f);
            outside._puppet.Stand(new(-3, 0.1f, 0), 0);
            Run(inside, new(0, -1), 0.2f);
            float caught = inside.Position.Z;
            Run(inside, new(0, 1), 1.5f);
            Assert.InRange(inside.Position.Z - caught, 1, 8);
        }
    }

    /// <summary>
    /// The loop also ticks while the brawl has no rules yet, since the pattern doesn't match null
    /// either. Each call starts a match of its own, so a test that needs a second puppet takes it
    /// from the group and doesn't call this twice.
    /// </summary>
    static HumanController Fighter(string map, Vector3 place)
    {
        var brawl = new Brawl(map, GameManager.GameType.Life, 1, 2);
        while (brawl.Rules is not { RecentGameState: GameManager.GameState.Combat }) Loop.Tick();
        var puppet = brawl.Puppet(1);
        puppet._puppet.Stand(place, 0);
        return puppet;
    }

    /// <summary>
    /// Robots are held back and the direction is set anew before each tick, so that nothing else
    /// steers in between. The last direction stays set when this returns; a following Run with the
    /// default way clears it.
    /// </summary>
    static void Run(HumanController puppet, Vector2 way, float seconds)
    {
        for (float time = 0; time < seconds; time += Clock.Step)
        {
            foreach (var robot in HumanData.GetAllHumanControllerInGroupID(Brawl.Group)) robot.RunAI(false);
            puppet.Inputindex = DirectionHelper.GetIndex(way);
            Loop.Tick();
        }
    }
}
