/*
 * Gives prop tests a running practice match with two puppets whose AI is off. The constructor lets
 * the match run for 2 seconds before it takes the puppets over, and the helpers then pick up, aim,
 * place and pass time. Time moves only while Run or Loop.Tick is called.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Props;

/// <summary>Two puppets in the practice ground, who do only what the test says.</summary>
public abstract class PropTest : FreshGame
{
    protected readonly HumanController puppet, dummy;

    protected PropTest()
    {
        var brawl = new Brawl(GameManager.GameType.LocalPractice, 1, 2);
        Run(2);
        (dummy = brawl.Puppet(1)).RunAI(false);
        (puppet = brawl.Puppet(0)).RunAI(false);
        // A move of zero, so that no step from the time under AI goes on.
        puppet.CmdHumanActorMove(default, true);
        Run(0.5f);
    }

    protected void Use(int prop)
    {
        // Fails at once if the prop can't be picked up, and not later for a reason that is hard to
        // see.
        Assert.True(puppet.PickUpTargetProp(prop, $"prop{prop}_"));
        puppet.CmdHumanActorAction6();
    }

    protected void Aim(Vector3 way, float press = 0.1f)
    {
        puppet.HumanActorAction10Down();
        // Set between press and release, so that the ticks of the press already have the
        // direction.
        puppet._interactionSystem.propDirection = way;
        Run(press);
        puppet.HumanActorAction10Up();
    }

    /// <summary>Both on the meadow, the dummy so many metres to the right.</summary>
    protected void StandBeside(float distance)
    {
        puppet._puppet.Stand(new Vector3(-4, 0.05f, -2), 90);
        dummy._puppet.Stand(new Vector3(-4 + distance, 0.05f, -2), -90);
        Run(0.3f);
    }

    protected static void Run(float seconds, Action? each = null)
    {
        for (float time = 0; time < seconds; time += Clock.Step)
        {
            Loop.Tick();
            // Called after the tick, so what it sets is in force for the next one.
            each?.Invoke();
        }
    }
}
