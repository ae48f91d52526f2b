/*
 * Sends a stick direction through HumanInputHandler while the goal's ModifyStickDirection is
 * hooked into TutorialEvents, and reads the index that reaches the player.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using Knockabout.Match.Tests.Actor;

namespace Knockabout.Match.Tests.Lessons;

public sealed class RingEdgeTests : ActorTest
{
    /// <summary>The player stands in the middle, so the goal lies at the right.</summary>
    [Theory]
    [InlineData(9, 9)]
    [InlineData(6, 9)]   // 34° beside it
    [InlineData(13, 9)]  // 45°
    [InlineData(12, 0)]  // 56°
    [InlineData(25, 0)]
    [InlineData(0, 0)]
    public void A_stick_that_is_guided_leads_straight_to_the_goal_or_nowhere(byte pushed, byte expected)
    {
        var player = Enter(Join(TutorialManager.PLAYER_UID));
        var goal = Templates.Create("Tutorial/RingEdge").Get<TutorialReachLeiTSurrounding>()!;
        var input = SceneTree.Create("input").Add<HumanInputHandler>();
        Loop.Tick();
        input.InitializeInput(player);
        TutorialEvents.ModifyStickDirection = goal.ModifyStickDirection;
        input.OnDirectionalUpdate(pushed);
        // The hook is static, so it is taken out before the assertion can end the test.
        TutorialEvents.ModifyStickDirection = null;
        // Up to 45° beside the goal becomes 9, straight to the right; from 56° on the push becomes
        // 0, as if the stick were let go.
        Assert.Equal(expected, player.Inputindex);
    }
}
