/*
 * Follows skills from the press or cast through wind-up, deed and recovery, and checks what holds
 * them up, breaks them off or lets them overlap. A single puppet is set up anew for each test, and
 * skills come from the static table, either by number or by a property the test needs. Cast starts
 * a skill directly, while the button calls go through the puppet's own conditions, such as energy
 * and grips. Time passes only through Loop, so each check looks at a known moment of the skill.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

public sealed class SkillTests : ActorTest
{
    readonly HumanController puppet;

    /// <summary>With a wind-up and a deed that both show in a status.</summary>
    static readonly Skill Punchy = SkillStaticData.Instance.Data.First(s => s is { bSkillStatus: "ssCastSkill1", oSkillStatus: "ssCastSkill2", bTime: > 0 });

    public SkillTests() => puppet = Enter(Join("puppet"));

    [Fact]
    public void A_skill_winds_up_acts_and_recovers()
    {
        Assert.True(Cast(Punchy));
        Loop.Run(Punchy.bTime / 2);
        Assert.True(puppet.InCastPreparation && puppet.ContainStatus(ssCastSkill1));
        // Now a tenth of a second past the wind-up, so the second status must have replaced the
        // first.
        Loop.Run(Punchy.bTime / 2 + 0.1);
        Assert.True(puppet.InCasting && puppet.ContainStatus(ssCastSkill2) && !puppet.ContainStatus(ssCastSkill1));
        Loop.Run(Punchy.oTime + Punchy.aTime + 0.1);
        Assert.False(puppet.InCasting || puppet.InCastBackSwing || puppet.IsCastingSkill());
    }

    [Fact]
    public void A_skill_is_heard_as_long_as_it_lasts()
    {
        var heard = new List<string>();
        SoundEvents.onServerPostSoundEvent += Hear;
        var windy = SkillStaticData.Instance.Data.First(s => s.oSkillSoundEventName == "Wind");
        Cast(windy);
        // The recovery, aTime, is left out: the sound has to stop with the deed and not with the
        // end of the whole skill.
        Loop.Run(windy.bTime + windy.oTime + 0.2);
        // The event is static and would keep this listener beyond the test. It is taken off before
        // the assertion, which may throw.
        SoundEvents.onServerPostSoundEvent -= Hear;
        Assert.Equal(["Play_Wind", "Stop_Wind"], heard);

        void Hear(uint group, string sound, string uid) => heard.Add(sound);
    }

    [Theory]
    [InlineData(905)]
    [InlineData(804)]   // a small one
    public void Whoever_falls_in_the_wind_up_does_nothing(int id)
    {
        var skill = SkillStaticData.S_GetSkillData(id)!;
        Cast(skill);
        // One tick lets the wind-up get going, so that the fall interrupts it instead of
        // preventing the cast.
        Loop.Tick();
        puppet.AddStatus(bsUnconcious);
        Loop.Run(skill.bTime + 0.1);
        Assert.False(puppet.InCastPreparation || puppet.InCasting || puppet.IsCastingSkill());
    }

    [Fact]
    public void The_great_skill_waits_for_its_energy_and_takes_it()
    {
        puppet._humanActor._energy = puppet._humanActor._maxEnergy - 1;
        puppet.HumanActorAction8Up();
        Assert.False(puppet.InCastPreparation);
        // The button is not pressed again. The earlier press has to be remembered and take effect
        // as soon as the last point of energy is there, and it then takes all of it.
        puppet._humanActor.IncreaseEnergy(1);
        Loop.Tick();
        Assert.Equal((true, 0f), (puppet.InCastPreparation, puppet.GetEnergy()));
    }

    /// <summary>Two wind-ups at once would break each other off, and the energy would be gone for nothing.</summary>
    [Fact]
    public void The_great_skill_waits_for_the_end_of_another_wind_up()
    {
        puppet._humanActor._energy = puppet._humanActor._maxEnergy;
        Cast(SkillStaticData.S_GetSkillData(809)!);
        puppet.HumanActorAction8Up();
        // The press is only waiting here, so nothing may have been paid yet. The energy goes when
        // the great skill really begins.
        Assert.True(puppet.EnergyIsFull());
        Loop.Run(0.8);
        Assert.Equal((true, 0f), (puppet.ContainStatus(ssCastSkill2), puppet.GetEnergy()));
    }

    [Fact]
    public void A_small_skill_that_a_grip_forbids_comes_once_it_is_off()
    {
        puppet.AddStatus(bsBeenGrabbed);
        puppet.HumanActorAction9Up();
        // The press has to outlast the grip by itself: 0.2 seconds go by before the status is
        // removed, and no second press follows.
        Loop.Run(0.2);
        puppet.RemoveStatus(bsBeenGrabbed);
        Loop.Run(0.1);
        Assert.True(puppet.InCastPreparation);
    }

    [Fact]
    public void A_great_skill_keeps_its_pose_when_another_one_ends()
    {
        const int ExcuseMe = 805, Whirlpool = 906, FryingPan = 11701;
        Cast(SkillStaticData.S_GetSkillData(ExcuseMe)!);
        Loop.Run(0.3);
        Cast(SkillStaticData.S_GetSkillData(Whirlpool)!);
        Loop.Run(1.2);
        Assert.True(puppet.ContainStatus(nsCastSkillPhysicalDriven));
        // Three casts overlap. Counted from the start of Whirlpool, the pose is looked at after
        // 1.2, 2.2 and 4.2 seconds; it must survive the end of a neighbour and still be gone when
        // nothing needs it.
        Cast(SkillStaticData.S_GetSkillData(FryingPan)!);
        Loop.Run(1);
        Assert.True(puppet.ContainStatus(nsCastSkillPhysicalDriven));
        Loop.Run(2);
        Assert.False(puppet.ContainStatus(nsCastSkillPhysicalDriven));
    }

    [Fact]
    public void The_last_shot_casts_what_the_gun_ends_with_only_once()
    {
        int casts = 0;
        GameEvents.onPlayerCastSkill += Count;
        puppet.Counters.CreateSkillCounter(7, 3, (uint)Punchy.ID, 10, 1);
        // Four shots are taken from a counter made with 3. The extra one finds nothing left and
        // must not cast again.
        for (int shot = 0; shot < 4; shot++) puppet.Counters.ConsumeSkillCounter(7, 1);
        GameEvents.onPlayerCastSkill -= Count;
        Assert.Equal((1, false), (casts, puppet.Counters.CheckSkillCounter(7)));

        void Count(uint group, string uid) => casts++;
    }

    /// <summary>
    /// The third field of the key map names the skill. A bare number gives -1 for aiming and no
    /// indicator, while "12101:2:Line" is split at the colons into skill, aiming and indicator.
    /// </summary>
    [Theory]
    [InlineData("1,Item130510,111602,-1,1", 111602, -1, "")]
    [InlineData("1,Gun,12101:2:Line,12105,1", 12101, 2, "Line")]
    public void A_status_can_put_a_skill_on_a_button(string keyMap, int skill, int aiming, string indicator)
    {
        puppet.AddStatus(new AddStatusObject("a", ssChangeKeyMapButtonMain, 5, false, 0, "", keyMap, "", ""));
        var mapped = puppet.GetAlternativeSkillInfo(ssChangeKeyMapButtonMain)!;
        Assert.Equal((skill, aiming, indicator), (mapped.alternativeSkillID, mapped.catchBtnEvent, mapped.indicatorString));
        puppet.RemoveStatus(ssChangeKeyMapButtonMain);
        Assert.Null(puppet.GetAlternativeSkillInfo(ssChangeKeyMapButtonMain));
    }

    /// <summary>
    /// Casts along +Z. The result tells whether the skill was accepted; only the first test looks
    /// at it, the others judge by what follows.
    /// </summary>
    bool Cast(Skill skill) => puppet.CastSkill((uint)skill.ID, Vector3.UnitZ, 2, "");
}
