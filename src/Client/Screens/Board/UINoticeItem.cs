/*
 * Fills one row of the news and, when its toggle turns on, passes the notice's ID to the action
 * given to Open; the board answers by setting IsSelected on its rows.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A notice in the list of news.</summary>
public sealed class UINoticeItem : Component
{
    public ButtonToggle clickToggle = null!;
    public UIImage typeImage = null!;
    public UIText noticeTypeText = null!;
    public UIText title = null!;

    Action<int>? clickAction;

    public Notice? notice { get; private set; }

    public bool IsSelected { set => BoardEntry.Light(this, clickToggle, value); }

    public void Open(Notice notice, Action<int> action)
    {
        (this.notice, clickAction) = (notice, action);
        typeImage.Sprite = notice.type switch { 1 => "Flag", 2 => "Bell", _ => "Settings" };
        (noticeTypeText.Text, title.Text) = (NoticeBody.Kind(notice), UITexts.Say(notice.title));
    }

    void OnClickToggle(bool isOn)
    {
        // Turning off is ignored, and so is a row without a notice.
        if (isOn && notice is not null) clickAction?.Invoke(notice.ID);
    }
}
