using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody says well done, for two seconds.</summary>
public sealed class UIFightResultLikeItem : Component
{
    const float Seconds = 2;

    public UIText _text = null!;

    double _startTime;

    public void Show(string show)
    {
        (_text.Text, _startTime, Owner.Active) = (show, Clock.RealTime, true);
    }

    protected override void OnUpdate()
    {
        if (Clock.RealTime - _startTime <= Seconds) return;
        Owner.Active = false;
        Owner.SetAsLastSibling();
    }
}
