/*
 * Checks what the moving parts of the arenas do to puppets in their way: that they warn, push or
 * fling them, and neither bury them nor throw them too far. A test starts a Brawl on one map, lets
 * StandStill run the loop up to a moment of the arena's timetable, puts a puppet on the critical
 * spot and runs on while it notes extreme speeds or places. The times are readings of Clock.Time
 * and not lengths, so they have to rise within a test.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Tests.Arenas;

public class DangerTests : FreshGame
{
    [Theory]
    [InlineData("Map501", 8, -4.6f, 0, 3.35f)]       // under the windmill's sails
    [InlineData("Map605", 12, 2.4f, 1.7f, 3.3f)]    // on the toaster
    [InlineData("Map605", 20, -3.4f, 0, 2)]         // before the spout
    [InlineData("Map608", 7, 0, 0, 1.2f)]           // below the tap
    [InlineData("Map604", 3, 6, 2, 1.8f)]           // on the engine's roof, when the tunnel comes
    [InlineData("Map603", 8, 1.5f, 0, 2.6f)]        // in the way of the ball on its chain
    [InlineData("Map502", 8, 0, 0, 0)]              // in the way of the white ball
    public void Whoever_stays_in_danger_is_knocked_about(string map, float warning, float x, float y, float z)
    {
        bool isWarned = false;
        void Note(Warning danger) => isWarned = true;
        GameEvents.onArenaWarning += Note;
        var brawl = new Brawl(map, GameManager.GameType.Life, 1, 2);
        StandStill(until: warning);
        var hips = brawl.Puppet(0)._interactionSystem.hips;
        // Moves the whole puppet by the distance that its hips are from the goal, which lies 1
        // above the given spot. The pose is kept, and the puppet drops the last bit onto its feet.
        brawl.Puppet(0).Owner.Root.Position += new Vector3(x, y + 1, z) - hips.Position;

        float fastest = 0;
        // This second isn't measured, so that the drop after the move doesn't count as a blow. In
        // the seven that follow the puppet doesn't walk, and a speed of 3 or more has to come from
        // the arena.
        StandStill(until: warning + 1);
        StandStill(until: warning + 8, () => fastest = MathF.Max(fastest, hips.body.Velocity.Length()));
        GameEvents.onArenaWarning -= Note;
        Assert.True(isWarned);
        Assert.InRange(fastest, 3, 20);
    }

    /// <summary>What turns as it rolls would screw down whatever holds to it.</summary>
    [Theory]
    [InlineData(-0.2f)]
    [InlineData(-0.5f)]
    public void The_rolling_pin_pushes_statues_along_and_not_through_the_table(float z)
    {
        var brawl = new Brawl("Map605", GameManager.GameType.Life, 1, 2);
        StandStill(until: 12);
        var statue = brawl.Puppet(0);
        statue._puppet.Stand(new(0, 0, z), 0);
        statue.DoPetrified("", 6, 0, "");
        float lowest = 1, furthest = 0;
        // While the statue has no foot to ask, 1 stands in for its height, which changes nothing
        // in the minimum. Height and way are taken in every tick, as it could sink into the table
        // and come up again before the end.
        StandStill(until: 17.5f, () => (lowest, furthest) = (MathF.Min(lowest, statue._puppet.Foot?.Position.Y ?? 1), MathF.Max(furthest, statue.Position.X)));
        Assert.True(furthest > 1, $"It was moved to x {furthest} only.");
        Assert.InRange(lowest, -0.15f, 1);
        float highest = 0;
        StandStill(until: 20, () => highest = MathF.Max(highest, statue.Position.Y));
        Assert.InRange(highest, 0, 2.5f); // nor up with it
    }

    /// <summary>The steam gave them more speed in each tick.</summary>
    [Theory]
    [InlineData("ice")]
    [InlineData("stone")]
    public void Steam_blows_statues_away_no_faster_than_anybody(string state)
    {
        var brawl = new Brawl("Map605", GameManager.GameType.Life, 1, 2);
        StandStill(until: 20.8f);
        var statue = brawl.Puppet(0);
        statue._puppet.Stand(new(-3.4f, 0.05f, 2), 0);
        StateParade.States[state](statue, 9);
        float fastest = 0;
        // Asks ActingBody, not body as for walking puppets, since this one is ice or stone. The
        // lower bound shows that the steam moves it at all, the upper one that its speed doesn't
        // pile up tick by tick.
        StandStill(until: 23.5f, () => fastest = MathF.Max(fastest, statue._interactionSystem.hips.ActingBody.Velocity.Length()));
        Assert.InRange(fastest, 3, 8);
    }

    /// <summary>It lay on somebody for three seconds.</summary>
    [Theory]
    [InlineData(-6.5f, -1.2f)]
    [InlineData(-6.3f, 0.6f)]
    [InlineData(-5.9f, -0.5f)]
    public void The_rolling_pin_comes_down_on_nobody(float x, float z)
    {
        var brawl = new Brawl("Map605", GameManager.GameType.Life, 1, 2);
        StandStill(until: 7.5f);
        var sleeper = brawl.Puppet(0);
        sleeper._puppet.Stand(new(x, 0.05f, z), 0);
        sleeper._humanActor.KnockOut();
        StandStill(until: 9.5f);
        // The sleeper lay at about x -6 and can't walk away, so a place between -4 and 2 means
        // that the pin pushed it along. A height from 0.1 to 2 means that it is neither pressed
        // into the table nor thrown up.
        Assert.InRange(sleeper.Position.X, -4, 2);
        Assert.InRange(sleeper.Position.Y, 0.1f, 2);
    }

    [Fact]
    public void The_express_flings_whoever_is_in_its_way()
    {
        var brawl = new Brawl("Map604", GameManager.GameType.Life, 1, 2);
        StandStill(until: 14.5f);
        brawl.Puppet(0)._puppet.Stand(new(0, 1, 4.4f), 0);
        float fastest = 0;
        StandStill(until: 15.5f, () => fastest = MathF.Max(fastest, brawl.Puppet(0)._interactionSystem.hips.body.Velocity.Length()));
        Assert.InRange(fastest, 9, 60);
    }

    /// <summary>The tunnel passes over everybody else.</summary>
    [Theory]
    [InlineData(-5.6f, 1.6f, 3, 1)]
    [InlineData(-4, 0, 0.6f, 0)]
    public void The_train_whistles_for_whoever_stands_higher_than_the_tunnel_is(float x, float y, float z, int whistles)
    {
        var brawl = new Brawl("Map604", GameManager.GameType.Life, 1, 2);
        int heard = 0;
        SoundEvents.onServerPostSoundEvent += Note;
        StandStill(until: 4);
        brawl.Puppet(0)._puppet.Stand(new(x, y, z), 0);
        // The second puppet stands low in both cases. It shows that somebody near the rails is no
        // reason to whistle, so the count depends on the first one alone.
        brawl.Puppet(1)._puppet.Stand(new(-2, 0, 0.6f), 0);
        StandStill(until: 14);
        SoundEvents.onServerPostSoundEvent -= Note;
        Assert.Equal(whistles, heard);

        void Note(uint group, string sound, string player) => heard += sound == "Warning_whistle" ? 1 : 0;
    }

    static void StandStill(float until, Action? look = null)
    {
        while (Clock.Time < until)
        {
            // Repeated before every tick, for all puppets of the group, so that neither their AI
            // nor an earlier order to move carries them off the spot. It also keeps the others
            // from striking the one that is watched.
            foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(Brawl.Group))
            {
                puppet.RunAI(false);
                puppet.CmdHumanActorMove(Vector3.Zero, true);
            }
            Loop.Tick();
            look?.Invoke();
        }
    }
}
