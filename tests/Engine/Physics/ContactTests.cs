/*
 * Checks what components are told about touches and triggers, which pairs of colliders pass
 * through each other, and what rays hit. Listener notes each call as a word in one list, so tests
 * can check both the number of calls and their order. Calls arrive while the loop ticks, so a
 * change to a collider is heard of only after the next tick.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Physics;

public sealed class ContactTests : Playground
{
    sealed class Listener : Component, ICollisionReceiver, ITriggerReceiver
    {
        public readonly List<string> heard = [];
        public Vector3 speed, normal;
        /// <summary>
        /// Runs inside the callback, while contacts are still being told, so that a test can change
        /// the scene at that very moment.
        /// </summary>
        public Action onEnter = () => { };

        public void OnCollisionEnter(Collision collision)
        {
            (speed, normal) = (collision.RelativeVelocity, collision.Contacts[0].Normal);
            heard.Add("enter");
            onEnter();
        }

        public void OnCollisionStay(Collision collision) => heard.Add("stay");

        public void OnCollisionExit(Collider other) => heard.Add("exit");

        public void OnTriggerEnter(Collider other) => heard.Add("in " + other.Owner.Name);

        public void OnTriggerExit(Collider other) => heard.Add("out " + other.Owner.Name);
    }

    [Fact]
    public void A_body_hears_of_a_touch_from_its_first_tick_to_its_end()
    {
        var floor = Floor();
        var body = Box(new(0, 0.7f, 0));
        var ear = body.Owner.Add<Listener>();
        Loop.Run(2);
        Assert.Equal("enter", ear.heard[0]);
        Assert.Single(ear.heard, "enter");
        // The box falls 0.2 m, which takes about 0.2 s or 10 of the 100 ticks; some 90 are left
        // for the touch. The fall ends at the square root of 2 * 9.81 * 0.2, about 2 m/s, which is
        // the relative speed checked below.
        Assert.True(ear.heard.Count > 80, "a resting body is told in every tick");
        Near(Vector3.UnitY, ear.normal, 0.01f);
        Assert.InRange(ear.speed.Y, 1.6f, 2.2f); // the floor comes towards it at the speed of its fall

        floor.Enabled = false;
        Loop.Tick();
        Assert.Equal("exit", ear.heard[^1]);
    }

    [Fact]
    public void Things_may_be_made_joined_and_destroyed_while_a_touch_is_told()
    {
        Floor();
        var body = Box(new(0, 0.6f, 0));
        var other = Box(new(3, 0.6f, 0));
        body.Owner.Add<Listener>().onEnter = () =>
        {
            // Adds a body and a joint and removes another body in the midst of the telling; the
            // loop has to get through this and keep the new joint.
            body.Owner.Add<ConfigurableJoint>(j => j.connectedBody = Box(new(0, 5, 0)));
            other.Owner.Destroy();
        };
        Loop.Run(1);
        Assert.False(other.Exists());
        Assert.NotNull(body.Get<ConfigurableJoint>());
    }

    [Fact]
    public void A_trigger_tells_who_comes_and_goes_and_tells_anew_after_a_switch()
    {
        var zone = SceneTree.Create("zone");
        var trigger = zone.Add<BoxCollider>(b => (b.trigger, b.size) = (true, new(2)));
        var ear = zone.Add<Listener>();
        var body = Floating(new(-5, 0, 0));
        body.Velocity = new(5, 0, 0);
        Loop.Run(1);
        // After 1 s at 5 m/s the box is at the zone's middle. They overlap while its x is between
        // -1.5 and 1.5, so another second takes it out.
        Assert.Equal(["in box"], ear.heard);

        // Off and on again without a tick between: the change must not cancel out, but be told as
        // a leaving and a new coming.
        trigger.Enabled = false;
        trigger.Enabled = true;
        Loop.Tick();
        Assert.Equal(["in box", "out box", "in box"], ear.heard);
        Loop.Run(1);
        Assert.Equal("out box", ear.heard[^1]);
        Assert.InRange(body.Velocity.X, 4.9f, 5.1f); // nothing stopped it
    }

    [Fact]
    public void Ignored_pairs_other_groups_and_kin_pass_through_each_other()
    {
        var floor = Floor();
        var (ghost, stranger, friend) = (Box(new(-5, 1, 0)), Box(new(0, 1, 0)), Box(new(5, 1, 0)));
        ghost.Get<BoxCollider>()!.IgnoreCollision(floor);
        stranger.Get<BoxCollider>()!.Group = 1;
        floor.Group = 2;
        friend.Get<BoxCollider>()!.Group = 2;
        // In 1 s a free fall covers about 4.9 m, so whatever passes the floor ends near -3.9,
        // while whatever rests on it stays at 0.5.
        Loop.Run(1);
        Assert.True(ghost.Position.Y < -2);
        Assert.True(stranger.Position.Y < -2);
        Assert.True(friend.Position.Y > 0.4f);

        // The ghost's group was never set, so landing now also shows that the default group
        // touches group 2.
        ghost.Get<BoxCollider>()!.IgnoreCollision(floor, false);
        ghost.Position = new(-5, 1, 0);
        ghost.Velocity = default;
        Loop.Run(1);
        Assert.True(ghost.Position.Y > 0.4f);
    }

    [Fact]
    public void Rays_find_the_nearest_of_the_asked_layers()
    {
        var floor = Floor();
        var body = Floating(new(0, 2, 0));
        Assert.True(PhysicsQueries.Ray(new(0, 5, 0), -Vector3.UnitY, 10, PhysicsQueries.AllLayers, out var hit));
        // The box's top is at 2.5 and the floor's at 0, so a ray from 5 meets them after 2.5 and 5
        // m. The mask for Ground skips the box, as only Solid sets that layer.
        Assert.Equal((body, 2.5f), (hit.Collider.Body, hit.Distance));
        Assert.True(PhysicsQueries.Ray(new(0, 5, 0), -Vector3.UnitY, 10, Layers.Mask("Ground"), out hit));
        Assert.Equal((floor, 5f), (hit.Collider, hit.Distance));
        Near(Vector3.UnitY, hit.Normal);
        Assert.False(PhysicsQueries.Ray(new(0, 5, 0), -Vector3.UnitY, 1, PhysicsQueries.AllLayers, out _));

        var hits = new RayHit[16];
        Assert.Equal(2, PhysicsQueries.RayAll(new(0, 5, 0), -Vector3.UnitY, 10, PhysicsQueries.AllLayers, hits));
        Assert.True(hits[0].Distance < hits[1].Distance);
        Near(new(0.5f, 2, 0), body.Get<BoxCollider>()!.ClosestPoint(new(3, 2, 0)), 0.01f);
        // A point inside the collider is its own closest point and is not pushed out to the
        // surface.
        Near(new(0.2f, 2, 0), body.Get<BoxCollider>()!.ClosestPoint(new(0.2f, 2, 0)), 0.01f);
    }
}
