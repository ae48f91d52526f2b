using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

/// <summary>What a puppet's own pushes do to it, after each other and after coming back.</summary>
public sealed class LaunchTests : ActorTest
{
    const int Rusk = 10001, Plop = 10004, Tuba = 10008;

    HumanController puppet = null!, carried = null!;

    public LaunchTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
    }

    /// <summary>They flew off the stage, 8 metres far and 4 high.</summary>
    [Theory]
    [InlineData(Rusk, "trick jump", 0)]
    [InlineData(Rusk, "jump trick", 0.2)]
    [InlineData(Plop, "trick jump", 0.2)]
    [InlineData(Plop, "trick dance", 0.2)]
    [InlineData(Tuba, "dance trick", 0)]
    public void Two_buttons_carry_nobody_off_the_stage(int role, string buttons, double pause)
    {
        Enter(role);
        var (far, high) = (0f, 0f);
        foreach (string button in buttons.Split(' '))
        {
            Press(button);
            Watch(pause);
        }
        Watch(3);
        Assert.InRange(far, 0, 4.2f);
        Assert.InRange(high, 0, 1.6f);

        void Watch(double seconds)
        {
            for (double time = 0; time < seconds; time += Clock.Step)
            {
                Loop.Tick();
                (far, high) = (MathF.Max(far, Hips.Flat.Length()), MathF.Max(high, Hips.Y - 0.6f));
            }
        }
    }

    [Theory]
    [InlineData("trick")]
    [InlineData("dance")]
    public void A_jump_pressed_in_the_midst_of_it_comes_after_it(string first)
    {
        Enter(Rusk);
        Loop.Run(0.2); // the ground is felt now and then: this time just before the hop
        Press(first);
        Loop.Run(0.1);
        Press("jump");
        Assert.InRange(Rise(seconds: 1.5), 0.6f, 1);
    }

    /// <summary>The press was lost: they slid off as far as a jump goes, and stayed on the ground.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.1)]
    [InlineData(0.24)]
    public void Whoever_jumps_right_after_a_blow_gets_up_and_not_far(double pause)
    {
        BeStruck();
        Loop.Run(pause);
        Press("jump");
        Assert.InRange(Rise(seconds: 1.5), 0.5f, 1);
        Assert.InRange(Hips.Flat.Length(), 0.5f, 2.5f);
    }

    /// <summary>Nothing came of it, and whoever struck first had the next blow, too.</summary>
    [Fact]
    public void Whoever_strikes_back_while_still_thrown_back_strikes_as_soon_as_they_stand()
    {
        BeStruck();
        puppet.HumanActorMainActionDown();
        puppet.HumanActorMainActionUp();
        Loop.Run(0.3);
        Assert.True(puppet.IsPunchingProcess());
    }

    /// <summary>The jump came when the sleeper woke and was gone, in the midst of the fall.</summary>
    [Fact]
    public void Nobody_jumps_off_whom_they_carry()
    {
        Lift();
        SceneTree.FindAny<BoxCollider>()!.Owner.Destroy();
        Loop.Run(0.4);
        Press("jump");
        Loop.Run(0.1);
        puppet.LetGoOfEverything();
        float before = Hips.Y;
        Loop.Run(0.4);
        Assert.InRange(before - Hips.Y, 2, 4);
    }

    /// <summary>She danced on, and hopped on the spot instead.</summary>
    [Fact]
    public void A_trick_in_the_midst_of_a_dance_goes_as_far_as_any()
    {
        Enter(Tuba);
        Press("dance");
        Loop.Run(0.1);
        Press("trick");
        Loop.Run(1.5);
        Assert.InRange(Hips.Z, -2.5f, -0.6f);
    }

    [Fact]
    public void A_dance_begun_at_a_run_stays_where_it_began()
    {
        Enter(Rusk);
        puppet.Inputindex = DirectionHelper.GetIndex(new(0, 1));
        Loop.Run(1.5);
        puppet.Inputindex = 0;
        Loop.Tick();
        float start = Hips.Z;
        Press("dance");
        Loop.Run(1.5);
        Assert.InRange(Hips.Z - start, 0, 0.7f);
    }

    /// <summary>The energy was gone, and he stood where he had stood.</summary>
    [Fact]
    public void Who_has_just_come_back_dashes_as_far_as_ever()
    {
        Enter(Rusk);
        puppet.AddStatus(new AddStatusObject("me", ssImmunity, 3));
        puppet._humanActor.IncreaseEnergy(float.MaxValue);
        puppet.HumanActorAction8Up();
        Loop.Run(2);
        Assert.InRange(Hips.Z, 2, 5);
    }

    [Fact]
    public void Who_has_just_come_back_stays_on_his_feet()
    {
        Enter(Rusk);
        puppet.AddStatus(new AddStatusObject("me", ssImmunity, 3));
        puppet.SetIsOffBalance(1);
        Assert.False(puppet.ContainStatus(bsOffBalance));
    }

    /// <summary>Winners hopped out of their own picture.</summary>
    [Fact]
    public void Spring_shoes_of_an_old_body_lift_no_new_one()
    {
        const int SpringShoes = 11200;
        Enter(Rusk);
        puppet.CastPropSkill(SpringShoes, default, 30300);
        Loop.Run(1);
        puppet.Owner.Parent!.Active = false;
        Enter(Rusk);
        Assert.InRange(Rise(seconds: 1), 0, 0.1f);
    }

    /// <summary>Whom they carried flew up seven metres and came down on them.</summary>
    [Fact]
    public void Who_throws_while_landing_throws_ahead()
    {
        Lift();
        Press("jump");
        Loop.Run(0.6);
        Assert.True(puppet.ContainStatus(bsLifting));
        puppet.HumanActorMainActionDown();
        puppet.HumanActorMainActionUp();
        Loop.Run(0.6);
        Assert.InRange(carried._interactionSystem.hips.Position.Y, 0, 4);
    }

    /// <summary>Their body still looked elsewhere, and there flew whom they carried.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(0, -1)]
    public void Who_steers_for_a_moment_and_throws_then_throws_there(float x, float z)
    {
        Lift();
        Steer(x, z, 0.15);
        Assert.InRange(Vector3.Dot(Throw(), new(x, 0, z)), 0.85f, 1);
    }

    /// <summary>The key that came up last turned the throw by an eighth of a circle.</summary>
    [Fact]
    public void Who_lets_go_of_one_key_before_the_other_still_throws_between_them()
    {
        Lift();
        Steer(-1, -1, 0.3);
        Steer(0, -1, 0.04);
        Assert.InRange(Vector3.Dot(Throw(), new Vector3(-1, 0, -1).Unit), 0.95f, 1);
    }

    /// <summary>Somebody who sleeps.</summary>
    void Lift()
    {
        Enter(Rusk);
        carried = Enter(Join("sleeper"));
        carried._puppet.Stand(new(0, 0, 0.9f), 180);
        Loop.Run(0.5);
        carried._humanActor.KnockOut();
        puppet.HumanActorAction2Down();
        Loop.Run(1.5);
        puppet.HumanActorAction2Up();
        Loop.Run(0.3);
        Assert.True(puppet.ContainStatus(bsLifting));
    }

    void BeStruck()
    {
        Enter(Rusk);
        var rival = Enter("rival", new(0, 0, 0.9f), 180);
        Loop.Run(0.7);
        rival.HumanActorMainActionDown();
        while (puppet.GetKnockOutValue() == 0) Loop.Tick();
    }

    void Steer(float x, float z, double seconds)
    {
        puppet.Inputindex = DirectionHelper.GetIndex(Vector2.Normalize(new(x, z)));
        Loop.Run(seconds);
    }

    /// <summary>Just after letting go of the stick.</summary>
    /// <returns>Where they flew.</returns>
    Vector3 Throw()
    {
        puppet.Inputindex = 0;
        Loop.Run(0.1);
        var from = carried.Position;
        puppet.HumanActorMainActionDown();
        puppet.HumanActorMainActionUp();
        Loop.Run(0.4);
        return (carried.Position - from).Flat.Unit;
    }

    float Rise(double seconds)
    {
        float start = 0.6f, top = 0;
        for (double time = 0; time < seconds; time += Clock.Step)
        {
            Loop.Tick();
            top = MathF.Max(top, Hips.Y - start);
        }
        return top;
    }

    Vector3 Hips => puppet._interactionSystem.hips.Position;

    void Enter(int role)
    {
        puppet = Enter(Join("me", role: role));
        puppet._puppet.Stand(default, 0);
        Loop.Run(0.8);
    }

    void Press(string button)
    {
        if (button == "dance") puppet.CmdHumanActorAction4();
        if (button == "trick") puppet.HumanActorAction9Up();
        if (button != "jump") return;
        puppet.HumanActorAction1Down();
        puppet.HumanActorAction1Up();
    }
}
