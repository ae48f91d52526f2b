/*
 * Shows the hearts of the card's player and hands ShowHearts to Hearts.Give as the callback that
 * redraws them.
 */
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

partial class UIMessageBoxCard
{
    public UIImage supportIcon = null!;
    public UIText supportText = null!;

    void ShowHearts()
    {
        supportIcon.Sprite = Hearts.Icon(cachedSocialUserInfo!);
        supportText.Text = $"{cachedSocialUserInfo!.OwnSupportedCount}";
    }

    void OnClickSupportBtn()
    {
        // Before the answer there is nobody to give to.
        if (cachedSocialUserInfo is { } card) Hearts.Give(this, card, ShowHearts);
    }
}
