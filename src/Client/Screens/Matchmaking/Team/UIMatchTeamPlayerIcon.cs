/*
 * Draws one slot of the team screen, filled by SetInformation or emptied by RemoveMember whenever
 * UIMatchTeam lays out its members. UserID carries the state between calls: it is the account on
 * show, or empty while the slot is free, and the click handlers read it to pick a hint, a player
 * card or a kick request. Nothing here listens to the lobby, so news shows only once the team
 * screen calls again.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A place in the team: whoever takes it, or room for a friend.</summary>
public sealed class UIMatchTeamPlayerIcon : Component
{
    public UIHeadIcon _playerIcon = null!;
    public UIText _userName = null!;
    public UIImage _rankImage = null!;
    public UIText _rankText = null!;
    public SceneObject _emptyObj = null!;
    public SceneObject _readyTag = null!;
    public UIButton _removeButton = null!;
    public SceneObject _waitObj = null!;

    /// <summary>Who leads can't be sent away.</summary>
    public bool _teamLeader;

    public string UserID { get; private set; } = "";

    /// <summary>Those who live here say yes while they still fight. Once rivals are found, the fight is the team's own.</summary>
    bool IsInOtherFight => FlowScreens.Phase <= FlowPhase.Team && UIPlayerData.FriendData.GetFriend(UserID)?.Status == GameStatus.Pvping;

    public void SetInformation(TeamMemberView member)
    {
        // Must come before the ready marks, since IsInOtherFight looks the friend up by UserID.
        UserID = member.Account;
        Show(true);
        _playerIcon.SetHeadIcon(member.HeadImage, member.HeadFrame);
        _userName.Text = UIUtilities.NameOf(member.Account, member.RoleName);
        var rank = GradingStaticData.GetGradingByID(member.PvpLevel);
        (_rankImage.Sprite, _rankImage.Owner.Active) = (rank?.gradingIcon ?? "", rank is { gradingIcon: not "" });
        _rankText.Text = rank is null ? "" : UITexts.Say(rank.gradingName);
        bool isReady = member.Ready && !IsInOtherFight;
        (_readyTag.Active, _waitObj.Active) = (isReady, !isReady);
        // The flag belongs to the slot and not to the member, so it relies on UIMatchTeam sorting
        // the leader to the front.
        _removeButton.Owner.Active = !_teamLeader && UIFightPrepareData.IsTeamLeader;
    }

    public void RemoveMember()
    {
        UserID = "";
        Show(false);
        _readyTag.Active = _waitObj.Active = _removeButton.Owner.Active = false;
    }

    protected override void OnCreate() => _removeButton.Clicked += () =>
    {
        // Copied before the question opens: the slot may pass to somebody else while the player
        // reads, and the request must still name the one who was asked about.
        var account = UserID;
        UIMessageBox.Warn(UIUtilities.Say("Team_KickText", _userName.Text), "Team_Kick", () => FlowScreens.Ask(new KickTeamMemberRequest { Account = account }));
    };

    void Show(bool isTaken)
    {
        _emptyObj.Active = !isTaken;
        _playerIcon.Owner.Active = _userName.Owner.Active = _rankImage.Owner.Active = _rankText.Owner.Active = isTaken;
    }

    void OnClickSelf()
    {
        if (UserID == "") UIMessageBoxToast.Show("Team_RoomTip");
        else UIMessageBoxCard.Show(UserID);
    }
}
