/*
 * Checks whom a sticky bomb or a jelly hat clings to, for how long, and what it does to the
 * wearer. The tests throw with the helpers of PropTest and then look at statuses and distances
 * after set times. Where the aim isn't the point, the prop is moved onto the body by hand: Hold
 * does so for the bomb, PutHatOnDummy for the hat.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Props;

/// <summary>The sticky bomb, and the hat of jelly that it becomes.</summary>
public sealed class StickyBombTests : PropTest
{
    [Fact]
    public void A_sticky_bomb_gets_its_thrower_too_but_not_at_once()
    {
        StandBeside(10); // or it would tear itself away to the dummy
        Use(10700);
        Run(0.5f);
        var bomb = SceneTree.FindAny<StickyBombPropController>()!;
        Aim(Vector3.UnitX);
        // Hold keeps the bomb inside the thrower's body throughout. After 0.3 s it must not have
        // stuck yet, after 0.9 s it must have: the thrower's respite ends in between.
        Run(0.3f, Hold);
        Assert.False(puppet.ContainStatus(BaseStatus.ssStickyHat));
        Run(0.6f, Hold);
        Assert.True(puppet.ContainStatus(BaseStatus.ssStickyHat));

        void Hold() => bomb.Owner.Position = puppet._interactionSystem.spine.Position;
    }

    [Fact]
    public void A_sticky_bomb_that_meets_nobody_does_not_turn_back()
    {
        StandBeside(10);
        Use(10700);
        Run(0.6f);
        Aim(-Vector3.UnitX);
        // Checked at each step and not just at the end, so a hat that came and went would be
        // noticed too.
        Run(1.5f, () => Assert.False(puppet.ContainStatus(BaseStatus.ssStickyHat)));
    }

    [Fact]
    public void A_sticky_bomb_that_nobody_throws_leaves_free_hands()
    {
        Use(10700);
        Run(10.5f);
        Assert.Null(SceneTree.FindAny<StickyBombPropController>());
        // The bomb's end has to clear what holding it had set, the readiness to throw as well as
        // the shifted camera.
        Assert.False(puppet.ContainStatus(BaseStatus.bsPrepareThrowProp) || puppet.ContainStatus(BaseStatus.ssCameraOffset));
    }

    [Fact]
    public void A_sticky_hat_stays_on_as_long_as_it_blinds()
    {
        var hat = PutHatOnDummy();
        Run(1.5f);
        dummy.TriggerStickyBomb(); // as every blast does
        dummy.Throw(new Vector3(3, 5, 0));
        Run(0.5f);
        Assert.InRange(Vector3.Distance(hat.Position, dummy._interactionSystem.head.Position), 0, 0.5f);
        Assert.True(dummy.ContainStatus(BaseStatus.ssBlind));
        // Five seconds after it was put on, hat and blindness must both be gone; either one left
        // over fails the check.
        Run(3);
        Assert.False(hat.Exists() || dummy.ContainStatus(BaseStatus.ssBlind));
    }

    [Fact]
    public void A_sticky_hat_slips_over_the_eyes_wherever_it_hit()
    {
        var hat = PutHatOnDummy(at: dummy._interactionSystem.hips);
        Run(0.5f);
        // The hat is on its way from the hips: still at least 0.3 from the head after half a
        // second, within 0.15 a second later.
        Assert.InRange(Vector3.Distance(hat.Position, dummy._interactionSystem.head.Position), 0.3f, 1);
        Run(1);
        Assert.InRange(Vector3.Distance(hat.Position, dummy._interactionSystem.head.Position), 0, 0.15f);
    }

    /// <summary>Online it slipped off the eyes of whoever ran.</summary>
    [Fact]
    public void A_sticky_hat_goes_with_its_wearer_on_all_devices()
    {
        var hat = PutHatOnDummy();
        Run(1.5f);
        Assert.True(hat.Owner.Add<NetworkBaseProp>().HasNewPlaceOnBody(out bool isFixed) && isFixed);
    }

    [Fact]
    public void A_sticky_hat_falls_off_whoever_it_cannot_blind()
    {
        var hat = PutHatOnDummy();
        Run(0.1f);
        // The immunity comes when the hat already sits there, so it has to drop off afterwards.
        dummy.AddStatus(new AddStatusObject("", BaseStatus.ssImmunity, 3));
        Run(2);
        Assert.False(hat.Exists());
    }

    [Fact]
    public void Three_jelly_hats_lift_their_wearer()
    {
        float highest = 0;
        for (int hat = 1; hat <= 3; hat++)
        {
            dummy.StickHat(SceneTree.Create("hat" + hat));
            SkillManager.Instance.PushSkill(new PushSkillParameter(Brawl.Group, puppet.GetActorUID(), 10401, isBSkill: false, dummy.Position, default, PushSkillParameter.PropHit, "10400")
                { extraParam = dummy.GetActorUID() });
            Run(0.5f);
            // Two hats must not lift yet; the balloon status belongs to the third.
            Assert.Equal(hat == 3, dummy.ContainStatus(BaseStatus.ssBalloon));
        }
        Run(2, () => highest = MathF.Max(highest, dummy._interactionSystem.hips.Position.Y));
        Assert.InRange(highest, 1.5f, 3.5f);
    }

    /// <summary>
    /// Without a given muscle the hat goes to the head. It is looked up while still in the hands,
    /// thrown, and moved to its target after 0.2 s of flight.
    /// </summary>
    StickyHatPropController PutHatOnDummy(Muscle? at = null)
    {
        StandBeside(2);
        Use(10400);
        Run(0.5f);
        var hat = SceneTree.FindAny<StickyHatPropController>()!;
        Aim(Vector3.UnitX);
        Run(0.2f);
        hat.Owner.Position = (at ?? dummy._interactionSystem.head).Position;
        return hat;
    }
}
