/*
 * Walks a puppet against the seesaw from three depths z and checks by its final X that it got
 * across; the local Run drives both the puppet and the loop.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Arenas;

public class SeesawTests : FreshGame
{
    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    [InlineData(0.6f)]
    public void Whoever_stands_before_its_lower_end_walks_up(float z)
    {
        var brawl = new Brawl(GameManager.GameType.Life, 1, 2);
        while (brawl.Rules is not { RecentGameState: GameManager.GameState.Combat }) Loop.Tick();
        var puppet = brawl.Puppet(1);
        puppet._puppet.Stand(new(1.2f, 0.9f, 0.6f), 0);
        Run(0, 1.5f);

        // From x = 2 the walk has to cover at least 2 units in 2.5 s to pass, so a puppet stuck at
        // the edge fails.
        puppet._puppet.Stand(new(2, 0.05f, z), 0);
        Run(0, 1);
        Run(-1, 2.5f);
        Assert.InRange(puppet.Position.X, -9, 0);

        void Run(float way, float seconds)
        {
            for (float time = 0; time < seconds; time += Clock.Step)
            {
                foreach (var robot in HumanData.GetAllHumanControllerInGroupID(Brawl.Group)) robot.RunAI(false);
                puppet.Inputindex = DirectionHelper.GetIndex(new(way, 0));
                Loop.Tick();
            }
        }
    }
}
