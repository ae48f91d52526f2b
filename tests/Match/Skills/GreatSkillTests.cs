/*
 * Casts the great skills in a small scene and checks what they do to rivals, friends and
 * bystanders, and what remains when they are broken off. Cast does the groundwork: it clears away
 * the previous pair, places a new caster and rival, fills the energy and presses the button. The
 * tests then run the loop to a chosen moment, interfere, and look at statuses, positions and
 * knock-out values. The fields caster and rival are null until Cast has run, and a snapshot from
 * Everything for AssertAllIsAsBefore must be taken after it.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Skills;

/// <summary>The great skill of each puppet, cast by its button at a rival behind its back.</summary>
public sealed class GreatSkillTests : ActorTest
{
    /// <summary>
    /// The caster stands at the origin, turned 10 degrees short of facing straight away from the
    /// rival, who stands 1.5 along Z.
    /// </summary>
    const float Distance = 1.5f, BackToHim = 170;

    HumanController caster = null!, rival = null!;

    public GreatSkillTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
    }

    /// <summary>
    /// One case for each row of the role table, so a new puppet is tested as soon as it has its
    /// row.
    /// </summary>
    public static TheoryData<int> Puppets => [.. RoleStaticData.Instance.Data.Select(r => r.ID)];

    [Theory, MemberData(nameof(Puppets))]
    public void It_reaches_a_rival_behind_the_casters_back(int puppet)
    {
        Cast(puppet);
        // The highest values are kept, since a rival may recover or be carried back before the 250
        // ticks are over. Either is enough, because a skill may throw somebody far and hurt them
        // little, or the other way round.
        float far = 0, hurt = 0;
        for (int tick = 0; tick < 250; tick++)
        {
            Loop.Tick();
            far = MathF.Max(far, (rival.HipsPoint() - new Vector3(0, 0, Distance)).Flat.Length());
            hurt = MathF.Max(hurt, rival._humanActor.GetKnockOutValue());
        }
        Assert.True(hurt > 5 || far > 2, $"hurt {hurt}, went {far} m");
        Assert.NotEmpty(rival._humanActor.hitterInfoList);
        Assert.All(rival._humanActor.hitterInfoList, hit => Assert.NotNull(SkillStaticData.S_GetSkillData(int.Parse(hit.hitTypeParam)))); // or no task would count it
    }

    /// <summary>Whoever they had thrown fell off just then, and the charge was gone for nothing.</summary>
    [Theory, MemberData(nameof(Puppets))]
    public void It_comes_off_although_its_caster_grows_by_a_kill(int puppet)
    {
        const float BeforeTheDeed = 0.1f;
        Cast(puppet);
        // The button was pressed at 0, so the growing starts 0.1 before the skill's bTime and the
        // check comes 0.1 after it. The change of size thus falls right across the moment when
        // preparation turns into casting.
        Loop.Run(SkillStaticData.S_GetSkillData(PlayerConstSettings.GetRole(puppet).skillID)!.bTime - BeforeTheDeed);
        caster.ExecuteEnlargeEffect(1.1f, BeforeTheDeed, HumanController.ForGood);
        Loop.Run(2 * BeforeTheDeed);
        Assert.True(caster.InCasting);
    }

    /// <summary>The whirl of somebody who had lost threw the winners off in the midst of their cheers, and the mad ran on for ever.</summary>
    [Theory, MemberData(nameof(Puppets))]
    public void Its_caster_stops_when_the_match_is_over(int puppet)
    {
        Cast(puppet);
        Loop.Run(1.1);
        caster.TakeResult(hasWon: false);
        // The last order is to stand still, and no input is allowed after it. A direction that is
        // still there a second later can only have been set by something that runs on.
        caster.CmdHumanActorMove(default, true);
        caster.AllowInput = false;
        Loop.Run(0.1);
        Assert.False(caster.InCastPreparation || caster.InCasting);
        Loop.Run(1);
        Assert.Equal(default, caster._interactionSystem.inputDirection);
    }

    [Theory, MemberData(nameof(Puppets))]
    public void Whoever_has_just_come_back_is_spared_and_carries_nothing_of_it_away(int puppet)
    {
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "rival", 1); // blindness is a matter of the own screen
        Cast(puppet);
        rival.AddStatus(new AddStatusObject("rival", ssImmunity, 9));
        Loop.Run(5);
        caster.HumanActorAction9Up();
        Loop.Run(7);
        var looks = rival.Get<HumanFxController>()!;
        Assert.Equal((0, 0, Coat.None), (rival.GetKnockOutValue(), looks.Blindness, looks.Coat));

        // Twelve seconds have passed since the cast, more than the 9 of the immunity. An effect
        // that was only held back, not refused, would move the hand now.
        float fidgets = 0;
        for (int tick = 0; tick < 50; tick++)
        {
            Loop.Tick();
            fidgets = MathF.Max(fidgets, rival._interactionSystem.leftHand.body.Velocity.Length());
        }
        Assert.InRange(fidgets, 0, 1); // who breathes, but doesn't dance
    }

    /// <summary>What comes after the deed has a pose of its own.</summary>
    [Theory, MemberData(nameof(Puppets))]
    public void Whoever_is_floored_in_the_midst_of_it_lies_there_limp(int puppet)
    {
        Cast(puppet);
        Loop.Run(0.85);
        caster._humanActor.KnockOut();
        // Looks at each tick, since the status could come with a later phase of the skill and be
        // gone again before the end.
        for (int tick = 0; tick < 50; tick++)
        {
            Loop.Tick();
            Assert.False(caster.ContainStatus(nsCastSkillPhysicalDriven));
        }
    }

    /// <summary>The charge was gone, nothing came, and nobody said why.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whose_skill_is_broken_by_a_hit_is_told(bool isHit)
    {
        const int Mochi = 10002;
        List<int> told = [];
        // Adds one entry for each message to the caster that begins with the number of
        // ssCastSkill1 and a bar. The bar belongs to the test: without it, a 1 would also match a
        // 12. The handler is in place before the cast, so the case without a hit shows that an
        // ordinary cast sends no such message.
        GameEvents.onChangeBtnState = (_, player, news) => told.AddRange(player == "caster" && news.StartsWith($"{(int)ssCastSkill1}|", StringComparison.Ordinal) ? [1] : []);
        Cast(Mochi);
        Loop.Run(0.2);
        if (isHit) caster.SetIsOffBalance(1);
        Loop.Run(1);
        GameEvents.onChangeBtnState = null;
        Assert.Equal(isHit ? 1 : 0, told.Count);
    }

    [Fact]
    public void A_good_hit_ends_the_show_for_all_who_dance_along()
    {
        const int Quiff = 10003;
        Cast(Quiff);
        Loop.Run(1.3);
        // Both must be in the show first, or their not being in it afterwards would prove nothing.
        Assert.True(rival.ContainStatus(ssSkillDance) && caster.ContainStatus(ssBallet));
        caster.SetIsOffBalance(1);
        Loop.Run(0.1);
        Assert.False(rival.ContainStatus(ssSkillDance) || caster.ContainStatus(ssBallet));
    }

    /// <summary>They stood there under hearts, and could do nothing else either.</summary>
    [Fact]
    public void Whoever_gets_up_in_the_midst_of_the_show_dances_along()
    {
        const int Quiff = 10003;
        Cast(Quiff);
        Loop.Run(5);
        // Puts the rival back on the old spot, upright, alive and in balance, before the second
        // show begins.
        rival._puppet.Stand(new Vector3(0, 0, Distance), 180);
        rival._humanActor.RecoverLife();
        rival.SetIsOffBalance(0);
        Loop.Run(2.5);
        caster._humanActor.IncreaseEnergy(float.MaxValue);
        caster.HumanActorAction8Up();
        Loop.Run(0.8);
        // The status comes first and the animation later: 0.8 after the second cast the rival has
        // only the status, 1.5 later both. With the status alone they would be held there without
        // dancing.
        Assert.Equal((true, false), (rival.ContainStatus(ssSkillDance), rival.ContainStatus(nsCastSkillAnimationDriven)));
        Loop.Run(1.5);
        Assert.Equal((true, true), (rival.ContainStatus(ssSkillDance), rival.ContainStatus(nsCastSkillAnimationDriven)));
    }

    [Fact]
    public void A_ghost_that_vanishes_is_as_small_as_before()
    {
        const int Linen = 10012;
        Cast(Linen);
        Loop.Run(0.85);
        // The ghost must have been seen large, or the scale of 1 at the end would also hold for
        // one that never grew.
        Assert.InRange(caster._puppet.muscles[0].Owner.LocalScale.Y, 1.7f, 2);
        Loop.Run(1);
        Assert.True(caster.ContainStatus(ssInvisible));
        Assert.InRange(SceneTree.FindAny<CloneSkill>()!.Owner.FindDeep("Hips")!.Position.Y, 0.3f, 0.8f); // the sheet stands on the floor
        Assert.Equal(1, caster._puppet.muscles[0].Owner.LocalScale.Y, 0.01f);
    }

    [Fact]
    public void The_sheet_of_a_ghost_wears_its_crown()
    {
        const int Linen = 10012;
        SceneTree.Create("effects").Add<EffectManager>();
        Cast(Linen);
        // The crown goes on after the button is pressed and before the sheet is there, so the
        // sheet has to show what its caster wears by then, not what they wore at the start.
        EffectManager.Play("kral", caster._puppet[DetailGroup.Head].Owner);
        Loop.Run(1.85);
        Assert.Equal("Puppets/Things/crown", SceneTree.FindAny<CloneSkill>()!.Owner.GetInChildren<WornView>()?.toy);
    }

    [Fact]
    public void The_giant_frog_swallows_no_friend_who_stands_nearer()
    {
        const int Plop = 10004;
        Cast(Plop, team: 1);
        var friend = Enter(Join("friend", 1));
        // This is about 0.98 from the caster (the root of 0.4² + 0.9²), against 1.5 for the rival.
        // A choice by distance alone would take the friend.
        friend._puppet.Stand(new Vector3(0.4f, 0, 0.9f), 180);
        bool isFriendSwallowed = false, isRivalSwallowed = false;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            // Whoever is swallowed becomes invisible. The flags stay set once they are, as the
            // status may end within the 100 ticks.
            isFriendSwallowed |= friend.ContainStatus(ssInvisible);
            isRivalSwallowed |= rival.ContainStatus(ssInvisible);
        }
        Assert.Equal((false, true), (isFriendSwallowed, isRivalSwallowed));
    }

    /// <summary>They flew off the stage with the rivals, who got the point.</summary>
    [Fact]
    public void A_roar_pushes_a_friend_half_as_hard()
    {
        const int Bramble = 10007;
        Cast(Bramble, team: 1);
        var friend = Enter(Join("friend", 1));
        // As far from the caster as the rival, but on the opposite side, so distance does not
        // account for the difference in speed.
        friend._puppet.Stand(new Vector3(0, 0, -Distance), 0);
        float friendsSpeed = 0, rivalsSpeed = 0;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            friendsSpeed = MathF.Max(friendsSpeed, SpeedOf(friend));
            rivalsSpeed = MathF.Max(rivalsSpeed, SpeedOf(rival));
        }
        // The upper bound is the half that a friend may get; the lower one makes sure that they
        // are still pushed at all.
        Assert.InRange(friendsSpeed / rivalsSpeed, 0.2f, 0.5f);

        static float SpeedOf(HumanController human) => human._puppet.muscles[0].ActingBody.Velocity.Length();
    }

    /// <summary>Whom a hug had pulled into a gap fell out of its arms, and nobody got the K.O.</summary>
    [Theory]
    [InlineData(10004)]
    [InlineData(10010)]
    public void Whoever_is_pulled_knows_by_whom_before_they_are_there(int puppet)
    {
        const float Moved = 0.3f;
        Cast(puppet);
        var start = rival.HipsPoint();
        // Stops at the first tick on which the rival has been moved by 0.3, or after 150. The
        // hitter must be known by then, not only on arrival, because a fall on the way has to
        // count for the caster.
        for (int tick = 0; tick < 150 && (rival.HipsPoint() - start).Flat.Length() < Moved; tick++) Loop.Tick();
        Assert.Equal("caster", rival._humanActor.LastHitter?.hitterUID);
    }

    /// <summary>Nobody who stood there was as low as where a giant's head reached.</summary>
    [Fact]
    public void The_giant_frog_swallows_whoever_lies_before_it()
    {
        const int Plop = 10004;
        Cast(Plop);
        rival.SetIsOffBalance(3);
        bool isSwallowed = false;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            isSwallowed |= rival.ContainStatus(ssInvisible);
        }
        Assert.True(isSwallowed);
    }

    [Fact]
    public void A_ghost_that_is_knocked_out_while_it_howls_stays_to_be_seen()
    {
        const int Linen = 10012;
        Cast(Linen);
        Loop.Run(0.8);
        // At 0.8 the ghost has not vanished yet. From here on, neither the invisibility nor the
        // sheet may still come.
        caster._humanActor.KnockOut();
        for (int tick = 0; tick < 50; tick++)
        {
            Loop.Tick();
            Assert.False(caster.ContainStatus(ssInvisible));
        }
        Assert.Null(SceneTree.FindAny<CloneSkill>());
    }

    [Fact]
    public void A_sneeze_blows_away_whoever_sits_in_a_bubble()
    {
        const int Tuba = 10008;
        Cast(Tuba);
        rival.SetPlayerBubble(NetworkEntityManager.ManualGenerateItem("Bubble", rival.Position, Quaternion.Identity, 1)!);
        rival.AddStatus(new AddStatusObject("caster", ssBubble, 4));
        // Shorter than the 4 the bubble lasts, so it is the sneeze that moves the rival and not
        // the end of the bubble.
        Loop.Run(2);
        Assert.InRange(rival.GetKnockOutValue(), 5, 100);
        Assert.InRange((rival.HipsPoint() - caster.HipsPoint()).Flat.Length(), 4, 50);
    }

    [Theory]
    [InlineData(ssCrazy)]    // a fright
    [InlineData(ssImmunity)] // just come back
    public void What_came_before_does_not_end_a_ride(BaseStatus before)
    {
        const int Soot = 10009;
        Cast(Soot);
        // This runs out after 2, in the midst of the ride, which is looked at after 4. With
        // ssCrazy the ride has the same status as the fright before it, so the end of the earlier
        // one must not take the ride's along.
        caster.AddStatus(new AddStatusObject("rival", before, 2));
        Loop.Run(4);
        Assert.NotNull(caster.Owner.FindDeep("Bike"));
        Assert.True(caster.ContainStatus(ssCrazy));
    }

    [Fact]
    public void The_giant_glove_meets_everybody_on_its_way_once()
    {
        const int Rusk = 10001;
        Cast(Rusk);
        var behind = Enter(Join("behind"));
        behind._puppet.Stand(new Vector3(0, 0, Distance + 1), 180);
        Loop.Run(3);
        // One blow gives about 30, with 5 to either side allowed; a second one would bring it to
        // about 60.
        Assert.All([rival, behind], human => Assert.Equal(30, human.GetKnockOutValue(), 5f));
    }

    /// <summary>The hammer had the legs for itself and turned them in circles.</summary>
    [Theory]
    [InlineData(10005)]
    [InlineData(10009)]
    public void A_charge_and_a_ride_get_somewhere_also_with_a_hammer_in_hand(int puppet)
    {
        Cast(puppet);
        rival.Owner.Root.Active = false;
        caster.AddStatus(new AddStatusObject("caster", ssHoldHammer, 9));
        Loop.Run(4);
        // The run began at the origin, so the flat length of the position is the way made.
        // Circling on the spot would stay well below 7.
        Assert.InRange(caster.HipsPoint().Flat.Length(), 7, 50);
    }

    [Theory, MemberData(nameof(Puppets))]
    public void Whoever_is_knocked_out_in_the_midst_of_it_leaves_nothing_behind(int puppet)
    {
        // The moments fall into different phases of the skills, and a fresh pair is cast for each
        // of them.
        foreach (double moment in (double[])[0.25, 0.7, 1.2, 2])
        {
            Cast(puppet);
            var before = Everything();
            Loop.Run(moment);
            caster._humanActor.KnockOut();
            Loop.Run(6);
            // Both are brought back to life and given 3 to get up, because the comparison wants
            // them upright, and the skill may have floored the rival as well.
            caster._humanActor.RecoverLife();
            rival._humanActor.RecoverLife();
            Loop.Run(3);
            AssertAllIsAsBefore(before);
        }
    }

    [Theory, MemberData(nameof(Puppets))]
    public void Whoever_freezes_in_the_midst_of_it_goes_on_as_before(int puppet)
    {
        foreach (double moment in (double[])[0.3, 1])
        {
            Cast(puppet);
            var before = Everything();
            Loop.Run(moment);
            caster.AddStatus(new AddStatusObject("rival", ssFrozen, 1.5f));
            // Long enough for the 1.5 of frost and for whatever of the skill is still to come
            // after it.
            Loop.Run(12);
            AssertAllIsAsBefore(before);
        }
    }

    [Theory, MemberData(nameof(Puppets))]
    public void Whoever_leaves_the_match_in_the_midst_of_it_takes_it_along(int puppet)
    {
        foreach (double moment in (double[])[0.3, 0.7, 1.5])
        {
            Cast(puppet);
            Loop.Run(moment);
            HumanData.RemoveHumanData(1, "caster");
            caster.Owner.Root.Destroy();
            Loop.Run(6);
            // The caster is gone, so a comparison with an earlier snapshot would fail in any case.
            // Instead, no name of a file in the Entities folder may be among the names left in the
            // scene.
            var left = Everything();
            Assert.DoesNotContain(Directory.GetFiles(Path.Combine(Assets.Folder, "Entities")).Select(Path.GetFileNameWithoutExtension), name => left.Split(' ').Contains(name));
        }
    }

    [Fact]
    public void Whoever_hears_the_howl_lets_go_of_whom_they_carry()
    {
        const int Linen = 10012;
        // They stand 0.6 apart, with the carrier turned towards the sleeper, so that the grip
        // finds them.
        var (carrier, sleeper) = (Enter("carrier", new(0, 0, 1.5f), 180), Enter("sleeper", new(0, 0, 0.9f), 0));
        Loop.Run(0.5);
        carrier.HumanActorAction2Down();
        Loop.Run(2);
        carrier.HumanActorAction2Up();
        Assert.True(carrier.ContainStatus(bsLifting));
        // Cast is of no use here: it would press the button at once, with its own rival, while
        // this howl has to wait until the sleeper has been lifted.
        var ghost = Enter(Join("ghost", role: Linen));
        // Measured from where the carrier stands now, since lifting may have shifted them.
        ghost._puppet.Stand(carrier.HipsPoint().Flat - new Vector3(0, 0, 1.6f), 0);
        Loop.Run(0.2);
        ghost._humanActor.IncreaseEnergy(float.MaxValue);
        ghost.HumanActorAction8Up();
        Loop.Run(0.9);
        Assert.False(carrier.IsGrabbing() || sleeper.ContainStatus(bsBeenGrabbed));
    }

    /// <summary>
    /// Compares the names in the scene first, then the two humans themselves, whose size, phase of
    /// casting, statuses and posture do not show in the names. The hips must be back at scale 1 and
    /// the body within 15 degrees of upright.
    /// </summary>
    void AssertAllIsAsBefore(string before)
    {
        Assert.Equal(before, Everything());
        Assert.All([caster, rival], human =>
        {
            Assert.Equal(1, human._puppet.muscles[0].Owner.LocalScale.Y, 0.01f);
            Assert.True(human is { InCastPreparation: false, InCasting: false, InCastBackSwing: false });
            Assert.False(human.ContainStatus(nsCastSkillPhysicalDriven) || human.ContainStatus(ssInvisible), string.Join(' ', human.Statuses.Select(s => s.targetStatus)));
            Assert.InRange(Directions.DegreesBetween(human.BodyUp(), Vector3.UnitY), 0, 15);
        });
    }

    /// <summary>
    /// Returns right after the button is pressed, so the times in the tests count from there and
    /// not from the second spent standing before it. Energy is filled to the brim, as the skill
    /// needs its charge.
    /// </summary>
    void Cast(int puppet, uint team = 0)
    {
        // Tests with several moments call this in a loop, and the newcomers take the same names,
        // so the old pair has to leave both the data and the scene. A caster whom the test has
        // already removed passes through here a second time.
        foreach (var before in (HumanController?[])[caster, rival])
        {
            if (before is null) continue;
            HumanData.RemoveHumanData(1, before.GetActorUID());
            before.Owner.Root.Destroy();
        }
        caster = Enter(Join("caster", team, role: puppet));
        rival = Enter(Join("rival"));
        caster._puppet.Stand(default, BackToHim);
        rival._puppet.Stand(new Vector3(0, 0, Distance), 180);
        Loop.Run(1);
        caster._humanActor.IncreaseEnergy(float.MaxValue);
        caster.HumanActorAction8Up();
    }

    /// <summary>
    /// Names of all owners of components, inactive ones included, sorted and without repeats:
    /// owners B, A and A give "A B". Neither order nor number makes a difference, only which names
    /// there are.
    /// </summary>
    static string Everything() => string.Join(' ', SceneTree.FindAll<Component>(includeInactive: true).Select(c => c.Owner.Name).Distinct().Order());

    /// <summary>Half of those who danced at its rim went on standing.</summary>
    [Fact]
    public void Whoever_dances_to_the_encore_falls_at_its_last_note()
    {
        const int Quiff = 10003;
        // Twelve dancers in a ring of radius 3.7, 30 degrees apart and facing its centre. Number
        // 3, for one, stands at X 3.7, Z 0 and is turned by 270 degrees.
        HumanController[] dancers = [.. Enumerable.Range(0, 12).Select(i => Enter($"dancer{i}", Vector3.Transform(new(0, 0, 3.7f), Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * MathF.PI / 6)), i * 30 + 180))];
        var fell = new HashSet<HumanController>();
        Cast(Quiff);
        Loop.Run(2);
        HumanController[] dancing = [.. dancers.Where(one => one.ContainStatus(ssSkillDance))];
        for (int tick = 0; tick < 120; tick++)
        {
            Loop.Tick();
            // Collected over all ticks, since they need not fall on the same one and may be up
            // again by the end.
            fell.UnionWith(dancing.Where(one => one.ContainStatus(bsOffBalance)));
        }
        // The first 12 shows that the whole ring was dancing; without it, a small number of falls
        // could mean that few had joined in.
        Assert.Equal((12, 12), (dancing.Length, fell.Count));
    }

    [Fact]
    public void Whoever_only_watches_the_encore_goes_on_standing()
    {
        const int Quiff = 10003;
        // The same ring at 4.6 instead of 3.7; the reach of the show ends somewhere between the
        // two.
        HumanController[] watching = [.. Enumerable.Range(0, 12).Select(i => Enter($"watcher{i}", Vector3.Transform(new(0, 0, 4.6f), Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * MathF.PI / 6)), i * 30 + 180))];
        Cast(Quiff);
        var danced = new HashSet<HumanController>();
        var fell = new HashSet<HumanController>();
        // Watches from the very start of the cast, so a dance or a fall that is soon over is
        // noticed as well.
        for (int tick = 0; tick < 240; tick++)
        {
            Loop.Tick();
            danced.UnionWith(watching.Where(one => one.ContainStatus(ssSkillDance)));
            fell.UnionWith(watching.Where(one => one.ContainStatus(bsOffBalance)));
        }
        Assert.Equal((0, 0), (danced.Count, fell.Count));
    }
}
