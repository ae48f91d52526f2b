/*
 * Checks the power box from two sides: as a solid thing that people stand in, hit and reach past,
 * and as something that may appear only where there is room. The first tests place a box with
 * ManualGenerateItem and let the puppet act around it. The last two ask the props of the group
 * whether the next box may come, first while its place is taken and again once it is free.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Props;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Props;

public class PowerBoxTests : PropTest
{
    /// <summary>
    /// Measured from the middle of the box, so feet are inside only if they are nearer than this
    /// along all three axes.
    /// </summary>
    const float HalfABox = 0.675f;

    /// <summary>It appears where people fight. Who had a foot in its place couldn't get it out until somebody broke the box.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.3f, 0)]
    [InlineData(0, -0.3f)]
    [InlineData(-0.2f, -0.5f)]
    [InlineData(-0.6f, 0.6f)]
    public void Nobody_gets_stuck_in_a_power_box(float x, float z)
    {
        var place = new Vector3(-3, 0, 0);
        puppet._puppet.Stand(place + new Vector3(x, 0.05f, z), 90);
        Run(0.3f);
        puppet.SetIsOffBalance(0);
        // The puppet has to stand in the place before the box appears there.
        Run(0.4f);
        NetworkEntityManager.ManualGenerateItem("___TestInteractableBox", place, Quaternion.Identity, puppet.GetActorGroupID());
        Run(6);
        var feet = Vector3.Abs(puppet._interactionSystem.ball.Position - place);
        // Feet at 0.7 along X and 0.1 along Z are out, as 0.7 is more than 0.675; feet on top of
        // the box are out by their height.
        Assert.False(feet.X < HalfABox && feet.Z < HalfABox && feet.Y < HalfABox, $"The feet are at {feet}");
        Assert.InRange(puppet.Position.Y, 0.45f, 3);
        // Getting out must not mean being flung across the arena.
        Assert.InRange(MathF.Max(feet.X, feet.Z), 0, 3); // edges may be near
    }

    /// <summary>Only blows from whoever leant on it counted.</summary>
    [Fact]
    public void Blows_are_meant_for_the_box_before_somebody()
    {
        NetworkEntityManager.ManualGenerateItem("___TestInteractableBox", new(-3, 0, 0), Quaternion.Identity, puppet.GetActorGroupID());
        Run(2);
        // Stands 1.5 from the middle and so about 0.8 from the side of the box, facing it without
        // leaning on it.
        puppet._puppet.Stand(new(-3, 0.05f, -1.5f), 0);
        Run(1);
        int blows = 0;
        Action<uint, string> count = (_, _) => blows++;
        GameEvents.onPlayerPunchHit += count;
        for (int i = 0; i < 5; i++)
        {
            puppet.HumanActorMainActionDown();
            Run(0.1f);
            puppet.HumanActorMainActionUp();
            Run(0.5f);
        }
        GameEvents.onPlayerPunchHit -= count;
        // Five punches are thrown, and one of them may miss.
        Assert.InRange(blows, 4, 5);
    }

    /// <summary>They reached for the box, which nobody can hold, and never for what stood beside it.</summary>
    [Fact]
    public void Hands_are_meant_for_the_crate_beside_the_box()
    {
        var place = new Vector3(-3, 0, 0);
        NetworkEntityManager.ManualGenerateItem("___TestInteractableBox", place, Quaternion.Identity, puppet.GetActorGroupID());
        // Beside the box and 0.3 nearer to the puppet, while the box stands straight ahead.
        Templates.Create("Entities/Crate").Position = place + new Vector3(1.05f, 0, -0.3f);
        Run(2);
        puppet._puppet.Stand(place + new Vector3(0, 0.05f, -1.5f), 0);
        Run(1);
        puppet.HumanActorAction2Down();
        // Ticks by hand because Run can't stop early: it ends with the first grip, or after 3
        // seconds without one.
        for (float time = 0; time < 3 && !puppet.IsGrabbing(); time += Clock.Step) Loop.Tick();
        Assert.True(puppet.IsGrabbing());
    }

    [Fact]
    public void Whoever_plays_online_sees_people_behind_the_box_too()
    {
        StandBeside(2);
        var likeness = NetworkEntityManager.Build("___TestInteractableBox")!;
        NetworkBaseProp.Tame(likeness);
        // On the ground and 1 behind the puppet along Z, close enough for the box to be in the way
        // of the view.
        likeness.Position = puppet.Position with { Y = 0, Z = puppet.Position.Z - 1 };
        SceneTree.Add(likeness);
        Run(0.5f);
        Assert.InRange(likeness.GetInChildren<ToyView>()!.Tint.Clearness, 0.3f, 0.9f);
    }

    [Fact]
    public void A_power_box_waits_while_another_box_lies_in_its_place()
    {
        var props = GameNetworkManager.Instance.PropsOf(Brawl.Group)!;
        // Spawned only to learn where a special prop is put; the box then goes to the very same
        // place.
        var place = props.SpawnProp(isSpecial: true)!.Position;
        var box = NetworkEntityManager.ManualGenerateItem("___TestInteractableProp", place, Quaternion.Identity, Brawl.Group)!;
        props.AddInteractableProp(box.Get<InteractablePropController>()!);
        Assert.False(props.CheckPropBoxCanBeGenerated(100, 100));
        box.Destroy();
        // Nobody tells the props that the box is gone. Destroying it and one tick have to be
        // enough, and as the arguments are the same, only the box can make the difference.
        Loop.Tick();
        Assert.True(props.CheckPropBoxCanBeGenerated(100, 100));
    }

    /// <summary>It stood on what somebody with a full pocket had won from the one before, who had been told to come back for it.</summary>
    [Fact]
    public void The_next_power_box_keeps_off_what_was_in_the_last_one()
    {
        var props = GameNetworkManager.Instance.PropsOf(Brawl.Group)!;
        // Hands the spawned prop to the puppet as won. The exclamation mark lets the test fail
        // here if nobody listens to the event.
        GameEvents.onTryToGenerateBoxPowerProp!.Invoke(Brawl.Group, "won", props.SpawnProp(isSpecial: true)!.Object, puppet);
        Assert.False(props.CheckPropBoxCanBeGenerated(100, 100));
        // After 8 seconds the place has to be free again without any help from the test.
        Run(8);
        Assert.True(props.CheckPropBoxCanBeGenerated(100, 100));
    }
}
