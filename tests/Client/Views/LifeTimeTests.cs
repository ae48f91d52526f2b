/*
 * Checks how silence in the background is kept: sound must already be off when the pause action
 * reaches its listeners, and a pause and Audio.Suspend must each silence the game without lifting
 * the other.
 */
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
        void Note(bool isPaused) => heard.Add((isPaused, Audio.Open().IsSilent));
        LifeTimeAction.OnApplicationPauseAction += Note;
        SceneTree.Create("LifeTimeAction").Add<LifeTimeAction>();
        SceneTree.Pause(true);
        SceneTree.Pause(false);
        // The action is static, so a listener left on it would be called in later tests too.
        LifeTimeAction.OnApplicationPauseAction -= Note;
        Assert.Equal([(true, true), (false, false)], heard);
    }

    /// <summary>A match begins with sound, and whoever speaks in a room wants the lobby silent.</summary>
    [Fact]
    public void A_minimised_game_and_somebody_who_speaks_are_silent_each_for_itself()
    {
        SceneTree.Create("LifeTimeAction").Add<LifeTimeAction>();
        SceneTree.Pause(true);
        // Waking lifts a Suspend but not the pause.
        Audio.Wake();
        Assert.True(Audio.Open().IsSilent);
        Audio.Suspend();
        SceneTree.Pause(false);
        Assert.True(Audio.Open().IsSilent);
        Audio.Wake();
        Assert.False(Audio.Open().IsSilent);
    }
}
