using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

public class BountyTests : FreshGame
{
    [Fact]
    public void The_price_on_a_head_passes_on_and_decides_the_match()
    {
        uint usual = GameSettings.GAME_TIME_FOR_TEAM_BOUNTY;
        GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = 4;
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 2, 2).Until(GameState.Combat);
        GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = usual;
        Assert.Equal([1, 0, 1, 0], Carried(brawl));

        brawl.Kill(3, 0); // carries nothing
        brawl.Kill(0, 2);
        Assert.Equal([0, 0, 1, 0], Carried(brawl));
        Assert.Equal((1, 1), (brawl[0].GetBountyLost(), brawl[2].GetBountyEarned()));
        Loop.Run(2.1);
        Assert.Equal([0, 1, 1, 0], Carried(brawl));

        brawl.Until(GameState.PreResult, 2.1f);
        Assert.Equal(0, UIFightData.BattleResult);
    }

    static IEnumerable<int> Carried(Brawl brawl) => Enumerable.Range(0, 4).Select(i => (int)brawl[i].GetBountyValue());
}
