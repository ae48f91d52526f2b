/*
 * Starts lesson 10003, raises the jump event twice for the player and checks that the lesson's
 * text is sent anew with the count each time.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;

namespace Knockabout.Match.Tests.Lessons;

public class CountingTests : FreshGame
{
    [Fact]
    public void Whoever_has_to_do_something_often_sees_each_time_that_it_counted()
    {
        var texts = new List<string>();
        TutorialEvents.OnSetTextInfo += texts.Add;
        var lesson = SceneTree.Create("lesson").Add<TutorialManager>();
        lesson.ExecuteTutorial(10003);
        for (int jump = 1; jump <= 2; jump++) GameEvents.onPlayerJumpUp?.Invoke(0, TutorialManager.PLAYER_UID);
        // The event is static and would go on filling the list in later tests.
        TutorialEvents.OnSetTextInfo -= texts.Add;
        // Two jumps of three leave the lesson unfinished, so no further text follows.
        Assert.Equal([texts[0], $"{texts[0]} 1/3", $"{texts[0]} 2/3"], texts);
    }
}
