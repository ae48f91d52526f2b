/*
 * Shows the lines of the open talk and decides whether a new one scrolls into view or is only
 * counted. ShowTalk opens a talk through Refresh, which calls ShowLines. OnGetNewChatMsg leaves
 * the rebuilding to the next OnUpdate by setting isStale.
 */
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What was said in the open talk.</summary>
public sealed partial class UIChat
{
    public DynamicScrollView loopChatAreaScrollView = null!;
    public UIText chatAreaNoCurrentFriend = null!;
    public SceneObject newMessages = null!;
    public UIText newestMsg = null!;

    /// <summary>What came while the player was reading further up.</summary>
    int unseen;

    bool HasTalk => !IsFriendTalk || Chat.currentChatTarget is not null;

    /// <summary>Another talk, from its end.</summary>
    void ShowTalk()
    {
        chatInputBase.Active = loopChatAreaScrollView.Owner.Active = HasTalk;
        chatInputNoCurrentFriend.Active = !HasTalk;
        Refresh();
        // After Refresh, so that it is the end of the new lines.
        GoToEnd();
        // Whoever has a keyboard writes on without a click.
        if (HasTalk) chatInputField.GoOnForKeys();
    }

    void ShowLines()
    {
        var lines = Chat.GetHistoryChatMsgs();
        // Without a chosen friend nothing counts as read.
        if (HasTalk) Chat.MarkRead(lines);
        chatAreaNoCurrentFriend.Owner.Active = lines.Count == 0;
        chatAreaNoCurrentFriend.Text = UITexts.Say(HasTalk ? "Chat_Quiet" : UIPlayerData.FriendData.GetFriendList().Count == 0 ? "UI_ChatTip3" : "UI_ChatTip2");
        // A new number makes the list bind its rows by itself.
        if (loopChatAreaScrollView.totalItemCount == lines.Count) loopChatAreaScrollView.Refresh();
        loopChatAreaScrollView.totalItemCount = lines.Count;
    }

    void OnGetNewChatMsg(MsgData message)
    {
        isStale = true;
        bool isMine = message.senderID == UIPlayerData.BaseData.UID;
        // The pause between messages to the world runs from the arrival of the player's own line,
        // not from the press of the button.
        if (isMine && message.chatChannel == ChatChannel.Publicchannel) lastWorldMsgSendTime = Clock.RealTime;
        if (!IsInTalk(message)) return;
        // The player's own line goes to the end from anywhere; another's does so only for a reader
        // already there, and otherwise raises the counter, say from 2 to 3.
        if (!isMine && !loopChatAreaScrollView.IsBottom())
        {
            SetUnseen(unseen + 1);
            return;
        }
        GoToEnd();
        loopChatAreaScrollView.ForceMoveToEnd();
    }

    static bool IsInTalk(MsgData message) => message.chatChannel == Chat.currentChatChannel
        && (!IsFriendTalk || Chat.currentChatTarget is { } friend && message.IsBetween(UIPlayerData.BaseData.UID, friend.Account));

    void OnClickToChatAreaBottom() => GoToEnd();

    void GoToEnd()
    {
        SetUnseen(0);
        loopChatAreaScrollView.MoveToEnd();
    }

    void SetUnseen(int count)
    {
        unseen = count;
        newMessages.Active = count > 0;
        newestMsg.Text = $"{count}";
    }
}
