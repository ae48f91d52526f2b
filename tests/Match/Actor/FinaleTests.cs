/*
 * Plays the end of a match: Stand sets up the puppets, TakeResult tells them how it went, and the
 * loop runs on while statuses, moods and body positions are read. A winner has to reach bsDancing
 * even from a knock-out or with buttons held, while a loser stays low and turns angry. Motion is
 * measured at the hips, or as the head's height over them.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Actor;

public sealed class FinaleTests : ActorTest
{
    [Fact]
    public void Winners_leap_on_the_spot_and_not_in_step_and_losers_sulk()
    {
        Chance.Seed(3);
        var all = new[] { "winner", "mate", "loser" }.Select((uid, i) => Stand(uid, i * 3)).ToArray();
        Loop.Run(1);
        var before = all.Select(Hips).ToArray();
        foreach (var one in all) one.TakeResult(hasWon: one != all[2]);

        int together = 0, ticks = 0;
        var highest = new float[all.Length];
        for (; ticks < 400; ticks++)
        {
            Loop.Tick();
            var rise = all.Select((one, i) => Hips(one).Y - before[i].Y).ToArray();
            for (int i = 0; i < all.Length; i++) highest[i] = MathF.Max(highest[i], rise[i]);
            // The winners count as in step in a tick when their hips have risen to within 2 cm of
            // each other; fewer than 200 of the 400 ticks may be so.
            if (MathF.Abs(rise[0] - rise[1]) < 0.02f) together++;
        }
        Assert.All(highest[..2], height => Assert.True(height > 0.15f, $"leaps {height} m"));
        Assert.True(highest[2] < 0.15f);
        Assert.True(together < ticks / 2);
        // The puppets stand 3 m apart, so 1.5 m is half the way to a neighbour.
        Assert.All(all.Zip(before), one => Assert.True(Vector3.Distance(Hips(one.First), one.Second) < 1.5f));
        Assert.Equal([Mood.Laughing, Mood.Laughing, Mood.Angry], all.Select(one => one.Owner.Get<ExpressionDriver>()!.Mood));
    }

    /// <summary>Winners flinched under their confetti.</summary>
    [Fact]
    public void Bees_leave_when_it_is_over()
    {
        const uint bees = 10901;
        SceneTree.Create("skills").Add<SkillManager>();
        var loser = Stand("me", 0);
        loser.CastSkill(bees, Vector3.UnitZ, 0, "");
        Loop.Run(0.5);
        // Without this the last check would pass even if the cast had never started.
        Assert.NotEmpty(SkillManager.Instance.Running);
        loser.TakeResult(hasWon: false);
        Loop.Run(0.5);
        Assert.Empty(SkillManager.Instance.Running);
    }

    /// <summary>Nobody can press a button any more, by which players wake.</summary>
    [Fact]
    public void Whoever_sleeps_when_it_is_over_wakes_to_cheer()
    {
        var winner = Stand("me", 0);
        winner._humanActor.KnockOut();
        winner.TakeResult(hasWon: true);
        Loop.Run(0.5);
        // Waking takes time: no dance yet 0.5 s after the result, but one at 2 s.
        Assert.False(winner.ContainStatus(bsDancing));
        Loop.Run(1.5);
        Assert.True(winner.ContainStatus(bsDancing));
    }

    [Fact]
    public void Whoever_holds_buttons_when_it_is_over_dances_all_the_same()
    {
        var winner = Stand("me", 0);
        winner.HumanActorAction2Down();
        winner.HumanActorAction3Down();
        Loop.Run(0.5);
        Assert.True(winner.ContainStatus(bsDuck));
        winner.TakeResult(hasWon: true);
        // The test releases no button, and from here input is shut off, so ducking and grabbing
        // have to end without a release.
        winner.AllowInput = false;
        Loop.Run(1);
        Assert.True(winner.ContainStatus(bsDancing));
        Assert.False(winner.ContainStatus(bsDuck) || winner.ContainStatus(bsTryGrab));
    }

    /// <summary>They had paid for a bow, and cheered like everybody.</summary>
    [Theory]
    [InlineData(10003, true)]
    [InlineData(10001, false)]
    public void Winners_begin_with_the_dance_that_they_have_chosen(int dance, bool isBow)
    {
        var winner = Stand("me", 0);
        winner._humanActor._actionID = dance;
        winner.TakeResult(hasWon: true);
        float lowest = 1; // of the head over the hips
        // The smallest gap counts, not the last one: a bow brings the head to less than 0.53 m
        // over the hips at some point within 100 ticks, the other dance does not.
        for (int i = 0; i < 100; i++, Loop.Tick()) lowest = MathF.Min(lowest, winner._interactionSystem.head.Position.Y - Hips(winner).Y);
        Assert.Equal(isBow, lowest < 0.53f);
    }

    [Fact]
    public void Whoever_was_about_to_throw_takes_the_arms_down()
    {
        var winner = Stand("me", 0);
        winner.AddStatus(bsPrepareThrowProp);
        winner.TakeResult(hasWon: true);
        // No tick runs in between, so TakeResult itself has to clear the status.
        Assert.False(winner.ContainStatus(bsPrepareThrowProp));
    }

    static HumanController Stand(string uid, float x)
    {
        var puppet = Enter(Join(uid));
        puppet._puppet.Stand(new(x, 0.1f, 0), 0);
        puppet.AddStatus(bsNormal);
        return puppet;
    }

    static Vector3 Hips(HumanController puppet) => puppet._interactionSystem.hips.Position;
}
