using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Skills;

/// <summary>Quick tricks, cast by their button.</summary>
public sealed class TrickTests : ActorTest
{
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
        caster.Inputindex = DirectionHelper.GetIndex(new(1, -1));
        caster.HumanActorAction9Up();
        bool isReached = false;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            isReached |= rival.GetKnockOutValue() > 5 || rival.ContainStatus(ssSkillDance) || rival.ContainStatus(ssBlind);
        }
        Assert.True(isReached);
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
        rival._puppet.Stand(new(0.9f, 0, 1), 180);
        Loop.Run(1);
        if (state is "asleep") harmless._humanActor.KnockOut();
        else harmless.OnCharacterDead();
        if (state is "gone") harmless.Owner.Root.Active = false;
        caster.HumanActorAction9Up();
        Loop.Run(0.6);
        Assert.True(rival.GetKnockOutValue() > 5);
    }

    [Fact]
    public void A_trick_that_waits_for_the_ground_finds_whoever_has_gone_round_meanwhile()
    {
        var (caster, rival) = (Enter(Join("caster", role: 10002)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new(0, 0, 1.2f), 180);
        Loop.Run(1);
        caster.HumanActorAction1Down();
        caster.HumanActorAction1Up();
        Loop.Run(0.3);
        caster.HumanActorAction9Up();
        rival._puppet.Stand(new(1.2f, 0, 0), -90);
        Loop.Run(1.5);
        Assert.True(rival.GetKnockOutValue() > 5);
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
        fallen.Owner.Root.Active = false;
        wearer.CastPropSkill(11200, default, 30100);
        Loop.Run(4);
        Assert.InRange(wearer.Position.X, -1, 1);
    }
}
