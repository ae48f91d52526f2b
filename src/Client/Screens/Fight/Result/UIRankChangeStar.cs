using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A star of a rank, won or still open.</summary>
public sealed class UIRankChangeStar : Component
{
    public UIImage _front = null!;

    public void Reset() => _front.Owner.Active = false;

    public void Show(string sprite)
    {
        _front.Sprite = sprite;
        _front.Owner.Active = true;
    }
}
