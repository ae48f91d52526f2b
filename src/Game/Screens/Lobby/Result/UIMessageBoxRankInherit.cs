/*
 * Shows the player's grading as icon, name and level in a message box. Show opens it, SetData
 * fills it from UIPlayerData and the static grading tables, and the button closes it.
 */
using Knockabout.Engine.Ui;
using Knockabout.Game.App;
using Knockabout.Game.Core;

namespace Knockabout.Game.Screens;

/// <summary>A season has begun: this is the rank that the player keeps.</summary>
public sealed class UIMessageBoxRankInherit : UIMessageBox
{
    public UIImage _icon = null!;
    public UIText _level = null!;
    public UIText _rank = null!;

    public static UIMessageBoxRankInherit? Show(RankChangeView? rank, Action<DialogResult>? callback) =>
        Show<UIMessageBoxRankInherit>(null, null, rank, callback, MessageBoxButtons.ConfirmClose);

    public override void SetData(object? data)
    {
        // The grading is read from the player's base data, so that has to be up to date before the
        // box opens. An id without a row in the tables leaves the texts and the sprite name empty
        // instead of throwing.
        int grading = UIPlayerData.BaseData.Grading;
        var colour = GradingStaticData.GetBigGradingByID(grading);
        (_icon.Sprite, _rank.Text) = (colour?.gradingBigIcon ?? "", colour is null ? "" : UITexts.Say(colour.gradingBigName));
        _level.Text = GradingStaticData.GetGradingByID(grading)?.grading ?? "";
    }

    void OnClickButton() => CloseSelf();
}
