using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Props;

/// <summary>Flies towards puppets near it and sticks to everyone whom it touches.</summary>
public sealed class StickyBombPropController : StickyPropController, HumanController.IStickyBomb
{
    const float TimeToFindThrower = 0.6f, Pull = 0.1f;

    readonly List<HumanController> potentialTargetList = [];

    /// <summary>Shown once it ticks.</summary>
    public SceneObject? stickyBombParticle;

    double explodesAt;

    /// <param name="comesNear">Whoever threw it was near from the start, and it would turn round to him in the air.</param>
    public void FindAPotentialTarget(HumanController puppet, bool comesNear)
    {
        if (!CanStick || !IsFairGame(puppet) || !comesNear && puppet == Holder || potentialTargetList.Contains(puppet)) return;
        potentialTargetList.Add(puppet);
        if (potentialTargetList.Count == 3 && Identity is { } identity) ActorEvents.OnStickBomb3?.Invoke(identity.PlayerUID);
    }

    /// <summary>Later victims get what is left of the time.</summary>
    public override bool OnSticked(HumanController puppet)
    {
        if (!IsFairGame(puppet)) return false;
        if (!IsSticked) explodesAt = Clock.Time + countDownTime;
        puppet.AddStatus(new AddStatusObject(Identity?.PlayerUID ?? "", BaseStatus.ssStickyHat, (float)(explodesAt - Clock.Time)));
        return true;
    }

    /// <summary>A blast sets it off before its time.</summary>
    public void TriggrExplode()
    {
        if (!IsActivated) return;
        IsActivated = false;
        Explosion();
    }

    protected override void BeginToTick()
    {
        base.BeginToTick();
        ShowCountDown(countDownTime);
        if (stickyBombParticle is not null) stickyBombParticle.Active = true;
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
        if (nearest is { } target) body.AddForce(((target - Position) / Clock.Step - body.Velocity) * Pull, ForceMode.VelocityChange);
    }

    bool IsFairGame(HumanController puppet) => !puppet.ContainStatus(BaseStatus.ssImmunity) && (puppet != Holder || SinceThrow > TimeToFindThrower);
}
