/*
 * Gives the shared result screen its data and behaviour for reviewing the last match: it offers no
 * further match and destroys its own view on leaving.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The last match once more, as a window over whatever is open.</summary>
public sealed class UIFightResult : UIFightRankResult
{
    public SceneObject _window = null!;
    public UIImage _bestImage = null!;

    protected override GameOverNotify? Told => UIResultData.LastMatchEver;

    protected override bool OffersAnother => false;

    /// <summary>
    /// The look is ignored here, since a flat portrait is shown instead of a puppet.
    /// </summary>
    protected override void ShowOnStand(Role role, PuppetSkinView? look)
    {
        _window.Active = true;
        _bestImage.Sprite = role.rolePortrait;
    }

    protected override void Leave() => UIViewManager.Instance.DestroyUI(UINames.UIFightResult);
}
