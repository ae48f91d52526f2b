using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>A friend asks the player to join.</summary>
public sealed class UIMatchInvite : UIView
{
    public UIText _userName = null!;
    public UIText _rankText = null!;
    public UIImage _rankIcon = null!;
    public UIHeadIcon _playerIcon = null!;
    public UIImage _sexImage = null!;
    public UIText _typeTxt = null!;
    public UIToggle _refuseToggle = null!;
    public UIButton refuseButton = null!;
    public UIButton acceptButton = null!;

    bool _isAccepted;

    /// <summary>Only the lobby's word is awaited.</summary>
    internal bool IsAnswered { get; private set; }

    /// <summary>Its answer may be on its way, however long the player has read.</summary>
    bool IsOverDialog => Owner.Parent!.Children.Any(other => other != Owner && other.Active);

    /// <summary>Whoever waits for friends does so in the lobby. On any other page the next press is for what is there, however long they have read; letters and news lie over the lobby.</summary>
    static bool IsInLobby => UIViewManager.Instance.GetUIView(UINames.UIMain) is UIMain { IsShow: true, IsFree: true };

    static InvitePlayerNotify Invitation => UICommonData.InviteInfo ?? new();

    public override void BeforeOpen()
    {
        _isAccepted = IsAnswered = false;
        _userName.Text = UIUtilities.NameOf(Invitation.Account, Invitation.RoleName);
        _playerIcon.SetHeadIcon(Invitation.HeadImage, Invitation.HeadFrame);
        var rank = GradingStaticData.GetGradingByID(Invitation.PvpLevel);
        (_rankIcon.Sprite, _rankIcon.Owner.Active) = (rank?.gradingIcon ?? "", rank is { gradingIcon: not "" });
        _rankText.Text = rank is null ? "" : UITexts.Say(rank.gradingName);
        PersonLook.ShowSex(Invitation.Sex, _sexImage);
        _typeTxt.Text = UITexts.Say(UICommonData.IsInvitedToRoom ? "Room_Title" : EntertainmentStaticData.GetEntertainmentByType((int)Invitation.Type)?.name ?? "Info_Game_007");
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_TeamInvite);
        UIGuard.ExpectQuestion(Owner);
    }

    /// <summary>The next press of somebody in the midst of something else mustn't end in a match, nor refuse a friend.</summary>
    public override void AfterOpen()
    {
        if (UIFocus.Current is UIInput { IsEditing: true }) UIFocus.ComeBackTo(acceptButton); // they finish their line first
        else UIFocus.BeginAt(acceptButton, isSudden: UIFocus.IsBusy || IsOverDialog || !IsInLobby);
    }

    internal void WaitForSecondPress() => UIFocus.BeginAt(acceptButton, isSudden: true);

    protected override void OnEnable() => Lobby.Listen<CancelMatchResponse>(OnReceiveCancelMatch);

    protected override void OnDisable() => Lobby.Ignore<CancelMatchResponse>(OnReceiveCancelMatch);

    /// <summary>Who waits alone for rivals leaves that queue first.</summary>
    void OnClickAcceptButton()
    {
        _isAccepted = true;
        if (FlowScreens.Phase == FlowPhase.Search) FlowScreens.Ask(new CancelMatchRequest());
        else Answer(accept: true);
    }

    /// <summary>Escape and B press this, too. Who only wants the question to go hasn't read what their hasty keys have ticked, and friends would ask in vain.</summary>
    void OnClickRefuseButton()
    {
        if (UIFocus.Current != refuseButton) _refuseToggle.IsTicked = false;
        UIMessageBoxToast.Show(_refuseToggle.IsTicked ? "Invite_QuietNow" : UIUtilities.Say("Invite_Refused", _userName.Text));
        Answer(accept: false);
    }

    void OnReceiveCancelMatch(CancelMatchResponse answer)
    {
        if (!_isAccepted) return;
        if (answer.Code == 0) Answer(accept: true);
        else UIMessageReceiver.DeclineOpenInvitation();
    }

    void Answer(bool accept)
    {
        IsAnswered = true;
        if (UICommonData.IsInvitedToRoom) FlowScreens.Ask(new AnswerRoomInviteRequest { InviteId = Invitation.InviteId, Accept = accept, RefuseInMinitues = _refuseToggle.IsTicked });
        else FlowScreens.Ask(new AnswerTeamInviteRequest { InviteId = Invitation.InviteId, Accept = accept, RefuseInMinitues = _refuseToggle.IsTicked });
    }
}
