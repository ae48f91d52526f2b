using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody says well done, or what became of one's own press.</summary>
public sealed class UIFightResultLikeItem : Component
{
    const float Seconds = 2, SecondsToReadWhy = 4;

    public UIImage _icon = null!;
    public UIText _text = null!;

    double _startTime;
    float seconds;

    public void Show(string show) => Show(show, "Heart", Seconds);

    /// <summary>What one has done, with what it is good for.</summary>
    public void Explain(string show, string icon) => Show(show, icon, SecondsToReadWhy);

    void Show(string show, string icon, float seconds)
    {
        (_text.Text, _icon.Sprite, this.seconds) = (show, icon, seconds);
        (_startTime, Owner.Active) = (Clock.RealTime, true);
    }

    protected override void OnUpdate()
    {
        if (Clock.RealTime - _startTime <= seconds) return;
        Owner.Active = false;
        Owner.SetAsLastSibling();
    }
}
