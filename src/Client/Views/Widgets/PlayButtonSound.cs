using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>Lets its button be heard.</summary>
public sealed class PlayButtonSound : Component
{
    public SoundEvents.UISoundType _type;

    protected override void OnEnable() => Get<UIButton>()!.Clicked += Play;

    /// <summary>A button that is torn down together with this may be gone first.</summary>
    protected override void OnDisable()
    {
        if (Get<UIButton>() is { } button) button.Clicked -= Play;
    }

    void Play() => UISounds.Play(_type);
}

/// <summary>Lets its toggle be heard when it goes on.</summary>
public sealed class PlayToggleSound : Component
{
    public SoundEvents.UISoundType _type;

    protected override void OnEnable() => Get<UIToggle>()!.Changed += Play;

    protected override void OnDisable()
    {
        if (Get<UIToggle>() is { } toggle) toggle.Changed -= Play;
    }

    void Play(bool isOn)
    {
        if (isOn) UISounds.Play(_type);
    }
}
