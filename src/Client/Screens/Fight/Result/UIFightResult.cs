using Knockabout.Client.Stores;
using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>The last match once more, as a window over whatever is open.</summary>
public sealed class UIFightResult : UIFightRankResult
{
    protected override GameOverNotify? Told => UIResultData.LastMatch;

    protected override void Leave() => UIViewManager.Instance.DestroyUI(UINames.UIFightResult);
}
