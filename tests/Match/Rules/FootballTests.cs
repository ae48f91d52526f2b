using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Tests.Rules;

public class FootballTests : FreshGame
{
    [Fact]
    public void A_ball_in_the_goal_counts_for_the_goals_team_and_comes_back_for_the_kick_off()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        var ball = SceneTree.FindAny<Football>()!;
        var scored = new List<(string, uint)>();
        void Count(uint group, string player, uint team) => scored.Add((player, team));
        GameEvents.onPlayerFootballMatchScoreAGoal += Count;
        ball.Touch(brawl.Puppet(0));
        ball.Owner.Position = ArenaStage.Current!.Plan.Goals.Find(g => g.Team == 1)!.Middle;

        Loop.Tick();
        GameEvents.onPlayerFootballMatchScoreAGoal -= Count;
        Assert.Equal([("A", 1u)], scored);
        Assert.Equal(1, brawl[0].GetKillScore());

        for (float time = 0; time < 5; time += Clock.Step) Loop.Tick();
        Assert.InRange((ball.Position - ArenaStage.Current.Plan.KickOff).Length(), 0, 1.5f);
    }
}
