using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>
/// Brings scene and screens to where the player is. Whatever step came before, and however often a message arrives,
/// the same step always looks the same.
/// </summary>
static class FlowScreens
{
    /// <summary>Whoever is sent back, because they missed the bell, say, has looked away.</summary>
    const int SecondsToLookBack = 8;

    /// <summary>Given up by the player. The lobby may not have heard of it.</summary>
    static string matchLeft = "";

    static UIViewManager Views => UIViewManager.Instance;

    public static FlowPhase Phase => FlowStage.PhaseOf(UICommonData.GameType);

    public static bool HasTeam => UIFightPrepareData.TeamInformation is not null;

    public static bool HasRoom => UIFightPrepareData.RoomInformation is not null;

    /// <summary>The screen from which a match begins and to which it leads back.</summary>
    public static string Home => HasRoom ? UINames.UIMatchRoom : HasTeam ? UINames.UIMatchTeam : UINames.UIMain;

    /// <summary>Friends stay together after a match.</summary>
    static bool HasCompany => HasRoom || HasTeam;

    internal static bool IsInLobby => SceneTree.ActiveScene == SceneMgr.LobbyScene && !UICommonData.IsInGameScene;

    /// <summary>Up to the choice of puppets; from there on <see cref="FlowFight"/> leads. Whoever goes there from a fight has given it up.</summary>
    /// <param name="why">The text or its key that the player reads there.</param>
    public static void GoTo(FlowPhase phase, string why = "")
    {
        if (Phase is FlowPhase.Load or FlowPhase.Fight) Leave(UIFightPrepareData.GameID);
        else if (phase == FlowPhase.Pick) matchLeft = ""; // a lobby that was started anew counts its matches from the first again
        UICommonData.GameType = FlowStage.Of(phase, UIFightPrepareData.FightType, HasCompany);
        if (IsInLobby)
        {
            if (phase <= FlowPhase.Team) ForgetFight(); // one that was called off
            Show(phase, why);
            return;
        }
        UIEvents.OnDisconnetNet.RaiseAll();
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialLoading);
        SceneMgr.Instance.AfterFight(() =>
        {
            if (Phase <= FlowPhase.Team) ForgetFight(); // else the next match is being prepared
            Views.ClearUI();
            Show(Phase, why);
        });
    }

    /// <summary>After a gap in the line the lobby tells once more of a match that the player has left meanwhile, and would have them back in it.</summary>
    /// <returns>Whether the player has left this one.</returns>
    public static bool LeaveAgain(string match)
    {
        if (match != matchLeft) return false;
        Leave(match);
        return true;
    }

    /// <summary>To the others of the team or room, else to the lobby.</summary>
    public static void GoBack(string why = "") => GoTo(HasCompany ? FlowPhase.Team : FlowPhase.Lobby, why);

    /// <summary>The results of the match have been read.</summary>
    public static void LeaveResults()
    {
        Loop.GuardEach(ForgetFight, UIFightData.ResetData, UIResultData.ResetData, Views.ClearUI);
        GoBack();
    }

    /// <summary>Without a connection nothing leaves, and the player hears of it.</summary>
    public static void Ask(IMessage request)
    {
        if (!Lobby.Send(request)) UIMessageBoxToast.Show("View_NoAnswer");
    }

    /// <summary>Changes from one full screen of the lobby to another. Where that one isn't there yet, the player stays.</summary>
    public static bool Switch(string from, string to)
    {
        if (Views.OpenUI(to) is null) return false;
        if (from != to) Views.DestroyUI(from);
        return true;
    }

    /// <summary>Who was to play, where, and what they look like. Team and room stay. Every way back leads through here, whatever can't be given back.</summary>
    public static void ForgetFight()
    {
        Loop.GuardEach(() => PlayerPrefsManager.IsInOwnMatch = false, PreloadManager.GiveBackFight, UIFightPrepareData.ResetData, UISinglePlayerData.Forget);
    }

    static void Leave(string match) => Lobby.Send(new ReadyForRoomRequest { GameId = matchLeft = match, Ok = false });

    static void Show(FlowPhase phase, string why)
    {
        Show(phase);
        if (why != "") UIMessageBoxToast.Show(why, SecondsToLookBack);
    }

    static void Show(FlowPhase phase)
    {
        switch (phase)
        {
            case FlowPhase.Pick:
                Views.ClearUI();
                UIEvents.OnSelectRoleCamera.RaiseAll();
                Views.OpenUI(UINames.UISelectRole);
                break;
            case FlowPhase.Search:
                ShowHome();
                Views.DestroyUI(UINames.UIMessageBoxQuickChat); // it would lie there, half covered
                Views.OpenUI(UINames.UIMatchCountdown);
                break;
            case FlowPhase.Confirm:
                ShowHome();
                Views.OpenUI(UINames.UIMatchConfirm);
                break;
            default:
                ShowHome();
                break;
        }
    }

    /// <summary>The screen from which a search begins stays below it.</summary>
    static void ShowHome()
    {
        bool wasWaiting = Views.GetUIView(UINames.UIMatchCountdown) is not null || Views.GetUIView(UINames.UIMatchConfirm) is not null;
        Views.DestroyUI(UINames.UIMatchCountdown);
        Views.DestroyUI(UINames.UIMatchConfirm);
        bool showsCompany = Views.GetUIView(UINames.UIMatchTeam) is not null || Views.GetUIView(UINames.UIMatchRoom) is not null;
        bool isAtParties = Views.GetUIView(UINames.UIEntertainment) is not null; // their games begin there
        if (Views.GetUIView(Home) is not null || (wasWaiting || isAtParties) && !HasCompany && !showsCompany) return;

        UIMessageReceiver.PutQuestionAside();
        UIMain.PutGreetingAside();
        Views.ClearUI();
        UIEvents.OnSetLobbyCamera.RaiseAll(); // whatever is wrong on the stage, the screen comes
        Views.OpenUI(Home);
    }
}
