using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Tests.Views;

public class LifeTimeTests : FreshGame
{
    [Fact]
    public void In_the_background_it_is_silent_before_anybody_hears_of_it()
    {
        var heard = new List<(bool IsPaused, bool IsSilent)>();
        void Note(bool isPaused) => heard.Add((isPaused, Audio.Open().IsSuspended));
        LifeTimeAction.OnApplicationPauseAction += Note;
        SceneTree.Create("LifeTimeAction").Add<LifeTimeAction>();
        SceneTree.Pause(true);
        SceneTree.Pause(false);
        LifeTimeAction.OnApplicationPauseAction -= Note;
        Assert.Equal([(true, true), (false, false)], heard);
    }
}
