using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Props;

/// <summary>
/// A bike under its rider: his hands hold the bar until a hard blow parts them. Smoke tells how little it can still take,
/// and without a rider it rolls on alone.
/// </summary>
public sealed class BikeJointBreakController : PropControllerBaseNew
{
    /// <summary>The counter of what the bike can take.</summary>
    const uint Endurance = 90907;

    const float Worn = 50, Falling = 25, Grip = 12;

    public SceneObject breakSmoke1 = null!, breakSmoke2 = null!;

    /// <summary>What it rolls on without a rider; with one it floats.</summary>
    public SceneObject frame = null!;

    /// <summary>The right end of the bar.</summary>
    public Vector3 bar;

    HumanController? rider;

    public override void SetPropState(float state)
    {
        if (state is not (1 or 2)) return;
        (breakSmoke1.Active, breakSmoke2.Active) = (true, state == 2);
    }

    /// <summary>Under somebody who sits already.</summary>
    public void Carry(HumanController human, float saddleBelowHips)
    {
        rider = human;
        foreach (var collider in Owner.GetAllInChildren<Collider>(includeInactive: true)) human._puppet.IgnoreCollisionsForAllRigidbody(collider, true);
        Owner.SetParent(human.Owner);
        (Owner.LocalPosition, Owner.LocalRotation) = (new Vector3(0, -saddleBelowHips, 0), Quaternion.Identity);
    }

    public void RollOn()
    {
        if (rider is null) return;
        foreach (var trigger in Owner.GetAllInChildren<BikeTrigger>()) trigger.Destroy();
        Owner.SetParent(null, keepPlace: true);
        frame.Active = true;
        if (Get<Body>() is { } body && rider.Exists()) (body.Kinematic, body.Velocity) = (false, rider.FirstBody().Velocity.Flat);
        rider = null;
    }

    protected override void OnCreate() => breakSmoke1.Active = breakSmoke2.Active = frame.Active = false;

    protected override void OnUpdate()
    {
        if (!rider.Exists()) return;
        if (rider.ContainStatus(BaseStatus.bsOffBalance) || rider.ContainStatus(BaseStatus.bsUnconcious)) rider.RemoveStatus(BaseStatus.ssCrazy);
        float left = rider.Counters.GetTargetSkillCounterRecentCounterTimes(Endurance);
        if (left is > 0 and < Worn) SetPropState(left < Falling ? 2 : 1);
    }

    protected override void OnPhysicsStep()
    {
        if (!rider.Exists()) return;
        var body = rider._interactionSystem;
        foreach (var (hand, side) in new[] { (body.leftHand, -1), (body.rightHand, 1) })
            hand.body.Velocity = rider.FirstBody().Velocity + (Owner.ToWorld(bar with { X = side * bar.X }) - hand.Position) * Grip;
    }
}
