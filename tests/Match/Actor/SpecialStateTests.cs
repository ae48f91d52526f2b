/*
 * Puts a puppet into states such as ice, stone, bubble, balloon or blindness and watches its body,
 * its coat and the picture while they last and after they end. The constructor starts a local
 * practice brawl of two and makes both puppets stand still, so that what happens next comes from
 * the state or from the test. Begin looks a state up by name in StateParade and starts it for some
 * seconds, and Run lets time pass, with a check after each tick if wanted. Most tests rest on this
 * timing: a state begun for 3.5 seconds is examined before that and again afterwards.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Tests.Actor;

/// <summary>What states do to a body that stands in the practice ground.</summary>
public sealed class SpecialStateTests : FreshGame
{
    readonly HumanController puppet;

    public SpecialStateTests()
    {
        var brawl = new Brawl(GameManager.GameType.LocalPractice, 1, 2);
        Run(2);
        brawl.Puppet(1).RunAI(false);
        (puppet = brawl.Puppet(0)).RunAI(false);
        // Clears whatever movement the AI had last asked for; the half second after it lets the
        // puppet come to rest.
        puppet.CmdHumanActorMove(default, true);
        Run(0.5f);
    }

    [Fact]
    public void Whoever_dies_dazzled_sees_what_comes_then()
    {
        Begin("blind", 5);
        Run(1.5f);
        Assert.True(Stage.Dazzle > 0.9f);

        // No tick runs between this and the check, so the dazzle has to go at the moment the
        // puppet is switched off.
        puppet.Owner.Active = false;

        Assert.Equal(0, Stage.Dazzle);
    }

    [Fact]
    public void Whoever_can_see_again_sees_nearly_everything_at_once()
    {
        Begin("blind", 1.5f);
        Run(1.4f);
        Assert.True(Stage.Dazzle > 0.9f);
        // 1.7 seconds after the beginning, which is 0.2 after the end of the state: the sight must
        // return that fast.
        Run(0.3f);
        Assert.InRange(Stage.Dazzle, 0, 0.25f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_skill_holds_up_whoever_loses_balance(bool dances)
    {
        if (dances) puppet.DoAnimationSkillPose("ReWu", 1);
        else puppet.DoPhysicalSkillPose("Crow", 5);
        Run(0.5f);
        puppet.SetIsOffBalance(1);
        Run(1.2f);
        // Tilt is 0 for an upright body and 90 for one that lies, so 45 means that the pose no
        // longer holds it up.
        Assert.InRange(Tilt, 45, 180);
    }

    /// <summary>A statue stands. On ice one can push it off the stage, stone hardly moves.</summary>
    [Theory]
    [InlineData("ice", 1, 3)]
    [InlineData("stone", 0, 0.3f)]
    public void Statues_stand_and_are_as_slippery_as_they_look(string state, float least, float most)
    {
        Begin(state, 4.5f);
        float tilt = 0;
        // The worst tilt of all ticks is kept, since a statue that sways and rights itself would
        // pass a single look at the end.
        Run(3, () => tilt = MathF.Max(tilt, Tilt));
        var before = Hips;
        // Without any friction a speed of 2 would carry the body 2.8 metres in the 1.4 seconds
        // that follow. Ice has to come near that, and stone has to stop nearly at once. The
        // measuring ends after 4.4 seconds, just before the state does.
        puppet.AddForceOnAllRigidbody(new Vector3(2, 0, 0), ForceMode.VelocityChange, true);
        Run(1.4f);
        Assert.InRange(tilt, 0, 5);
        Assert.InRange((Hips - before).Flat.Length(), least, most);

        Run(3);
        Assert.True(puppet.IsGrounded() && Tilt < 30 && !puppet._puppet.isFrozen);
        Assert.Equal(Coat.None, puppet.Get<HumanFxController>()!.Coat);
    }

    [Fact]
    public void Whoever_leaves_in_the_midst_of_a_state_takes_it_along()
    {
        foreach (var (name, begin) in StateParade.States)
        {
            // Each state gets a guest of its own, because the guest is destroyed half a second
            // into it.
            var guest = Templates.Create("Puppets/Puppet").GetInChildren<HumanController>()!;
            guest.Initialize(new HumanActor(Brawl.Group, name, name, 10001, 0, (int)GameManager.GameType.Life));
            Run(0.3f);
            begin(guest, 3);
            Run(0.5f);
            guest.Owner.Root.Destroy();
            // Gives anything still running for the guest a few ticks in which it would touch a
            // body that is gone.
            Run(0.1f);
            Assert.Empty(guest.Statuses);
        }
    }

    [Fact]
    public void Whoever_sits_in_a_bubble_floats_in_its_middle_and_rolls_with_it()
    {
        Begin("bubble", 3.5f);
        var bubble = SceneTree.FindAny<BubblePropController>()!;
        // The start values lie outside what is expected, so the first tick replaces them.
        float lowest = 9, highest = 0, aside = 0;
        Run(3, () => (lowest, highest, aside) = (MathF.Min(lowest, Hips.Y), MathF.Max(highest, Hips.Y),
            MathF.Max(aside, (puppet._interactionSystem.spine.Position - bubble.Position).Length())));
        Assert.True(lowest > 0.3f && highest < 1.5f && aside < 0.15f, $"{lowest} {highest} {aside}");
        // Four seconds have now passed and the bubble was to last 3.5.
        Run(1);
        Assert.False(bubble.Exists());
    }

    [Fact]
    public void Whoever_sits_in_a_bubble_drifts_where_the_stick_points_and_does_nothing_else()
    {
        Begin("bubble", 3.5f);
        Run(1);
        var start = Hips;
        Devices.Post(new KeyEvent(Key.D, true));
        Devices.Post(new KeyEvent(Key.Space, true));
        // Checked after each tick, as a run or a blow might show only for a moment. The keys are
        // held until second 3, while the bubble still lasts.
        Run(2, () => Assert.False(puppet.ContainStatus(BaseStatus.bsRun) || puppet.ContainStatus(BaseStatus.bsPunching)));
        Devices.Post(new KeyEvent(Key.D, false));
        Devices.Post(new KeyEvent(Key.Space, false));
        Assert.InRange((Hips - start).X, 0.3f, 3);
    }

    [Theory]
    [InlineData("ice")]
    [InlineData("stone")]
    public void A_bubble_also_carries_whoever_turns_stiff_in_it(string state)
    {
        Begin("bubble", 3.5f);
        Run(0.7f);
        Begin(state, 4);
        // Ends 2.7 seconds after the bubble began, with both states still on.
        Run(2);
        Assert.InRange((Hips - SceneTree.FindAny<BubblePropController>()!.Position).Length(), 0, 0.1f);
    }

    [Fact]
    public void A_balloon_lifts_who_stands_but_not_out_of_the_picture()
    {
        Begin("balloon", 3.5f);
        Run(2);
        Assert.True(Hips.Y > 2);
        float highest = 0;
        // These two seconds include the end of the balloon at 3.5, so a last leap upwards would be
        // noticed, too.
        Run(2, () => highest = MathF.Max(highest, Hips.Y));
        Assert.InRange(highest, 2, 3.5f);
    }

    /// <summary>The wind blows as it did, so what changes comes from the kicks.</summary>
    [Fact]
    public void Whoever_kicks_on_a_balloon_gets_somewhere()
    {
        Begin("balloon", 3.5f);
        Run(1);
        var start = Hips;
        Run(1);
        var middle = Hips;
        Devices.Post(new KeyEvent(Key.D, true));
        Run(1);
        Devices.Post(new KeyEvent(Key.D, false));
        // The way made in the second before the key went down is taken off as the share of the
        // wind. If that was 0.4 and the second with kicks brought 1.2, the kicks count for 0.8.
        Assert.InRange(Hips.X - middle.X - (middle.X - start.X), 0.5f, 2);
    }

    /// <summary>What shows follows from all that is held, whichever came last.</summary>
    [Fact]
    public void Cold_and_fire_uncover_nobody_who_is_invisible()
    {
        Begin("invisible", 9);
        puppet.DoColdDamage("", 30, 0, "", 1);
        Run(0.5f);
        puppet.SetPlayerOnFire(0, 1, 1);
        puppet.AddStatus(new AddStatusObject("", BaseStatus.ssFire, 1));
        // Cold and fire have had time to come and go, but the invisibility, begun for 9 seconds,
        // still holds. Once it is removed, no coat of the others may be left.
        Run(3);
        Assert.InRange(puppet.Get<HumanFxController>()!.Coat.Opacity, 0, 0.4f);
        puppet.RemoveStatus(BaseStatus.ssInvisible);
        Run(2);
        Assert.Equal(Coat.None, puppet.Get<HumanFxController>()!.Coat);
    }

    /// <summary>Whoever leaves or comes back in the middle of it is a puppet like any other.</summary>
    [Fact]
    public void No_state_outlives_its_end()
    {
        foreach (var begin in StateParade.States.Values)
        {
            begin(puppet, 3);
            Run(0.5f);
            // Breaks the state off after half a second of its three. The same puppet goes on to
            // the next state, so a leftover would also show there.
            puppet.AddStatus_only(BaseStatus.bsNormal);
            Run(0.1f);
            Assert.False(puppet._puppet.isFrozen);
            Assert.All(puppet._puppet.muscles, muscle => Assert.True(muscle.body.Gravity && muscle.collider.Enabled));
        }
        // Longer than the three seconds that each state was begun for, so that whatever ends by
        // its own clock has ended.
        Run(4);
        Assert.Equal(Coat.None, puppet.Get<HumanFxController>()!.Coat);
        Assert.Null(SceneTree.FindAny<BalloonProp>());
        Assert.Null(SceneTree.FindAny<BubblePropController>());
    }

    /// <summary>Arms as stiff and skin as smooth as they were, whichever state ended the other or outlived it.</summary>
    [Fact]
    public void One_state_in_the_midst_of_another_leaves_no_trace_on_the_body()
    {
        var before = Body();
        // The pairs overlap in different ways. Stone outlasts the slipperiness that begins within
        // it, while ice begins during the slipperiness and outlasts it. A state that saved the
        // other's values as the normal ones would restore the wrong ones.
        foreach (var (first, second) in (ReadOnlySpan<(string, string)>)[("cold", "immune"), ("stone", "slippery"), ("slippery", "ice")])
        {
            Start(first);
            Run(0.7f);
            Start(second);
            // Both states are over long before this, so any difference is there to stay.
            Run(7);
            Assert.Equal(before, Body());
        }

        void Start(string state)
        {
            if (state != "slippery")
            {
                Begin(state, 3);
                return;
            }
            // Slipperiness is not begun through StateParade: the friction is changed first, then
            // the status that limits it is added.
            puppet.StartChangeFriction(0);
            puppet.AddStatus(new AddStatusObject("", BaseStatus.ssChangeFriction, 1));
        }

        // One line for each muscle, compared as text, so a failure shows which value differs. A
        // muscle without a joint leaves its two limits empty.
        string Body() => string.Join('\n', puppet._puppet.muscles.Select(m =>
            $"{m.detailGroup} {m.collider.Friction} {m.collider.Combine} {m.joint?.AngularYLimit} {m.joint?.HighAngularXLimit}"));
    }

    Vector3 Hips => puppet._interactionSystem.hips.Position;

    /// <summary>In degrees from upright.</summary>
    float Tilt => MathF.Acos(Math.Clamp(-puppet._interactionSystem.hips.Right.Y, -1, 1)) * 180 / MathF.PI;

    void Begin(string state, float seconds) => StateParade.States[state](puppet, seconds);

    static void Run(float seconds, Action? afterTick = null)
    {
        // Half a step is taken off the bound so that rounding in the sum cannot add a tick. With a
        // step of 0.02, a sum of 0.0999 would otherwise start a sixth tick in 0.1 seconds.
        for (float time = 0; time < seconds - Clock.Step / 2; time += Clock.Step)
        {
            Loop.Tick();
            afterTick?.Invoke();
        }
    }
}
