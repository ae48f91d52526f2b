/*
 * Lets puppets strike, butt and grab, and judges by the outcome: the victim's knock-out value
 * tells whether a blow landed, and the height of a body tells whether it fell. Each test puts its
 * puppets at a chosen distance, lets them settle for a while and only then presses buttons. The
 * tests about the abyss build their own floors with Slab, far from the other places used here, and
 * Tap gives one blow with the time to recover from it.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Tests.Actor;

/// <summary>Whom fists and heads reach, and where that takes whoever strikes.</summary>
public sealed class PunchTests : ActorTest
{
    [Fact]
    public void Stout_puppets_butt_much_harder_than_nimble_ones()
    {
        const int Soot = 10009, Adun = 10005;
        Assert.True(ButtBy(Adun) > 1.5f * ButtBy(Soot));

        float ButtBy(int role)
        {
            // Soot's pair stands at 10 and Adun's at 6, so the pair that was measured first, and
            // is still there, cannot disturb the second.
            float side = role - Soot + 10; // each pair for itself
            var (butter, victim) = (Enter(Join("butter" + role, role: role)), Enter("victim" + role, new(side, 0, 0.7f), 180));
            butter._puppet.Stand(new(side, 0, 0), 0);
            Loop.Run(1);
            butter.CmdHumanActorAction3();
            Loop.Run(0.6);
            return victim.GetKnockOutValue();
        }
    }

    /// <summary>Forearms that turned on the way used to lead the stout ones' fists past their rivals.</summary>
    [Theory]
    [InlineData(10009)]
    [InlineData(10005)]
    public void A_fist_reaches_whoever_stands_at_arms_length(int role)
    {
        var (hitter, victim) = (Enter(Join("hitter", role: role)), Enter("victim", new(10, 0, 0.9f), 180));
        hitter._puppet.Stand(new(10, 0, 0), 0);
        Loop.Run(0.7);
        // The button is not let go, so the press alone has to bring the blow.
        hitter.HumanActorMainActionDown();
        Loop.Run(0.6);
        Assert.InRange(victim.GetKnockOutValue(), 5, 40);
    }

    [Fact]
    public void Quick_blows_into_the_air_alternate_and_whoever_rests_begins_with_the_left_again()
    {
        var puppet = Enter(Join("puppet"));
        Loop.Run(0.7);
        string hands = "";
        // Only the last rest proves the new beginning. After L, R, L, R the fifth blow would be a
        // left one anyway, but the sixth follows a left and is left again.
        foreach (double rest in (double[])[2, 0.7, 0.7, 0.7, 2, 2])
        {
            Loop.Run(rest);
            puppet.HumanActorMainActionDown();
            puppet.HumanActorMainActionUp();
            hands += puppet.IsLeftArmOverride() ? "L" : "R";
        }
        Assert.Equal("LRLRLL", hands);
    }

    /// <summary>The first blow drove the victim out of reach, and those after it struck the air.</summary>
    [Fact]
    public void Whoever_stands_and_hammers_goes_after_the_victim()
    {
        var (hitter, victim) = (Enter("hitter", new(10, 0, 0), 0), Enter("victim", new(10, 0, 1.6f), 180));
        Loop.Run(0.7);
        int hits = 0;
        for (int blow = 0; blow < 6; blow++)
        {
            float before = victim.GetKnockOutValue();
            Tap(hitter);
            // Compared with the value just before this tap, so that what earlier blows left behind
            // does not count as a hit.
            if (victim.GetKnockOutValue() > before + 5) hits++;
        }
        Assert.InRange(hits, 3, 6);
    }

    /// <summary>
    /// The first slab ends at 0 and the second begins at the gap, both with their tops at height 0.
    /// In the first case the two stand 0.3 + 1.3 + 0.3 = 1.9 apart.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 1.3f, 0.3f, 100)]
    [InlineData(0.3f, 0.8f, 0.7f, 100)] // half way there is ground again
    [InlineData(0.3f, 1.3f, 0.3f, 5)] // a floor that is no help
    public void Nobody_leaps_over_an_abyss_to_hit_somebody(float before, float gap, float beyond, float depth)
    {
        const float farAway = 100, half = 5;
        Slab(new(farAway, -0.5f, -half), 2 * half);
        Slab(new(farAway, -0.5f, gap + half), 2 * half);
        // The top of this floor lies at -depth. At 5 there is ground under the gap, but whoever
        // lands on it has still fallen out of the allowed range.
        Slab(new(farAway, -0.5f - depth, 0), 2 * half);
        var hitter = Enter("hitter", new(farAway, 0, -before), 0);
        Enter("victim", new(farAway, 0, gap + beyond), 180);
        Loop.Run(0.7);
        for (int blow = 0; blow < 4; blow++) Tap(hitter);
        // Standing on a slab means a height of 0 or a little more; anything below 0 is a fall.
        Assert.InRange(hitter.Position.Y, 0, 2);
    }

    /// <summary>Without a touch of the stick they rolled off the stage.</summary>
    [Theory]
    [InlineData(0.2f, 0.8f, false)]
    [InlineData(0.4f, 1.2f, true)]
    public void Nobody_follows_their_hands_into_an_abyss(float before, float gap, bool isHeld)
    {
        const float farAway = 100, half = 5;
        Slab(new(farAway, -0.5f, -half), 2 * half);
        Slab(new(farAway, -0.5f, gap + half), 2 * half);
        var grabber = Enter("grabber", new(farAway, 0, -before), 0);
        Enter("rival", new(farAway, 0, gap + 0.3f), 180);
        Loop.Run(0.7);
        grabber.HumanActorAction2Down();
        // A grab held for two seconds and a short one are both tried, because hands can pull the
        // body along while they reach as well as after they let go.
        Loop.Run(isHeld ? 2 : 0.1);
        grabber.HumanActorAction2Up();
        grabber.Action2Function();
        Loop.Run(2);
        Assert.InRange(grabber.Position.Y, 0, 2);
    }

    /// <summary>With arms that reach farther and a body that slides farther, they leapt after their victims into the depth.</summary>
    [Theory]
    [InlineData(0.5f, 1.7f)]
    [InlineData(1.5f, 2.1f)]
    public void Giants_stay_on_the_stage_from_which_they_drive_somebody(float toEdge, float apart)
    {
        const float farAway = 100;
        Slab(new(farAway, -0.5f, -10), 20);
        var giant = Enter("giant", new(farAway, 0, -toEdge - apart), 0);
        giant._puppet.DoEnlarge(1.5f, 0.2f, () => { });
        Loop.Run(1);
        // Put back after growing, so that whatever moved the giant meanwhile does not change the
        // distance. The victim enters only now and is not pushed by the growing body.
        giant._puppet.Stand(new(farAway, 0, -toEdge - apart), 0);
        var victim = Enter("victim", new(farAway, 0, -toEdge), 180);
        Loop.Run(0.7);
        for (int blow = 0; blow < 6; blow++) Tap(giant);
        // The victim has to fall, or the giant would have had no reason to follow and its staying
        // would prove nothing.
        Assert.True(victim.Position.Y < -1);
        Assert.InRange(giant.Position.Y, 0, 2);
    }

    /// <summary>
    /// The slab is one metre thick, so its top lies half a metre above the middle. That is why
    /// callers pass -0.5 for a floor at height 0.
    /// </summary>
    static void Slab(Vector3 middle, float width)
    {
        var slab = SceneTree.Create("slab");
        (slab.Position, slab.Layer) = (middle, Layers.Ground);
        slab.Add<BoxCollider>(b => b.size = new(width, 1, width));
    }

    static void Tap(HumanController hitter)
    {
        hitter.HumanActorMainActionDown();
        Loop.Run(0.1);
        hitter.HumanActorMainActionUp();
        Loop.Run(0.5);
    }
}
