/*
 * Checks who is credited, and in which order, when a victim of team 3 goes down after blows and
 * grips at various times. Strike enters a blow at the present moment and lets no time pass;
 * HoldFor and Release set who holds the victim and then let Pass run the clock and the grip
 * bookkeeping. Credited asks the victim for its list, in which the killer comes first and the
 * helpers follow. The deeds of the last test are short texts that Do turns into the same calls.
 */
using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Actor;

public sealed class KillCreditTests : ActorTest
{
    readonly HumanActor victim;

    public KillCreditTests() => victim = Join("victim", team: 3);

    [Fact]
    public void The_last_blow_kills_and_the_one_before_helped()
    {
        Strike("early");
        // Time has to pass between the blows, or neither would be the later one.
        Loop.Run(1);
        Strike("late");
        Assert.Equal(["late", "early"], Credited());
    }

    [Fact]
    public void Whoever_strikes_a_captive_gets_the_kill_from_its_holder()
    {
        HoldFor(2, "holder");
        Assert.Equal("holder", Credited()[0]);
        Strike("striker");
        // The grip is renewed after the blow, yet the striker must stay first: a hold that goes on
        // does not overtake a blow that fell during it.
        HoldFor(0.1f, "holder");
        Assert.Equal(["striker", "holder"], Credited());
    }

    [Fact]
    public void A_grip_that_was_lost_counts_from_when_it_came_back()
    {
        HoldFor(1, "holder");
        Release(0.5f);
        Strike("striker");
        Loop.Run(0.5);
        // This grip began half a second after the blow, so it counts as the newer deed, although
        // the same holder had a grip before it.
        HoldFor(1, "holder");
        Assert.Equal("holder", Credited()[0]);
    }

    [Fact]
    public void Old_blows_help_no_more()
    {
        Strike("helper");
        // A tenth of a second beyond the limit is enough to drop the helper. The second wait below
        // does the same to the killer, and the list is empty.
        Loop.Run(GameSettings.EFFECTIVE_ASSISTKILL_TIME_RANGE + 0.1);
        Strike("killer");
        Assert.Equal(["killer"], Credited());
        Loop.Run(GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD + 0.1);
        Assert.Empty(Credited());
    }

    [Fact]
    public void Nobody_gets_credit_for_hurting_themselves_or_for_helping_against_their_own_team()
    {
        Join("mate", team: 3);
        Strike("mate");
        Strike("victim");
        Loop.Tick();
        Strike("killer");
        Assert.Equal(["killer"], Credited());
    }

    /// <summary>
    /// Each deed reads "who verb seconds". After a blow the seconds are the time that passes with
    /// nobody holding; for a grip they are how long it lasts. "rival strikes 0.5, friend strikes 2"
    /// puts the friend's blow half a second after the rival's and asks two seconds after that.
    /// </summary>
    [Theory]
    [InlineData("friend strikes 2", "friend")]
    [InlineData("rival strikes 0.5, friend strikes 2", "rival")]                         // brushed on the way down
    [InlineData("rival strikes 0.5, friend holds 3", "rival")]                           // who tried to catch it
    [InlineData("rival holds 3, friend strikes 0, rival holds 0.5", "rival")]            // carried off all the same
    [InlineData("helper strikes 3, rival strikes 0.5, friend strikes 2", "rival helper")]
    [InlineData("rival strikes 3, friend strikes 2", "friend")]                          // on its feet again in between
    [InlineData("rival strikes 1, friend strikes 5.5", "friend")]                        // too long ago for the rival
    public void A_friend_gets_only_what_no_rival_had_begun(string deeds, string credited)
    {
        // Only the friend joins, on the victim's team. Rivals and helpers are mere names without
        // an actor, so they never turn up in the list of team mates.
        Join("friend", team: 3);
        foreach (var deed in deeds.Split(", ")) Do(deed.Split(' '));
        Assert.Equal(credited.Split(' '), Credited());
    }

    void Do(string[] deed)
    {
        float seconds = float.Parse(deed[2], CultureInfo.InvariantCulture);
        if (deed[1] == "holds")
        {
            HoldFor(seconds, deed[0]);
            return;
        }
        Strike(deed[0]);
        // With 0 seconds this only empties the list of holders. No tick follows, so a rival who
        // holds again in the next deed has not been missed by the bookkeeping.
        Release(seconds);
    }

    void Strike(string by) => victim.SetHitter(by, "", GameSettings.KILL_TYPE_CHARACTER, "HIT");

    void HoldFor(float seconds, string by)
    {
        victim.UpdateAllGrabberUIDList([by]);
        Pass(seconds);
    }

    void Release(float seconds)
    {
        victim.UpdateAllGrabberUIDList([]);
        Pass(seconds);
    }

    void Pass(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Clock.Step)
        {
            // The bookkeeping of grips is driven by hand after each tick, and its order matters:
            // mark what goes on, enter the present holders as hitters, then put out of date what
            // is still marked.
            Loop.Tick();
            victim.MarkAllContinuousInfo();
            victim.SetGrabberToHitter();
            victim.MarkAllMarkedContinuousInfoOutOfDate();
        }
    }

    string[] Credited()
    {
        // The victim is on its own team, so its own blows are sorted out along with those of its
        // mates.
        var team = HumanData.GetPlayers(1).Where(a => a._teamID == victim._teamID).Select(a => a._uniqueID).ToList();
        return [.. victim.GetMurderUIDList(team).Select(k => k.killerUID)];
    }
}
