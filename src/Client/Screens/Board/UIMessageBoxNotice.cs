/*
 * Opens a box for a single notice: SetData writes title and kind, then leaves it to NoticeBody to
 * choose between picture, text and slides by the notice's content.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A piece of news that opens by itself.</summary>
public sealed class UIMessageBoxNotice : UIMessageBox
{
    public UIText noticeTitle = null!;
    public UIText noticeTypeText = null!;
    public UIText noticeText = null!;
    public SceneObject scrollRectGo = null!;
    public UIImage noticeImage = null!;
    public Slideshow slideShow = null!;

    public static UIMessageBoxNotice? Show(Notice notice, Action<DialogResult>? mCallBack) => Show<UIMessageBoxNotice>(null, null, notice, mCallBack, MessageBoxButtons.ConfirmCancelClose);

    public override void SetData(object? data)
    {
        // Data that isn't a notice leaves the box unchanged.
        if (data is not Notice notice) return;
        (noticeTitle.Text, noticeTypeText.Text) = (UITexts.Say(notice.title), NoticeBody.Kind(notice));
        // Hands over all the parts, since NoticeBody also hides those the notice doesn't need.
        NoticeBody.Show(notice, scrollRectGo, noticeImage, noticeText, slideShow);
    }
}
