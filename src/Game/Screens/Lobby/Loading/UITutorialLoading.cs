using Knockabout.Engine.Ui;
using Knockabout.Game.App;
using Knockabout.Game.Core;

namespace Knockabout.Game.Screens;

/// <summary>The curtain between two scenes, with something to read.</summary>
public sealed class UITutorialLoading : UIView
{
    public UIText _tips = null!;

    public override void BeforeOpen() => _tips.Text = UITipsData.GetTips();
}
