using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Takes players who come back to where the lobby says that they are.</summary>
public static class ReconnectManager
{
    /// <summary>The lobby has been reached since the login, so what greets players may open.</summary>
    public static bool IsCheckPopWindow { get; private set; }

    static bool HasFriends => UIFightPrepareData.TeamInformation?.Members.Count > 1;

    /// <summary>After a login: into the lobby's scene, and on from there.</summary>
    public static void SyncConnectState(SyncStateResponse state)
    {
        SyncMessageWaitingManager.Instance.CloseView(clearAll: true);
        NewbieGuideManager.SendUnreported();
        UIFightPrepareData.RoomInformation = null; // the lobby tells of it in a moment
        bool hadFriends = HasFriends;
        var phase = Take(state.TeamView, state.MatchView, state.Type);
        IsCheckPopWindow = true;
        if (!UINewbieGuideData.FinishedNewbieGuideList.Contains((int)NewbieGuideStep.FirstTutorial))
        {
            LessonFlow.Welcome();
            return;
        }
        PlayerPrefsManager.HasLearnt = true;
        if (UIResultData.GameResult is not null && phase <= FlowPhase.Team) return; // the match ended just now: its results are on their way, and lead back
        string why = PlayerPrefsManager.IsInOwnMatch ? "Match_Gone" : hadFriends && !FlowScreens.HasTeam ? "Team_Gone" : "";
        SceneMgr.Instance.LoadScene(SceneMgr.LobbyScene, () =>
        {
            UIViewManager.Instance.ClearUI();
            UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_Main);
            Enter(phase, why);
            UIMessageReceiver.SendUncounted();
        });
    }

    /// <summary>After a gap in the connection, during which everything may have gone on.</summary>
    public static void Reconnect(ReconnectView state)
    {
        NewbieGuideManager.SendUnreported();
        var before = FlowScreens.Phase;
        if (before == FlowPhase.OwnMachine)
        {
            // The lobby knows nothing of such a match, and must not end it.
            UIFightPrepareData.TeamInformation = state.TeamView;
            if (state.MatchView?.RoomMsg is { } left) FlowScreens.LeaveAgain(left.GameId); // its results would sweep this one away
            return;
        }
        bool hadFriends = HasFriends;
        var phase = Take(state.TeamView, state.MatchView, state.Type);
        if (phase == FlowPhase.Fight && before >= FlowPhase.Load)
        {
            if (UIFightData.LoadState != UIFightData.FightLoadState.Connected) UIEvents.OnStartClient?.Invoke();
            return;
        }
        // Nothing has happened to the player meanwhile: the open screens stay as they are.
        if (phase == before && phase <= FlowPhase.Team) return;
        // Whoever looks at a result goes on from there.
        if (UIResultData.GameResult is not null && phase <= FlowPhase.Team) return;
        Enter(phase, before is FlowPhase.Pick or FlowPhase.Load or FlowPhase.Fight && phase <= FlowPhase.Team ? "Match_Gone" : hadFriends && !FlowScreens.HasTeam ? "Team_Gone" : "");
        // Only those who were awake search on.
        if (before == FlowPhase.Confirm && phase < FlowPhase.Confirm) UIMessageBoxToast.Show(phase == FlowPhase.Search ? "Match_015" : UIMessageReceiver.WhoWasAsleep());
    }

    static void Enter(FlowPhase phase, string why = "")
    {
        if (phase == FlowPhase.Fight) FlowFight.EnterOnline();
        else FlowScreens.GoTo(phase, why);
    }

    static FlowPhase Take(TeamView? team, MatchView? match, WarType type)
    {
        UIFightPrepareData.SetViewFightType(type);
        (UIFightPrepareData.FightType, UIFightPrepareData.TeamInformation) = (UIMessageReceiver.Plain(type), team);
        UIFightPrepareData.IsTeamLeader = team is not null && UIMessageReceiver.IsLeader(team);
        if (match?.RoomMsg is { } room && !FlowScreens.LeaveAgain(room.GameId))
        {
            UIMessageReceiver.TakeRoom(room);
            return match.GameMsg is { } start && UIMessageReceiver.TakePlayers(start) ? FlowPhase.Fight : FlowPhase.Pick;
        }
        if (match?.ConfirmMsg is { } confirmation)
        {
            UIMessageReceiver.TakeConfirmation(confirmation);
            return FlowPhase.Confirm;
        }
        if (match?.MatchingMsg is { } search)
        {
            (UIFightPrepareData.MatchGuessWaitTime, UIFightPrepareData.MatchWaitTime) = (search.GuessSeconds, search.WaitSeconds);
            return FlowPhase.Search;
        }
        if (UIFightPrepareData.RoomInformation is { } held) UIFightPrepareData.FightType = held.Type;
        return FlowScreens.Home == UINames.UIMain ? FlowPhase.Lobby : FlowPhase.Team;
    }
}
