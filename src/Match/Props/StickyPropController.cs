/*
 * Carries a sticky prop from the hand to its victims. ReleaseProp notes the time of the throw,
 * Touch joins the prop to puppets from shortly afterwards, and the first one that sticks starts
 * the ticking through BeginToTick. Until then OnUpdate counts down to the prop's removal.
 * Subclasses decide in OnSticked who is accepted.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>Hangs on to puppets once it is thrown, and only then begins to tick. One that finds nobody goes by itself.</summary>
public abstract class StickyPropController : BombPropController
{
    const float TimeToStick = 0.1f;

    readonly HashSet<string> alreadyStickedPlayerUIDList = [];

    public float existTimeIfNotTriggered = 10;

    /// <summary>
    /// Infinity makes SinceThrow negative until ReleaseProp runs, so CanStick refuses everybody
    /// while the prop is held.
    /// </summary>
    double thrownAt = double.PositiveInfinity;
    float looseTime;

    public bool CanStick => SinceThrow > TimeToStick;

    /// <summary>Below zero while it is in the hands.</summary>
    protected double SinceThrow => Clock.Time - thrownAt;

    protected bool IsSticked => alreadyStickedPlayerUIDList.Count > 0;

    public override void Init(HumanController? holder)
    {
        base.Init(holder);
        IsActivated = false;
    }

    public override float GetCountDownTime() => 0;

    public override void ReleaseProp()
    {
        base.ReleaseProp();
        thrownAt = Clock.Time;
    }

    /// <summary>Each puppet hangs on it once.</summary>
    public void Touch(Muscle part)
    {
        if (!CanStick || part.puppet.humanControl is not { } puppet || alreadyStickedPlayerUIDList.Contains(puppet.GetActorUID())) return;
        // OnSticked comes last because it may already act on the puppet, and before the list
        // grows, so an override still finds IsSticked false for the first victim.
        if (puppet.ContainStatus(BaseStatus.ssImmunity) || puppet.IsCastingSkill() || !OnSticked(puppet)) return;
        if (!IsSticked) BeginToTick();
        alreadyStickedPlayerUIDList.Add(puppet.GetActorUID());
        var joint = Root.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion) = (part.ActingBody, JointMotion.Locked));
        puppet.StickBombAndSetIgnoreCollisions(joint, Root);
    }

    /// <summary>False refuses this puppet.</summary>
    public abstract bool OnSticked(HumanController puppet);

    protected virtual void BeginToTick()
    {
        IsActivated = true;
        StopBlinking();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsSticked) return;
        // Time in the hands counts too: with 10 seconds, a prop thrown after 8 has 2 left to stick
        // to somebody.
        looseTime += Clock.FrameTime;
        Blink(existTimeIfNotTriggered - looseTime, GameSettings.EFFECT_FADE_OUT_TIME_THRESHOLD);
        if (looseTime < existTimeIfNotTriggered) return;
        if (Holder.Exists() && !IsThrown) Holder.ReleaseAllPropControllerBaseNew();
        Root.Destroy();
    }
}
