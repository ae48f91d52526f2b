/*
 * Fills the award dialog with the time left and one row per entry in UIEntertainmentData.Awards.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What the party games' ranking brings at the end of the week.</summary>
public sealed class UIMessageBoxRankAward : UIMessageBox
{
    public DynamicScrollView _scoreRoot = null!;
    public UIText _restTime = null!;

    public static UIMessageBoxRankAward? Show() => Show<UIMessageBoxRankAward>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        // Worked out once per SetData call; nothing here counts it down.
        _restTime.Text = UIEntertainment.TimeLeft(UICommonData.GetCurrentDateTime);
        // The count is set first, so that Refresh works with the current number.
        _scoreRoot.totalItemCount = UIEntertainmentData.Awards.Count;
        _scoreRoot.Refresh();
    }
}
