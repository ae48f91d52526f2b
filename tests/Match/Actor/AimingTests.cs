using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

public sealed class AimingTests : ActorTest
{
    readonly HumanController puppet;
    readonly HumanInputHandler input;

    public AimingTests()
    {
        puppet = Enter(Join("me"));
        input = puppet.Owner.Add<HumanInputHandler>();
        input.InitializeInput(puppet);
        Loop.Run(0.5);
    }

    [Fact]
    public void The_main_key_throws_what_is_in_the_hands_the_farther_the_longer_it_is_held()
    {
        input.PressMain(true);
        input.PressMain(false);
        Assert.True(puppet.IsPunchingProcess());
        Loop.Run(2);

        puppet.AddStatus(bsPrepareThrowProp);
        input.PressMain(true);
        Assert.Equal((FightButton.ItemStick, 0f), (input.Held, input.Reach));
        Loop.Run(0.4);
        Assert.InRange(input.Reach, 0.4f, 0.6f);
        input.PressMain(false);
        Assert.Null(input.Held);
        Assert.Equal(input.Reach, puppet._interactionSystem.propDirectionLengthNormalize);
        Assert.False(puppet.IsUsingItemAnalogStick || puppet.IsPunchingProcess());
    }

    /// <summary>Or the puppet would go on aiming there, with its gun where nobody points.</summary>
    [Fact]
    public void The_host_hears_that_an_aim_is_called_off()
    {
        puppet.AddStatus(bsPrepareThrowProp);
        input.PressMain(true);
        Assert.True(puppet.IsUsingItemAnalogStick);
        UIFightData.Role = MatchRole.Client;
        InputCommands.Given = (command, write) =>
        {
            if (command != InputCommands.InputAction) return;
            var with = new NetworkWriter();
            write(with);
            var order = new NetworkReader(with.Written.ToArray());
            HumanInputExtention.HumanAction(puppet, (FightButton)order.ReadPacked(), (ButtonEvent)order.ReadPacked());
        };
        input.CallOff();
        InputCommands.Given = null;
        Assert.False(puppet.IsUsingItemAnalogStick);
        Assert.True(puppet.ContainStatus(bsPrepareThrowProp));
    }

    [Fact]
    public void A_skill_goes_where_the_player_points()
    {
        var skill = SkillStaticData.Instance.Data.First(s => s.skillDirType == "3");
        Assert.InRange(Vector3.Dot(puppet.AimOf(skill), puppet._interactionSystem.GetBodyFront()), 0.985f, 1.01f);
        input.OnSetDirection(DirectionHelper.GetIndex(new(1, 0)));
        Assert.Equal(Vector3.UnitX, puppet.AimOf(skill));
    }

    [Fact]
    public void A_key_that_came_up_while_the_fight_was_held_is_let_go()
    {
        bool isAway = false;
        using var hold = Loop.HoldWhile(() => isAway);
        Devices.Post(new KeyEvent(Key.K, true));
        Loop.Tick();
        Assert.NotNull(input.Held);
        isAway = true;
        Devices.Post(new KeyEvent(Key.K, false));
        Loop.Tick();
        isAway = false;
        Loop.Tick();
        Assert.Null(input.Held);
    }

    /// <summary>After a slow picture, or a line that has stalled. The hold before was taken for the new press's.</summary>
    [Fact]
    public void Who_lets_go_and_presses_again_within_a_tick_has_pressed_twice()
    {
        Devices.Post(new KeyEvent(Key.Space, true));
        Loop.Run(2);
        Assert.False(puppet.IsPunchingProcess());
        Devices.Post(new KeyEvent(Key.Space, false));
        Devices.Post(new KeyEvent(Key.Space, true));
        Loop.Tick();
        Assert.True(puppet.IsPunchingProcess());
    }

    /// <summary>
    /// After a goal everybody gets another body at once, and a step that was still on the way went to that one: whoever had
    /// just let go ran on, until they pressed again.
    /// </summary>
    [Fact]
    public void The_host_hears_also_of_a_stick_that_rests_when_a_body_comes()
    {
        var told = new List<uint>();
        InputCommands.Given = (command, _) => told.Add(command);
        UIFightData.Role = MatchRole.Client;
        input.Destroy();
        puppet.Owner.Add<HumanInputHandler>().InitializeInput(puppet);
        Loop.Run(0.5);
        InputCommands.Given = null;
        Assert.Equal([InputCommands.InputMove], told);
    }

    /// <summary>Until then a robot plays for them and the host obeys no key: runners only walked on.</summary>
    [Fact]
    public void Whoever_is_back_in_a_match_goes_on_with_what_they_hold()
    {
        Devices.Post(new KeyEvent(Key.J, true));
        Loop.Run(0.5);
        var told = new List<uint>();
        InputCommands.Given = (command, _) => told.Add(command);
        UIFightData.Role = MatchRole.Client;
        NetworkEventManager.OnGameServerReconnet!();
        Loop.Run(0.1);
        InputCommands.Given = null;
        Assert.Equal(2, told.Count(command => command == InputCommands.InputAction)); // up and down
    }

    /// <summary>Of whichever gamepad, and also when a gun comes into the hands meanwhile, for which the screen begins anew.</summary>
    [Fact]
    public void The_right_stick_points_as_long_as_it_is_tilted()
    {
        Devices.Post(new PadAxisEvent(1, PadAxis.RightX, -1));
        Loop.Tick();
        Assert.Equal(-Vector3.UnitX, puppet._interactionSystem.propDirection);
        input.OnSetDirection(0);
        Loop.Tick();
        Assert.Equal(-Vector3.UnitX, puppet._interactionSystem.propDirection);
        Devices.Post(new PadAxisEvent(1, PadAxis.RightX, 0));
        Loop.Tick();
        Assert.Equal(default, puppet._interactionSystem.propDirection);
    }
}
