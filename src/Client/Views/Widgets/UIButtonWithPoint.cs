using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A button with a red dot that counts what is new.</summary>
[Supplied(typeof(UIGraphic))]
public sealed class UIButtonWithPoint : Component
{
    const int Most = 999;

    public UIButton? _button;
    public SceneObject? _point;
    public UIText? _countText;

    int count;

    public void AddListener(Action callback)
    {
        if (Button is { } button) button.Clicked += callback;
    }

    public void RemoveListener(Action callback)
    {
        if (Button is { } button) button.Clicked -= callback;
    }

    public void RemoveAllListeners() => Button?.RemoveAllListeners();

    public void ForceShowPoint(bool show)
    {
        if (Point is { } point) point.Active = show;
    }

    /// <summary>Without anything to count the dot goes; it comes back only where it is wanted.</summary>
    public void UpdateCount(int count, bool showPoint)
    {
        this.count = count;
        if (count < 1)
        {
            ForceShowPoint(false);
            return;
        }
        if (CountText is { } text) text.Text = $"{Math.Min(count, Most)}";
        if (showPoint) ForceShowPoint(true);
    }

    public void UpdateCountOffset(int count, bool showPoint) => UpdateCount(this.count + count, showPoint);

    UIButton? Button
    {
        get
        {
            _button ??= Get<UIButton>();
            if (_button is null) Log.Error("Button is Null");
            return _button;
        }
    }

    /// <summary>A badge is its own dot and writes its own number.</summary>
    SceneObject? Point => _point ??= Owner.Find("Point") ?? (IsBadge ? Owner : Owner.Children.FirstOrDefault(child => child.Get<UIGraphic>()?.Tag == "badge"));

    UIText? CountText => _countText ??= Owner.Find("Count")?.Get<UIText>() ?? Point?.Get<UIText>();

    bool IsBadge => Get<UIGraphic>()?.Tag == "badge";
}
