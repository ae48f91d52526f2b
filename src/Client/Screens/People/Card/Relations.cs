using Knockabout.Client.Stores;
using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>What cards and profiles offer with somebody else. Each says so where it can't be done.</summary>
static class Relations
{
    /// <summary>These hear of every change, while a card stays as it was when it was asked for.</summary>
    static UIPlayerFriendData Friends => UIPlayerData.FriendData;

    public static bool IsFollowed(string account) => Friends.CheckPlayerFollowed(account);

    public static bool IsFriend(string account) => Friends.GetFriend(account) is not null;

    public static void Follow(SocialUserInfo? card)
    {
        if (card is null) return;
        if (UISocialInfo.BlackThisGuy(card)) UIMessageBoxToast.Show("Code_FollowTip", 2);
        else if (!IsFollowed(card.Account)) FriendManager.RequestFollowFriend(card);
    }

    /// <param name="leave">Closes the screen that asks before the chat opens.</param>
    public static void Talk(SocialUserInfo? card, Action leave)
    {
        if (card is null) return;
        if (UISocialInfo.BlackThisGuy(card)) UIMessageBoxToast.Show("Lab_BlackForbid");
        else if (!IsFriend(card.Account)) UIMessageBoxToast.Show("Code_ChatTip");
        else
        {
            leave();
            ChatDoors.OpenTalk(card.Account);
        }
    }

    /// <summary>The friend manager hears the answer and tells all who show this player.</summary>
    public static void Block(string account) =>
        UIMessageBox.Warn(IsFriend(account) ? "Code_AddBlackListTip" : "Code_AddBlackListTip2", "UI_AddBlacklist", () => FlowScreens.Ask(new PullToBlacklistRequest { Account = account }));
}
