/*
 * Ties the match client's events and three UI events to the way into and out of an online match.
 * ListenToMatch hooks them up; OnStartClient then leads to EnterMatch, which uses the address,
 * group and puppet stored during the pick, and LeaveMatch turns the ping and flag back to the
 * lobby. A refusal leads back to team or lobby, a lost line to a question.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Voice;
using Knockabout.Match.Net;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The line to a match that is played elsewhere: its beginning, and what the player hears when it breaks.</summary>
public sealed partial class UIMessageReceiver
{
    /// <summary>
    /// The three UI events are assigned, which drops handlers they already had. The others are
    /// unhooked before they are hooked, so a second call still leaves one handler on each.
    /// </summary>
    static void ListenToMatch()
    {
        (UIEvents.OnStartClient, UIEvents.OnDisconnetNet, UIEvents.OnReconnectToAccount) = (EnterMatch, LeaveMatch, LeaveMatch);
        NetworkState.GameRoundTrip = () => GameNetworkManager.Current?.Client?.Delay is > 0 and var delay ? delay : null;
        MatchClient.Refused -= OnRefused;
        MatchClient.Refused += OnRefused;
        MatchClient.Reconnecting -= OnReconnecting;
        MatchClient.Reconnecting += OnReconnecting;
        MatchClient.Lost -= OnMatchLost;
        MatchClient.Lost += OnMatchLost;
        GameNetworkManager.LocalBattleBroken -= LeaveBroken;
        GameNetworkManager.LocalBattleBroken += LeaveBroken;
    }

    /// <summary>
    /// LocalMatch.CallOff gets no text because it shows Match_017 itself, after telling the lobby.
    /// </summary>
    static void LeaveBroken()
    {
        const string why = "Match_017";
        if (UIFightData.Kind == MatchKind.Lesson) LessonFlow.GiveUp();
        else if (PartyFlow.IsOn) PartyFlow.ReturnToModes(why);
        else if (LocalMatch.IsOn) LocalMatch.CallOff();
        else FlowScreens.GoBack(why);
    }

    static void EnterMatch()
    {
        UICommonData.IsConnectingGameServer = true;
        Link.State.StartPing(NetworkState.State.Game);
        // Held in a local, so the proof stays bound to this match if GameID changes later; the
        // token is read only when the proof is asked for.
        string match = UIFightPrepareData.GameID;
        GameNetworkManager.Current?.StartClient(new MatchTicket(UICommonData.GameServerIP, UICommonData.GameServerPort, (uint)UIFightPrepareData.GroupID,
            Me, UIPlayerData.BaseData.UserName, UICommonData.CharacterID, () => MatchProof.Of(UICommonData.ReconnectToken, match)) { Clothes = UIFightPrepareData.puppetSkinView });
    }

    static void LeaveMatch()
    {
        UICommonData.IsConnectingGameServer = false;
        Link.State.StartPing(NetworkState.State.Lobby);
        GameNetworkManager.Current?.DisconnetNet();
        VoiceView.Leave();
    }

    static void OnRefused(string why) => FlowScreens.GoBack(why);

    static void OnReconnecting(bool isOn)
    {
        if (isOn) NetworkManager.Screens.ShowWaiting();
        else NetworkManager.Screens.HideWaiting();
    }

    /// <summary>The lobby knows whether there is anything to come back to.</summary>
    static void OnMatchLost() => NetworkManager.Screens.Ask(NetworkManager.LostText, () =>
    {
        (UICommonData.IsConnectingGameServer, UIFightData.LoadState) = (false, UIFightData.FightLoadState.None);
        // LoadState is None by now, so if the lobby still has the player in this match,
        // ReconnectManager raises OnStartClient again.
        NetworkManager.Instance.Reconnect(0, socketError: false, disconnected: true);
    }, NetworkManager.Screens.Quit);
}
