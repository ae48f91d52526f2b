/*
 * Goes from held to loose to stuck. ReleaseProp notes the time of the throw, and shortly after it
 * FindAPotentialTarget may collect puppets, towards whose nearest muscle OnPhysicsStep pulls the
 * bomb. The first OnSticked that accepts a puppet sets explodesAt, which ends the pull and the
 * loose time and starts the countdown of the base class. A bomb that catches nobody is removed by
 * GiveUp.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Match;

/// <summary>Flies towards puppets near it, sticks to everyone whom it touches, and only then begins to tick.</summary>
public sealed class StickyBombPropController : BombPropController, HumanController.IStickyBomb, IStickyProp
{
    const float TimeToStick = 0.1f, TimeToFindThrower = 0.6f, Pull = 0.1f;

    readonly List<HumanController> potentialTargetList = [];

    public float existTimeIfNotTriggered = 10;

    /// <summary>Shown once it ticks.</summary>
    public SceneObject? stickyBombParticle;

    /// <summary>
    /// Infinity keeps CanStick and CanFindThrower false until the release; explodesAt stays 0 until
    /// the bomb sticks.
    /// </summary>
    double thrownAt = double.PositiveInfinity, explodesAt;
    /// <summary>
    /// Counts from the first update, in the hand as well as in flight, until the bomb sticks.
    /// </summary>
    float looseTime;

    public bool CanStick => Clock.Time > thrownAt + TimeToStick;

    bool IsSticked => explodesAt > 0;

    bool CanFindThrower => Clock.Time > thrownAt + TimeToFindThrower;

    public override void Init(HumanController? holder)
    {
        base.Init(holder);
        IsActivated = false;
        if (stickyBombParticle is not null) stickyBombParticle.Active = false;
    }

    public override void ReleaseProp()
    {
        base.ReleaseProp();
        thrownAt = Clock.Time;
    }

    public void FindAPotentialTarget(HumanController puppet)
    {
        if (!CanStick || !IsFairGame(puppet) || potentialTargetList.Contains(puppet)) return;
        potentialTargetList.Add(puppet);
        // The list takes no puppet twice and never shrinks, so it reaches 3 once and the event is
        // raised once at most.
        if (potentialTargetList.Count == 3 && Identity is { } identity) ActorEvents.OnStickBomb3?.Invoke(identity.PlayerUID);
    }

    /// <summary>Later victims get what is left of the time.</summary>
    public bool OnSticked(HumanController puppet, Component joint)
    {
        if (!IsFairGame(puppet)) return false;
        if (!IsSticked)
        {
            explodesAt = Clock.Time + countDownTime;
            IsActivated = true;
            // Calls the base version on purpose, as the override here does nothing.
            base.Tick();
            if (stickyBombParticle is not null) stickyBombParticle.Active = true;
        }
        // With a countDownTime of 5, a puppet caught 2 seconds after the first gets the status for
        // 3 seconds.
        puppet.AddStatus(new AddStatusObject(Identity?.PlayerUID ?? "", BaseStatus.ssStickyHat, (float)(explodesAt - Clock.Time)));
        puppet.StickBombAndSetIgnoreCollisions(joint, Root);
        return true;
    }

    /// <summary>A blast sets it off before its time.</summary>
    public void TriggrExplode()
    {
        if (!IsActivated) return;
        // Cleared before the explosion, so that a blast reaching back to this bomb can't set it
        // off again.
        IsActivated = false;
        Explosion();
    }

    /// <summary>It doesn't, before it sticks.</summary>
    protected override void Tick() { }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsSticked) return;
        looseTime += Clock.FrameTime;
        if (looseTime >= existTimeIfNotTriggered) GiveUp();
    }

    protected override void OnPhysicsStep()
    {
        if (IsSticked || Body is not { } body) return;
        Vector3? nearest = null;
        foreach (var puppet in potentialTargetList)
        {
            if (!puppet.Exists()) continue;
            foreach (var muscle in puppet._interactionSystem.selfRagdoll.muscles)
                if (nearest is null || Vector3.DistanceSquared(muscle.Position, Position) < Vector3.DistanceSquared(nearest.Value, Position)) nearest = muscle.Position;
        }
        // Distance divided by step is the speed that would arrive within one step; a tenth of the
        // difference to the present speed is added. With steps of 0.02 seconds, a resting bomb 1
        // unit away gains 5 units per second.
        if (nearest is { } target) body.AddForce(((target - Position) / Clock.Step - body.Velocity) * Pull, ForceMode.VelocityChange);
    }

    /// <summary>
    /// Immune puppets are never taken, and the holder only once 0.6 seconds have passed since the
    /// throw.
    /// </summary>
    bool IsFairGame(HumanController puppet) => !puppet.ContainStatus(BaseStatus.ssImmunity) && (puppet != Holder || CanFindThrower);

    void GiveUp()
    {
        // A bomb still in the hand is let go before its object is destroyed.
        if (!IsThrown && Holder.Exists()) Holder.ReleaseAllPropControllerBaseNew();
        Root.Destroy();
    }
}
