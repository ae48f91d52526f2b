using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody who could join the team or room: a friend, or someone met lately.</summary>
public class UIMatchPlayerInfo : BaseScrollCellProp
{
    /// <summary>As long as the lobby takes no second question from the same host.</summary>
    const float InviteSeconds = 10;

    public UIHeadIcon _playerIcon = null!;
    public SceneObject _iconObject = null!;
    public UIHeadIcon _playerIconGray = null!;
    public SceneObject _iconGrayObject = null!;
    public UIText _playerName = null!;
    public UIText _playerState = null!;
    public UIImage _playerSex = null!;
    public UIButton _inviteButton = null!;
    public UIText inviteText = null!;
    public UIText _playerRankText = null!;
    public UIImage _playerRankIcon = null!;

    GameStatus status;
    bool isAsked;
    string name = "";

    /// <summary>The lobby hasn't answered yet, and would call the second press of a double click too fast.</summary>
    bool isOnItsWay;

    public string UserID { get; private set; } = "";

    /// <summary>The lists may be older than the team.</summary>
    bool IsHere => UIFightPrepareData.IsWith(UserID);

    bool HasPlace => Owner.GetInParents<UIInvitePanel>() is not { IsFull: true };

    public override void ScrollCellIndex(int idx)
    {
        base.ScrollCellIndex(idx);
        if (Owner.GetInParents<UIInvitePanel>()?.Guests(this).ElementAtOrDefault(idx) is { } card) ApplyInfo(card);
    }

    public override void ApplyInfo(object content)
    {
        if (content is not SocialUserInfo card) return;
        if (UserID != card.Account) Free();
        (UserID, name) = (card.Account, card.Name);
        _playerIcon.SetHeadIcon(card.HeadImage, card.HeadBorder);
        _playerIconGray.SetPortrait(card.HeadImage);
        _playerName.Text = UIUtilities.NameOf(card.Account, card.Name);
        PersonLook.ShowSex(card.Sex, _playerSex);
        bool isOffline = card.Status is GameStatus.Offline or GameStatus.All;
        (_iconGrayObject.Active, _iconObject.Active) = (isOffline, !isOffline);
        var rank = GradingStaticData.GetGradingByID(card.RankLevel);
        (_playerRankIcon.Sprite, _playerRankIcon.Owner.Active) = (rank?.gradingIcon ?? "", rank is { gradingIcon: not "" });
        _playerRankText.Text = rank is null ? "" : UITexts.Say(rank.gradingName);
        status = card.Status;
        ShowState();
    }

    protected override void OnEnable()
    {
        Free();
        Listen(true);
    }

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Lobby.Hook<InvitePlayerResponse>(OnInvited, isOn);
        Lobby.Hook<InvitePlayerForRoomResponse>(OnInvitedToRoom, isOn);
        Lobby.Hook<RefuseInviteNotify>(OnRefused, isOn);
        Lobby.Hook<TeamChangeNotify>(OnTeamChanged, isOn);
        Lobby.Hook<RoomChangeNotify>(OnRoomChanged, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
    }

    void OnTeamChanged(TeamChangeNotify news) => ShowState();

    void OnRoomChanged(RoomChangeNotify news) => ShowState();

    void OnReconnected(ReconnectResponse answer)
    {
        isOnItsWay = false;
        ShowState();
    }

    void ShowState()
    {
        // Who has left a match early waits for those who still play it.
        var shown = IsHere && status != GameStatus.Pvping ? GameStatus.Teaming : status;
        bool canCome = shown is GameStatus.Online or GameStatus.Matching;
        // The next press is for the start, and not for a stranger in the next line.
        if (!canCome || !HasPlace) UIFocus.GoOnFrom(_inviteButton, isSudden: true);
        _inviteButton.Owner.Active = canCome;
        ShowButton();
        var why = shown switch { GameStatus.Teaming => IsHere ? "Team_WithYou" : "GameState_005", GameStatus.Pvping => "GameState_003", GameStatus.Offline => "Lab_GameStatus_2", _ => "" };
        _playerState.Owner.Active = why != "";
        _playerState.Text = why == "" ? "" : UITexts.Say(why);
    }

    void OnClickInviteButton()
    {
        if (FlowScreens.Phase > FlowPhase.Team)
        {
            UIMessageBoxToast.Show("Team_InviteDeny");
            return;
        }
        isOnItsWay = true;
        AskedFriend.Want(UserID, name);
        ShowButton();
        if (FlowScreens.HasRoom) FlowScreens.Ask(new InvitePlayerForRoomRequest { Account = UserID });
        else FlowScreens.Ask(new InvitePlayerRequest { Account = UserID });
    }

    void OnClickHeadIcon()
    {
        if (UserID != "" && UserID != UIPlayerData.BaseData.UID) UIMessageBoxCard.Show(UserID);
    }

    void OnInvited(InvitePlayerResponse answer) => Rest(answer.Code, answer.Account);

    void OnInvitedToRoom(InvitePlayerForRoomResponse answer) => Rest(answer.Code, answer.Account);

    /// <summary>Nobody is asked twice within a breath. A refusal doesn't say whom it is about.</summary>
    void Rest(int code, string account)
    {
        if (code == 0 && account != UserID) return;
        (isOnItsWay, isAsked) = (false, isAsked || code == 0);
        ShowButton();
        if (code == 0) CallAfter(InviteSeconds, StopWaiting);
    }

    /// <summary>Friends may have meant yes, and can be asked at once. Strangers, and whoever has been called elsewhere, can't.</summary>
    void OnRefused(RefuseInviteNotify news)
    {
        if (news.CanAskAgain && news.RoleName == name) Free();
    }

    void StopWaiting()
    {
        Free();
        if (!IsHere && HasPlace && FlowScreens.Phase <= FlowPhase.Search) AskedFriend.TellOfSilence(UserID);
    }

    void Free()
    {
        StopAllRoutines();
        isAsked = isOnItsWay = false;
        ShowButton();
    }

    void ShowButton() => (_inviteButton.Interactable, inviteText.Text) = (!isAsked && !isOnItsWay && HasPlace, UITexts.Say(isAsked ? "Team_Asked" : "Team_Invite"));
}

/// <summary>The same for players nearby, who have a list of their own.</summary>
public sealed class UIMatchNearPlayerInfo : UIMatchPlayerInfo;
