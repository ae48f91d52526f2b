/*
 * Plays short TeamLife matches and checks which secrets the match report credits to whom. Note
 * keeps the latest report in a field, and a test reads it only after its last Loop.Run has given
 * the match time to end and send it. The event is static, so Dispose has to unsubscribe, or it
 * would go on calling instances of tests long finished.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Protocol;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

public sealed class SecretTests : FreshGame
{
    GameReport? report;

    public SecretTests() => GameEvents.onLocalBattleCompleteRequest += Note;

    public override void Dispose()
    {
        GameEvents.onLocalBattleCompleteRequest -= Note;
        base.Dispose();
    }

    void Note(uint group, GameReport sent) => report = sent;

    [Fact]
    public void Odd_moments_are_in_the_report()
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 1, 2, 2).Until(GameState.Combat);
        // The teams are 1, 1, 2, 2, so this leaves player 0 alone against players 2 and 3.
        brawl.Kill(1);
        Loop.Run(5);
        brawl.Kill(2, 0);
        Loop.Run(2);
        brawl.Kill(3, 0);
        Loop.Run(20);
        Assert.Equal(["3s"], report!.RecordsMap[Brawl.Name(1)].Secrets);
        Assert.Equal(["LastStanding"], report.RecordsMap[Brawl.Name(0)].Secrets);
        Assert.Empty(report.RecordsMap[Brawl.Name(2)].Secrets);
    }

    /// <summary>The match is decided when the first of them lands.</summary>
    [Theory]
    [InlineData(0.5, true)]
    [InlineData(2, false)]
    public void Two_who_go_over_the_edge_together_have_fallen_together(double secondsBetween, bool isTie)
    {
        var brawl = new Brawl(GameType.TeamLife, 1, 2).Until(GameState.Combat);
        foreach (int player in (int[])[0, 1]) brawl[player].SetDeathScore(2, 0); // the next fall is the last one
        Loop.Run(5);
        brawl.Kill(1, 0);
        Loop.Run(secondsBetween);
        brawl.Kill(0, 1);
        // A gap of 0.5 still counts as together, one of 2 does not.
        Loop.Run(20);
        Assert.All(report!.RecordsMap.Values, record => Assert.Equal(isTie ? ["Tie"] : [], record.Secrets));
    }
}
