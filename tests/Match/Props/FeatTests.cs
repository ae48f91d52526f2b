/*
 * Plays feats through with the two puppets of PropTest and checks that they are credited to the
 * right player, prop or bomb. Tests of a single feat hang Note on a static event of ActorEvents,
 * act, take it off again and compare the name it left in done. They unhook before they assert, so
 * a failed check leaves no handler behind for later tests. Others add up seconds, read the dummy's
 * list of hits or feed a CombatStatistics from the events.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Props;

/// <summary>What a player has to do for the trophies that count feats.</summary>
public class FeatTests : PropTest
{
    /// <summary>
    /// Names are appended and not replaced, so a feat reported twice gives the name twice and fails
    /// the comparison.
    /// </summary>
    string done = "";

    [Fact]
    public void Whoever_flies_a_jet_pack_high_up_has_been_in_the_sky()
    {
        ActorEvents.OnJetToSky += Note;
        Use(30500);
        Run(0.5f);
        puppet.HumanActorAction1Down();
        Run(0.1f);
        puppet.HumanActorAction1Up();
        Run(3);
        ActorEvents.OnJetToSky -= Note;
        Assert.Equal(Brawl.Name(0), done);
    }

    /// <summary>Five matches made a second of dancing for somebody who never danced.</summary>
    [Fact]
    public void Waving_before_the_match_is_no_dance()
    {
        float seconds = 0;
        // Kept in a variable because the same delegate is needed to unsubscribe; a second lambda
        // with the same text would not be removed.
        Action<string, float> count = (_, more) => seconds += more;
        ActorEvents.OnActorDance += count;
        puppet.Greet();
        Run(4);
        Assert.Equal(0, seconds);
        // The same handler now has to hear a real dance, which shows that the zero before didn't
        // come from an event that never fires.
        puppet.CmdHumanActorAction4();
        Run(3);
        ActorEvents.OnActorDance -= count;
        Assert.NotEqual(0, seconds);
    }

    [Fact]
    public void A_fizzy_drink_is_drunk_when_the_ring_is_full()
    {
        ActorEvents.OnDrinkWholeSoda += Note;
        dummy.SetSkillAIRatio(1); // the player's own energy comes back by itself here
        // Use works for puppet alone, so the dummy picks up and uses its drink by direct calls.
        Assert.True(dummy.PickUpTargetProp(40300, "drink_"));
        dummy.CmdHumanActorAction6();
        Run(6);
        ActorEvents.OnDrinkWholeSoda -= Note;
        Assert.Equal(Brawl.Name(1), done);
    }

    /// <summary>Or whoever is turned over with the pan would never count for its trophy.</summary>
    [Theory]
    [InlineData(31200)]
    [InlineData(31300)]
    [InlineData(31400)]
    [InlineData(30200)]
    [InlineData(30600)]
    [InlineData(30800)]
    [InlineData(10100)]
    [InlineData(10500)]
    public void What_a_prop_does_is_the_props_deed(int prop)
    {
        // The props 10100 and 10500 are aimed from 3 metres, the others from 1.3.
        StandBeside(prop is 10100 or 10500 ? 3 : 1.3f);
        Use(prop);
        Run(0.5f);
        Aim(Vector3.UnitX);
        Run(4);
        // Assert.All passes on an empty list, so there has to be at least one hit.
        Assert.NotEmpty(dummy._humanActor.hitterInfoList);
        Assert.All(dummy._humanActor.hitterInfoList, hit => Assert.Equal((GameSettings.KILL_TYPE_PROP, $"{prop}"), (hit.hitType, hit.hitTypeParam)));
    }

    /// <summary>In Hot potato a rival counted once a match, as its bomb has a number of its own.</summary>
    [Theory]
    [InlineData(10100, 10100)]
    [InlineData(210100, 10100)]
    [InlineData(10500, 10500)]
    public void Each_bomb_counts_whom_it_hits_anew(int prop, int counted)
    {
        // A tally of the test's own, filled only by the two handlers below, so it starts at zero
        // for each case.
        var deeds = new CombatStatistics(puppet._humanActor);
        void Count(string player, string what, List<string> targets) => deeds.RecordHits(what, targets, isProp: true);
        void End(string player, string what) => deeds.EndHits(what);
        ActorEvents.OnActorGetPropHit += Count;
        ActorEvents.OnPropDestroy += End;
        // Both rounds hit the same dummy. Its hit counts again only because EndHits closes the
        // first bomb's list, so the result has to be 2; for 210100 it stands under 10100.
        for (int time = 0; time < 2; time++)
        {
            // Puts both back in place, as the first round may have moved them.
            StandBeside(3);
            Use(prop);
            Run(0.5f);
            Aim(Vector3.UnitX);
            Run(8);
        }
        ActorEvents.OnActorGetPropHit -= Count;
        ActorEvents.OnPropDestroy -= End;
        Assert.Equal(2, deeds.Record.PropHitTimesMap[counted]);
    }

    [Fact]
    public void Each_whom_a_gun_freezes_counts()
    {
        ActorEvents.OnFrozenGun3 += Note;
        StandBeside(2);
        Use(30400);
        Run(0.5f);
        Aim(Vector3.UnitX);
        Run(3);
        ActorEvents.OnFrozenGun3 -= Note;
        Assert.Equal(Brawl.Name(0), done);
    }

    [Fact]
    public void A_slice_of_toast_in_the_face_counts()
    {
        ActorEvents.OnThrowItemHit += Note;
        StandBeside(2);
        puppet._interactionSystem.AimSkill(Vector3.UnitX, isSmall: true);
        // Skill 811 is pushed directly, without a prop in hand, after the aim has been set along
        // X.
        SkillManager.Instance.PushSkill(new PushSkillParameter(Brawl.Group, Brawl.Name(0), 811, isBSkill: false, puppet.Position, Vector3.UnitX, PushSkillParameter.SkillHit, "811"));
        Run(2);
        ActorEvents.OnThrowItemHit -= Note;
        Assert.Equal(Brawl.Name(0), done);
    }

    [Fact]
    public void Whoever_burns_passes_it_on()
    {
        ActorEvents.OnFirePass += Note;
        StandBeside(0.8f);
        puppet.SetPlayerOnFire(1, 6, 6);
        puppet.AddStatus(new AddStatusObject(Brawl.Name(0), BaseStatus.ssFire, 6));
        // The dummy is put back 0.7 beside the burning puppet after each tick, so neither can
        // wander out of reach.
        Run(5, () => dummy._puppet.Stand(puppet._interactionSystem.ball.Position + new Vector3(0.7f, 0, 0), 0));
        ActorEvents.OnFirePass -= Note;
        Assert.Equal(Brawl.Name(0), done);
    }

    [Fact]
    public void A_dance_on_the_highest_place_counts_once()
    {
        ActorEvents.OnDanceOnHighestBanzi += Note;
        puppet._puppet.Stand(new Vector3(-4, 0.05f, -2), 90);
        Run(0.5f);
        puppet.CmdHumanActorAction4();
        Run(1);
        // A dance on the low meadow must not count. The 5 seconds after it let that dance pass
        // before the next one begins.
        Assert.Equal("", done);
        Run(5);
        // The height comes from the plan of the arena, so the test follows if its highest place
        // changes.
        puppet._puppet.Stand(new Vector3(5.2f, ArenaStage.Current!.Plan.Highest + 0.05f, 3.6f), 90);
        Run(0.5f);
        puppet.CmdHumanActorAction4();
        Run(1.5f);
        ActorEvents.OnDanceOnHighestBanzi -= Note;
        Assert.Equal(Brawl.Name(0), done);
    }

    void Note(string player) => done += player;
}
