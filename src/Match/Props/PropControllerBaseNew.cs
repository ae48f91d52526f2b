using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Props;

/// <summary>
/// A prop in somebody's hands or in the world: what every kind of it shares. It never hurts by itself: when it goes off,
/// it casts a skill where it is.
/// </summary>
public abstract partial class PropControllerBaseNew : Component
{
    const float SecondsToBeReady = 0.2f, BlinksPerSecond = 4, SecondsToShrink = 0.4f;

    Vector3? fullSize;

    /// <summary>The whole prop, where the controller sits on a part of it.</summary>
    public SceneObject? rootGameObject;

    public SceneObject Root => rootGameObject ?? Owner;

    public PropActorBase? Identity { get; set; }

    /// <summary>Row of the prop table.</summary>
    public int PropID => Identity?.PropID ?? 0;

    /// <summary>It lies in the hands and may be thrown.</summary>
    public bool IsReadyToUse { get; private set; }

    /// <summary>The prop enters the world: in somebody's hands, or lying at its place.</summary>
    public virtual void Init(HumanController? holder) { }

    /// <summary>In whose hands it is at the moment.</summary>
    public virtual HumanController? Carrier => null;

    /// <summary>Puts it into the hands of somebody who is simulated elsewhere.</summary>
    public virtual void GoWith(HumanController carrier) { }

    /// <summary>Seconds that it lasts, or until it goes off.</summary>
    public virtual void SetDuration(float seconds) { }

    /// <summary>Lets a skill choose between the prop's looks.</summary>
    public virtual void SetPropState(float state) { }

    /// <summary>The holder lets go.</summary>
    public virtual void ReleaseProp() { }

    protected override void OnStart() => CallAfter(SecondsToBeReady, () => IsReadyToUse = true);

    /// <summary>It will be gone soon: it blinks, and shrinks away at last.</summary>
    protected void Blink(double secondsLeft, float lastSeconds)
    {
        if (secondsLeft >= lastSeconds) return;
        bool isShrinking = secondsLeft < SecondsToShrink;
        Root.Get<ToyView>()?.Enabled = isShrinking || secondsLeft * BlinksPerSecond % 1 > 0.3;
        if (!isShrinking) return;
        fullSize ??= Root.LocalScale;
        Root.LocalScale = fullSize.Value * Math.Max(1 - MathF.Pow(1 - (float)secondsLeft / SecondsToShrink, 4), 0.01f);
    }

    /// <summary>It stays after all.</summary>
    protected void StopBlinking()
    {
        Root.Get<ToyView>()?.Enabled = true;
        Root.LocalScale = fullSize ?? Root.LocalScale;
    }

    protected override void OnDestroy()
    {
        if (Identity is not { } identity) return;
        GameEvents.onPropControllerBaseRemoved?.Invoke(identity.GroupID, identity.PropUID);
        ActorEvents.OnPropDestroy?.Invoke(identity.PlayerUID, $"{identity.PropID}");
    }
}
