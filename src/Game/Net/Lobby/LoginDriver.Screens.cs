/*
 * Ties the login to the screens: its view opens first, the waiting and message managers start once
 * the lobby accepts the player, and the state answer goes to ReconnectManager. The account scene's
 * start sets this going through Begin.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Game.App;
using Knockabout.Game.Screens;

namespace Knockabout.Game.Net;

partial class LoginDriver
{
    partial void OpenView() => UIViewManager.Instance.OpenUI(UINames.UILogin);

    partial void StartManagers()
    {
        SyncMessageWaitingManager.Instance.Init();
        UIMessageReceiver.Instance.SetNetworkProto();
        AskForNews();
    }

    partial void EnterStage(SyncStateResponse state) => ReconnectManager.SyncConnectState(state);
}

/// <summary>The account scene, in which every login begins.</summary>
public sealed class AccountScene : Component
{
    protected override void OnStart() => LoginDriver.Instance.Begin();
}
