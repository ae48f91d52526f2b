/*
 * Holds the chat together: its tabs, its event hooks and the work of each tick. OnShow turns on
 * one tab, and the tabs' handlers call Turn, which sets channel and target, swaps the drafts and
 * shows the talk. Most events only set isStale, and OnUpdate then refreshes once. Channel and
 * target lie in the shared ChatSystemData and not in the view, so OnClose resets them.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Where players talk: with everybody, with a friend, or with the team.</summary>
public sealed partial class UIChat : UIView
{
    public UIButtonWithPoint worldChannel = null!;
    public UIButtonWithPoint friendsChannel = null!;
    public UIButtonWithPoint teamChannel = null!;
    public ButtonToggle worldToggle = null!;
    public ButtonToggle friendsToggle = null!;
    public ButtonToggle teamToggle = null!;
    public UIChatBroadcastView broadcastView = null!;

    bool isStale;

    static ChatSystemData Chat => ChatSystemData.Instance;

    static bool IsFriendTalk => Chat.currentChatChannel == ChatChannel.Friendchannel;

    static bool IsForAll => Chat.currentChatChannel == ChatChannel.Publicchannel;

    public override void OnShow()
    {
        if (Chat.outSetTargetAccount != "") openFriend = Chat.outSetTargetAccount;
        // Used up here, or the next opening would go to this friend again.
        Chat.outSetTargetAccount = "";
        // All go off first, so that turning on the first tab below is a change in any case.
        foreach (var tab in new[] { worldToggle, friendsToggle, teamToggle }) tab.isOn = false;
        (worldToggle.Owner.Active, teamToggle.Owner.Active) = (!ChatSystemData.TeamMode, ChatSystemData.TeamMode);
        teamToggle.Get<UIImage>()!["text"] = UIFightPrepareData.RoomInformation is null ? "Chat_Team" : "Chat_Room"; // where rivals read it, too
        FirstTab().isOn = true;
        ShowTrumpets();
    }

    /// <summary>Also when a match or the end of the team sweeps it away.</summary>
    public override void OnClose()
    {
        KeepDraft();
        UIChatEmoji.Close();
        (Chat.currentChatTarget, Chat.currentChatChannel) = (null, ChatChannel.Broadcast);
    }

    protected override void OnCreate()
    {
        chatInputField.Entered += OnClickSendMessage;
        PrepareVoice();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        Listen(false);
        DropRecordVoice();
    }

    /// <summary>Many messages may come in one tick; the lists follow them once.</summary>
    protected override void OnUpdate()
    {
        // Also ends a recording that has reached LongestSpeech.
        CountVoice();
        // Not while the list of friends is read anew, one after the other.
        bool isFriendGone = isStale && Chat.currentChatTarget is { } friend && UIPlayerData.FriendData.GetFriend(friend.Account) is null;
        // Choose(null) refreshes through ShowTalk and so clears isStale, which is why the plain
        // refresh is only the other branch.
        if (isFriendGone)
        {
            UIMessageBoxToast.Show(UIUtilities.Say("Chat_FriendGone", UIPlayerData.FriendData.NameOf(Chat.currentChatTarget!.Account, Chat.currentChatTarget.Name)));
            Choose(null);
        }
        else if (isStale) Refresh();
        // Scrolling down by hand clears the counter just as the click does.
        if (unseen > 0 && loopChatAreaScrollView.IsBottom()) SetUnseen(0);
    }

    /// <summary>
    /// Each hook set with true has to be taken off with false, or the events would go on calling a
    /// view that is disabled.
    /// </summary>
    void Listen(bool isOn)
    {
        if (isOn)
        {
            ChatSystemData.OnGetNewChatMsg += OnGetNewChatMsg;
            ChatSystemData.OnRefuseChatMsg += OnRefuseChatMsg;
        }
        else
        {
            ChatSystemData.OnGetNewChatMsg -= OnGetNewChatMsg;
            ChatSystemData.OnRefuseChatMsg -= OnRefuseChatMsg;
        }
        Hook(ref UIEvents.OnAddFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnRemoveFriend, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnAddBlacklist, OnBlocked, isOn);
        Hook(ref UIEvents.OnFriendStatusChanged, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnFriendPropertyChanged, OnFriendsChanged, isOn);
        Hook(ref UIEvents.OnFriendRemarksChanged, OnRemarkChanged, isOn);
        Hook(ref UIEvents.OnItemCountChanged, OnItemCountChanged, isOn);
    }

    /// <summary>
    /// Team mode goes first. Otherwise the friends open if a talk was asked for or if, say, two of
    /// their lines are unread, and the world opens if neither holds.
    /// </summary>
    ButtonToggle FirstTab() =>
        ChatSystemData.TeamMode ? teamToggle
        : IsFriendTalk || Chat.CountUnread(ChatChannel.Friendchannel) > 0 ? friendsToggle : worldToggle;

    void OnClickWorldChannel(bool isOn) => Turn(isOn, ChatChannel.Publicchannel);

    void OnClickFriendsChannel(bool isOn) => Turn(isOn, ChatChannel.Friendchannel);

    void OnClickTeamChannel(bool isOn) => Turn(isOn, ChatChannel.Teamchannel);

    void Turn(bool isOn, ChatChannel channel)
    {
        // The tab that is left reports false, and only the one turned on acts.
        if (!isOn) return;
        // Before anything changes, as the text still belongs to the talk that is left.
        KeepDraft();
        // The order matters: IsFriendTalk on the next line reads this channel, and ShowDraft reads
        // both channel and target.
        Chat.currentChatChannel = channel;
        Chat.currentChatTarget = IsFriendTalk ? UIPlayerData.FriendData.GetFriend(openFriend) : null;
        ShowDraft();
        chatInputField.Get<UIImage>()!["hint"] = WorldOpensLater("Chat_Later") ?? UIUtilities.Say("Chat_Hint");
        friendsListObj.Active = IsFriendTalk;
        broadcastView.Owner.Active = loudSpeakerBtn.Owner.Active = IsForAll;
        ShowTalk();
        if (IsFriendTalk) friendsItemList?.Reveal(cell => cell.myButton.On); // or nothing would tell whom one writes to; after a click the list stays where it is
    }

    /// <summary>Lists, counters and tabs, after something was said or a friend has changed.</summary>
    void Refresh()
    {
        // Cleared first, so a change reported during the refresh brings another one on the next
        // tick.
        isStale = false;
        // Comes before the friends and the tabs, since it marks lines as read and they count the
        // unread ones.
        ShowLines();
        if (IsFriendTalk) ShowFriends();
        Count(worldChannel, ChatChannel.Publicchannel);
        Count(friendsChannel, ChatChannel.Friendchannel);
        Count(teamChannel, ChatChannel.Teamchannel);
    }

    /// <summary>
    /// The open channel shows 0 even if other friends have written, because their rows carry those
    /// numbers; a closed one with 3 unread lines shows 3.
    /// </summary>
    static void Count(UIButtonWithPoint tab, ChatChannel channel) =>
        tab.UpdateCount(channel == Chat.currentChatChannel ? 0 : Chat.CountUnread(channel), showPoint: true);

    /// <summary>
    /// The account doesn't matter, as the refresh rebuilds the whole list.
    /// </summary>
    void OnFriendsChanged(string account) => isStale = true;

    void OnRemarkChanged(string account, string remark) => isStale = true;

    void OnBlocked(string account) => ShowLines(); // at once, as some are gone

    void CloseChat() => UIViewManager.Instance.DestroyUI(UINames.UIChat);
}
