using Knockabout.Game.App;

namespace Knockabout.Game.Screens;

/// <summary>The last match once more, as a window over whatever is open.</summary>
public sealed class UIFightResult : UIFightRankResult
{
    protected override void Leave() => UIViewManager.Instance.DestroyUI(UINames.UIFightResult);
}
