using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Lost connections, and players who come in twice.</summary>
public sealed partial class UIMessageReceiver
{
    static NetworkManager Link => NetworkManager.Instance;

    static void ListenToLink()
    {
        Lobby.Keep<ReconnectResponse>(OnReconnected);
        Lobby.Keep<LogoutNotify>(OnReceiverAccountKickOut);
    }

    static void OnReconnected(ReconnectResponse answer)
    {
        if (answer.Code != 0)
        {
            Link.Reconnect(Link.DeltaSinceLastMessage, socketError: true, disconnected: true);
            return;
        }
        Link.Reconnected();
        Link.IsLogin = true;
        SyncMessageWaitingManager.Instance.CloseView(clearAll: true);
        UICommonData.ReconnectToken = answer.ReconnectToken;
        if (answer.Data is not { } state) return;
        if (state.RoleView is { } player) UIPlayerData.Renew(player);
        LoginDriver.AskForGoods();
        FriendManager.Instance.AskForLists();
        if (Views.IsViewOpen(UINames.UILogin))
        {
            // The line broke before the lobby had said where the player belongs. The login still waits for it.
            Lobby.Send(new SyncStateRequest());
            return;
        }
        Loop.GuardEach(() => ReconnectManager.Reconnect(state), AwaitRepetition, VoiceView.ComeBack, ChatSystemData.Instance.SayAgain, SendUncounted);
    }

    /// <summary>Another game has the player's place, in a match, too, whose host would soon talk over this question.</summary>
    static void OnReceiverAccountKickOut(LogoutNotify news)
    {
        const int secondsToRead = 10;
        if (news.Reason == LogoutReason.ServerClosed)
        {
            UIMessageBoxToast.Show("Lab_LobbyCloses", secondsToRead); // it may come back: the line is tried again as always
            return;
        }
        if (NetworkManager.IsInOnlineMatch)
        {
            LeaveMatch();
            UIFightData.LoadState = UIFightData.FightLoadState.None;
        }
        Link.IsLogin = false; // or it would take the place back by itself as soon as its own line breaks
        Instance.StartRoutine(AskToComeBack());
    }

    /// <summary>Nothing else leads back to the lobby, so the question comes again when the way into a match has swept it away.</summary>
    static IEnumerator AskToComeBack()
    {
        bool isAnswered = false;
        while (!isAnswered)
        {
            var question = UIMessageBox.Show("Lab_LogoutInfo", "Lab_LogoutTitle", null, answer => isAnswered = answer == DialogResult.Confirm, MessageBoxButtons.Confirm);
            yield return Wait.Until(() => !question.Exists());
        }
        SceneMgr.Instance.ReturnToAccount();
    }
}
