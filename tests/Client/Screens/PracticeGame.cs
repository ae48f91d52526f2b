/*
 * Loads the practice scene before each test and waits until its view is open and the player's
 * puppet exists, with half a second more to settle. Dispose clears the views before the base class
 * cleans up.
 */
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The practice ground with the player on it.</summary>
public abstract class PracticeGame : ScreenTest
{
    protected PracticeGame()
    {
        SceneTree.Load("practice");
        Play.Until(() => UIViewManager.Instance.IsViewOpen(UINames.UIFightLocalPractice) && Me is not null);
        Loop.Run(0.5);
    }

    /// <summary>
    /// Looked up on each use: after a death it finds the new body, and null in between.
    /// </summary>
    protected static HumanController? Me => HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID);

    public override void Dispose()
    {
        UIViewManager.Instance.ClearUI();
        base.Dispose();
    }

    /// <summary>
    /// Each key gets 0.1 seconds after its release, so several are handled one after another.
    /// </summary>
    protected static void Tap(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Devices.Post(new KeyEvent(key, true));
            Devices.Post(new KeyEvent(key, false));
            Loop.Run(0.1);
        }
    }
}
