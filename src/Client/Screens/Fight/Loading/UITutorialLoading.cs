using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The curtain between two scenes, with something to read.</summary>
public sealed class UITutorialLoading : UIView
{
    public UIText _tips = null!;

    public override void BeforeOpen() => _tips.Text = UITipsData.GetTips();
}
