using Knockabout.Client.Stores;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Over the player's own puppet while it is out cold: the button that wakes it, beating as it should be hammered, and how far it is.</summary>
public sealed class WakeUpHint : Component
{
    const float Beat = 0.25f, Urgent = 1.3f;

    public SceneObject sign = null!;
    public SceneObject finger = null!;
    public UISlider wakefulness = null!;

    protected override void OnEnable()
    {
        UIEvents.OnSkillEnergyChanged += ShowWay;
        UIEvents.OnSetWakeUpWarningVisibility += Urge;
        wakefulness.SetSilently(0);
        Urge(false);
        sign.LocalScale = new(1.5f, 1.5f, 1);
        sign.ScaleTo(1.15f, Beat / 2).Repeat(yoyo: true);
    }

    protected override void OnDisable()
    {
        UIEvents.OnSkillEnergyChanged -= ShowWay;
        UIEvents.OnSetWakeUpWarningVisibility -= Urge;
        Tween.KillAll(sign);
    }

    protected override void OnUpdate() => finger.Active = Devices.InUse == DeviceKind.Touch;

    /// <summary>As the bar at the bottom has it, which shows the way to waking for so long.</summary>
    void ShowWay(float energy) => wakefulness.SetSilently(UISkillButton.Shown(energy));

    /// <summary>Whoever doesn't try is told louder.</summary>
    void Urge(bool isUrgent) => Owner.ScaleTo(isUrgent ? Urgent : 1, Beat);
}
