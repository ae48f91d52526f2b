/*
 * Puts puppets on a flat floor, presses their buttons or pushes their bodies, and checks what
 * becomes of them. The constructor enters one puppet and lets it settle; tests add others, let the
 * loop run for a measured time, and read statuses, places and speeds. Presses and blows need ticks
 * to take effect, so the times between the calls are part of what is tested. Where events are
 * counted, the listener is taken off again, as the event hubs are shared by all tests. Grab is the
 * common way to a puppet that holds somebody.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

/// <summary>What buttons and bodies do to each other.</summary>
public sealed class BrawlTests : ActorTest
{
    /// <summary>
    /// Stands at the origin and looks along positive Z. Whoever it is to reach is therefore placed
    /// at a positive Z, mostly with a yaw of 180 to face it.
    /// </summary>
    readonly HumanController puppet;

    public BrawlTests()
    {
        puppet = Enter("puppet", default, 0);
        Loop.Run(1);
    }

    /// <summary>As the board of a see-saw does that comes down on somebody's feet.</summary>
    [Fact]
    public void Whoever_has_a_board_between_hips_and_feet_hops_onto_it()
    {
        var board = SceneTree.Create("board");
        (board.Position, board.Layer) = (new(0, 0.33f, 0), Layers.Ground);
        board.Add<BoxCollider>(b => b.size = new(1.7f, 0.12f, 1.7f));
        Loop.Run(2);
        // The board's upper side lies at 0.33 + 0.06 = 0.39, so a ball above 0.45 has come to rest
        // on it and not below.
        Assert.InRange(puppet._interactionSystem.ball.Position.Y, 0.45f, 0.7f);
    }

    /// <summary>The next press lets go of a wall, and throws a rival.</summary>
    [Theory]
    [InlineData(true, HumanController.OpenHand)]
    [InlineData(false, HumanController.Release)]
    public void Whoever_holds_on_to_a_wall_is_not_shown_a_throw(bool isWall, string look)
    {
        if (isWall)
        {
            var wall = SceneTree.Create("wall");
            (wall.Position, wall.Layer) = (new(0, 0.58f, 0.9f), Layers.Ground);
            // The wall stands on the floor, 1.16 high, and its near side is at 0.9 - 0.3 = 0.6,
            // within reach of the hands.
            wall.Add<BoxCollider>(b => b.size = new(3, 1.16f, 0.6f));
        }
        else Enter("rival", new(0, 0, 0.9f), 180);
        string shown = "";
        GameEvents.onSetBtnImage += Note;
        puppet.HumanActorAction2Down();
        // Stops at the tick in which the hands close, so that the picture noted is the one for a
        // fresh hold. If they never close, the loop gives up after 2 seconds and the comparison
        // decides.
        for (float time = 0; time < 2 && !puppet.IsGrabbing(); time += Clock.Step) Loop.Tick();
        GameEvents.onSetBtnImage -= Note;
        Assert.Equal(look, shown);

        // Each call overwrites the last, so only the picture shown at the end counts.
        void Note(uint group, string player, int button, string now) => shown = now;
    }

    [Fact]
    public void A_press_that_comes_too_early_waits_a_second_and_not_longer()
    {
        puppet.AddStatus(bsOffBalance);
        puppet.CmdHumanActorAction4();
        // Off balance the puppet cannot dance yet. The press is 0.8 seconds old when it can, still
        // within its second, and is obeyed.
        Loop.Run(0.8);
        puppet.RemoveStatus(bsOffBalance);
        puppet.AddStatus(bsNormal);
        Loop.Run(0.1);
        Assert.True(puppet.ContainStatus(bsDancing));
        puppet.RemoveStatus(bsDancing);

        puppet.AddStatus(bsOffBalance);
        puppet.CmdHumanActorAction4();
        // This time 1.2 seconds go by, so the press has lapsed and nothing may come of it even
        // half a second later.
        Loop.Run(1.2);
        puppet.RemoveStatus(bsOffBalance);
        puppet.AddStatus(bsNormal);
        Loop.Run(0.5);
        Assert.False(puppet.ContainStatus(bsDancing));
    }

    [Theory]
    [InlineData("puppet", true)]
    [InlineData("victim", false)]    // one's own throw comes back
    public void A_limp_body_in_the_face_hurts_in_the_name_of_its_thrower(string thrower, bool hurts)
    {
        var victim = Enter("victim", new(0, 0, 4), 180);
        var thrown = Enter("thrown", new(0, 0.3f, 2.5f), 180);
        // The thrower is named, then a bystander, then the thrower again: the last to have had
        // hands on the body answers for it, also when they were noted before.
        foreach (var hitter in (string[])[thrower, "bystander", thrower])
        {
            thrown._humanActor.SetHitter(hitter, "", GameSettings.KILL_TYPE_CHARACTER, "THROW");
            Loop.Tick();
        }
        thrown._humanActor.KnockOut();
        // At 10 along Z the body crosses the 1.5 to the victim in about 0.15 seconds, well within
        // the half second that follows.
        foreach (var body in thrown._puppet.ActingBodies) body.Velocity = new(0, 1, 10);
        Loop.Run(0.5);
        // A hit costs at least 15 but leaves at least 10, so it hurts without killing. With the
        // victim's own throw the upper limit is full health, and the next line demands exactly
        // that.
        Assert.InRange(victim._humanActor._hp, 10, victim._humanActor._maxHp - (hurts ? 15 : 0));
        Assert.Equal(hurts, victim._humanActor._hp < victim._humanActor._maxHp);
        // The thrower is the only one in the victim's list; neither the bystander nor the flying
        // body itself gets in.
        Assert.Equal(hurts ? [thrower] : [], victim._humanActor.hitterInfoList.Select(hitter => hitter.hitterUID));
    }

    [Theory]
    [InlineData("ice")]
    [InlineData("stone")]
    public void A_sleeper_is_lifted_as_a_statue_too(string state)
    {
        var sleeper = Enter("sleeper", new(0, 0, 0.9f), 180);
        sleeper._humanActor.KnockOut();
        StateParade.States[state](sleeper, 5);
        Loop.Run(0.3);
        puppet.HumanActorAction2Down();
        Loop.Run(1.5);
        // The hold has to end overhead, not just in a grip, although the sleeper's body is stiff.
        Assert.True(puppet.ContainStatus(bsLifting));
    }

    [Theory]
    [InlineData("ice")]
    [InlineData("stone")]
    public void A_statue_in_the_face_hurts_like_a_limp_body(string state)
    {
        var victim = Enter("victim", new(0, 0, 4), 180);
        var thrown = Enter("thrown", new(0, 0.3f, 2), 180);
        Loop.Run(0.3);
        thrown._humanActor.SetHitter("puppet", "", GameSettings.KILL_TYPE_CHARACTER, "THROW");
        thrown._humanActor.KnockOut();
        // The statue is made after the knock-out, so that the body is both asleep and stiff when
        // it flies.
        StateParade.States[state](thrown, 5);
        Loop.Run(0.1);
        foreach (var body in thrown._puppet.ActingBodies) body.Velocity = new(0, 2.5f, 10);
        Loop.Run(0.5);
        Assert.InRange(victim._humanActor._hp, 10, victim._humanActor._maxHp - 15);
    }

    /// <summary>Hands that were on their way put the musician to sleep.</summary>
    [Fact]
    public void Whoever_has_to_dance_takes_hold_of_nobody()
    {
        var musician = Enter("musician", new(0, 0, 1.6f), 180);
        Loop.Run(0.5);
        puppet.HumanActorAction2Down();
        Loop.Run(0.5);
        // Makes sure that the arms are already out and searching. At 1.6 the musician is still too
        // far away to be caught.
        Assert.True(puppet.TryGrabLeft);
        StateParade.States["dance"](puppet, 3);
        // Brought within reach only now that the dance has begun; hands that still searched would
        // close on him.
        musician._puppet.Stand(new(0, 0, 0.8f), 180);
        Loop.Run(1);
        Assert.False(musician.ContainStatus(bsBeenGrabbed));
    }

    /// <summary>They stayed out for as long as the button was held, and nobody could tell.</summary>
    [Fact]
    public void Whoever_begins_a_skill_while_reaching_back_stretches_out_no_arms()
    {
        puppet.HumanActorAction2Down();
        Loop.Run(0.3);
        Assert.False(puppet.TryGrabLeft);
        puppet.AddStatus(new AddStatusObject("", ssCastSkill1, 1));
        Loop.Run(0.5);
        // The skill's status was given 1 second. Halfway through it the arms must stay in,
        // although the button is still down.
        Assert.False(puppet.TryGrabLeft);
        Loop.Run(1);
        // 1.5 seconds after the skill began it is over, and the button that was never let go
        // reaches out again.
        Assert.True(puppet.TryGrabLeft && puppet.ContainStatus(bsTryGrab));
    }

    /// <summary>Without force in the limbs they still slid as those of a runner do, and dead bodies went off the stage.</summary>
    [Fact]
    public void Whoever_dies_on_the_run_soon_lies_still()
    {
        // A single push sideways and up gives the bodies the speed of a runner before the death.
        puppet.AddForceOnAllRigidbody(new(6, 3, 0), ForceMode.VelocityChange, onlyOnce: true);
        Loop.Run(0.1);
        puppet.OnCharacterDead();
        Loop.Run(2);
        Assert.InRange(puppet._puppet.muscles[0].body.Velocity.Length(), 0, 0.3f);
    }

    [Fact]
    public void Whoever_is_dead_is_picked_up_without_falling_asleep()
    {
        int count = 0;
        GameEvents.onPlayerKnockedUnconscious += Count;
        var body = Enter("body", new(0, 0, 0.9f), 180);
        // Dead before the grab, so an event counted here could only come from picking up the body.
        body.OnCharacterDead();
        Grab(body);
        GameEvents.onPlayerKnockedUnconscious -= Count;
        Assert.Equal(0, count);

        void Count(uint group, string uid) => count++;
    }

    [Fact]
    public void No_dust_betrays_whom_nobody_sees()
    {
        Toybox.Toys.Register();
        Run();
        // First the dust has to be there while the puppet is seen, or its absence later would
        // prove nothing.
        Assert.Single(Seen().Shows);
        puppet.AddStatus(new AddStatusObject("", ssInvisible, 9));
        puppet.SetPlayerToInvisible();
        Run();
        Assert.Empty(Seen().Shows);

        void Run()
        {
            // The direction stays set after the run, so the second call goes on in the same way
            // and differs only in what can be seen.
            puppet.Inputindex = 9;
            Loop.Run(1.5);
        }

    }

    /// <summary>On the devices of guests, whose puppets only follow the host's, it sank into the floor.</summary>
    [Fact]
    public void The_ice_around_a_sleeper_lies_on_the_ground()
    {
        Toybox.Toys.Register();
        puppet._humanActor.KnockOut();
        Loop.Run(1);
        // From here on the puppet is one that only follows, as on a guest's device, and the ice is
        // put on it in that state.
        puppet._puppet.BecomeShown();
        puppet.Get<HumanFxController>()!.ChangeToFxState((uint)FxState.Frozen, true, "", 1);
        Assert.All(Seen().Shows, effect => Assert.InRange(effect.Place.Translation.Y, -0.05f, 0.5f));
    }

    static DrawList Seen()
    {
        // A new list for each look, so it holds the effects of this moment and none from before.
        var picture = new DrawList { Waits = true };
        Stage.Collect(picture, 1);
        return picture;
    }

    /// <summary>Beginners stood with their nose in his fur and butted past him.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void A_head_butt_finds_whoever_stands_close_and_roughly_ahead(float degrees)
    {
        // SinCos gives the sine first, so the angle counts from the puppet's front. At 30 degrees
        // the victim stands at about (0.4, 0.69), at 60 at about (0.69, 0.4), both 0.8 away.
        var (x, z) = MathF.SinCos(degrees * MathF.PI / 180);
        Enter("victim", new Vector3(x, 0, z) * 0.8f, 180);
        Loop.Run(0.6);
        int count = 0;
        GameEvents.onPlayerHeadbuttHit += Count;
        puppet.CmdHumanActorAction3();
        Loop.Run(0.6);
        GameEvents.onPlayerHeadbuttHit -= Count;
        // One butt touches for several ticks and may meet several limbs, yet it must be reported
        // once.
        Assert.Equal(1, count);

        void Count(uint group, string uid) => count++;
    }

    [Fact]
    public void Whoever_dies_with_somebody_in_their_hands_marks_nobody_any_more()
    {
        var marked = new HashSet<int>();
        EffectEvents.onSetPlayerPunchGrabTargetMark += Note;
        var victim = Enter("victim", new(0, 0, 0.9f), 180);
        Loop.Run(0.5);
        puppet.HumanActorAction2Down();
        Loop.Run(1.2);
        // There must be marks before the death, or the empty set at the end would say nothing.
        Assert.True(victim.ContainStatus(bsBeenGrabbed) && marked.Count > 0);
        puppet.OnCharacterDead();
        EffectEvents.onSetPlayerPunchGrabTargetMark -= Note;
        Assert.Empty(marked);

        void Note(uint group, string player, string target, int mark)
        {
            // Odd numbers set a mark and the even number just below takes it away: 3 adds 3, and 2
            // removes 3. The set thus holds the marks that are still showing.
            if ((mark & 1) != 0) marked.Add(mark);
            else marked.Remove(mark + 1);
        }
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.5)] // as newcomers press
    public void Whom_one_has_over_ones_head_any_press_throws(double seconds)
    {
        var sleeper = Enter("sleeper", new(0, 0, 0.9f), 180);
        Loop.Run(0.5);
        sleeper._humanActor.KnockOut();
        // Held for 1.5 seconds, this press both grabs and lifts; its release and the 0.3 seconds
        // after it must not drop the sleeper.
        Press(1.5);
        Assert.True(puppet.ContainStatus(bsLifting)); // and not let go again by the press that has lifted them
        Press(seconds);
        Assert.False(puppet.IsGrabbing());

        void Press(double time)
        {
            puppet.HumanActorAction2Down();
            Loop.Run(time);
            // The action itself comes before the button's release, in the same tick, and both
            // belong to one press.
            puppet.Action2Function();
            puppet.HumanActorAction2Up();
            Loop.Run(0.3);
        }
    }

    /// <summary>A fist on its way took the sleeper along, towards whoever had struck him down.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_falls_asleep_in_the_midst_of_a_blow_doesnt_strike_on(bool withTheHead)
    {
        float start = puppet._interactionSystem.hips.Position.Z;
        if (withTheHead) puppet.CmdHumanActorAction3();
        else puppet.HumanActorMainActionDown();
        // Long enough for the blow to have begun and too short for it to be over.
        Loop.Run(0.08);
        puppet._humanActor.KnockOut();
        Loop.Run(0.6);
        // Falling may shift the hips a little, but more than 0.2 forward would mean that the blow
        // still pulls them along.
        Assert.InRange(puppet._interactionSystem.hips.Position.Z, start - 0.3f, start + 0.2f);
    }

    [Fact]
    public void A_blow_pushes_the_limb_that_it_meets()
    {
        // Too far away for a touch, so that only the blow given by hand below moves the victim.
        var victim = Enter("victim", new(0, 0, 4), 180);
        Loop.Run(0.5);
        var (fist, body) = (puppet._interactionSystem.rightHand, victim._interactionSystem);
        fist.body.Velocity = new(0, 0, 8);
        body.ApplyBeenHit(body.leftUpperArm.detailGroup, puppet._puppet, fist, default, knockOutValue: 0.05f, puppet, isCritical: false);
        Loop.Tick();
        // The same body's other arm is the measure. A push on the whole body would speed up both
        // alike and fail here.
        Assert.True(body.leftUpperArm.body.Velocity.Z > body.rightUpperArm.body.Velocity.Z + 2);
    }

    /// <summary>Skills make people jump without asking whether they lie.</summary>
    [Fact]
    public void A_jump_that_never_left_the_floor_holds_nobody_back()
    {
        puppet.SetIsOffBalance(0);
        Loop.Run(3.9);
        // Confirms that the puppet is not on its feet yet, so the jump that follows cannot lift it
        // off.
        Assert.True(puppet.ContainStatus(nsGettingUp));
        puppet.DoJump();
        puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
        Loop.Run(1.2);
        Assert.True(puppet.ContainStatus(bsRun));

        // Nor does it slow a fall later on.
        puppet.Inputindex = 0;
        puppet._puppet.Stand(new(0, 4, 0), 0);
        Loop.Run(0.3);
        // After 0.3 seconds of falling, the speed has to be at least 6 downwards; a jump that
        // still counted would hold it below that.
        Assert.InRange(puppet._interactionSystem.hips.body.Velocity.Y, -12, -6);
    }

    /// <summary>Robots begin with slaps.</summary>
    [Fact]
    public void A_blow_that_is_hardly_meant_shoves_as_far_and_dazes_little()
    {
        // The pairs stand at X 5 and 10, out of each other's way and the puppet's.
        var (blow, shove) = Strike(5, earnest: 1);
        var (slap, push) = Strike(10, earnest: 0.2f);
        // If the earnest blow dazes by 50, the slap may daze by 5 to 20, while its push must stay
        // within 30 per cent of the other.
        Assert.InRange(slap, 0.1f * blow, 0.4f * blow);
        Assert.InRange(push, 0.7f * shove, 1.3f * shove);

        (float Daze, float Way) Strike(float x, float earnest)
        {
            var (hitter, victim) = (Enter($"hitter{x}", new(x, 0, 0), 0), Enter($"victim{x}", new(x, 0, 0.9f), 180));
            hitter._humanActor.Earnest = earnest;
            Loop.Run(0.5);
            float before = victim.Position.Z;
            hitter.HumanActorMainActionDown();
            Loop.Run(0.8);
            // The victim stands on the positive Z side of the hitter, so being shoved away gives a
            // positive way.
            return (victim._humanActor.GetKnockOutValue(), victim.Position.Z - before);
        }
    }

    [Fact]
    public void Who_loses_his_balance_lies_for_two_seconds_and_needs_two_more_to_stand()
    {
        puppet.SetIsOffBalance(2);
        // Looks shortly before and after the change: at 1.9 seconds it still lies, at 2.1 it is
        // getting up, at 4.1 it stands.
        Loop.Run(1.9);
        Assert.True(puppet.ContainStatus(bsOffBalance));
        Loop.Run(0.2);
        Assert.True(puppet.ContainStatus(nsGettingUp));
        Loop.Run(2);
        Assert.True(puppet.ContainStatus(bsNormal));
    }

    [Fact]
    public void A_block_of_ice_flies_like_a_sleeper_and_not_to_the_moon()
    {
        var victim = Enter("victim", new(0, 0, 0.9f), 180);
        Loop.Run(0.5);
        // Frozen before the grab, so it is a block of ice that gets lifted and thrown.
        victim.AddStatus(new AddStatusObject("puppet", ssFrozen, 8));
        puppet.HumanActorAction2Down();
        Loop.Run(1.2);
        Assert.True(victim.ContainStatus(bsBeenGrabbed));
        puppet.DoReleaseGrabbedStuff(true, true, throwTarget: true);
        Loop.Run(0.1);
        // The lower limit shows that the throw worked, the upper one that the ice did not make it
        // many times stronger.
        Assert.InRange(victim._puppet.muscles[0].ActingBody.Velocity.Length(), 5, 20);
    }

    /// <summary>Or their face flickers, on every device.</summary>
    [Fact]
    public void Who_stands_on_their_hands_on_somebody_climbs_all_the_time()
    {
        Grab(Enter("sleeper", new(0, 0, 0.8f), 180));
        puppet.HumanActorAction3Down();
        Loop.Run(0.5);
        var climbs = puppet.FindAddStatusObject(bsClimbing);
        Assert.NotNull(climbs);
        Loop.Run(0.3);
        // Asks for the very same status object. One that was taken off and added again would still
        // be found by ContainStatus, yet begin anew each time.
        Assert.Same(climbs, puppet.FindAddStatusObject(bsClimbing));
    }

    [Fact]
    public void Whoever_wakes_overhead_comes_down_as_from_a_jump()
    {
        var sleeper = Enter("sleeper", new(0, 0, 0.8f), 180);
        Grab(sleeper);
        Loop.Run(2.3);
        // Sleeping, the body stays in the hands for more than 3 seconds, so what follows is due to
        // the waking alone.
        Assert.True(sleeper.ContainStatus(bsBeenGrabbed));
        sleeper._humanActor.RecoverLife();
        Loop.Run(0.35);
        Assert.True(sleeper.ContainStatus(bsJump));
    }

    [Theory]
    [InlineData("ice")]
    [InlineData("stone")]
    [InlineData("bubble")]
    public void Whoever_turns_stiff_or_gets_into_a_bubble_slips_out_of_all_hands(string state)
    {
        var sleeper = Enter("sleeper", new(0, 0, 0.8f), 180);
        Grab(sleeper);
        StateParade.States[state](sleeper, 5);
        Loop.Run(0.1);
        // Both sides must let go: the sleeper is no longer held, and the puppet neither grips nor
        // goes on as if it lifted.
        Assert.False(sleeper.ContainStatus(bsBeenGrabbed) || puppet.IsGrabbing() || puppet.ContainStatus(bsLifting));
    }

    /// <summary>Frozen in a bubble, which bursts before the ice melts.</summary>
    [Fact]
    public void Nobody_floats_once_bubble_and_ice_are_gone()
    {
        // The two overlap: the bubble comes first and goes first. When the ice goes last, it must
        // not leave the muscles without gravity as they were inside the bubble.
        puppet._puppet.SetPlayerInBubble();
        puppet._puppet.DoFrozenbody(out _);
        puppet._puppet.CancelPlayerInBubble();
        puppet._puppet.CancelFrozenBody();
        Assert.All(puppet._puppet.muscles, muscle => Assert.True(muscle.body.Gravity));
    }

    /// <summary>As in the count-down. He ran on until he pressed it once more.</summary>
    [Fact]
    public void Whoever_lets_go_of_a_button_while_nobody_may_play_doesnt_go_on()
    {
        puppet.HumanActorAction1Down();
        Loop.Run(0.3);
        puppet.AllowInput = false;
        // The release comes while input is shut off and must still be taken note of, or the run
        // would last on after it opens.
        puppet.HumanActorAction1Up();
        puppet.AllowInput = true;
        Loop.Run(1);
        Assert.False(puppet.IsBoosting);
    }

    /// <summary>Pressed down there by a fall, it nailed its puppet to the spot for as long as 24 seconds.</summary>
    [Fact]
    public void A_ball_between_two_floors_comes_up_again()
    {
        const float Top = 0.5f;
        // The slab reaches from -0.1 to 0.5, so it covers the ordinary floor, whose upper side is
        // at 0.
        var cloth = SceneTree.Create("cloth");
        (cloth.Position, cloth.Layer) = (new(0, Top - 0.3f, 0), Layers.Ground);
        cloth.Add<BoxCollider>(b => b.size = new(100, 0.6f, 100));
        puppet._puppet.Stand(new(0, Top + 0.05f, 0), 0);
        Loop.Run(1);
        var ball = puppet._interactionSystem.ball;
        // How far everything must sink for the hips to end 0.2 above the slab.
        float down = puppet._interactionSystem.hips.Position.Y - Top - 0.2f;
        foreach (var muscle in puppet._puppet.muscles) muscle.Owner.SetPlace(muscle.Position - Vector3.UnitY * down, muscle.Owner.Rotation);
        // The ball goes to 0.12, above the lower floor and deep inside the slab. It is moved after
        // the muscles, which were all lowered by the same amount.
        ball.Owner.SetPlace(ball.Position with { Y = 0.12f }, ball.Owner.Rotation);
        float highest = 0;
        // The highest point counts, not the last, as the ball only has to come out at some time
        // within the second.
        for (float time = 0; time < 1; time += Clock.Step, Loop.Tick()) highest = MathF.Max(highest, ball.Position.Y);
        Assert.True(highest > Top, $"{highest}");
    }

    /// <summary>Their line broke in a run, and they came back to a puppet that ran on and off the map.</summary>
    [Fact]
    public void Whoever_comes_back_to_their_puppet_finds_it_without_a_hand_on_its_stick()
    {
        (puppet.Inputindex, puppet.IsUsingItemAnalogStick) = (DirectionHelper.GetIndex(new(0, 1)), true);
        // A robot takes over and gives the puppet back. The direction and the aim set before must
        // not survive that.
        puppet.InitAI(1);
        puppet.InitAI(0);
        Loop.Run(0.3);
        Assert.Equal((default, false), (puppet.stickDir, puppet.IsUsingItemAnalogStick));
    }

    /// <summary>Who held it before "Go" had to press it again. What was hammered before presses nothing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_button_held_in_the_count_down_counts_from_the_start(bool isHeld)
    {
        puppet.AllowInput = false;
        puppet.HumanActorAction1Down();
        if (!isHeld) puppet.HumanActorAction1Up();
        Loop.Run(1);
        // Even a held button does nothing as long as input is shut off.
        Assert.False(puppet.IsBoosting);
        puppet.AllowInput = true;
        Loop.Run(0.3);
        // Held, it starts a run at once; let go before, it starts nothing. In neither case may an
        // old press turn into a jump.
        Assert.Equal((isHeld, false), (puppet.IsBoosting, puppet.IsDoingJump));
    }

    /// <summary>Newcomers press firmly; they bowed, and nothing came of it.</summary>
    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.4, true)]
    [InlineData(0.8, false)]
    public void Only_a_long_hold_of_the_head_butt_button_is_nothing_but_a_duck(double seconds, bool butts)
    {
        puppet.HumanActorAction3Down();
        Loop.Run(seconds);
        // The butt is asked for just before the release, and the time the button was down decides
        // whether it is granted: 0.4 seconds still butts, 0.8 only ducks.
        puppet.CmdHumanActorAction3();
        puppet.HumanActorAction3Up();
        Loop.Run(0.1);
        Assert.Equal(butts, puppet.ContainStatus(bsHeadButting));
        Assert.Equal(butts, !puppet.ContainStatus(bsDuck));
    }

    [Theory]
    [InlineData(0.1, true)]
    [InlineData(0.4, true)]
    [InlineData(0.8, false)]
    public void Only_a_long_hold_of_the_jump_button_is_nothing_but_a_run(double seconds, bool jumps)
    {
        puppet.HumanActorAction1Down();
        Loop.Run(seconds);
        puppet.HumanActorAction1Up();
        // Measured at the release, so the 0.3 needed below are the rise of a jump and not the
        // bobbing of the run before.
        float floor = puppet._interactionSystem.spine.Position.Y, highest = floor;
        for (int tick = 0; tick < 25; tick++)
        {
            Loop.Tick();
            highest = MathF.Max(highest, puppet._interactionSystem.spine.Position.Y);
        }
        Assert.Equal(jumps, highest > floor + 0.3f);
    }

    [Fact]
    public void Who_ducks_bends_down_and_straightens_up_again()
    {
        float height = puppet._interactionSystem.head.Position.Y;
        puppet.HumanActorAction3Down();
        Loop.Run(1);
        Assert.True(puppet.ContainStatus(bsDuck));
        // The head must come down by at least 15 per cent, but not below 0.3, which would be a
        // fall and not a bow.
        Assert.InRange(puppet._interactionSystem.head.Position.Y, 0.3f, height * 0.85f);
        puppet.HumanActorAction3Up();
        Loop.Run(1);
        Assert.False(puppet.ContainStatus(bsDuck));
        Assert.Equal(height, puppet._interactionSystem.head.Position.Y, 0.1f);
    }

    [Fact]
    public void Who_sneaks_looks_ahead_all_the_way()
    {
        puppet.HumanActorAction3Down();
        Loop.Run(0.5);
        puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
        // Checked at each tick, so a turn away in the middle is caught even if the puppet looks
        // ahead again at the end.
        for (int i = 0; i < 150; i++)
        {
            Loop.Tick();
            Assert.InRange(Directions.DegreesBetween(puppet._interactionSystem.GetBodyFront().Flat, Vector3.UnitZ), 0, 60);
        }
    }

    [Fact]
    public void A_jet_pack_put_on_in_a_run_flies_off_with_the_next_press_and_lands_with_one_more_however_long()
    {
        puppet.HumanActorAction1Down();
        Loop.Run(0.5);
        // Put on while the button is down. The release of that old press must not count as the one
        // that starts the flight.
        puppet.AddStatus(ssJetPack);
        Loop.Run(0.2);
        puppet.HumanActorAction1Up();
        Assert.False(puppet.JetPackBoosting);
        Loop.Run(0.1);
        foreach (double press in (double[])[0.1, 0.5])
        {
            bool flew = puppet.JetPackBoosting;
            puppet.HumanActorAction1Down();
            Loop.Run(press);
            puppet.HumanActorAction1Up();
            // Each press turns the flight over, whether short or long: the first one of 0.1 takes
            // off, the second of 0.5 lands.
            Assert.NotEqual(flew, puppet.JetPackBoosting);
            Loop.Run(0.1);
        }
    }

    /// <summary>Also when the runner stands so close that the box is rather below than ahead.</summary>
    [Theory]
    [InlineData(0.55f)]
    [InlineData(0.8f)]
    public void A_box_at_ones_feet_is_lifted(float distance)
    {
        var box = Templates.Create("Entities/Crate");
        box.Position = new(0, 0.1f, distance);
        Loop.Run(0.3);
        // Runs at the box for 0.1 seconds, so that it is even closer than the given distance when
        // the hands reach out.
        puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
        Loop.Run(0.1);
        puppet.Action2Function();
        Loop.Run(2);
        Assert.True(box.Position.Y > 1.2f);
    }

    /// <summary>It swung to and fro, and thrown from behind the head it fell down there.</summary>
    [Fact]
    public void A_box_is_held_steadily_overhead()
    {
        var box = Templates.Create("Entities/Crate");
        box.Position = new(0, 0.1f, 0.6f);
        Loop.Run(0.3);
        puppet.Action2Function();
        Loop.Run(1.5);
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            // Only the way across counts, not the height, and at each tick, so a box that swings
            // out and back fails too.
            Assert.InRange((box.Position - puppet._interactionSystem.hips.Position).Flat.Length(), 0, 0.4f);
        }
    }

    [Fact]
    public void A_box_in_the_face_hurts_in_the_name_of_its_thrower()
    {
        var victim = Enter("victim", new(0, 0, 3.6f), 180);
        var box = Templates.Create("Entities/Crate");
        box.Position = new(0, 0.1f, 0.6f);
        Loop.Run(0.5);
        puppet.Action2Function();
        Loop.Run(1.5);
        // With the box overhead the main button throws it, along Z towards the victim.
        puppet.HumanActorMainActionDown();
        Loop.Run(0.8);
        Assert.True(victim._humanActor._hp < victim._humanActor._maxHp);
        Assert.Equal("puppet", victim._humanActor.LastHitter?.hitterUID);
    }

    /// <summary>Friends were picked up and thrown off instead, and the rivals got the points.</summary>
    [Theory]
    [InlineData(1.7f, false, false)]
    [InlineData(3.6f, false, false)] // he has just jumped aside
    [InlineData(6, false, true)]
    [InlineData(1.7f, true, true)]
    public void Hands_that_reach_for_a_rival_take_no_friend_but_one_on_a_balloon(float rivalAt, bool hangsFromBalloon, bool isTaken)
    {
        // All of them stand at X 10, away from the puppet of the constructor, which would
        // otherwise be within reach as well.
        var me = Enter(Join("me", team: 1));
        me._puppet.Stand(new(10, 0, 0), 0);
        var friend = Enter(Join("friend", team: 1));
        // The friend is nearer than the rival in each case, so distance alone would always choose
        // the friend.
        friend._puppet.Stand(new(10, 0, 0.7f), 180);
        Enter(Join("rival", team: 2))._puppet.Stand(new(10, 0, rivalAt), 180);
        Loop.Run(0.5);
        if (hangsFromBalloon) friend.AddStatus(new AddStatusObject("rival", ssBalloon, 9));
        bool wasTaken = false;
        me.Action2Function();
        for (int tick = 0; tick < 60; tick++)
        {
            Loop.Tick();
            // Once true it stays true, so even a grip that lasts a single tick is noticed.
            wasTaken |= friend.beenGrabbedMuscles.Count > 0;
        }
        Assert.Equal(isTaken, wasTaken);
    }

    /// <summary>In a heap one easily takes the wrong one, and the rivals got the point.</summary>
    [Theory]
    [InlineData(40, 1, true)]
    [InlineData(46, 1, false)]  // the floor ends at 50
    [InlineData(46, 2, true)]
    public void Only_rivals_are_thrown_off_the_stage(float distance, uint team, bool flies)
    {
        // Given at 46, a team mate would fly over the edge at 50 and has to be spared; at 40 there
        // is floor enough to throw anybody.
        var me = Enter(Join("me", team: 1));
        me._puppet.Stand(new(10, 0, distance), 0);
        var held = Enter(Join("held", team: team));
        held._puppet.Stand(new(10, 0, distance + 0.7f), 180);
        Loop.Run(0.5);
        held._humanActor.KnockOut();
        me.HumanActorAction2Down();
        Loop.Run(1.5);
        me.HumanActorAction2Up();
        me.HumanActorMainActionDown();
        me.HumanActorMainActionUp();
        Loop.Run(1);
        // The hands are empty in all cases: whoever may not be thrown is let go.
        Assert.Empty(held.beenGrabbedMuscles);
        // A throw carries more than 3 along Z, past 49 from a start at 46; whoever was only let go
        // stays short of that.
        Assert.Equal(flies, held.Position.Z > distance + 3);
    }

    /// <summary>
    /// Needs somebody in front of the puppet and within reach. Takes 1.3 seconds in all, half a
    /// second of it for settling, and fails at once if the grip did not come about.
    /// </summary>
    void Grab(HumanController somebody)
    {
        Loop.Run(0.5);
        puppet.Action2Function();
        Loop.Run(0.8);
        Assert.True(somebody.ContainStatus(bsBeenGrabbed));
    }
}
