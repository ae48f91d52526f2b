/*
 * Shows the title, text and picture of one Notice, which Show passes on to SetData.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A poster of something new, which goes with any press.</summary>
public sealed class UIMessageBoxPoster : UIMessageBox
{
    public UIText posterTitle = null!;
    public UIText posterText = null!;
    public UIImage posterImage = null!;

    public static UIMessageBoxPoster? Show(Notice notice) => Show<UIMessageBoxPoster>(null, null, notice, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        // img may name several pictures, parted by commas, and the first is taken: "a,b" gives
        // "a".
        if (data is Notice notice) (posterTitle.Text, posterText.Text, posterImage.Sprite) = (UITexts.Say(notice.title), UITexts.Say(notice.text), notice.img.Split(',')[0]);
    }
}
