/*
 * Writes the time into a text as hours and minutes when it is enabled, then compares the minute on
 * each update and writes again only after it has changed, so most updates format nothing.
 */
using System.Globalization;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>The time of day.</summary>
public sealed class UICommonInfo : Component
{
    public UIText? _currentTime;

    int minute;

    protected override void OnEnable() => Show();

    protected override void OnUpdate()
    {
        if (Clock.Now.Minute != minute) Show(); // friends side by side read the same time
    }

    void Show()
    {
        var now = Clock.Now;
        minute = now.Minute;
        if ((_currentTime ?? Get<UIText>()) is { } text) text.Text = now.ToString("HH:mm", CultureInfo.InvariantCulture);
    }
}
