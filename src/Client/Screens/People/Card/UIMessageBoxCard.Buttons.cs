/*
 * Handles the presses on the card, passing what concerns the other player to Relations and
 * settling the rest on the card itself.
 */
namespace Knockabout.Client.Screens;

partial class UIMessageBoxCard
{
    void OnClickHomeBtn()
    {
        CloseSelf();
        UIPlayerInfoData.Open(account);
    }

    void OnClickFollowBtn() => Relations.Follow(cachedSocialUserInfo);

    void OnClickChatBtn() => Relations.Talk(cachedSocialUserInfo, CloseSelf);

    void OnClickMoreBtn() => moreArea.Active = !moreArea.Active;

    void OnClickAddBlackListBtn() => Relations.Block(account);

    void OnClickClose() => CloseSelf();
}
