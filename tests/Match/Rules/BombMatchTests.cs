using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Rules;

public class BombMatchTests : FreshGame
{
    [Fact]
    public void In_a_bomb_match_an_empty_pocket_fills_by_itself()
    {
        var brawl = new Brawl(GameManager.GameType.TeamBombMatch, 1, 2);
        Loop.Run(5); // the fight begins
        foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(Brawl.Group)) puppet.RunAI(false);
        Assert.True(brawl.Puppet(0).PropSlot(1).IsWaitingForRefresh());
        for (double end = Clock.Time + GameSettings.DEFAULT_BOMB_REFRESH_TIME; Clock.Time < end; Loop.Tick())
            foreach (var box in SceneTree.FindAll<InteractablePropController>()) box.Owner.Destroy(); // or one may lie at its feet
        Assert.Equal("bomb", PropStaticData.GetProp(brawl.Puppet(0).PropSlot(1).propID)?.propIcon);
    }

    /// <summary>Online the first bomb comes while people still load the arena.</summary>
    [Fact]
    public void No_bomb_from_before_the_count_down_stays_as_a_dud()
    {
        var brawl = new Brawl(GameManager.GameType.TeamBombMatch, 1, 2);
        Loop.Run(5);
        brawl.Puppet(0).RunAI(false);
        Assert.True(brawl.Puppet(0).PickUpTargetProp(10100, "early"));
        NetworkEventManager.onServerStartToCountDown?.Invoke(Brawl.Group);
        Loop.Tick();
        Assert.True(brawl.Puppet(0).PropSlot(1).IsWaitingForRefresh());
    }
}
