using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Up to three friends gather here before they look for rivals.</summary>
public sealed class UIMatchTeam : UIView
{
    public UIButton _cancelButton = null!;
    public UIButton _startMatchButton = null!;
    public UIButton _readyButton = null!;
    public UIButton _returnButton = null!;
    public UIText _titleTxt = null!;
    public SceneObject closed = null!;
    public UIMatchTeamPlayerIcon[] _players = [];
    public UIInvitePanel guests = null!;

    bool isClosed;

    /// <summary>Takes back the question whether to leave the others, once there are none.</summary>
    Action? forgetFarewell;

    static bool HasCompany => UIFightPrepareData.TeamInformation?.Members.Count > 1;

    static bool IsLeader => UIFightPrepareData.IsTeamLeader;

    public override void BeforeOpen()
    {
        AskedFriend.Forget();
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_Team);
        ShowTitle();
    }

    public override void OnShow()
    {
        SetTeamInformation();
        guests.OnClickFriendButton();
        Lobby.Send(new SetTeamReadyRequest { Ready = true });
    }

    protected override void OnCreate()
    {
        guests.Places = _players.Length;
        _startMatchButton.Clicked += StartMatch;
        _returnButton.Clicked += Return;
        _readyButton.Clicked += () => FlowScreens.Ask(new SetTeamReadyRequest { Ready = true });
        _cancelButton.Clicked += () => FlowScreens.Ask(new SetTeamReadyRequest { Ready = false });
    }

    protected override void OnUpdate()
    {
        StagePlaces.LookAtTeam(_players[0].Get<RectTransform>()!.WorldCentre / UIScreen.Size.X); // everybody above their name, whatever shape the window has
        closed.Active = isClosed && FlowScreens.Phase == FlowPhase.Team; // a search that has begun goes on over midnight
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnEntertainmentChanged, ShowTitle, isOn);
        Hook(ref UIEvents.OnFriendStatusChanged, OnFriendStatus, isOn);
        Lobby.Hook<TeamChangeNotify>(OnTeamChanged, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
        Lobby.Hook<RefuseInviteNotify>(AskedFriend.OnPlayerRefused, isOn);
        Lobby.Hook<InvitePlayerResponse>(OnInviteResponse, isOn);
    }

    /// <summary>A party game may close while a team waits for its third friend over midnight.</summary>
    void ShowTitle()
    {
        var type = UIFightPrepareData.FightType;
        _titleTxt.Text = UITexts.Say(EntertainmentStaticData.GetEntertainmentByType((int)type)?.name ?? "Info_Game_007");
        isClosed = UIEntertainmentData.LockedView.Exists(game => game.Type == type);
    }

    /// <summary>The leader stands in the middle.</summary>
    void SetTeamInformation()
    {
        var members = UIFightPrepareData.TeamInformation?.Members ?? [];
        TeamMemberView?[] byPlace = [.. members.OrderByDescending(member => member.Leader), .. Enumerable.Repeat<TeamMemberView?>(null, _players.Length)];
        foreach (var (place, member) in _players.Zip(byPlace))
            if (member is null) place.RemoveMember();
            else place.SetInformation(member);
        UIEvents.OnShowTeam?.Invoke(byPlace);
        var own = members.FirstOrDefault(member => member.Account == UIPlayerData.BaseData.UID);
        _startMatchButton.Owner.Active = IsLeader;
        _readyButton.Owner.Active = !IsLeader && own is { Ready: false };
        _cancelButton.Owner.Active = !IsLeader && own is { Ready: true };
        if (UIFightPrepareData.TeamInformation is { } team) Arrivals.Note(team.TeamId, members.Select(member => (member.Account, member.RoleName)));
    }

    /// <summary>The team itself has been stored by then.</summary>
    void OnTeamChanged(TeamChangeNotify news)
    {
        if (news.Team is not null) SetTeamInformation();
        ForgetFarewell();
    }

    /// <summary>They may have come out of their fight.</summary>
    void OnFriendStatus(string account)
    {
        if (UIFightPrepareData.IsWith(account)) SetTeamInformation();
    }

    void ForgetFarewell()
    {
        if (!HasCompany) forgetFarewell?.Invoke();
    }

    /// <summary>Others may have come, gone or got ready meanwhile; or the team itself is gone, and this screen with it. Whoever wanted the others to wait still does.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        ForgetFarewell();
        if (!IsShow) return;
        bool isWaitedFor = _readyButton.Owner.Active;
        SetTeamInformation();
        if (!isWaitedFor) Lobby.Send(new SetTeamReadyRequest { Ready = true });
    }

    static void OnInviteResponse(InvitePlayerResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
        else AskedFriend.Note(answer.Account);
    }

    void StartMatch()
    {
        var late = UIFightPrepareData.TeamInformation?.Members.FirstOrDefault(member => member is { Leader: false, Ready: false });
        if (late is null) AskedFriend.AwaitOr(guests.IsFull, () => FlowScreens.Ask(new MatchRoomRequest { Type = UIFightPrepareData.FightType }));
        else UIMessageBoxToast.Show(UIUtilities.Say("Team_Waits", UIPlayerData.FriendData.NameOf(late.Account, late.RoleName)));
    }

    /// <summary>Whoever hurries back from the results means no farewell.</summary>
    void Return()
    {
        if (FlowScreens.Phase > FlowPhase.Team) UIMessageBoxToast.Show("GameState_007");
        else if (HasCompany) forgetFarewell = UIMessageBox.Warn(IsLeader ? "Team_EndText" : "Team_LeaveText", "Team_Leave", Leave)?.SuddenWithdrawal;
        else Leave();
    }

    static void Leave() => FlowScreens.Ask(new ExitTeamRequest());

    void OnClickChat() => ChatDoors.Open(teamMode: true);
}
