/*
 * Checks poses from the PoseBook, and how a PuppetView makes a pose out of moving scene objects.
 * Fighter builds a puppet of such objects, with Witness as its maker, which draws nothing but
 * leaves the pose in the shared field that the tests read after AddTo. The tests of movement draw
 * once before they move anything, so that the view knows a former place.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Drawing;

public class PoseTests : FreshGame
{
    [Fact]
    public void Hands_and_feet_are_on_their_own_side()
    {
        var pose = PoseBook.Find("Stand").Make();

        Assert.True(pose.Positions[(int)Bone.HandLeft].X < 0 && pose.Positions[(int)Bone.HandRight].X > 0);
        Assert.True(pose.Positions[(int)Bone.Tail].Z < 0, "it looks along z");
    }

    [Fact]
    public void A_punch_goes_where_the_puppet_looks()
    {
        // A yaw of -90 turns the look from z to x, so the fist must reach out along x.
        var east = PoseBook.Find("Punch").At(default, yaw: -90).Make();

        Assert.True(east.Positions[(int)Bone.HandRight].X > 0.4f);
    }

    [Fact]
    public void Skin_follows_bodies_and_glides_between_two_ticks()
    {
        var (view, hips) = Fighter();
        var list = new DrawList();
        view.AddTo(list, 1);

        Loop.Tick();
        Move(hips, 0.2f);

        // The last tick went from 0 to 0.2, so a blend of 0.5 shows 0.1 and a blend of 1 shows
        // 0.2.
        Assert.Equal(0.1f, HipsSeen(0.5f), 2);
        Assert.Equal(0.2f, HipsSeen(1), 2);

        float HipsSeen(float blend)
        {
            // Emptied first, so that a view that draws nothing fails here instead of passing with
            // an older pose.
            seen = null;
            view.AddTo(list, blend);
            return seen!.Positions[0].X;
        }
    }

    [Fact]
    public void Who_comes_back_elsewhere_does_not_fly_there()
    {
        var (view, hips) = Fighter();
        view.AddTo(new DrawList(), 1);

        Loop.Tick();
        Move(hips, 8);
        view.AddTo(new DrawList(), 0.1f);

        // Gliding would show 0.8 at a blend of 0.1; so long a jump must be shown at its end at
        // once.
        Assert.Equal(8, seen!.Positions[0].X, 2);
    }

    /// <summary>Statues were pushed over the ice with waving tails.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tail_lags_behind_unless_it_is_of_ice(bool isStiff)
    {
        var (view, hips) = Fighter();
        view.IsStiff = isStiff;
        view.AddTo(new DrawList(), 1);
        Loop.Tick();
        Move(hips, 0.2f);
        Move(hips, 0.3f);
        view.AddTo(new DrawList(), 1);
        // Move never turns the body, so a tail whose turn differs from that of the hips has swung
        // by itself.
        Assert.Equal(isStiff, seen!.Turns[(int)Bone.Tail] == seen.Turns[(int)Bone.Hips]);
    }

    /// <summary>The fall counted as a sudden one, and stretched them.</summary>
    [Fact]
    public void Whoever_thaws_in_a_fall_keeps_their_size()
    {
        const float Fall = 0.1f; // in a tick
        var (view, hips) = Fighter();
        view.IsStiff = true;
        view.AddTo(new DrawList(), 1);
        for (int i = 0; i < 10; i++)
        {
            // Thaws after eight ticks, with two more to fall. The speed is the same throughout, so
            // the thaw must not count as a jolt, and the scale of the height, M22, stays 1.
            if (i == 8) view.IsStiff = false;
            hips.Position -= Vector3.UnitY * Fall;
            Loop.Tick();
        }
        view.AddTo(new DrawList(), 1);
        Assert.Equal(1, seen!.Squash.M22, 3);
    }

    /// <summary>
    /// Static because Witness has no reference to the test. The tests of a class run one after
    /// another in xUnit, so they don't mix up their poses.
    /// </summary>
    static Pose? seen;

    static void Move(SceneObject puppet, float x)
    {
        puppet.Position = new(x, 0, 0);
        Loop.Tick();
    }

    /// <summary>Its parts are objects, as those of a match are.</summary>
    static (PuppetView, SceneObject) Fighter()
    {
        Engine.Assets.Assets.Register<IPuppetMaker>("Puppets", _ => new Witness());
        Engine.Assets.Assets.Forget();
        var body = SceneTree.Create("Rusk");
        var view = body.Add<PuppetView>();
        // Stops before the tail, which gets no object: the view has to work out its turn, and that
        // is what the test of the tail looks at.
        for (var bone = Bone.Hips; bone < Bone.Tail; bone++)
        {
            var part = body.AddChild(bone.ToString());
            part.LocalPosition = Rig.Of(bone).Centre;
            view.Attach(bone, part);
        }
        return (view, body);
    }

    sealed class Witness : IPuppetMaker, IPuppet
    {
        public IPuppet Make(PuppetLook look) => this;

        public void AddTo(DrawList list, Pose pose, Mood mood) => seen = pose;

        public Matrix4x4 PlaceOf(string prop, Pose pose, bool isLeft) => Matrix4x4.Identity;
    }
}
