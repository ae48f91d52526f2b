/*
 * Draws one giver of hearts and, on a click, hands their account to the callback received with the
 * data.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody who gave hearts, and how many.</summary>
public sealed class UISupportHeadIcon : Component
{
    public UIHeadIcon headIcon = null!;
    public UIText nicknameText = null!;
    public UIText supportTimesText = null!;

    Action<string>? onSelectThis;
    SocialUserInfo? cachedData;

    /// <summary>
    /// Each call replaces both person and callback, so a row can be filled again for another page.
    /// </summary>
    public void SetData(SocialUserInfo data, Action<string> mOnSelectThis, bool isWeek)
    {
        (cachedData, onSelectThis) = (data, mOnSelectThis);
        headIcon.SetHeadIcon(data.HeadImage, data.HeadBorder);
        nicknameText.Text = UIUtilities.NameOf(data.Account, data.Name);
        // isWeek has to match the list shown, because each person carries both counts.
        supportTimesText.Text = $"{(isWeek ? data.SupportTimesForWeak : data.SupportTimesForSum)}";
    }

    void OnClick()
    {
        // A row that was never filled has no account to report.
        if (cachedData is not null) onSelectThis?.Invoke(cachedData.Account);
    }
}
