using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Over the head with it: the load is pushed up, and the upper arms take the reaction.</summary>
public partial class CharacterInteraction
{
    const float SecondsToReachUp = 0.05f, SecondsToRaise = 0.2f, HeaviestLoad = 100, Steadiness = 0.1f;

    static readonly Pose liftReady = Pose.Named("liftReady"), lift = Pose.Named("lift");

    /// <summary>Seconds since the load left the ground; 0 while none does.</summary>
    public float LiftTimer { get; private set; }

    public void StopLifting() => LiftTimer = 0;

    /// <summary>By the controller, on its scheduler.</summary>
    public IEnumerator DoLift()
    {
        for (; LiftTimer < SecondsToReachUp + SecondsToRaise; LiftTimer += Clock.Step)
        {
            LiftArm(true);
            LiftArm(false);
            yield return null;
        }
        StopLifting();
        if (humanControl.IsGrabbing()) humanControl.AddStatus(bsLifting);
    }

    void LiftArm(bool isLeft)
    {
        float raised = LiftTimer - SecondsToReachUp;
        if (raised < 0) UpdateLiftReady(isLeft);
        else UpdateLifting(isLeft, raised, SecondsToRaise);
    }

    public void UpdateLiftReady(bool isLeft)
    {
        if (Load(isLeft) is not { } load || IsFlyingOff(load)) return;
        if (HeldHuman(load) is { } held && held.ContainStatus(bsUnconcious))
            held.AddForceOnAllRigidbody(new(0, 4 * Clock.FrameTime, 0), ForceMode.VelocityChange, onlyOnce: true);
        liftReady.HoldSide(this, isLeft);
    }

    /// <param name="liftCounter">Seconds since it left the ground, or -1 once it is up.</param>
    public void UpdateLifting(bool isLeft, float liftCounter, float duration)
    {
        if (Load(isLeft) is not { } load || IsFlyingOff(load) || afterThrow) return;
        float progress = liftCounter == -1 ? 1 : MathF.Min(liftCounter / duration, 1);
        var way = (Vector3.UnitY * progress + inputDirection * (1 - progress)).Unit;
        lift.HoldSide(this, isLeft, aim: way, vigour: progress);

        float strength = StrengthFor(load) / 7 * 1.5f;
        if (progress == 1 && HeldHuman(load) is null or { IsStiff: true }) Steady(load);
        var (upper, fore, _) = Arm(isLeft);
        load.AddForce2(way * progress * strength, ForceMode.Impulse, onlyOnce: false);
        fore.body.AddForce2(way * progress * 10, ForceMode.Impulse, onlyOnce: false);
        upper.body.AddForce2(way * -progress * (strength + 10), ForceMode.Impulse, onlyOnce: false);
    }

    /// <summary>What doesn't bend would swing to and fro overhead, and from behind the head nobody throws it far.</summary>
    void Steady(Body load) => load.AddForce2((hips.body.Velocity - load.Velocity).Flat * Steadiness, ForceMode.VelocityChange, onlyOnce: true);

    void UpdateRaiseTwoHands() => Build.RaiseHandsPose.Hold(this);

    Body? Load(bool isLeft)
    {
        if (!HoldsLoad(isLeft)) return null;
        ball.AngularVelocity = default;
        humanControl.LiftWith(isLeft);
        return JointOf(isLeft)!.ConnectedBody;
    }

    /// <summary>A hand holds something that can be lifted. Scenery can't: it lifts the puppet.</summary>
    public bool HoldsLoad() => HoldsLoad(true) || HoldsLoad(false);

    bool HoldsLoad(bool isLeft) => JointOf(isLeft) is { IsDestroyed: false, ConnectedBody: { Kinematic: false } };

    /// <summary>Nobody holds down a jet pack.</summary>
    bool IsFlyingOff(Body load)
    {
        if (HeldHuman(load) is not { JetPackBoosting: true }) return false;
        humanControl.SetIsOffBalance(0.1f);
        return true;
    }

    /// <summary>A light part, such as a hand, can't be pushed as hard as the whole weighs.</summary>
    float StrengthFor(Body load)
    {
        float weight = MathF.Min(load.Owner.GetInParents<PuppetRig>()?.GetPuppetMass() ?? load.Mass, HeaviestLoad);
        return load.Mass <= 2.5f ? weight / 5 : load.Mass <= 3.8f ? weight / 1.2f : weight;
    }

    static Actor.HumanController? HeldHuman(Body load) => load.Owner.GetInParents<PuppetRig>()?.humanControl;
}
