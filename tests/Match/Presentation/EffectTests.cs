/*
 * Puts effects into a scene through an EffectManager and checks how long they stay, when they
 * blink and when they go. The constructor registers the toys and then creates the manager, and
 * xunit builds a new instance for each case, so no manager is handed on to the next one. The tests
 * move time on with Loop.Tick and Loop.Run and judge by what SceneTree finds afterwards.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Tests.Actor;
using Knockabout.Toybox;

namespace Knockabout.Match.Tests.Presentation;

public sealed class EffectTests : ActorTest
{
    readonly EffectManager effects;

    public EffectTests()
    {
        Toys.Register();
        effects = SceneTree.Create("effects").Add<EffectManager>();
    }

    [Fact]
    public void A_swarm_is_there_once_and_goes_when_its_time_is_up()
    {
        Show("Bees");
        // The same effectUID as the call before, so one view has to be left and not two.
        Show("Bees");
        Loop.Run(1);
        Assert.Equal(1, Count);
        effects.DestroyEffect(7);
        Loop.Tick();
        Assert.Equal(0, Count);
    }

    [Fact]
    public void A_cloud_that_was_just_made_dissolves_by_itself()
    {
        Show("Smoke");
        effects.DestroyEffect(7);
        Loop.Run(0.5);
        // Still there 0.5 s after DestroyEffect, as it dissolves first; 3.5 s after it nothing may
        // be left.
        Assert.Equal(1, Count);
        Loop.Run(3);
        Assert.Equal(0, Count);
    }

    [Theory]
    [InlineData(false, 2.2, true)]
    [InlineData(false, 4, false)]   // for as long as it does good
    [InlineData(true, 2.2, false)]  // and no longer than its puppet is awake
    public void Healing_ends_by_time_or_with_whoever_falls_asleep(bool fallsAsleep, double seconds, bool goesOn)
    {
        var puppet = Enter(Join("robot"));
        effects.PlaySkillTaskEffect(1, new SkillTaskParticleInfo { prefabName = "Fx/Healing", playerUID = "robot", setParent = true, effectUID = 9 });
        if (fallsAsleep) puppet.AddStatus(BaseStatus.bsUnconcious);
        Loop.Run(seconds);
        Assert.Equal(goesOn, SceneTree.FindAny<EffectController>() is not null);
    }

    [Fact]
    public void An_effect_blinks_before_its_end_and_is_steady_again_once_it_lasts_longer()
    {
        var puppet = Enter(Join("robot"));
        puppet.OnSkillFxAdded("FxPrefab/Fx_State_Birth", "Spine", 3);
        var glow = SceneTree.FindAny<EffectView>()!.Owner;
        Assert.Equal(0, DarkTicks());
        Assert.InRange(DarkTicks(), 10, 30);
        while (glow.Layer != Layers.Hidden) Loop.Tick();
        // Asked for while the glow is dark, so the same object has to turn visible again and not
        // stay hidden.
        puppet.OnSkillFxAdded("FxPrefab/Fx_State_Birth", "Spine", 20);
        Loop.Tick();
        Assert.Equal(0, glow.Layer);

        // Counting moves the loop on by 70 ticks: the first call covers ticks 1 to 70, none of
        // them dark, the second 71 to 140, of which 10 to 30 are.
        int DarkTicks() => Enumerable.Range(0, 70).Count(_ =>
        {
            Loop.Tick();
            return glow.Layer == Layers.Hidden;
        });
    }

    [Fact]
    public void The_second_end_makes_the_link_and_either_ends_it()
    {
        var (gun, plunger) = (SceneTree.Create("gun"), SceneTree.Create("plunger"));
        plunger.Position = new Vector3(3, 0, 4);
        effects.RegisterMagnetEffect(1, gun);
        // One end registered twice is still one end.
        effects.RegisterMagnetEffect(1, gun);
        Assert.Null(SceneTree.FindAny<EffectLink>());
        effects.RegisterMagnetEffect(1, plunger);
        Loop.Tick();
        // The ends lie 3 apart along X and 4 along Z, so the link has to be as long as the root of
        // 9 + 16, which is 5.
        Assert.Equal(5, SceneTree.FindAny<EffectLink>()!.Owner.LocalScale.Z, 0.01);
        plunger.Destroy();
        Loop.Run(0.1);
        Assert.Null(SceneTree.FindAny<EffectLink>());
    }

    static int Count => SceneTree.FindAll<EffectView>().Count;

    void Show(string name) => effects.PlayEffectAndChangeParameter(new SkillParticleInfo { prefabName = "Fx/ExplosionParticle/" + name, effectUID = 7 });
}
