using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Props;

/// <summary>Lies between both hands, ticks, is thrown, and goes off wherever it is then.</summary>
public class BombPropController : PropControllerBaseNew
{
    /// <summary>Metres a second: from somebody who stands, and what a runner adds to it, as a share of their own speed and at the most.</summary>
    const float ThrowSpeed = 6, ShareOfRun = 0.8f, MostFromRun = 22.4f;

    /// <summary>Metres up for each one ahead, as it leaves the hands.</summary>
    const float Lift = 0.8f;

    /// <summary>Metres from its middle up to the hands: from there it hangs with its fuse up.</summary>
    const float GripAbove = 0.08f;

    /// <summary>The arm that threw it swings on, and would strike a slow one away.</summary>
    const float TimeToLeaveTheHands = 0.5f;

    /// <summary>Below zero it never goes off by itself.</summary>
    public float countDownTime = 3;

    /// <summary>Half the way from hand to hand.</summary>
    public float radius = 0.3f;

    /// <summary>Metres. Nobody throws it farther.</summary>
    public float reach = float.PositiveInfinity;

    /// <summary>Where it flies; nothing leaves that to whoever throws it.</summary>
    public Vector3 aim;

    float accumulatedTime;

    protected HumanController? Holder { get; private set; }

    protected bool IsThrown { get; private set; }

    /// <summary>The fuse burns.</summary>
    protected bool IsActivated { get; set; }

    protected Body? Body => Root.Get<Body>();

    /// <summary>Where the hands hold it, from its foot.</summary>
    Vector3 Grip => Vector3.UnitY * ((Root.Get<SphereCollider>()?.centre.Y ?? 0) + GripAbove);

    /// <summary>None before the fuse burns.</summary>
    public float SecondsLeft => IsActivated ? countDownTime - accumulatedTime : 0;

    public override void Init(HumanController? holder)
    {
        Holder = holder;
        IsActivated = true;
        accumulatedTime = 0;
        if (holder is not null) TakeInto(holder);
        ShowCountDown(GetCountDownTime());
    }

    public override HumanController? Carrier => IsThrown ? null : Holder;

    public override void GoWith(HumanController carrier) => Root.SetPlace(BetweenHands(carrier) - Grip, carrier.Owner.Rotation);

    /// <summary>From now on.</summary>
    public override void SetDuration(float seconds) => (countDownTime, accumulatedTime) = (seconds, 0);

    /// <summary>Seconds to show while it is in the hands; 0 for none.</summary>
    public virtual float GetCountDownTime() => countDownTime;

    /// <summary>A runner throws farther.</summary>
    public override void ReleaseProp()
    {
        if (!Holder.Exists() || IsThrown) return;
        IsThrown = true;
        foreach (var joint in Root.GetAllInChildren<ConfigurableJoint>()) joint.Destroy();
        if (Body is { } body) body.Velocity = ThrowVelocity(Holder);
        Holder.RemoveStatus(BaseStatus.bsPrepareThrowProp);
        CallAfter(TimeToLeaveTheHands, () => PassThroughHolder(false));
    }

    protected override void OnUpdate()
    {
        if (!IsActivated) return;
        accumulatedTime += Clock.FrameTime;
        if (accumulatedTime < countDownTime || countDownTime < 0) return;
        IsActivated = false;
        Explosion();
    }

    /// <summary>Whoever held it too long has free hands again.</summary>
    protected virtual void Explosion()
    {
        ReleaseProp();
        GoOff(OwnSkill, Root);
    }

    protected void ShowCountDown(float seconds)
    {
        if (seconds > 0) GameEvents.onBombTicks?.Invoke(Root, seconds);
    }

    Vector3 ThrowVelocity(HumanController thrower)
    {
        const float Gravity = 9.81f, Flight = 2 * Lift / (1 + Lift * Lift); // metres that it flies are speed² · Flight / Gravity
        var driver = thrower._interactionSystem;
        float run = (driver.ball.Velocity with { Y = 0 }).Length();
        var wanted = aim != default ? aim : driver.propDirection != default ? driver.propDirection : driver.lookDirection;
        float speed = MathF.Min(ThrowSpeed + MathF.Min(run * ShareOfRun, MostFromRun), MathF.Sqrt(reach * Gravity / Flight));
        return Vector3.Normalize(wanted + Vector3.UnitY * Lift) * speed;
    }

    void TakeInto(HumanController holder)
    {
        var (left, right) = (holder._interactionSystem.leftHand, holder._interactionSystem.rightHand);
        Root.SetPlace(BetweenHands(holder) - Grip, Turns.Look(holder._interactionSystem.lookDirection));
        PassThroughHolder(true);
        foreach (var (hand, side) in new[] { (left, -radius), (right, radius) })
            Root.Add<ConfigurableJoint>(j => (j.connectedBody, j.anchor, j.angularMotion) = (hand.body, Grip with { X = side }, JointMotion.Free));
    }

    static Vector3 BetweenHands(HumanController holder) =>
        (holder._interactionSystem.leftHand.Position + holder._interactionSystem.rightHand.Position) / 2;

    void PassThroughHolder(bool passes)
    {
        if (!Holder.Exists()) return;
        foreach (var collider in Root.GetAllInChildren<Collider>())
            foreach (var muscle in Holder._interactionSystem.selfRagdoll.muscles) collider.IgnoreCollision(muscle.collider, passes);
    }
}
