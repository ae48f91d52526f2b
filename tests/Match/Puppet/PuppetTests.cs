/*
 * Drives a simulated puppet through its buttons and stick, then measures where its parts ended up.
 * The constructor puts a fresh puppet at the origin for each test case and lets it settle for a
 * second, so the tests start from a standing body. From there a test sets input on the controller,
 * advances time with Loop.Run or Loop.Tick, and reads positions, speeds or statuses from the body.
 * Nothing moves between those calls, so input has to be set before the loop runs and kept for as
 * long as it should act. Results are ranges rather than exact poses, as they come out of physics.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Puppet;

/// <summary>A puppet on a floor, steered by its buttons. Whatever it does, it does by forces.</summary>
public sealed class PuppetTests : ActorTest
{
    readonly HumanController puppet;
    readonly CharacterInteraction body;

    /// <summary>
    /// The second of settling matters: several tests take their reference height or position from
    /// the body right after this.
    /// </summary>
    public PuppetTests()
    {
        (puppet, body) = EnterWithBody("puppet", default, 0);
        Loop.Run(1);
    }

    /// <summary>
    /// Degrees between the body's own up and the world's: 0 is upright, 90 lying flat, 180 on its
    /// head.
    /// </summary>
    float Tilt => Directions.DegreesBetween(body.GetBodyUp(), Vector3.UnitY);

    [Fact]
    public void It_stands_until_it_is_knocked_out_then_falls_and_gets_up()
    {
        float height = body.spine.Position.Y;
        Loop.Run(3);
        Assert.InRange(Tilt, 0, 5);
        // Standing still also means not creeping away from the origin.
        Assert.InRange(body.hips.Position.Flat.Length(), 0, 0.3f);

        puppet._humanActor.KnockOut();
        float lowest = height;
        // Looks at each tick, because the lowest point is passed somewhere on the way and the
        // puppet may already be rising at the end.
        for (int i = 0; i < 60; i++)
        {
            Loop.Tick();
            lowest = MathF.Min(lowest, body.spine.Position.Y);
        }
        Assert.InRange(lowest, 0, height / 2);
        Loop.Run(5);
        Assert.InRange(Tilt, 0, 15);
        Assert.Equal(height, body.spine.Position.Y, 0.05f);
    }

    /// <summary>The legs pressed straight down, also on a slope, and pushed themselves off it.</summary>
    [Theory]
    [InlineData(10, false)]
    [InlineData(20, false)]
    [InlineData(20, true)]
    public void It_stands_on_slopes_too(float degrees, bool ducks)
    {
        // The box is 0.6 thick and centred at height 5. Above its centre the surface is at 5 + 0.3
        // / cos 20° = 5.32 on the steeper slope, so feet placed at 5.5 drop only a little way onto
        // it.
        var slope = SceneTree.Create("slope");
        (slope.Position, slope.Rotation, slope.Layer) = (new(20, 5, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degrees * MathF.PI / 180), Layers.Ground);
        slope.Add<BoxCollider>(b => b.size = new(20, 0.6f, 8));
        puppet._puppet.Stand(new(20, 5.5f, 0), 90);
        if (ducks) puppet.HumanActorAction3Down();
        Loop.Run(1);
        // Measured after a second, so that the landing doesn't count as sliding.
        var start = body.hips.Position;
        Loop.Run(5);
        Assert.InRange(Vector3.Distance(body.hips.Position, start), 0, 0.3f);
    }

    /// <summary>A rolling pin once pressed somebody of stone into a table, and he slid about in there for a minute.</summary>
    [Fact]
    public void Whoever_was_pressed_into_the_floor_comes_out_again()
    {
        // The slab reaches from 2.7 to 3.3. Feet at 2.5 are below its underside, so the body
        // starts right through it, and hips above 3.4 show that it left by the top.
        var slab = SceneTree.Create("slab");
        (slab.Position, slab.Layer) = (new(20, 3, 0), Layers.Ground);
        slab.Add<BoxCollider>(b => b.size = new(8, 0.6f, 8));
        puppet._puppet.Stand(new(20, 2.5f, 0), 0);
        Loop.Run(3);
        Assert.InRange(body.hips.Position.Y, 3.4f, 4);
    }

    /// <summary>Between a teapot and a milk carton somebody once hung for twelve seconds.</summary>
    [Fact]
    public void Whoever_hangs_between_two_things_pops_out()
    {
        // The inner faces are 1.18 - 1 = 0.18 to either side of x = 20, a gap of 0.36 between tops
        // at 1.4. Feet that start at 1.5 sink into it until the body sticks.
        foreach (float side in new[] { -1.18f, 1.18f }) Block(new(20 + side, 0.7f, 0), new(2, 1.4f, 2));
        puppet._puppet.Stand(new(20, 1.5f, 0), 0);
        Loop.Run(1);
        // The height is taken once the body hangs; the distance below then counts both climbing
        // out and getting away sideways.
        float hangsAt = body.hips.Position.Y;
        puppet.Inputindex = DirectionHelper.GetIndex(new(1, 0));
        Loop.Run(6);
        Assert.True(Vector3.Distance(body.hips.Position, new(20, hangsAt, 0)) > 1, $"{body.hips.Position} from {hangsAt}");
    }

    /// <summary>In the upper corner of a goal: the ball of the feet, which grips whatever it touches, held somebody there for 25 seconds.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_thrown_into_a_corner_feet_up_comes_down(bool isAsleep)
    {
        const float Radius = 0.12f;
        var corner = new Vector3(20, 2, 0);
        // The three blocks are a ceiling from height 2 upwards, a wall from x = 20 and a wall up
        // to z = 0. The free space lies below, towards smaller x and larger z.
        Block(corner + new Vector3(-1, 1, 1), new(4, 2, 4));
        Block(corner + new Vector3(1, -1, 1), new(2, 2, 4));
        Block(corner + new Vector3(-1, -1, -1), new(4, 2, 2));
        // A ball of this radius with its centre here touches all three faces at once.
        var feet = corner + new Vector3(-Radius, -Radius, Radius);
        // Turning by 160° about this slanting axis puts the body almost on its head, leaning away
        // from both walls so that it doesn't start inside them.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(new(1, 0, 1)), 160 * MathF.PI / 180);
        puppet._puppet.Stand(feet, 0);
        // The ball is not among the acting bodies and has to be added, or it would stay behind
        // while the rest is turned.
        foreach (var part in puppet._puppet.ActingBodies.Append(body.ball))
        {
            // A standing body has the centre of its ball one radius above its feet. Taking that
            // off makes the ball the pivot, so it ends up exactly at the point in the corner.
            part.Owner.SetPlace(feet + Vector3.Transform(part.Position - feet - Vector3.UnitY * Radius, turn), turn * part.Owner.Rotation);
            part.Owner.Snap();
            // Upwards and towards both walls, so the feet are pressed into the corner before
            // gravity can win.
            part.Velocity = new(2, 5, -2);
        }
        if (isAsleep) puppet._humanActor.KnockOut();
        Loop.Run(2);
        Assert.InRange(body.hips.Position.Y, 0, 0.8f);
    }

    /// <summary>
    /// The place is the middle and the size the full length of the edges: a middle at 0.7 with a
    /// height of 1.4 stands on the floor.
    /// </summary>
    static void Block(Vector3 place, Vector3 size)
    {
        var block = SceneTree.Create("block");
        (block.Position, block.Layer) = (place, Layers.Ground);
        block.Add<BoxCollider>(b => b.size = size);
    }

    [Fact]
    public void It_runs_where_the_stick_points_and_stops()
    {
        // The stick's second axis is the world's Z, as the speed measured below shows.
        puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
        Loop.Run(2);
        Assert.InRange(body.hips.body.Velocity.Z, 3, 4.5f);
        // Index 0 is the stick let go.
        puppet.Inputindex = 0;
        Loop.Run(1);
        Assert.InRange(body.hips.body.Velocity.Length(), 0, 0.5f);
    }

    /// <summary>What is thrown flies where one looks, and legs that came to rest used to turn the hips as far as right round.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(0, -1)]
    public void Whoever_stops_goes_on_looking_where_they_ran(int x, int z)
    {
        puppet.Inputindex = DirectionHelper.GetIndex(new(x, z));
        Loop.Run(0.5);
        puppet.Inputindex = 0;
        Loop.Run(2);
        // Flat drops the vertical part, so leaning forwards or back doesn't count as looking
        // elsewhere.
        Assert.InRange(Directions.DegreesBetween(body.GetBodyFront().Flat, new(x, 0, z)), 0, 20);
    }

    /// <summary>They used to turn back to where they had run before.</summary>
    [Fact]
    public void Whoever_has_aimed_goes_on_looking_there()
    {
        // The two directions are about 51° apart, so a body that turned back to where it ran would
        // miss the 20° allowed at the end.
        var (ran, aimed) = (Vector3.UnitX, Vector3.Normalize(new(0.8f, 0, -1)));
        puppet.Inputindex = DirectionHelper.GetIndex(new(ran.X, ran.Z));
        Loop.Run(0.5);
        puppet.Inputindex = 0;
        Loop.Run(1.5);
        (puppet.IsUsingItemAnalogStick, body.propDirection) = (true, aimed);
        // The aim has to last while the loop runs, since the body needs time to be turned by
        // forces. Only then is it let go.
        Loop.Run(1);
        (puppet.IsUsingItemAnalogStick, body.propDirection) = (false, default);
        Loop.Run(1.5);
        Assert.InRange(Directions.DegreesBetween(body.GetBodyFront().Flat, aimed), 0, 20);
    }

    /// <summary>The ball that moves it used to jam between the two, in one of four tries.</summary>
    [Fact]
    public void Whoever_has_leant_against_a_wall_can_walk_away()
    {
        var wall = SceneTree.Create("wall");
        // The near face of the wall is at z = 0.75, close enough to be reached well within the
        // first try.
        wall.Position = new(0, 0.28f, 1);
        wall.Add<BoxCollider>(b => b.size = new(20, 0.56f, 0.5f));
        for (int i = 0; i < 12; i++)
        {
            puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
            // Each try leans 0.06 seconds longer, from 1.5 up to 2.16, to leave the wall at
            // different moments of the movement. The tries follow on from each other without
            // putting the puppet back.
            Loop.Run(1.5 + i * 0.06);
            var start = body.hips.Position;
            // i % 3 - 1 goes through -1, 0 and 1: away from the wall to one side, straight back,
            // and to the other side.
            puppet.Inputindex = DirectionHelper.GetIndex(new(i % 3 - 1, -1));
            Loop.Run(0.8);
            Assert.True((body.hips.Position - start).Flat.Length() > 0.5f, $"Try {i}: still at {body.hips.Position}");
        }
    }

    /// <summary>As high as the lower end of a seesaw: they walked on the spot until they tried another way.</summary>
    [Fact]
    public void Whoever_starts_right_before_a_step_gets_onto_it()
    {
        // The step is 0.16 high and its edge is at z = 2 - 1.5 = 0.5.
        var step = SceneTree.Create("step");
        (step.Position, step.Layer) = (new(0, 0.08f, 2), Layers.Ground);
        step.Add<BoxCollider>(b => b.size = new(20, 0.16f, 3));
        for (int i = 0; i < 10; i++)
        {
            // Starts from 0.2 down to 0.11 before the edge, a centimetre closer with each try, as
            // whether the feet catch depends on the exact distance.
            puppet._puppet.Stand(new(0, 0, 0.3f + i * 0.01f), 0);
            Loop.Run(0.6);
            puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
            Loop.Run(1.5);
            puppet.Inputindex = DirectionHelper.GetIndex(default);
            // Half a metre past the edge, which walking on the spot cannot reach.
            Assert.True(body.hips.Position.Z > 1, $"Try {i}: still at {body.hips.Position}");
        }
    }

    [Fact]
    public void A_tap_on_jump_lifts_it_off_the_ground()
    {
        float start = body.hips.Position.Y, top = 0;
        puppet.HumanActorAction1Down();
        Loop.Run(0.06);
        puppet.HumanActorAction1Up();
        // The top of the jump lies between two looks, so the highest gain over the start is kept
        // tick by tick.
        for (int i = 0; i < 50; i++)
        {
            Loop.Tick();
            top = MathF.Max(top, body.hips.Position.Y - start);
        }
        Assert.InRange(top, 0.7f, 1.5f);
        Loop.Run(1);
        Assert.True(puppet.IsGrounded());
        Assert.False(puppet.IsDoingJump);
    }

    /// <summary>Newcomers press firmly: their arms went back, and nothing came of it.</summary>
    [Theory]
    [InlineData(0.06)]
    [InlineData(0.3)]
    [InlineData(0.45)]
    public void A_grabbed_rival_is_carried_overhead_and_thrown(double press)
    {
        // Stands 0.8 ahead and faces the puppet, within reach of its hands.
        var (rival, other) = EnterWithBody("rival", new(0, 0, 0.8f), 180);
        Loop.Run(0.5);
        PressGrab(press);
        Loop.Run(2);
        Assert.True(rival.ContainStatus(bsBeenGrabbed));
        // Being held is not enough: the rival's spine has to be above the carrier's head.
        Assert.True(other.spine.Position.Y > body.head.Position.Y);

        // Taken while the rival is still carried, so the distance is that of the throw alone,
        // without the lifting.
        var start = other.hips.Position;
        PressGrab(press);
        Loop.Run(2);
        Assert.False(rival.ContainStatus(bsBeenGrabbed));
        Assert.InRange((other.hips.Position - start).Flat.Length(), 6, 25);
    }

    /// <summary>Only who hangs on something pulls themselves up by a hold.</summary>
    [Fact]
    public void A_firm_press_jumps_also_with_a_rival_in_the_hands()
    {
        Enter("rival", new(0, 0, 0.8f), 180);
        Loop.Run(0.5);
        TapGrab();
        Loop.Run(2);
        puppet.HumanActorAction1Down();
        Loop.Run(0.4);
        puppet.HumanActorAction1Up();
        Loop.Run(0.1);
        // Both at once: the jump has begun and the grip has held.
        Assert.Equal((true, true), (puppet.IsGrabbing(), puppet.IsDoingJump));
    }

    /// <summary>Whoever hammered to wake up, and went on holding, took hold and let go again.</summary>
    [Fact]
    public void Who_wakes_with_the_grab_button_down_keeps_what_they_take_with_it()
    {
        puppet._humanActor.KnockOut();
        Loop.Run(1);
        // The button goes down while the puppet is unconscious and isn't released until after the
        // grab, so waking must not use up or turn round that press.
        puppet.HumanActorAction2Down();
        while (puppet.ContainStatus(bsUnconcious)) Loop.Tick();
        Loop.Run(1.5);
        // Falling and getting up shift the body, so the rival is placed before where it stands now
        // rather than before the origin.
        var place = puppet._interactionSystem.spine.Position;
        var rival = Enter("rival", new(place.X, 0, place.Z + 0.8f), 180);
        Loop.Run(2);
        Assert.True(rival.ContainStatus(bsBeenGrabbed));
        // Letting go of the button that took hold must not count as the second press, which would
        // throw.
        puppet.Action2Function();
        puppet.HumanActorAction2Up();
        Loop.Run(0.5);
        Assert.True(rival.ContainStatus(bsBeenGrabbed));
    }

    /// <summary>Killers grow with each kill. From the third on, sleepers were out of their reach.</summary>
    [Fact]
    public void Whoever_has_grown_picks_up_sleepers_too()
    {
        var (sleeper, other) = EnterWithBody("sleeper", new(0, 0, 1.2f), 90);
        // Grown to 1.6 times its size within 0.2 seconds. The wait below covers this as well as
        // the sleeper's fall.
        puppet.ExecuteEnlargeEffect(1.6f, 0.2f, HumanController.ForGood);
        sleeper._humanActor.KnockOut();
        Loop.Run(1.5);
        TapGrab();
        Loop.Run(2);
        Assert.True(sleeper.ContainStatus(bsBeenGrabbed));
        Assert.True(other.spine.Position.Y > body.head.Position.Y);
    }

    [Fact]
    public void The_difference_in_size_ends_with_the_grip()
    {
        var sleeper = Enter("sleeper", new(0, 0, 1.2f), 90);
        // One kill makes the sizes differ during the grip, the holder above 1 and the held below.
        puppet._humanActor.SetKillScore(1);
        sleeper._humanActor.KnockOut();
        Loop.Run(1.5);
        TapGrab();
        Loop.Run(2);
        Assert.True(puppet._humanActor.GetSizeRatio() > 1 && sleeper._humanActor.GetSizeRatio() < 1);
        TapGrab();
        Loop.Run(1);
        // Both ratios must be back at exactly 1, not merely near it, after the second tap has
        // ended the grip.
        Assert.Equal((1, 1), (puppet._humanActor.GetSizeRatio(), sleeper._humanActor.GetSizeRatio()));
    }

    [Fact]
    public void A_punch_dazes_whom_it_hits_and_pushes_him_back()
    {
        var (rival, other) = EnterWithBody("rival", new(0, 0, 0.9f), 180);
        Loop.Run(0.5);
        float start = other.hips.Position.Z;
        puppet.HumanActorMainActionDown();
        Loop.Run(1);
        // The lower bound shows that the punch landed, the upper one that a single punch does not
        // do too much.
        Assert.InRange(rival.GetKnockOutValue(), 10, 30);
        Assert.True(other.hips.Position.Z > start + 0.3f);
    }

    [Fact]
    public void A_frozen_body_is_one_piece_until_it_thaws()
    {
        // The ball is not part of the puppet's mass but freezes with it, so it is added for the
        // comparison below.
        float mass = body.selfRagdoll.GetPuppetMass() + body.ball.Mass;
        body.selfRagdoll.DoFrozenbody(out _);
        Loop.Run(1);
        var arm = Vector3.Distance(body.leftHand.Position, body.spine.Position);
        // VelocityChange sets the body moving at the same speed whatever its mass, so the push
        // doesn't depend on how the parts were joined.
        body.hips.ActingBody.AddForce(new(4, 2, 0), ForceMode.VelocityChange);
        Loop.Run(1);
        Assert.Equal(mass, body.hips.ActingBody.Mass, 0.01f);
        Assert.True(body.hips.Position.X > 1);
        // A joint that still gave way would change the distance between hand and spine; within a
        // millimetre, the frozen pose is rigid.
        Assert.Equal(arm, Vector3.Distance(body.leftHand.Position, body.spine.Position), 0.001f);

        body.selfRagdoll.CancelFrozenBody();
        Loop.Run(4);
        Assert.InRange(Tilt, 0, 15);
    }

    /// <summary>Others stumbled on a plate that nobody saw.</summary>
    [Fact]
    public void A_giant_who_shrinks_in_the_ice_takes_up_less_of_the_floor()
    {
        var rig = body.selfRagdoll;
        rig.DoEnlarge(1.5f, 0.1f, () => { });
        Loop.Run(0.5);
        rig.DoFrozenbody(out _);
        // Half the foot's width: 0.35 at normal size, times 1.5 is 0.525.
        Assert.Equal(0.525f, Reach(), 0.01f);
        // Shrinks without thawing first, so the foot has to be resized while it is in use.
        rig.RestoreToNormalSize();
        Loop.Run(0.1);
        Assert.Equal(0.35f, Reach(), 0.01f);

        // Asks for the point of the collider nearest to one five metres off along X, which is its
        // outer edge on that side.
        float Reach() => rig.Foot!.Get<Collider>()!.ClosestPoint(rig.Foot.Position + 5 * Vector3.UnitX).X - rig.Foot.Position.X;
    }

    [Fact]
    public void A_grown_puppet_stands_taller_and_shrinks_again()
    {
        float height = body.head.Position.Y;
        bool isGrown = false;
        // The callback reports the end of growing, which has to come within the two seconds that
        // follow.
        body.selfRagdoll.DoEnlarge(1.5f, 0.5f, () => isGrown = true);
        Loop.Run(2);
        Assert.True(isGrown);
        Assert.InRange(body.head.Position.Y, height * 1.35f, height * 1.6f);
        Assert.InRange(Tilt, 0, 10);
        body.selfRagdoll.RestoreToNormalSize();
        Loop.Run(2);
        Assert.Equal(height, body.head.Position.Y, 0.1f);
    }

    /// <summary>Head and arms used to grow down through the boards, and whoever woke up so crept about for the rest of the match.</summary>
    [Fact]
    public void Who_grows_while_upside_down_stands_up_afterwards()
    {
        const float Height = 2;
        // The boards are only 0.2 thick, with their top at height 2 and nothing beneath until the
        // floor, so a part pushed through would really fall.
        var boards = SceneTree.Create("boards");
        (boards.Position, boards.Layer) = (new(0, Height - 0.1f, 0), Layers.Ground);
        boards.Add<BoxCollider>(b => b.size = new(8, 0.2f, 8));
        body.selfRagdoll.Stand(new(0, Height, 0), 0);
        // Shrunk first, so that growing to 1.1 later almost doubles the size while the head points
        // at the boards.
        body.selfRagdoll.DoEnlarge(0.6f, 0.1f, () => { });
        Loop.Run(1);
        puppet._humanActor.KnockOut();
        PutOnHead();
        Loop.Run(0.1);
        body.selfRagdoll.DoEnlarge(1.1f, 0.15f, () => { });
        Loop.Run(1);
        // Checks each muscle and not just the hips, since it is head and arms that grow towards
        // the boards.
        Assert.All(body.selfRagdoll.muscles, muscle => Assert.InRange(muscle.Position.Y, Height, Height + 2));
        Loop.Run(6);
        Assert.InRange(Tilt, 0, 15);
    }

    /// <summary>
    /// Half a turn about the hips: a part 0.5 above them ends up 0.5 below. The hips' place is read
    /// before the loop, so that all parts turn about the same point, and the ball is added because
    /// it is not one of the muscles.
    /// </summary>
    void PutOnHead()
    {
        var (middle, turn) = (body.hips.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI));
        foreach (var part in body.selfRagdoll.muscles.Select(m => m.Owner).Append(body.ball.Owner))
        {
            part.SetPlace(middle + Vector3.Transform(part.Position - middle, turn), turn * part.Rotation);
            part.Snap();
        }
    }

    [Fact]
    public void The_turning_force_grows_with_speed_and_looks_ahead()
    {
        // With an inertia of 1 and neither drag nor gravity, the spin gained in one tick is the
        // torque times Clock.Step.
        var cube = SceneTree.Create("cube").Add<Body>(b => (b.inertia, b.gravity, b.topSpin, b.angularDrag) = (1, false, 1000, 0));
        cube.AlignToVector(Vector3.UnitX, Vector3.UnitY, 0, 6, default, onlyOnce: true);
        Loop.Tick();
        // From X to Y is a right angle, and 360 fits ten times the square of the speed: 10 * 6 *
        // 6.
        Assert.Equal(360 * Clock.Step, cube.AngularVelocity.Z, 0.01f);

        cube.AngularVelocity = new(0, 0, 10);
        cube.AlignToVector(Vector3.UnitX, Vector3.UnitY, 0.1f, 4, cube.AngularVelocity, onlyOnce: true);
        Loop.Tick();
        // 155 fits the same rule with the axis first turned ahead by its own spin: 10 * 0.1 / 4 =
        // 0.25 radians, and 10 * 4 * 4 * cos 0.25 = 155.
        Assert.Equal(10 + 155 * Clock.Step, cube.AngularVelocity.Z, 0.01f);
    }

    static (HumanController, CharacterInteraction) EnterWithBody(string uid, Vector3 place, float yaw)
    {
        var human = Enter(uid, place, yaw);
        return (human, human._interactionSystem);
    }

    void TapGrab() => PressGrab(0.06);

    /// <summary>
    /// Holds the button for the given time, then runs the grab's action before the button goes up.
    /// The first press takes hold and a later one throws, so what it does depends on what is in the
    /// hands.
    /// </summary>
    void PressGrab(double seconds)
    {
        puppet.HumanActorAction2Down();
        Loop.Run(seconds);
        puppet.Action2Function();
        puppet.HumanActorAction2Up();
    }
}
