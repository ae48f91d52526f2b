/*
 * Fills one row of the chat's friend list and passes its clicks on. Open stores the friend and the
 * callback that both click handlers read, so a click before it does nothing. Calling Open again
 * replaces both and redraws the row.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A friend in the chat's list, with what they have written meanwhile.</summary>
public sealed class UIChatFriendItem : Component
{
    public UIGraphic myButton = null!;
    public UIHeadIcon headIcon = null!;
    public UIText nickname = null!;
    public UIImage sex = null!;
    public UIText state = null!;
    public UIImage rankIcon = null!;
    public UIText level = null!;
    public UIButtonWithPoint button = null!;
    public CanvasGroup darkObj = null!;

    SocialUserInfo? userInfo;
    Action<SocialUserInfo>? action;

    /// <summary>
    /// A status of All counts as away too, so such a friend gets the Offline label and a dimmed
    /// row.
    /// </summary>
    internal static bool IsAway(SocialUserInfo friend) => friend.Status is GameStatus.Offline or GameStatus.All;

    internal void Open(SocialUserInfo friend, int unread, bool isOpen, Action<SocialUserInfo> onChosen)
    {
        (userInfo, action) = (friend, onChosen);
        PersonLook.Show(friend, headIcon, sex, nickname);
        // Must follow PersonLook.Show, which is given the same label: a remark replaces the name.
        if (friend.Remarks != "") nickname.Text = ChatText.Plain(friend.Remarks);
        PersonLook.ShowRank(friend.RankLevel, rankIcon);
        level.Text = friend.Level > 0 ? $"Lv{friend.Level}" : ""; // a season begins without one
        state.Text = UITexts.Say($"Lab_GameStatus_{(int)(IsAway(friend) ? GameStatus.Offline : friend.Status)}");
        darkObj.Alpha = IsAway(friend) ? 0.6f : 1;
        // The open conversation shows 0, even if 5 are passed as unread.
        button.UpdateCount(isOpen ? 0 : unread, showPoint: true);
        myButton.On = isOpen;
    }

    void OnClickButton()
    {
        if (userInfo is not null) action?.Invoke(userInfo);
    }

    void OnClickHeadIcon()
    {
        if (userInfo is not null) UIMessageBoxCard.Show(userInfo.Account);
    }
}
