using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Teams come together and fall apart.</summary>
public sealed partial class UIMessageReceiver
{
    /// <summary>Whoever is about to say yes, or in the midst of something else, looks up late.</summary>
    const int SecondsToRead = 8;

    const float MomentToJoin = 0.5f;

    /// <summary>Within which the lobby repeats after a gap in the line what nobody has answered.</summary>
    const float MomentToRepeat = 2;

    /// <summary>A friend has asked while the player read the results of a match, practised, repeated a lesson, chose an arena, or had a chest open.</summary>
    static (InvitePlayerNotify Invitation, bool IsToRoom)? asked;

    /// <summary>When the lobby has brought a question; one that was put aside here comes up later.</summary>
    static double lastAsked;

    internal static string? AwaitedBy => asked?.Invitation.RoleName;

    /// <summary>A friend's question lies over the search. Robots can wait until it is answered.</summary>
    internal static bool IsAsked => Views.IsViewOpen(UINames.UIMatchInvite);

    /// <summary>A search that has just begun would hide the question, and the friend would wait in vain.</summary>
    internal static void KeepAsking()
    {
        if (Views.GetUIView(UINames.UIMatchInvite) is UIMatchInvite { IsAnswered: false }) Views.OpenUI(UINames.UIMatchInvite);
    }

    /// <summary>The player's own team or room opens just as a friend asks, and would sweep the question away: it comes up again there.</summary>
    internal static void PutQuestionAside()
    {
        if (Views.GetUIView(UINames.UIMatchInvite) is UIMatchInvite { IsAnswered: false } && UICommonData.InviteInfo is { } invitation) asked = (invitation, UICommonData.IsInvitedToRoom);
    }

    /// <summary>Nobody's match depends on it, but a question would lie over what the player does, or go with the curtain behind which it opened.</summary>
    static bool IsOccupied => UIResultData.GameResult is not null || UIFightData.Kind == MatchKind.Practice || IsRepeatingLessons || PartyFlow.IsOn || UIShopChestDetail.IsOpening || IsChoosingArena || Views.IsViewOpen(UINames.UITutorialLoading);

    /// <summary>Whoever learns to walk knows nobody yet, and hears nothing.</summary>
    static bool IsRepeatingLessons => UIFightData.Kind == MatchKind.Lesson && UIPlayerData.BaseData.GetAllBattleTimes() > 0;

    static bool IsPlaying => FlowScreens.Phase >= FlowPhase.Pick;

    static void ListenToTeams()
    {
        Lobby.Keep<CreateTeamResponse>(OnReceiveCreateTeam);
        Lobby.Keep<AnswerTeamInviteResponse>(OnJoinTeam);
        Lobby.Keep<TeamChangeNotify>(OnTeamChanged);
        Lobby.Keep<ExitTeamResponse>(OnExitTeam);
        Lobby.Keep<RemoveFromTeamNotify>(OnRemoveFromTeam);
        Lobby.Keep<DisbandTeamNotify>(OnTeamDisband);
        Lobby.Keep<InvitePlayerNotify>(OnReceiveInviteNotify);
        Lobby.Keep<InviteEndNotify>(OnInvitationEnded);
    }

    static void OnReceiveCreateTeam(CreateTeamResponse answer)
    {
        if (answer.Code != 0) Refuse(answer.Code);
        else Join(answer.Team, UIFightPrepareData.FightType);
    }

    /// <summary>The answer to a refused invitation brings no team.</summary>
    static void OnJoinTeam(AnswerTeamInviteResponse answer)
    {
        CloseInvitation(answer.Code);
        if (answer is { Code: 0, Team: { } team }) Join(team, UICommonData.InviteInfo?.Type ?? UIFightPrepareData.FightType);
    }

    /// <summary>Another friend may have asked while the answer to the one before was on its way: that question stays.</summary>
    static void CloseInvitation(int code)
    {
        if (Views.GetUIView(UINames.UIMatchInvite) is not UIMatchInvite { IsAnswered: true }) return;
        if (code != 0) UIUtilities.ShowError(code);
        Views.DestroyUI(UINames.UIMatchInvite);
    }

    static void Join(TeamView team, WarType type)
    {
        if (UIFightPrepareData.TeamInformation?.TeamId != team.TeamId) LeaveOldCompany();
        (UIFightPrepareData.FightType, UIFightPrepareData.TeamInformation) = (type, team);
        UIFightPrepareData.IsTeamLeader = IsLeader(team);
        FlowScreens.GoTo(FlowPhase.Team);
    }

    /// <summary>Of a team that the player is about to join the answer tells.</summary>
    static void OnTeamChanged(TeamChangeNotify news)
    {
        if (news.Team is null) LeaveTeam("");
        else if (news.Team.TeamId == UIFightPrepareData.TeamInformation?.TeamId) (UIFightPrepareData.TeamInformation, UIFightPrepareData.IsTeamLeader) = (news.Team, IsLeader(news.Team));
    }

    /// <summary>Who led goes back to where the kind of match is chosen.</summary>
    static void OnExitTeam(ExitTeamResponse answer)
    {
        if (answer.Code != 0)
        {
            UIUtilities.ShowError(answer.Code);
            return;
        }
        bool wasLeader = UIFightPrepareData.IsTeamLeader;
        LeaveTeam("");
        if (!wasLeader || FlowScreens.Phase != FlowPhase.Lobby) return;
        if (EntertainmentStaticData.GetEntertainmentByType((int)UIFightPrepareData.FightType) is not null) UIEntertainment.ReturnFrom(UIFightPrepareData.FightType);
        else FlowScreens.Switch(UINames.UIMain, UINames.UIFightChoose);
    }

    static void OnRemoveFromTeam(RemoveFromTeamNotify news)
    {
        LeaveTeam("Team_Remove");
        LeaveRoom("Team_Remove");
    }

    static void OnTeamDisband(DisbandTeamNotify news) => LeaveTeam("Team_Dissolve");

    /// <summary>A match that has begun goes on; its end then leads to the lobby.</summary>
    static void LeaveTeam(string why)
    {
        if (UIFightPrepareData.TeamInformation is null) return;
        (UIFightPrepareData.TeamInformation, UIFightPrepareData.IsTeamLeader) = (null, false);
        if (!IsPlaying) SendHome(why);
        else if (why != "") UIMessageBoxToast.Show(why);
    }

    /// <summary>Whoever is sent there by others was pressing something else, and the lobby's big button would begin a search.</summary>
    static void SendHome(string why)
    {
        if (why != "") UIGuard.ExpectSurprise();
        FlowScreens.GoTo(FlowPhase.Lobby, why);
    }

    static void OnReceiveInviteNotify(InvitePlayerNotify invitation) => Hear(invitation, isToRoom: false);

    static void Hear(InvitePlayerNotify invitation, bool isToRoom)
    {
        lastAsked = Clock.RealTime;
        if (!IsHeard(invitation)) Offer(invitation, isToRoom);
    }

    /// <summary>Only who is free, or alone in a queue, a team or a room, is asked, or whose room the host has just left. For anybody else the host needn't wait: lessons and who is still coming in are unknown to the lobby.</summary>
    static void Offer(InvitePlayerNotify invitation, bool isToRoom)
    {
        if (IsOccupied)
        {
            asked = (invitation, isToRoom);
            if (!Views.IsViewOpen(UINames.UIFightRankResult)) TellWhoWaits(); // there it stands until they are back
            return;
        }
        if (!FlowScreens.IsInLobby || !IsFreeFor(invitation.Account))
        {
            Decline(invitation, isToRoom);
            return;
        }
        (UICommonData.InviteInfo, UICommonData.IsInvitedToRoom) = (invitation, isToRoom);
        Views.OpenUI(UINames.UIMatchInvite);
    }

    /// <summary>Also once more where the player can leave for them.</summary>
    internal static void TellWhoWaits()
    {
        if (asked is var (invitation, _)) UIMessageBoxToast.Show(UIUtilities.Say("Invite_Waits", UIPlayerData.FriendData.NameOf(invitation.Account, invitation.RoleName)), SecondsToRead);
    }

    /// <summary>After a gap in the line the lobby asks again what nobody has answered.</summary>
    static bool IsHeard(InvitePlayerNotify invitation) => asked?.Invitation.InviteId == invitation.InviteId
        || UICommonData.InviteInfo?.InviteId == invitation.InviteId && Views.GetUIView(UINames.UIMatchInvite) is UIMatchInvite { IsAnswered: false };

    /// <summary>The player is back in the lobby, or in a match, in which nobody can come.</summary>
    static void OfferAtLast()
    {
        if (asked is not var (invitation, isToRoom) || IsOccupied || !FlowScreens.IsInLobby && !IsPlaying) return;
        asked = null;
        Offer(invitation, isToRoom);
        if (Views.GetUIView(UINames.UIMatchInvite) is UIMatchInvite question) question.WaitForSecondPress(); // whoever pressed on to get here hasn't seen it yet
    }

    static void Decline(InvitePlayerNotify invitation, bool isToRoom)
    {
        if (isToRoom) Lobby.Send(new AnswerRoomInviteRequest { InviteId = invitation.InviteId });
        else Lobby.Send(new AnswerTeamInviteRequest { InviteId = invitation.InviteId });
    }

    /// <summary>The player's own match begins: nobody waits for them in vain.</summary>
    internal static void DeclineOpenInvitation()
    {
        if (!Views.IsViewOpen(UINames.UIMatchInvite) || UICommonData.InviteInfo is not { } invitation) return;
        Decline(invitation, UICommonData.IsInvitedToRoom);
        Views.DestroyUI(UINames.UIMatchInvite);
    }

    /// <summary>Rather than a yes that leads nowhere. Who stops waiting may be on their way to the player.</summary>
    static void OnInvitationEnded(InviteEndNotify news)
    {
        if (OpenInvitation is not { } invitation || invitation.InviteId != news.InviteId) return;
        asked = null;
        Views.DestroyUI(UINames.UIMatchInvite);
        Instance.CallAfter(MomentToJoin, () =>
        {
            if (!UIFightPrepareData.IsWith(invitation.Account)) UIMessageBoxToast.Show(UIUtilities.Say("Invite_Ended", UIPlayerData.FriendData.NameOf(invitation.Account, invitation.RoleName)), SecondsToRead);
        });
    }

    /// <summary>The line was gone, and whoever has stopped waiting meanwhile asks no more.</summary>
    static void AwaitRepetition()
    {
        double back = Clock.RealTime;
        Instance.CallAfter(MomentToRepeat, () =>
        {
            if (lastAsked < back && OpenInvitation is { } invitation) OnInvitationEnded(new() { InviteId = invitation.InviteId });
        });
    }

    static InvitePlayerNotify? OpenInvitation => asked?.Invitation ?? (Views.IsViewOpen(UINames.UIMatchInvite) ? UICommonData.InviteInfo : null);

    static bool IsFreeFor(string host) => FlowScreens.Phase <= FlowPhase.Search
        && (UIFightPrepareData.TeamInformation?.Members.Count ?? 0) <= 1
        && (formerMates.Contains(host) || (UIFightPrepareData.RoomInformation?.Members.Count(member => !member.IsRobot) ?? 0) <= 1);

    /// <summary>The lobby knows that nobody waits there any more.</summary>
    static void LeaveOldCompany()
    {
        (UIFightPrepareData.TeamInformation, UIFightPrepareData.IsTeamLeader) = (null, false);
        (UIFightPrepareData.RoomInformation, UIFightPrepareData.IsRoomHost) = (null, false);
        foreach (var company in new[] { UINames.UIMatchTeam, UINames.UIMatchRoom })
        {
            Views.DestroyUI(company);
            Views.ForgetPlace(company);
        }
    }

    internal static bool IsLeader(TeamView team) => team.Members.Any(member => member.Account == Me && member.Leader);
}
