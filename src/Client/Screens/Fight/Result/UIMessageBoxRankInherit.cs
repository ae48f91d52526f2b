/*
 * Shows the player's current rank, with icon, name and grade, in a message box opened through Show
 * and closed by its button.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A season has begun: this is the rank that the player keeps.</summary>
public sealed class UIMessageBoxRankInherit : UIMessageBox
{
    public UIImage _icon = null!;
    public UIText _level = null!;
    public UIText _rank = null!;

    public static UIMessageBoxRankInherit? Show(RankChangeView? rank, Action<DialogResult>? callback) =>
        Show<UIMessageBoxRankInherit>(null, null, rank, callback, MessageBoxButtons.ConfirmClose);

    /// <summary>
    /// The data passed in is ignored: the rank is read from the player store, and a missing table
    /// row leaves icon or text empty instead of failing.
    /// </summary>
    public override void SetData(object? data)
    {
        int grading = UIPlayerData.BaseData.Grading;
        var colour = GradingStaticData.GetBigGradingByID(grading);
        (_icon.Sprite, _rank.Text) = (colour?.gradingBigIcon ?? "", colour is null ? "" : UITexts.Say(colour.gradingBigName));
        _level.Text = GradingStaticData.GetGradingByID(grading)?.grading ?? "";
    }

    void OnClickButton() => CloseSelf();
}
