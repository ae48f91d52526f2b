/*
 * Sorts and shows the friends and switches the talk between them. ShowFriends counts the unread
 * lines, has InOrder sort the friends and binds the rows, whose clicks come back to Choose. Choose
 * moves draft, target and open talk together. openFriend outlasts the target, which other channels
 * set to null.
 */
using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The friends to talk to: first who has written, then who is there.</summary>
public sealed partial class UIChat
{
    public SceneObject friendsListObj = null!;
    public UIText onlineFriends = null!;
    public UIText allFriends = null!;
    public UIChatFriendItem friendsOrigin = null!;

    UIRows<UIChatFriendItem>? friendsItemList;

    /// <summary>Whose talk is open, or opens again when the player comes back from another channel.</summary>
    string openFriend = "";

    /// <summary>Who has written keeps their place at the top while their lines are read.</summary>
    string answered = "";

    void ShowFriends()
    {
        Chat.friendsList = UIPlayerData.FriendData.GetFriendList();
        onlineFriends.Text = $"{Chat.friendsList.Count(friend => !UIChatFriendItem.IsAway(friend))}";
        allFriends.Text = $"{Chat.friendsList.Count}";
        // Friends without unread lines have no entry, so InOrder can take a mere key as unread.
        var unread = Chat.friendMsgList.Where(message => message.isNew).CountBy(message => message.senderID).ToDictionary();
        (friendsItemList ??= new(friendsOrigin)).Fill(InOrder(Chat.friendsList, unread), (cell, friend) =>
            cell.Open(friend, unread.GetValueOrDefault(friend.Account), friend.Account == Chat.currentChatTarget?.Account, Choose));
    }

    void Choose(SocialUserInfo? friend)
    {
        // Has to come first: it stores the text under the old hearer, which ShowDraft replaces.
        KeepDraft();
        (Chat.currentChatTarget, openFriend) = (friend, friend?.Account ?? "");
        ShowDraft();
        // Asked before ShowTalk, which marks the lines as read.
        if (openFriend != answered) answered = Chat.HasNewsFrom(openFriend) ? openFriend : "";
        ShowTalk();
        // Right of the friends lies the way out, not the field.
        if (HasTalk && Devices.InUse == DeviceKind.Pad) UIFocus.Select(chatInputField);
    }

    List<SocialUserInfo> InOrder(List<SocialUserInfo> friends, Dictionary<string, int> unread)
    {
        var lastTalks = new Dictionary<string, string>();
        // Keyed by the other person, whoever wrote; a later message in the list overwrites an
        // earlier one.
        foreach (var message in Chat.friendMsgList) lastTalks[message.senderID == UIPlayerData.BaseData.UID ? message.receverID : message.senderID] = message.sendTime ?? "";
        // Descending puts true first, ascending false. So a friend who is away but has written
        // stands above one who is there and hasn't.
        return
        [
            .. friends.OrderByDescending(friend => unread.ContainsKey(friend.Account) || friend.Account == answered)
                .ThenBy(UIChatFriendItem.IsAway)
                .ThenByDescending(friend => friend.SocialStatusList.Contains(SocialStatus.Specialfollowed))
                .ThenByDescending(friend => friend.Status == GameStatus.Pvping)
                .ThenByDescending(friend => Time(lastTalks.GetValueOrDefault(friend.Account)))
                .ThenByDescending(friend => friend.Intimacy)
                .ThenByDescending(friend => Time(friend.FollowDate)),
        ];
    }

    /// <summary>
    /// A missing or unreadable time becomes the earliest date and so sorts last.
    /// </summary>
    static DateTime Time(string? text) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out var time) ? time : default;
}
