/*
 * Plays a local practice match and checks how props are held, aimed, thrown and used up. The
 * constructor lets the match run, takes the robots off both puppets and keeps the first. Each test
 * then hands it a prop through Use, lets time pass through Run, and looks at the puppet's statuses
 * or the prop in the scene.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.Core;
using Knockabout.Game.Match;
using Xunit;

namespace Knockabout.Game.Tests.Match;

public class PropTests : FreshGame
{
    readonly HumanController puppet;

    public PropTests()
    {
        var brawl = new Brawl(GameManager.GameType.LocalPractice, 1, 2);
        Run(2);
        // Robots would press buttons of their own and disturb what a test measures.
        brawl.Puppet(1).RunAI(false);
        (puppet = brawl.Puppet(0)).RunAI(false);
        puppet.CmdHumanActorMove(default, true);
        Run(0.5f);
    }

    [Fact]
    public void A_bomb_goes_off_in_the_hands_of_who_waits_too_long()
    {
        Use(10100);
        Run(2);
        Assert.True(puppet.ContainStatus(BaseStatus.bsPrepareThrowProp));
        // The bomb is still held after 2 seconds and gone after 3.5, together with its holder's
        // balance.
        Run(1.5f);
        Assert.False(puppet.ContainStatus(BaseStatus.bsPrepareThrowProp));
        Assert.True(puppet.ContainStatus(BaseStatus.bsOffBalance));
        Assert.Null(SceneTree.FindAny<BombPropController>());
    }

    [Fact]
    public void A_bomb_flies_where_its_thrower_aims()
    {
        Use(10100);
        Run(1);
        var bomb = SceneTree.FindAny<BombPropController>()!;
        puppet.HumanActorAction10Down();
        // The aim is set between down and up, since the release throws.
        puppet._interactionSystem.propDirection = -Vector3.UnitX;
        Run(0.2f);
        var hands = bomb.Position;
        puppet.HumanActorAction10Up();
        Run(0.5f);
        // Thrown towards negative X, the bomb has the smaller X, so hands minus bomb is positive.
        Assert.InRange(hands.X - bomb.Position.X, 1, 8);
        Assert.InRange(MathF.Abs(hands.Z - bomb.Position.Z), 0, 1);
    }

    [Fact]
    public void Weapons_go_with_the_hands_and_fly_when_they_are_let_go()
    {
        Use(30200);
        Run(1);
        var gun = SceneTree.FindAny<FrozenGunPropController>()!;
        Assert.InRange((gun.Position - puppet._interactionSystem.rightHand.Position).Length(), 0, 0.4f);
        puppet.ReleaseAllPropControllerBaseNew();
        Run(1);
        Assert.False(gun.Get<Body>()!.Kinematic);
        Run(5);
        Assert.False(gun.Exists());
    }

    [Fact]
    public void Every_prop_can_be_taken_and_used()
    {
        foreach (var prop in PropStaticData.Instance.Data)
        {
            Use(prop.ID);
            Run(0.7f);
            puppet.HumanActorMainActionDown();
            Run(0.1f);
            puppet.HumanActorMainActionUp();
            Run(0.7f);
            puppet.ReleaseAllPropControllerBaseNew();
            // Whatever one prop did to the puppet is wiped away, so that the next starts from
            // bsNormal.
            puppet.RemoveAllStatus();
            puppet.AddStatus(BaseStatus.bsNormal);
        }
    }

    void Use(int prop)
    {
        puppet.PickUpTargetProp(prop, $"prop{prop}_");
        puppet.CmdHumanActorAction6();
    }

    static void Run(float seconds)
    {
        // Runs whole ticks until the time is reached, so a part of a step counts as a full one.
        for (float time = 0; time < seconds; time += Clock.Step) Loop.Tick();
    }
}
