using Knockabout.Client.Stores;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Over the player's own puppet while it is out cold: the button that wakes it, beating as it should be hammered, and how far it is.</summary>
public sealed class WakeUpHint : Component
{
    const float Beat = 0.25f, Report = 0.5f, Urgent = 1.3f;

    public SceneObject sign = null!;
    public SceneObject finger = null!;
    public UISlider wakefulness = null!;

    Tween? filling;

    protected override void OnEnable()
    {
        ActorEvents.OnActorStaminaChanged += ShowWay;
        UIEvents.OnSetWakeUpWarningVisibility += Urge;
        filling?.Kill();
        wakefulness.SetSilently(0);
        Urge(false);
        sign.LocalScale = new(1.5f, 1.5f, 1);
        sign.ScaleTo(1.15f, Beat / 2).Repeat(yoyo: true);
    }

    protected override void OnDisable()
    {
        ActorEvents.OnActorStaminaChanged -= ShowWay;
        UIEvents.OnSetWakeUpWarningVisibility -= Urge;
        Tween.KillAll(sign);
    }

    protected override void OnUpdate() => finger.Active = Devices.InUse == DeviceKind.Touch;

    /// <summary>The match tells it twice a second.</summary>
    void ShowWay(uint groupID, string playerUID, ActorEvents.PlayerStaminaChangeInfo change)
    {
        if (!HumanData.IsLocalPlayer(groupID, playerUID)) return;
        filling?.Kill();
        if (change.newStamina < wakefulness.Value) wakefulness.SetSilently(change.newStamina); // out again just as they woke
        else filling = wakefulness.Get<UIGraphic>()!.FillTo(change.newStamina, Report);
    }

    /// <summary>Whoever doesn't try is told louder.</summary>
    void Urge(bool isUrgent) => Owner.ScaleTo(isUrgent ? Urgent : 1, Beat);
}
