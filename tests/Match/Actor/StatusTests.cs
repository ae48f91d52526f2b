/*
 * Checks which statuses a puppet holds after others are added, removed or shortened, and what
 * follows from them outside the list: death in the pit, and stars over the head. The constructor
 * strips a fresh puppet of its statuses, so a test starts from an empty list. Hold then adds
 * through the ordinary AddStatus, where a status can be refused or can end others, and Held reads
 * back what is left, in the order of the puppet's own list.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

public sealed class StatusTests : ActorTest
{
    readonly HumanController puppet;

    public StatusTests()
    {
        puppet = Enter(Join("puppet"));
        puppet.RemoveAllStatus();
    }

    [Fact]
    public void One_refusal_saves_all_that_would_have_ended()
    {
        // In this row "1" lets fire end the cold, and "0" lets the bubble refuse the fire. The
        // refusal has to be found before anything is removed: with both held the cold stays too,
        // and once the bubble is gone the same fire ends the cold.
        StatusManager.ReadStatus("""[{"key":"ssFire","ssCold":"1","ssBubble":"0"}]""");
        Hold(ssCold, ssBubble);
        puppet.AddStatus(ssFire);
        Assert.Equal([ssCold, ssBubble], Held());
        puppet.RemoveStatus(ssBubble);
        puppet.AddStatus(ssFire);
        Assert.Equal([ssFire], Held());
    }

    [Fact]
    public void A_second_fire_does_not_prolong_the_first()
    {
        puppet.AddStatus(new AddStatusObject("a", ssFire, 1));
        puppet.AddStatus(new AddStatusObject("b", ssFire, 9));
        Assert.Equal(("a", 1f), (puppet.FindAddStatusObject(ssFire)!.casterID, puppet.FindAddStatusObject(ssFire)!.duration));
        // 1 - 2 gives -1, so a status reduced past its end must be removed and not stored with
        // that duration.
        puppet.ManuallyReduceStatusDuration(ssFire, 2); // just the value that means "for ever"
        Assert.Empty(Held());
    }

    [Fact]
    public void Waking_up_leaves_nothing_but_a_normal_puppet()
    {
        Hold(ssFire, bsUnconcious);
        puppet.AddStatus_only(bsNormal);
        Assert.Equal([bsNormal], Held());
    }

    /// <summary>A pair that may not stand together, or the puppet runs while it sleeps.</summary>
    [Theory]
    [InlineData(bsNormal, bsRun, new[] { bsRun })]
    [InlineData(bsUnconcious, bsRun, new[] { bsUnconcious })]
    [InlineData(bsRun, bsUnconcious, new[] { bsUnconcious })]
    [InlineData(ssDrinkSoda, bsUnconcious, new[] { bsUnconcious })] // asleep, nobody fills their ring
    [InlineData(ssFire, ssFrozen, new[] { ssFrozen })]
    [InlineData(ssImmunity, ssFire, new[] { ssImmunity })]
    [InlineData(ssBubble, ssCrazy, new[] { ssBubble })] // no flames reach in, so nobody runs from them
    [InlineData(bsLifting, bsRun, new[] { bsLifting, bsRun })]
    public void The_design_table_decides_what_goes_together(BaseStatus held, BaseStatus added, BaseStatus[] expected)
    {
        Hold(held, added);
        Assert.Equal(expected, Held());
    }

    [Fact]
    public void What_a_status_does_is_named_like_it() =>
        Assert.Empty(HeldStatus.Names.Except(Enum.GetNames<BaseStatus>().Select(name => name[2..])));

    /// <summary>In the pit, in the very tick in which the ice closes.</summary>
    [Fact]
    public void Whoever_freezes_while_they_fall_is_out()
    {
        puppet.AddStatus(new AddStatusObject("gun", ssFrozen, 3));
        // Asks in the physics step itself, so death arrives as soon as the puppet counts as
        // frozen, long before the 3 seconds of ice are over.
        using var pit = Loop.Add(Phase.PhysicsStep, () =>
        {
            if (puppet._puppet.isFrozen) puppet.OnCharacterDead();
        });
        Loop.Run(0.1);
        Assert.True(puppet._humanActor._isDead);
    }

    /// <summary>Confused people stand up sooner than they know left from right again.</summary>
    [Fact]
    public void Stars_stay_until_the_last_reason_for_them_has_gone()
    {
        const string Stars = "FxPrefab/KnockedOut";
        bool areShown = false;
        EffectEvents.onChangePlayerSkillFxPrefab += Note;
        puppet.AddStatus(new AddStatusObject("rival", ssConfuse, 4, false, 0, "", "", Stars, "Head"));
        puppet.AddStatus(nsGettingUp);
        puppet.RemoveStatus(nsGettingUp);
        Assert.True(areShown);
        puppet.RemoveStatus(ssConfuse);
        EffectEvents.onChangePlayerSkillFxPrefab -= Note;
        Assert.False(areShown);

        // Other effects leave the flag alone, so it holds the last word spoken about the stars.
        void Note(EffectEvents.ChangePlayerSkillFxPrefab effect) => areShown = effect.fxPrefabName == Stars ? effect.isShow : areShown;
    }

    void Hold(params BaseStatus[] statuses)
    {
        foreach (var status in statuses) puppet.AddStatus(status);
    }

    BaseStatus[] Held() => [.. puppet.Statuses.Select(s => s.targetStatus)];
}
