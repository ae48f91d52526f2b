namespace Knockabout.Client.Stores;

public abstract partial class UIEvents
{
    // Friends, each by account
    public static Action<string>? OnAddFriend;
    public static Action<string>? OnRemoveFriend;
    public static Action<string>? OnFriendPropertyChanged;
    public static Action<string>? OnFriendStatusChanged;
    public static Action<string, string>? OnFriendRemarksChanged;           // account, remark
    public static Action<string>? OnFollowFriend;
    public static Action<string>? OnIgnoreFriend;
    public static Action<string>? OnCancelFollowFriend;
    public static Action<string>? OnAddBlacklist;
    public static Action<int>? OnGetEachFollowRequest;                      // how many
    public static Action<int, bool>? OnNewFansListChanged;                  // how many, fewer than before

    /// <summary>Everything that the lobby passes on, also what nobody gets to read.</summary>
    public static Action<MsgData>? OnGetChatMessage;

    // Team, confirmation, choice of puppets
    public static Action? OnTeamInfomationChanged;
    public static Action<string, bool>? OnPlayerMatchConfirmed;             // account, agreed
    public static Action<string, int, bool>? OnPlayerSelectRole;            // account, puppet, settled
    public static Action<int>? SelectPuppet;
    public static Action<string>? ReadyForGame;                             // account

    // Voice
    public static Action<Dictionary<string, int>>? OnUpdateVoiceRoomMemberID;       // account to member
    public static Action<int>? OnPlayerJoinVoiceRoom;
    public static Action<bool, Action<bool>?>? OpenMic;                             // on, told whether it worked
    public static Action<bool, Action<bool>?>? OpenVoice;
    public static Action<string, string, Action<bool, int>?>? InitVoiceRoom;        // room, player, told whether it worked and as whom
    public static Action<string>? DestroyVoiceRoom;
    public static Action<int[], int>? OnMemberVoice;                                // members, how many of them
}
