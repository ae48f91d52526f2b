/*
 * Lets coroutines run through FrameScheduler and a component host, and judges them by the shared
 * list said, to which their steps add words. Ticks move the loop on between assertions, so the
 * list shows how far a routine has come and in which order several took turns. xUnit makes a new
 * instance for each test, so the list starts empty.
 */
using System.Collections;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public sealed class RoutineTests : FreshGame
{
    readonly List<string> said = [];

    sealed class Host : Component;

    [Fact]
    public void The_first_step_runs_at_once_and_waits_last_as_long_as_stated()
    {
        FrameScheduler.Run(Steps());
        Assert.Equal(["first"], said);

        Loop.Tick();
        Assert.Equal(["first", "second", "inner"], said);

        // 0.08 s is short of the 0.1 s that Inner waits, so nothing is added; one more tick
        // completes the wait, and Steps goes on behind its nested routine.
        Loop.Run(0.08);
        Assert.Equal(3, said.Count);
        Loop.Tick();
        Assert.Equal("after 0.1 s", said[^1]);

        IEnumerator Steps()
        {
            said.Add("first");
            yield return null;
            said.Add("second");
            yield return Inner();
            said.Add("after 0.1 s");
        }

        IEnumerator Inner()
        {
            said.Add("inner");
            yield return Wait.Seconds(0.1f);
        }
    }

    [Fact]
    public void A_routine_started_within_a_step_follows_in_the_same_pass()
    {
        FrameScheduler.Run(Outer());
        Loop.Tick();
        Assert.Equal(["outer goes on", "inner"], said);

        IEnumerator Outer()
        {
            yield return null;
            // Started from within a step, the new routine gets its first step only after this one
            // has ended, yet still in the same tick.
            FrameScheduler.Run(Say("inner"));
            said.Add("outer goes on");
        }
    }

    /// <summary>Its parts are gone by then.</summary>
    [Fact]
    public void No_routine_takes_another_step_once_its_object_is_destroyed()
    {
        var thing = SceneTree.Create("host");
        thing.Add<Host>().StartRoutine(Twice());
        thing.Destroy();
        Loop.Tick();
        Assert.Equal(["once"], said);

        IEnumerator Twice()
        {
            said.Add("once");
            yield return null;
            said.Add("twice");
        }
    }

    [Fact]
    public void Routines_die_with_their_object_and_wait_for_an_inactive_one()
    {
        var thing = SceneTree.Create("host");
        var host = thing.Add<Host>();
        thing.Active = false;
        host.StartRoutine(Say("waited"));
        Assert.Empty(said);

        // Becoming active runs the held-back first step at once, without a tick.
        thing.Active = true;
        Assert.Equal(["waited"], said);

        // Its 0.1 s would be over well within the second that follows, so silence means that
        // Destroy dropped the call.
        host.CallAfter(0.1f, () => said.Add("too late"));
        thing.Destroy();
        Loop.Run(1);
        Assert.Equal(["waited"], said);
    }

    IEnumerator Say(string text)
    {
        said.Add(text);
        yield break;
    }
}
