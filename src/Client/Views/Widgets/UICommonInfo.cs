using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>The time of day.</summary>
public sealed class UICommonInfo : Component
{
    const float Interval = 30;

    public UIText? _currentTime;

    double lastTime;

    protected override void OnEnable() => Show();

    protected override void OnUpdate()
    {
        if (Clock.RealTime - lastTime >= Interval) Show();
    }

    void Show()
    {
        lastTime = Clock.RealTime;
        if ((_currentTime ?? Get<UIText>()) is { } text) text.Text = Clock.Now.ToString("HH:mm", CultureInfo.InvariantCulture);
    }
}
