/*
 * Plays tricks the way a player does: people join with a role, are put in place, press buttons
 * through the HumanActorAction methods, and the loop runs on. Action 9 casts the trick and action
 * 1 jumps; spring shoes have no button here and go through CastPropSkill. The outcome is read from
 * knock-out values, statuses, positions and the remembered hitter. Time passes before a press so
 * that bodies stand firmly, and the pause after it decides which part of the trick a test
 * disturbs. Tests about falling build their own stage far out along X, with its edge at Z = 0.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Skills;

/// <summary>Quick tricks, cast by their button.</summary>
public sealed class TrickTests : ActorTest
{
    /// <summary>
    /// FarAway is the X of the tests' own stages, and Half is half the length of a slab's side, so
    /// a slab is 10 m square.
    /// </summary>
    const float FarAway = 200, Half = 5;

    public TrickTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
    }

    [Theory]
    [InlineData(10001, 2.2f)]
    [InlineData(10002, 1.4f)]
    [InlineData(10003, 1.5f)]
    [InlineData(10004, 3)]
    [InlineData(10012, 2)]
    public void A_trick_goes_to_the_rival_whom_it_has_picked_wherever_the_stick_points(int puppet, float distance)
    {
        var (caster, rival) = (Enter(Join("caster", role: puppet)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new Vector3(0, 0, distance), 180);
        Loop.Run(1);
        // The stick points to the right and back, away from the rival straight ahead, and stays
        // there during the trick.
        caster.Inputindex = DirectionHelper.GetIndex(new(1, -1));
        caster.HumanActorAction9Up();
        bool isReached = false;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            // Collected over all the ticks, because a status may be gone again before the two
            // seconds are over. Three signs are needed, as some of these tricks make people dance
            // or blind them instead of hurting them.
            isReached |= rival.GetKnockOutValue() > 5 || rival.ContainStatus(ssSkillDance) || rival.ContainStatus(ssBlind);
        }
        Assert.True(isReached);
    }

    /// <summary>Whoever held the stick, as runners do, glided there upright, sideways or backwards.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    [InlineData(0, -1)]
    public void A_belly_slide_goes_head_first_on_the_belly_wherever_the_stick_points(float right, float ahead)
    {
        var (caster, rival) = (Enter(Join("caster", role: 10006)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 5), 180);
        Loop.Run(1);
        caster.Inputindex = DirectionHelper.GetIndex(new(right, ahead));
        caster.HumanActorAction9Up();
        // Looks while the slide is still under way; afterwards the body would be getting up.
        Loop.Run(0.7);
        // The front of the body points to the floor, give or take 60 degrees, so it lies on the
        // belly.
        Assert.InRange(Directions.DegreesBetween(caster._interactionSystem.GetBodyFront(), -Vector3.UnitY), 0, 60);
        // The way from feet to head, flattened, points along Z to the rival. A slide with the feet
        // first would be off by 180 degrees, one on the side by 90.
        Assert.InRange(Directions.DegreesBetween(caster._interactionSystem.GetBodyUp().Flat, Vector3.UnitZ), 0, 60);
    }

    /// <summary>Something unseen went on where the shark had been going, and tripped people up.</summary>
    [Fact]
    public void Who_is_knocked_out_in_a_belly_slide_sweeps_nobody_off_their_feet()
    {
        var (caster, rival) = (Enter(Join("caster", role: 10006)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 5), 180);
        Loop.Run(1);
        caster.HumanActorAction9Up();
        // Long enough for the slide to have begun, too short for it to have covered the five
        // metres.
        Loop.Run(0.36);
        caster._humanActor.KnockOut();
        // Takes the sleeper five metres aside, so the body itself cannot touch the rival. Any
        // knock-out value must then come from a slide that went on without its owner.
        caster._puppet.Stand(new(5, 0, 0), 0);
        Loop.Run(1);
        Assert.Equal(0, rival.GetKnockOutValue());
    }

    /// <summary>Even those whose bodies had been taken away drew tricks to themselves, and sleepers those that were meant for their friends.</summary>
    [Theory]
    [InlineData("asleep")]
    [InlineData("dead")]
    [InlineData("gone")]
    public void A_trick_passes_over_whoever_is_no_danger(string state)
    {
        var (caster, harmless, rival) = (Enter(Join("caster", role: 10002)), Enter(Join("harmless")), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        harmless._puppet.Stand(new(0, 0, 1), 180);
        // About 1.35 m from the caster and off to the side, while the harmless one is 1 m straight
        // ahead. A choice that still counted the harmless one would prefer it, and the rival would
        // stay unhurt.
        rival._puppet.Stand(new(0.9f, 0, 1), 180);
        Loop.Run(1);
        if (state is "asleep") harmless._humanActor.KnockOut();
        else harmless.OnCharacterDead();
        // "Gone" means dead first and then switched off along with the whole tree of objects;
        // "dead" leaves the body lying there.
        if (state is "gone") harmless.Owner.Root.Active = false;
        caster.HumanActorAction9Up();
        Loop.Run(0.6);
        Assert.True(rival.GetKnockOutValue() > 5);
    }

    /// <summary>Whoever was snored over an edge, or ran off under a sheet, was nobody's K.O.</summary>
    [Theory]
    [InlineData(10007)]
    [InlineData(10012)]
    public void A_trick_is_remembered_though_it_does_not_hurt(int puppet)
    {
        var (caster, rival) = (Enter(Join("caster", role: puppet)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.2f), 180);
        Loop.Run(1);
        caster.HumanActorAction9Up();
        Loop.Run(1.2);
        // The hitter is null as long as nobody is remembered, and the comparison fails then, too.
        Assert.Equal("caster", rival._humanActor.LastHitter?.hitterUID);
    }

    /// <summary>They were flung two metres to where their own last trick had gone, some of them over the edge.</summary>
    [Fact]
    public void Whoever_is_stapled_hops_on_the_spot()
    {
        var (mochi, rival) = (Enter(Join("caster", role: 10002)), Enter(Join("rival")));
        mochi._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.2f), 180);
        // Gives the rival an old aim to the side. A hop that followed it would show as a shift
        // along X.
        rival._interactionSystem.AimSkill(Vector3.UnitX, isSmall: true);
        Loop.Run(1);
        var start = rival.HipsPoint();
        mochi.HumanActorAction9Up();
        float highest = 0;
        for (int tick = 0; tick < 75; tick++)
        {
            Loop.Tick();
            // Keeps the peak, as the hops are over and the rival may be back on the ground when
            // the ticks end.
            highest = MathF.Max(highest, rival.HipsPoint().Y - start.Y);
        }
        // The lower limit proves that there was a hop at all; without it, a trick that missed
        // would pass. The next check allows 0.8 m of sideways shift.
        Assert.InRange(highest, 0.15f, 0.8f);
        Assert.InRange((rival.HipsPoint() - start).Flat.Length(), 0, 0.8f);
    }

    /// <summary>They walked off the stage by themselves, and whoever had snored beside them got the K.O.</summary>
    [Fact]
    public void Who_has_just_come_back_has_nothing_to_remember()
    {
        var (caster, rival) = (Enter(Join("caster", role: 10007)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.2f), 180);
        // The same trick and distance as in the test above, where the hitter is remembered.
        // Immunity is what differs, so it alone must keep the memory empty.
        rival.AddStatus(BaseStatus.ssImmunity);
        Loop.Run(1);
        caster.HumanActorAction9Up();
        Loop.Run(1.2);
        Assert.Null(rival._humanActor.LastHitter);
    }

    [Fact]
    public void A_trick_that_waits_for_the_ground_finds_whoever_has_gone_round_meanwhile()
    {
        var (caster, rival) = (Enter(Join("caster", role: 10002)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.2f), 180);
        Loop.Run(1);
        caster.HumanActorAction1Down();
        // Pressed and released without a tick in between, which is a short tap; the caster is in
        // the air when the trick is asked for.
        caster.HumanActorAction1Up();
        Loop.Run(0.3);
        caster.HumanActorAction9Up();
        // Moved after the press but before the next tick, from straight ahead to the caster's
        // right. A target or direction fixed at the press would lead to an empty spot, so the
        // trick has to choose when it starts on the ground.
        rival._puppet.Stand(new(1.2f, 0, 0), -90);
        Loop.Run(1.5);
        Assert.True(rival.GetKnockOutValue() > 5);
    }

    /// <summary>A block got as a whole what was meant for a head or a hip, and flew fifty metres far or fourteen high. Toast passed it by.</summary>
    [Theory]
    [InlineData(10004, ssFrozen)]
    [InlineData(10006, ssFrozen)]
    [InlineData(10006, ssSlowAction)]
    [InlineData(10011, ssFrozen)]
    public void Whoever_stands_in_ice_or_stone_is_hit_but_not_shot_into_the_sky(int puppet, BaseStatus state)
    {
        var (caster, rival) = (Enter(Join("caster", role: puppet)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.3f), 180);
        Loop.Run(1);
        // Ice is a status and stone has its own method. Both last 5 s, longer than the 3.3 s that
        // follow, so the block cannot break up during the measurement.
        if (state == ssFrozen) rival.AddStatus(new AddStatusObject("caster", ssFrozen, 5));
        else rival.DoPetrified("caster", 5, 0, "");
        Loop.Run(0.3);
        caster.HumanActorAction9Up();
        float fastest = 0;
        for (int tick = 0; tick < 150; tick++)
        {
            Loop.Tick();
            // The top speed is what counts, since a block that was shot off may have come to rest
            // by the end.
            fastest = MathF.Max(fastest, rival.FirstBody().Velocity.Length());
        }
        // At least 0.5 m/s shows that the block was moved, and 9 is the limit for not being
        // launched.
        Assert.InRange(fastest, 0.5f, 9);
        Assert.True(rival.GetKnockOutValue() > 5);
    }

    [Fact]
    public void A_trick_is_ready_again_after_the_seconds_that_its_puppet_has_for_it()
    {
        const int Hugs = 10010; // needs somebody in his arms
        var puppets = RoleStaticData.Instance.Data.Where(role => role.ID != Hugs).ToList();
        var casters = puppets.ConvertAll(role => Enter(Join(role.roleName, role: role.ID)));
        // Four in a row, 20 m apart. Number 5, for example, stands at X = 1 * 20 - 30 = -10 and Z
        // = 1 * 20 - 30 = -10.
        for (int i = 0; i < casters.Count; i++) casters[i]._puppet.Stand(new(i % 4 * 20 - 30, 0, i / 4 * 20 - 30), 0); // out of each other's reach
        Loop.Run(1);
        casters.ForEach(caster => caster.HumanActorAction9Up());
        // Zero means not ready yet, so the loop below writes down just the first moment at which a
        // trick is available.
        var waits = new double[casters.Count];
        double pressed = Clock.Time;
        do
        {
            // Looking every 0.2 s makes a wait up to that much too long, which rounding to whole
            // seconds hides: 5.2 counts as 5. Whoever isn't ready after about 20 s keeps the 0 and
            // shows up in the comparison.
            Loop.Run(0.2);
            for (int i = 0; i < waits.Length; i++)
                if (waits[i] == 0 && casters[i].CanCastSmallSkill()) waits[i] = Clock.Time - pressed;
        }
        while (Clock.Time - pressed < 20);
        // Compared as lists of text, so a failure names the puppet along with both times.
        Assert.Equal(puppets.Select(role => $"{role.roleName}: {role.smallSkillCD} s"), puppets.Select((role, i) => $"{role.roleName}: {waits[i]:F0} s"));
    }

    /// <summary>It reached as high as anybody jumps.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_can_hop_over_a_belly_slide(bool hops)
    {
        var (shabao, rival) = (Enter(Join("caster", role: 10006)), Enter(Join("rival")));
        shabao._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 2.5f), 180);
        Loop.Run(1);
        shabao.HumanActorAction9Up();
        // The rival jumps three ticks after the press, before the slide has come the 2.5 m.
        Loop.Run(0.06);
        if (hops) rival.HumanActorAction1Down();
        Loop.Run(0.1);
        rival.HumanActorAction1Up();
        Loop.Run(1);
        // Both halves matter: the slide must hit whoever stays on the ground, or hopping over it
        // would prove nothing.
        Assert.Equal(!hops, rival.GetKnockOutValue() > 5);
    }

    /// <summary>Under hearts he could neither punch nor grab those whom he had brought to dance.</summary>
    [Fact]
    public void Whoever_makes_others_dance_has_his_own_hands_free()
    {
        var (quiff, rival) = (Enter(Join("caster", role: 10003)), Enter(Join("rival")));
        quiff._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.5f), 180);
        Loop.Run(1);
        quiff.HumanActorAction9Up();
        Loop.Run(1);
        // Compared as a pair, so the test also fails if the trick did not work on the rival.
        Assert.Equal((false, true), (quiff.ContainStatus(ssSkillDance), rival.ContainStatus(ssSkillDance)));
    }

    [Fact]
    public void Nobody_glides_on_in_their_sleep()
    {
        var (linen, rival) = (Enter(Join("caster", role: 10012)), Enter(Join("rival")));
        linen._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 2), 180);
        Loop.Run(1);
        linen.HumanActorAction9Up();
        Loop.Run(0.36);
        linen._humanActor.KnockOut();
        Loop.Run(1);
        // The rival stands 2 m away, so whoever glided on to them would be past this limit.
        Assert.InRange(linen.HipsPoint().Flat.Length(), 0, 1.5f);
    }

    /// <summary>A trick in the air used to leave them limp, and they landed on their belly.</summary>
    [Fact]
    public void Whoever_does_a_trick_in_a_jump_lands_on_their_feet()
    {
        var linen = Enter(Join("caster", role: 10012));
        linen._puppet.Stand(default, 0);
        Loop.Run(1);
        linen.HumanActorAction1Down();
        linen.HumanActorAction1Up();
        Loop.Run(0.35);
        linen.HumanActorAction9Up();
        // Starts at the largest number so that the first tick replaces it. The lowest point over
        // two seconds catches a fall even if the jumper has got up by the end.
        float lowest = float.MaxValue;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            lowest = MathF.Min(lowest, linen.HipsPoint().Y);
        }
        Assert.True(lowest > 0.35f, $"The hips were as low as {lowest} m");
    }

    /// <summary>They carried their wearer off the stage after whoever had fallen beside it, for the rest of the match.</summary>
    [Fact]
    public void Spring_shoes_leap_at_nobody_who_is_out()
    {
        var (wearer, fallen) = (Enter(Join("wearer")), Enter(Join("fallen")));
        wearer._puppet.Stand(default, 0);
        fallen._puppet.Stand(new(3.5f, 0, 0), 0);
        Loop.Run(0.5);
        fallen.OnCharacterDead();
        // The body is still 3.5 m to the right but no longer takes part; it must not attract the
        // shoes.
        fallen.Owner.Root.Active = false;
        wearer.CastPropSkill(11200, default, 30100);
        Loop.Run(4);
        // A leap towards the fallen one would go along X, and over four seconds repeated leaps
        // would add up.
        Assert.InRange(wearer.Position.X, -1, 1);
    }

    /// <summary>They went after whoever was on the way down, or stood too far away, and into the depth.</summary>
    [Theory]
    [InlineData(0.8f, 0)]
    [InlineData(2.8f, 2.5f)]
    public void Spring_shoes_leap_into_no_abyss(float rivalAt, float nextStage)
    {
        // The slab covers Z from -10 to 0, and the wearer stands 1 m from its edge. With a next
        // stage at 2.5 another slab begins there, and the rival at 2.8 stands on it beyond a gap;
        // the rival at 0.8 has nothing underfoot.
        Slab(-Half);
        if (nextStage > 0) Slab(nextStage + Half);
        var wearer = Enter("wearer", new(FarAway, 0, -1), 0);
        Loop.Run(0.7);
        wearer.CastPropSkill(11200, default, 30100);
        // The shoes are already at work when the rival appears, so they meet somebody who is just
        // starting to fall.
        Loop.Run(0.8);
        Enter("rival", new(FarAway, 0, rivalAt), 180);
        Loop.Run(3);
        // The slabs' tops lie at a height of 0, so anything below means that the wearer has gone
        // down.
        Assert.InRange(wearer.Position.Y, 0, 5);
    }

    /// <summary>They struck their rival, and flew on over the edge.</summary>
    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.5f)]
    [InlineData(2.2f)]
    [InlineData(3)]
    public void Spring_shoes_stay_on_the_stage_from_which_they_drive_somebody(float apart)
    {
        const float toEdge = 0.3f;
        Slab(-Half);
        // The rival is 0.3 m from the edge and the wearer the given distance behind, at -3.3 for
        // the longest one, which is still well on the slab.
        var wearer = Enter("wearer", new(FarAway, 0, -toEdge - apart), 0);
        var rival = Enter("rival", new(FarAway, 0, -toEdge), 180);
        Loop.Run(0.7);
        wearer.CastPropSkill(11200, default, 30100);
        Loop.Run(5);
        Assert.InRange(wearer.Position.Y, 0, 5);
        // Without this the test would also pass if the shoes never leapt; the rival has to be
        // driven off while the wearer stays.
        Assert.True(rival.Position.Y < 0);
    }

    /// <summary>Whoever had just thrown somebody off followed them with the next press.</summary>
    [Theory]
    [InlineData(10001)]
    [InlineData(10004)]
    [InlineData(10012)]
    public void A_trick_goes_after_nobody_who_falls_off_the_stage(int role)
    {
        Slab(-Half);
        var caster = Enter(Join("caster", role: role));
        // Turned 90 degrees away from the edge, so a step over it would come from the trick
        // turning to the rival.
        caster._puppet.Stand(new(FarAway, 0, -0.8f), 90);
        Loop.Run(0.8);
        Enter("rival", new(FarAway, 0, 0.5f), 180);
        // By now the rival, who arrived half a metre beyond the edge, is on the way down but still
        // close enough to be picked.
        Loop.Run(0.3);
        caster.HumanActorAction9Up();
        Loop.Run(2);
        Assert.InRange(caster.Position.Y, 0, 2);
    }

    /// <summary>With nothing around.</summary>
    static void Slab(float middle)
    {
        // The middle lies at -0.5 and the box is 1 m high, which puts the surface at 0, the height
        // that the tests compare with. The layer marks it as ground.
        var slab = SceneTree.Create("slab");
        (slab.Position, slab.Layer) = (new(FarAway, -0.5f, middle), Layers.Ground);
        slab.Add<BoxCollider>(b => b.size = new(2 * Half, 1, 2 * Half));
    }
}
