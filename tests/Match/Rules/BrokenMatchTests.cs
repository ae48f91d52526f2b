/*
 * Hooks throwing listeners to the static match events and checks that a team match still starts,
 * counts kills, brings back the fallen and reaches its result. Listen puts the failing handlers
 * on, and Dispose takes them off again after each test, because static events outlive the match.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

/// <summary>Something unexpected throws in the middle of a match: it costs what it hit, and the match goes on.</summary>
public sealed class BrokenMatchTests : FreshGame
{
    /// <summary>
    /// Has to be off before the first tick, since the run must carry on past exceptions that are
    /// thrown on purpose.
    /// </summary>
    public BrokenMatchTests() => Loop.IsStrict = false;

    public override void Dispose()
    {
        Listen(isOn: false);
        base.Dispose();
    }

    /// <summary>The count-down had no end, whoever had fallen stayed away, and nobody got out of the match.</summary>
    [Fact]
    public void Whatever_listens_badly_a_match_begins_the_fallen_come_back_and_it_ends()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2).WithAllLives();
        Listen(isOn: true);
        brawl.Until(GameState.Combat);
        brawl.Kill(2, 0);
        Assert.Equal((true, 1), (brawl[2].GetIsDead(), brawl[0].GetKillScore()));
        Loop.Run(10);
        Assert.False(brawl[2].GetIsDead());
        // From here a death is final, so the loss of players 2 and 3, the whole of team 2, ends
        // the match.
        GameSettings.LIVES_FOR_TEAMLIFE = 1;
        brawl.Kill(2);
        brawl.Kill(3);
        brawl.Until(GameState.Result, 10);
    }

    /// <summary>Nobody knew any more whether it was over, so it never was.</summary>
    [Fact]
    public void A_match_whose_result_can_not_be_found_ends_with_its_time()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        Hook(ref GameEvents.IsPlayerAwaited, FailToAnswer, isOn: true);
        // Until has switched the bodies off and nobody is killed, so only the clock can end this.
        brawl.Until(GameState.Result, 300);
        Assert.Equal(GameManagerDemo.Draw, UIFightData.BattleResult);
    }

    static void Listen(bool isOn)
    {
        Hook(ref GameEvents.onGameStart, Fail, isOn);
        Hook(ref GameEvents.onPlayerDead, Fail, isOn);
        Hook(ref GameEvents.onGamePlayerScoreChange, Fail, isOn);
        Hook(ref GameEvents.onSpecialKillEvent, Fail, isOn);
        Hook(ref GameEvents.onPlayerBattleResult, Fail, isOn);
        // Only taken off here: the second test puts it on by itself, and with it the first could
        // not find its winner within 10 seconds.
        if (!isOn) Hook(ref GameEvents.IsPlayerAwaited, FailToAnswer, isOn);
    }

    /// <summary>
    /// One overload for each event's signature; the compiler picks the fitting one where Listen
    /// passes the name.
    /// </summary>
    static void Fail(uint group, uint seconds, int goal) => Fail();
    static void Fail(uint group, string player) => Fail();
    static void Fail(uint group, string player, HumanActor.MatchScore score) => Fail();
    static void Fail(GameEvents.SpecialKillEventInfo kill) => Fail();
    static void Fail(uint group, string player, int result) => Fail();
    static void Fail() => throw new InvalidDataException("There is no such picture");
    static bool FailToAnswer(uint group, string player) => throw new InvalidDataException("There is no such player");
}
