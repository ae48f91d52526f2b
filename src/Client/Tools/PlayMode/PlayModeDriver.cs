using System.Collections;
using System.Globalization;
using Knockabout.Client.Screens;
using Knockabout.Client.Views;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Tools;

/// <summary>
/// Goes the way into a match that a developer goes by hand, and ends the program: with 1 where it got stuck. Whoever records a
/// test walks as long as they like.
/// </summary>
public sealed class PlayModeDriver : Component
{
    const float SecondsForScreens = 2, SecondsToPlay = 10;
    const double Patience = 30;

    static HumanController? Character => HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID);

    protected override void OnStart()
    {
        if (PlayModeTest.Instance.IsBroken)
        {
            End($"The test {PlayModeTest.Instance.test} can't be played");
            return;
        }
        Owner.KeepAcrossScenes();
        StartRoutine(Drive(PlayModeTest.Instance.clientTest));
    }

    IEnumerator Drive(ClientTest test)
    {
        SceneTree.Load("Account");
        yield return Wait.Seconds(SecondsForScreens);
        if (UIViewManager.Instance.GetUIView(UINames.UINetwork) is not UINetwork door)
        {
            End("The screen to connect by never opened");
            yield break;
        }
        (door.m_ifIP.Text, door.m_ifPort.Text, door.m_ifName.Text) = (test.gameServerIP, test.gameServerPort.ToString(CultureInfo.InvariantCulture), test.userName);
        yield return Wait.Seconds(SecondsForScreens);
        door.OnClickOK((int)test.characterID, saveInPlayerPrefs: false);

        foreach (var (stage, isThere) in new (string, Func<bool>)[]
        {
            ("Waiting for current player...", () => HumanData.GetPlayerData(HumanData.currentPlayerUID, HumanData.currentPlayerGroupID) is not null),
            ("Waiting for current player human input handler...", () => Character?.Get<HumanInputHandler>() is not null),
            ("Waiting for current character...", () => Character.Exists()),
        })
        {
            Log.Info(stage);
            double end = Clock.RealTime + Patience;
            while (!isThere() && Clock.RealTime < end) yield return null;
            if (isThere()) continue;
            End($"{stage} in vain: ./play --match-host --port {test.gameServerPort} plays such a match");
            yield break;
        }
        Log.Info("All Good!");
        if (PlayModeTest.Instance.IsRecording)
        {
            Log.Info($"Walk: when you close the window, the test {PlayModeTest.Instance.test} is kept");
            yield break;
        }
        yield return Wait.Seconds(Math.Max(SecondsToPlay, test.puppet.inputFrames.Count * Clock.Step));
        Loop.End();
    }

    static void End(string why)
    {
        Log.Error(why);
        Environment.ExitCode = 1;
        Loop.End();
    }
}
