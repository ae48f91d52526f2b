/*
 * Checks how bodies answer to pushes, drag, contacts and being moved by hand. A test sets up
 * bodies with the helpers of Playground, applies something, runs the loop and compares speeds or
 * places. A tick lasts 0.02 s, so a run of one second is 50 ticks, and most expected numbers
 * follow from that. Pushes take effect at the next tick, whereas speeds, masses and friction that
 * are set count at once.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Physics;

public sealed class BodyTests : Playground
{
    /// <summary>
    /// With 10 on 2 kg and a tick of 0.02 s, a force gives 10 * 0.02 / 2 = 0.1 and an impulse 10 /
    /// 2 = 5. The other two modes leave out the mass: 10 * 0.02 = 0.2, and 10 as it is.
    /// </summary>
    [Theory]
    [InlineData(ForceMode.Force, 0.1f)] // 10 N on 2 kg for a tick
    [InlineData(ForceMode.Impulse, 5)]
    [InlineData(ForceMode.Acceleration, 0.2f)]
    [InlineData(ForceMode.VelocityChange, 10)]
    public void A_push_changes_the_speed_by_its_mode(ForceMode mode, float speed)
    {
        var body = Floating(default, mass: 2);
        body.AddForce(new(10, 0, 0), mode);
        Assert.Equal(default, body.Velocity); // pushes wait for the solve
        Loop.Tick();
        Near(new(speed, 0, 0), body.Velocity);
    }

    [Fact]
    public void Torque_goes_by_inertia_and_stops_at_the_top_spin()
    {
        var body = Floating(default, setUp: b => b.inertia = 0.5f);
        // 100 * 0.02 / 0.5 = 4. The second torque would give 40000 and is cut to the top spin of
        // 30; a top spin of 0 forbids turning altogether.
        body.AddTorque(new(0, 100, 0));
        Loop.Tick();
        Near(new(0, 4, 0), body.AngularVelocity);

        body.AddTorque(new(0, 1e6f, 0));
        Loop.Tick();
        Near(new(0, 30, 0), body.AngularVelocity, 0.01f);

        body.topSpin = 0;
        body.AddTorque(new(0, 100, 0));
        Loop.Tick();
        Assert.Equal(default, body.AngularVelocity);
    }

    [Fact]
    public void A_heavier_body_is_harder_to_turn()
    {
        var body = Floating(default);
        Loop.Tick();
        body.AddTorque(new(0, 1, 0), ForceMode.Impulse);
        Loop.Tick();
        float light = body.AngularVelocity.Y;

        (body.Mass, body.AngularVelocity) = (4, default);
        Assert.Equal(default, body.AngularVelocity); // what is set counts at once
        // The spin was set back to zero, so the same impulse starts from rest again; four times
        // the mass means four times the inertia and a quarter of the spin.
        body.AddTorque(new(0, 1, 0), ForceMode.Impulse);
        Loop.Tick();
        Assert.Equal(light / 4, body.AngularVelocity.Y, 0.001f);
    }

    [Fact]
    public void A_push_that_is_no_number_is_refused()
    {
        var body = Floating(default);
        body.AddForce(new(float.NaN, 0, 0), ForceMode.VelocityChange);
        body.AddTorque(new(0, float.PositiveInfinity, 0));
        Loop.Tick();
        // One sum checks both speeds, since a NaN or an infinity in either would carry over into
        // it.
        Assert.Equal(default, body.Velocity + body.AngularVelocity);
    }

    [Fact]
    public void Air_takes_a_tenth_of_the_speed_in_a_second()
    {
        var body = Floating(default, setUp: b => (b.drag, b.angularDrag) = (0.1f, 0.1f));
        (body.Velocity, body.AngularVelocity) = (new(10, 0, 0), new(0, 10, 0));
        Loop.Run(1);
        // Drag multiplies the speed by 1 - 0.1 * 0.02 = 0.998 in a tick; after 50 ticks 9.05 is
        // left of 10, a little more than nine tenths.
        Assert.Equal(10 * MathF.Pow(1 - 0.1f * Clock.Step, 50), body.Velocity.X, 0.01f);
        Assert.Equal(body.Velocity.X, body.AngularVelocity.Y, 0.01f);
    }

    [Fact]
    public void Overlapping_bodies_part_slowly()
    {
        Floor();
        var body = Box(new(0, 0.1f, 0)); // 0.4 m deep
        float fastest = 0;
        for (int i = 0; i < 100; i++)
        {
            Loop.Tick();
            fastest = MathF.Max(fastest, body.Velocity.Y);
        }
        // Pushing the box out within one tick would take 0.4 / 0.02 = 20 m/s and fling it up. The
        // limit on its speed rules that out, and 2 s are enough to come to rest at 0.5.
        Assert.InRange(fastest, 0, 0.55f);
        Assert.InRange(body.Position.Y, 0.45f, 0.51f);
    }

    [Fact]
    public void What_is_thrown_hard_ends_at_the_wall()
    {
        Solid(new(10, 0, 0), new(0.1f, 10, 10));
        var body = Floating(default);
        body.Velocity = new(50, 0, 0); // a metre a tick
        Loop.Run(1);
        // The wall is 0.1 m thick, a tenth of a step, so checking overlaps after a step alone
        // could miss it. The box should stop at 9.95 - 0.5 = 9.45; the lower bound leaves room for
        // a bounce.
        Assert.InRange(body.Position.X, 5, 9.6f);
    }

    [Fact]
    public void Nor_does_one_of_many_get_through()
    {
        Solid(new(10, 0, 0), new(0.1f, 40, 40));
        // Integer division lays out five layers of twelve, a metre apart along x. At 20 to 39 m/s
        // the boxes cover 0.4 to 0.78 m in a tick, several times their own size and the wall's
        // thickness.
        Body[] many = [.. Enumerable.Range(0, 60).Select(i => Box(new(i / 12, i % 4 * 3, i / 4 % 3 * 3), 0.15f, 1 + i % 3))];
        for (int i = 0; i < many.Length; i++) many[i].Velocity = new(20 + i * 7 % 20, i % 5 - 2, i % 3 - 1);
        Loop.Run(1.5);
        Assert.InRange(many.Count(body => body.Position.X > 10), 0, 2);
    }

    [Fact]
    public void A_moved_platform_takes_along_what_stands_on_it()
    {
        var platform = SceneTree.Create("platform");
        platform.Add<BoxCollider>(b => (b.size, b.friction) = (new(4, 1, 4), 1));
        platform.Add<Body>(b => b.kinematic = true);
        var rider = Box(new(0, 1, 0));
        Loop.Run(0.5);
        for (int i = 0; i < 100; i++)
        {
            // No velocity is set on the platform; the rider has to be carried by the change of
            // place alone. After 100 ticks the platform has gone 2 m sideways and 1 m up, and the
            // range for x allows some slip.
            platform.Position += new Vector3(0.02f, 0.01f, 0);
            Loop.Tick();
        }
        Assert.InRange(rider.Position.X, 1.6f, 2.1f);
        Assert.InRange(rider.Position.Y, 1.9f, 2.1f);
    }

    [Fact]
    public void A_swung_hammer_strikes_with_the_speed_of_its_head()
    {
        var hinge = SceneTree.Create("hinge");
        hinge.Add<Body>(b => b.kinematic = true);
        hinge.AddChild("head").Add<SphereCollider>(s => (s.radius, s.centre) = (0.5f, new(0, -2, 0)));
        var struck = Floating(new(1.5f, -2, 0));
        // 0.06 in a tick of 0.02 s is 3 a second, which makes 6 m/s at the head. The hinge itself
        // stays in place, so a contact that used only its linear speed would strike with nothing.
        for (float angle = -0.5f; angle < 1; angle += 0.06f) // 3 a second, on an arm of 2 m
        {
            hinge.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
            Loop.Tick();
        }
        Assert.InRange(struck.Velocity.X, 4, 8);
    }

    [Fact]
    public void Whoever_sets_the_objects_place_moves_the_body()
    {
        var body = Floating(default);
        Loop.Tick();
        body.Position = new(5, 6, 7);
        Loop.Tick();
        Near(new(5, 6, 7), body.Position);
    }

    [Fact]
    public void Colliders_below_belong_to_the_body_and_balance_it()
    {
        var hammer = SceneTree.Create("hammer");
        var head = hammer.AddChild("head");
        head.LocalPosition = new(2, 0, 0);
        head.Add<BoxCollider>();
        hammer.Add<BoxCollider>();
        var body = hammer.Add<Body>(b => b.gravity = false);
        Loop.Tick();
        Near(new(1, 0, 0), body.CentreOfMass);

        body.AddTorque(new(0, 0, 100), ForceMode.Impulse);
        Loop.Run(0.1);
        Near(new(1, 0, 0), body.CentreOfMass, 0.01f);
        // Both cubes weigh the same, so the centre of mass is midway between them. This holds
        // after the turn only if the body spins about that centre and not about the hammer's
        // origin.
        Near(body.CentreOfMass * 2, hammer.Position + head.Position, 0.01f);
    }

    /// <summary>
    /// The box has friction 0 and the floor 1, which gives 0.5, 1, 0 and 0 for average, maximum,
    /// minimum and product. Where the two sides ask for different modes, the one that is not
    /// Average wins, whichever side asks for it.
    /// </summary>
    [Theory]
    [InlineData(FrictionCombine.Average, FrictionCombine.Average, 0.5f)]
    [InlineData(FrictionCombine.Maximum, FrictionCombine.Average, 1)]
    [InlineData(FrictionCombine.Average, FrictionCombine.Minimum, 0)]
    [InlineData(FrictionCombine.Average, FrictionCombine.Multiply, 0)]
    public void Friction_is_combined_as_the_colliders_ask(FrictionCombine own, FrictionCombine floors, float friction)
    {
        Floor(friction: 1).combine = floors;
        var body = Box(new(0, 0.5f, 0), setUp: b => b.topSpin = 0); // slides, never tumbles
        Loop.Run(0.5);
        var skin = body.Get<BoxCollider>()!;
        (skin.friction, skin.combine) = (0, own); // changes count at once
        body.Velocity = new(3, 0, 0);
        Loop.Run(0.1);
        Assert.Equal(3 - friction * 9.81f * 0.1f, body.Velocity.X, 0.15f);
    }

    [Fact]
    public void The_same_scene_plays_the_same_way_again()
    {
        // Compared without tolerance: twenty staggered boxes that topple onto each other magnify
        // the least difference in order or rounding. Pile resets the loop first so that both runs
        // start alike.
        Assert.Equal(Pile(), Pile());

        static Vector3 Pile()
        {
            Loop.Reset();
            Floor();
            var boxes = Enumerable.Range(0, 20).Select(i => Box(new(i % 3 * 0.3f, 1 + i * 1.1f, i % 2 * 0.3f))).ToList();
            Loop.Run(3);
            return boxes.Aggregate(Vector3.Zero, (sum, b) => sum + b.Position);
        }
    }
}
