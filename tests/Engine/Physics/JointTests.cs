/*
 * Checks that joints hold, limit, tear and vanish as they should, mostly on a limb that gravity
 * pulls down from a kinematic post. The angle is measured from the pose in which the joint was
 * made, so a droop of 0 means that pose and 90 means hanging straight down. Limits are a little
 * soft, hence the ranges around the expected angles.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Physics;

public sealed class JointTests : Playground
{
    /// <summary>A limb that lies along x and hangs on a fixed body by its left end.</summary>
    static ConfigurableJoint Limb(Action<ConfigurableJoint> setUp, float mass = 1)
    {
        var post = Box(new(-1, 0, 0), setUp: b => b.kinematic = true);
        var limb = Box(default, 0.5f, mass);
        // The anchor is in the limb's own space and at first lies at x = -0.5 in the world, on the
        // post's right face. setUp runs last and may override what is set here.
        return limb.Owner.Add<ConfigurableJoint>(j =>
        {
            (j.connectedBody, j.anchor, j.damping) = (post, new(-0.5f, 0, 0), 1);
            setUp(j);
        });
    }

    static float Droop(ConfigurableJoint joint) => Directions.DegreesBetween(joint.Owner.Right, Vector3.UnitX);

    [Fact]
    public void A_limb_bends_as_far_as_its_limit_which_may_change()
    {
        var joint = Limb(j => j.angularYLimit = 20);
        Loop.Run(3);
        Assert.InRange(Droop(joint), 15, 27);
        joint.AngularYLimit = 60;
        Loop.Run(3);
        Assert.InRange(Droop(joint), 55, 67);
        joint.AngularMotion = JointMotion.Free;
        Loop.Run(3);
        Assert.InRange(Droop(joint), 80, 100);
        Near(new(-0.5f, 0, 0), joint.Owner.ToWorld(joint.anchor), 0.02f);
    }

    [Fact]
    public void A_locked_joint_holds_the_pose_and_a_remade_one_remembers_it()
    {
        var joint = Limb(j => j.angularYLimit = 40);
        Loop.Run(3);
        joint.Enabled = false;
        joint.Enabled = true;
        Loop.Run(2);
        // Had the remade joint taken the drooping pose as its new zero, the limb would sink by
        // another 40 degrees, to about 80. Locking it below brings back the first pose for the
        // same reason.
        Assert.InRange(Droop(joint), 35, 47); // not 40 further
        joint.AngularMotion = JointMotion.Locked;
        Loop.Run(3);
        Assert.InRange(Droop(joint), 0, 8);
    }

    /// <summary>Whoever grew while a hammer pulled at the arms kept them twice as long.</summary>
    [Fact]
    public void A_limb_that_was_pulled_away_when_its_joint_was_remade_comes_back()
    {
        var joint = Limb(_ => { });
        Loop.Tick();
        joint.Owner.Position += new Vector3(0.4f, 0, 0);
        joint.Refresh();
        Loop.Run(1);
        // The remade joint must pull towards the old anchor point on the post; taking the gap of
        // 0.4 m as its new rest would leave the limb out there.
        Near(new(-0.5f, 0, 0), joint.Owner.ToWorld(joint.anchor), 0.05f);
    }

    [Fact]
    public void A_hard_blow_does_not_pull_a_limb_off()
    {
        var joint = Limb(_ => { });
        Loop.Tick();
        // At 40 m/s the limb would fly 0.8 m in a single tick; the joint may give way by no more
        // than 0.11 m.
        joint.Owner.Get<Body>()!.AddForce(new(0, 40, 0), ForceMode.VelocityChange);
        for (int tick = 0; tick < 20; tick++)
        {
            Loop.Tick();
            Near(new(-0.5f, 0, 0), joint.Owner.ToWorld(joint.anchor), 0.11f);
        }
    }

    [Fact]
    public void A_joint_tears_above_its_force()
    {
        var holds = Limb(j => (j.angularMotion, j.breakForce) = (JointMotion.Free, 400), mass: 10);
        Loop.Run(2);
        Assert.True(holds.Exists());
        Assert.InRange(holds.Force, 50, 150); // it carries 98 N
        // Below the 98 N that the joint carries, so the weight alone now tears it, and the joint
        // itself is gone.
        holds.breakForce = 60;
        Loop.Run(0.1);
        Assert.False(holds.Exists());
    }

    [Fact]
    public void A_joint_goes_with_the_body_that_it_holds()
    {
        var joint = Limb(_ => { });
        Loop.Tick();
        joint.ConnectedBody!.Owner.Destroy();
        Loop.Run(0.1);
        Assert.False(joint.Exists());
    }

    [Fact]
    public void A_slider_keeps_its_body_between_two_distances()
    {
        var above = Box(new(0, 5, 0), setUp: b => b.kinematic = true);
        var below = Box(new(0, 4, 0), 0.2f);
        // The lower box starts 1 m below, at the near end of the range, and sinks to the far end:
        // 5 - 2 = 3.
        above.Owner.Add<SliderJoint>(j => (j.connectedBody, j.from, j.to) = (below, 1, 2));
        Loop.Run(2);
        Near(new(0, 3, 0), below.Position, 0.05f);
    }

    [Fact]
    public void Damping_never_swings_a_light_limb_back()
    {
        var joint = Limb(j => (j.damping, j.angularMotion) = (1000, JointMotion.Free), mass: 0.01f);
        joint.Get<Body>()!.AngularVelocity = new(0, 20, 0);
        for (int i = 0; i < 20; i++)
        {
            Loop.Tick();
            // Damping this strong on so light a limb, applied in a plain step, would overshoot
            // zero and reverse the spin. It may only brake it to a stop.
            Assert.InRange(joint.Get<Body>()!.AngularVelocity.Y, -0.01f, 20);
        }
    }
}
