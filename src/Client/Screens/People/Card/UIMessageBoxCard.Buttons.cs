using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

partial class UIMessageBoxCard
{
    void OnClickHomeBtn()
    {
        CloseSelf();
        UIPlayerInfoData.Open(account);
    }

    void OnClickFollowBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        if (UISocialInfo.BlackThisGuy(card)) UIMessageBoxToast.Show("Code_FollowTip", 2);
        else if (!UISocialInfo.FolllowedThisGuy(card)) FriendManager.RequestFollowFriend(card);
    }

    void OnClickChatBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        if (UISocialInfo.BlackThisGuy(card)) UIMessageBoxToast.Show("Lab_BlackForbid");
        else if (!UISocialInfo.EachFollow(card)) UIMessageBoxToast.Show("Code_ChatTip");
        else
        {
            CloseSelf();
            ChatDoors.OpenTalk(account);
        }
    }

    void OnClickMoreBtn() => moreArea.Active = !moreArea.Active;

    /// <summary>The friend manager hears the answer and tells all who show this player.</summary>
    void OnClickAddBlackListBtn() => Show("Code_AddBlackListTip", "UI_AddBlacklist", null, answer =>
    {
        if (answer == DialogResult.Confirm) Lobby.Send(new PullToBlacklistRequest { Account = account });
    }, MessageBoxButtons.ConfirmCancel);

    void OnClickClose() => CloseSelf();
}
