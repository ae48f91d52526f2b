using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A seat of a room: somebody who fights on that side, a robot, or room for one.</summary>
public sealed class UIMatchRoomItem : Component
{
    public SceneObject face = null!;
    public UIHeadIcon _playerIcon = null!;
    public UIText _userName = null!;
    public UIText robotText = null!;
    public SceneObject _emptyObj = null!;
    public SceneObject _readyTag = null!;
    public SceneObject _waitObj = null!;
    public SceneObject _host = null!;
    public SceneObject voiceIcon = null!;
    public UIButton _positionButton = null!;
    public UIButton sitButton = null!;
    public UIButton _removeButton = null!;
    public UIButton addRobotButton = null!;

    const int SideSize = 3;

    public string UserID { get; private set; } = "";

    public int Index { get; private set; }

    public void SetInformation(int position, CustomRoomMemberView? member)
    {
        var known = UserID;
        (Index, UserID) = (position, member?.Account ?? "");
        bool isTaken = member is not null, isMe = UserID == UIPlayerData.BaseData.UID, isHost = UIFightPrepareData.IsRoomHost;
        if (known != UserID) Owner.GetOrAdd<MemberVoiceView>().Show(UserID, voiceIcon);
        _emptyObj.Active = !isTaken;
        face.Active = _userName.Owner.Active = isTaken;
        (robotText.Owner.Active, _readyTag.Active, _waitObj.Active) = (member?.IsRobot == true, member is { Ok: true, IsRobot: false }, member is { Ok: false });
        _host.Active = isTaken && UserID == UIFightPrepareData.RoomInformation?.MasterAccount;
        // Among friends of one side nothing would change, and whoever isn't back yet couldn't see why they are asked.
        (sitButton.Owner.Active, _positionButton.Owner.Active) = (!isTaken, member is { Ok: true } && position / SideSize != OwnPosition / SideSize);
        (_removeButton.Owner.Active, addRobotButton.Owner.Active) = (isTaken && !isMe && isHost, !isTaken && isHost);
        if (member is null) return;
        _playerIcon.SetPortrait(member.HeadImage);
        _userName.Text = UIUtilities.NameOf(UserID, member.Name);
    }

    protected override void OnCreate()
    {
        sitButton.Clicked += ChangeSeat;
        _positionButton.Clicked += ChangeSeat;
        _removeButton.Clicked += () =>
        {
            var account = UserID;
            if (robotText.Owner.Active) Remove(Index);
            else UIMessageBox.Warn(UIUtilities.Say("Team_KickText", _userName.Text), "Team_Kick", () =>
            {
                if (SeatOf(account) is { } seat) Remove(seat); // they may have changed places with somebody else meanwhile
            });
        };
        addRobotButton.Clicked += () =>
        {
            if (NextFree() is { } next) UIFocus.BeginAt(next.addRobotButton); // this one will be gone, and who fills a side presses on
            else UIFocus.GoOnFrom(addRobotButton, isSudden: true);
            Lobby.Ask<AddRobotResponse>(this, new AddRobotRequest { Position = Index });
        };
    }

    /// <summary>On the same side, if there is one.</summary>
    UIMatchRoomItem? NextFree() => Owner.GetInParents<UIMatchRoom>()!._roomMembers.Where(seat => seat != this && seat.addRobotButton.Owner.Active)
        .OrderBy(seat => seat.Index / SideSize != Index / SideSize).ThenBy(seat => seat.Index).FirstOrDefault();

    static int OwnPosition => SeatOf(UIPlayerData.BaseData.UID) ?? 0;

    static int? SeatOf(string account) => UIFightPrepareData.RoomInformation?.Members.FirstOrDefault(member => member.Account == account)?.Position;

    void ChangeSeat()
    {
        UIGuard.ExpectSurprise(); // the seat left behind has the same button, and who presses twice doesn't want back
        var (name, isTaken) = (_userName.Text, UserID != "");
        Lobby.Ask<ExchangePositionResponse>(this, new ExchangePositionRequest { TargetPosition = Index }, answer =>
        {
            if (isTaken) UIMessageBoxToast.Show(UIUtilities.Say(answer.IsAsked ? "Room_SeatAsked" : "Room_SeatSwapped", name));
        });
    }

    void Remove(int seat) => Lobby.Ask<KickOutMemberResponse>(this, new KickOutMemberRequest { Position = seat });
}
