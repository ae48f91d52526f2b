using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Friends against friends: who sits on which side, where they fight, and which robots help.</summary>
public sealed class UIMatchRoom : UIView
{
    /// <summary>An arena to choose from.</summary>
    public sealed record MatchRoomScene(int SceneID, bool IsSelected);

    public UIButton _startMatchButton = null!;
    public UIButton _returnButton = null!;
    public UIText waitText = null!;
    public UIMatchRoomItem[] _roomMembers = [];
    public UIInvitePanel guests = null!;
    public VoiceView _voiceView = null!;
    public SceneObject _sceneRoot = null!;
    public UIImage sceneImage = null!;
    public UIText _sceneInfo = null!;
    public UIButton _sceneChangeButton = null!;
    public DynamicScrollView _sceneScrollRect = null!;

    /// <summary>The host has come back before the others, and can't start yet.</summary>
    bool isEarly;

    /// <summary>Where the focus was first. From anywhere else the player wants something there.</summary>
    UIControl? begun;

    /// <summary>Tells whoever is asked whether to leave what it means now: somebody else may have left first.</summary>
    Action<string>? farewell;

    internal IReadOnlyList<MatchRoomScene> Scenes { get; private set; } = [];

    /// <summary>The arenas lie over the room.</summary>
    internal bool IsChoosing => _sceneRoot.Active;

    static CustomRoomView? Room => UIFightPrepareData.RoomInformation;

    public override void BeforeOpen()
    {
        AskedFriend.Forget();
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_Team);
        CloseScenePanel();
        Refresh();
        (isEarly, begun) = (UIFightPrepareData.IsRoomHost && !_startMatchButton.Interactable, null);
    }

    public override void OnShow()
    {
        guests.OnClickFriendButton();
        Lobby.Send(new SetTeamReadyRequest { Ready = true });
        if (Room is { } room) _voiceView.Join(room.RoomId);
        NoteMembers();
    }

    protected override void OnCreate()
    {
        guests.Places = _roomMembers.Length;
        _startMatchButton.Clicked += StartMatch;
        _returnButton.Clicked += () =>
        {
            if (Farewell is { } words) farewell = UIMessageBox.Warn(words, "Room_Leave", Leave)?.Rewording;
            else Leave();
        };
    }

    /// <summary>What leaving means for the others. There is nothing to ask where none are.</summary>
    static string? Farewell => Room?.Members.Count(member => !member.IsRobot) > 1 ? UIFightPrepareData.IsRoomHost ? "Room_LeadText" : "Team_LeaveText" : null;

    static void Leave() => FlowScreens.Ask(new LeaveRoomRequest());

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        Listen(false);
        VoiceView.Leave();
    }

    /// <summary>When the others come back, something may lie over the room.</summary>
    protected override void OnUpdate()
    {
        if (isEarly && UIFocus.Current is { } current && current.Owner.IsBelow(Owner)) isEarly = current == (begun ??= current);
        if (!isEarly || !_startMatchButton.Interactable || !UIFocus.CanReach(_startMatchButton)) return;
        isEarly = false;
        UIFocus.GoOnTo(_startMatchButton);
    }

    void Listen(bool isOn)
    {
        Lobby.Hook<RoomChangeNotify>(OnRoomChanged, isOn);
        Lobby.Hook<ReconnectResponse>(OnReconnected, isOn);
        Lobby.Hook<BeginMatchNotify>(OnGetMatchRoomResponse, isOn);
        Lobby.Hook<OpenRoomFailNotify>(OnReceiveRoomOpenFailed, isOn);
        Lobby.Hook<RefuseInviteNotify>(AskedFriend.OnPlayerRefused, isOn);
        Lobby.Hook<InvitePlayerForRoomResponse>(OnInviteResponse, isOn);
        Lobby.Hook<RefuseExchangeNotify>(OnSeatRefused, isOn);
    }

    /// <summary>The room itself has been stored by then.</summary>
    void OnRoomChanged(RoomChangeNotify news)
    {
        if (news.RoomView is null || !IsShow) return; // the same news may have led the player to another room
        farewell?.Invoke(Farewell ?? "Room_AloneText");
        NoteMembers();
        Refresh();
    }

    /// <summary>The others may have played a match meanwhile, after which everybody has to come back.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        if (IsShow) Lobby.Send(new SetTeamReadyRequest { Ready = true });
    }

    static void NoteMembers()
    {
        if (Room is { } room) Arrivals.Note(room.RoomId, room.Members.Select(member => (member.Account, member.Name)));
    }

    void Refresh()
    {
        bool isHost = UIFightPrepareData.IsRoomHost;
        var away = Room?.Members.FirstOrDefault(member => !member.Ok && member.Account != UIPlayerData.BaseData.UID);
        foreach (var (position, seat) in _roomMembers.Index())
            seat.SetInformation(position, Room?.Members.FirstOrDefault(member => member.Position == position));
        _startMatchButton.Owner.Active = _sceneChangeButton.Owner.Active = isHost;
        _startMatchButton.Interactable = FlowScreens.Phase <= FlowPhase.Team && Room is not null && away is null;
        var awaited = away ?? (isHost ? null : Room?.Members.FirstOrDefault(member => member.Account == Room.MasterAccount));
        waitText.Text = awaited is null ? " " : // its line stays, or the seats would move as somebody comes back
            UIUtilities.Say(away is null ? "Room_Waits" : "Room_Away", UIPlayerData.FriendData.NameOf(awaited.Account, awaited.Name));
        RefreshScenes();
    }

    void RefreshScenes()
    {
        var pool = MapPoolStaticData.GetMapPoolByID(MapPoolStaticData.CustomRooms);
        var maps = Util.ToNumbers(pool?.mapList ?? "").ToArray();
        if (maps.Length == 0)
        {
            Log.Error("没有开房间图库！！！！");
            return;
        }
        int chosen = UIFightPrepareData.SceneID = Room?.SceneId ?? maps[0];
        if (SceneStaticData.GetSceneByID(chosen) is { } scene) (_sceneInfo.Text, sceneImage.Sprite) = (UIUtilities.Say("地图：{0}", UITexts.Say(scene.mapName)), scene.mapImage);
        Scenes = [.. maps.Select(map => new MatchRoomScene(map, map == chosen))];
        _sceneScrollRect.totalItemCount = Scenes.Count;
        _sceneScrollRect.Refresh();
    }

    void OnClickSceneButton() => _sceneRoot.Active = true;

    void CloseScenePanel() => _sceneRoot.Active = false;

    internal void Choose(int scene) => Lobby.Ask<SetRoomSceneResponse>(this, new SetRoomSceneRequest { SceneId = scene }, _ => CloseScenePanel());

    /// <summary>It takes a moment until there is somebody to play the match.</summary>
    void StartMatch() => AskedFriend.AwaitOr(guests.IsFull, () =>
    {
        _startMatchButton.Interactable = false;
        FlowScreens.Ask(new MatchRoomRequest { Type = UIFightPrepareData.FightType });
    });

    /// <summary>Only a refusal is answered; else the choice of puppets opens.</summary>
    void OnGetMatchRoomResponse(BeginMatchNotify news) => Refresh();

    void OnReceiveRoomOpenFailed(OpenRoomFailNotify news) => Refresh();

    static void OnSeatRefused(RefuseExchangeNotify news) => UIMessageBoxToast.Show(UIUtilities.Say(news.IsSilent ? "Room_SeatSilent" : "Room_SeatKept", UIPlayerData.FriendData.NameOf(news.RoleName)));

    static void OnInviteResponse(InvitePlayerForRoomResponse answer)
    {
        if (answer.Code != 0) UIUtilities.ShowError(answer.Code);
        else AskedFriend.Note(answer.Account);
    }

    void OnClickChat() => ChatDoors.Open(teamMode: true);
}
