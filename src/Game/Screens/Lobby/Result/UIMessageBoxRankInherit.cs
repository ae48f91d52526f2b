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
        int grading = UIPlayerData.BaseData.Grading;
        _icon.Sprite = GradingStaticData.GetBigGradingByID(grading)?.gradingBigIcon ?? "";
        if (GradingStaticData.GetGradingByID(grading) is { } row) (_level.Text, _rank.Text) = (row.grading, UITexts.Say(row.gradingName));
    }

    void OnClickButton() => CloseSelf();
}
