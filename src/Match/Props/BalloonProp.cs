using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Props;

/// <summary>Carries a puppet up and away by one of its limbs, on a string, until its time is over or the puppet is free.</summary>
public sealed class BalloonProp : Component
{
    const float Rise = 1.8f, Drift = 1.5f, Grip = 0.15f, LimbLead = 0.8f, Weight = 9.81f;
    const float HighestRise = 1.8f, Steering = 4, LoseBalanceTime = 0.5f;
    /// <summary>Metres a second that kicking is good for, kicks in a second, and how hard a foot kicks.</summary>
    const float Paddling = 2.1f, Kicks = 2.5f, KickStrength = 1.2f;

    const float String = 0.5f, Spring = 60, Damping = 4;

    /// <summary>From the balloon to the limb.</summary>
    public EffectLink? thread;

    HumanController? puppet;
    Muscle? limb;
    Vector3 drift, speed;
    double boundAt, endsAt;
    float highest;

    public void Bind(HumanController target, Muscle muscle, float seconds)
    {
        (puppet, limb, boundAt, endsAt) = (target, muscle, Clock.Time, Clock.Time + seconds);
        float angle = Chance.Source.NextSingle() * MathF.Tau;
        drift = new Vector3(MathF.Sin(angle) * Drift, 0, MathF.Cos(angle) * Drift);
        highest = puppet.HipsPoint().Y + HighestRise;
        Owner.Position = limb.ActingBody.Position;
        Owner.Snap();
        TieTo(limb);
        GameEvents.onBalloonTied?.Invoke(Owner, target, muscle.detailGroup);
    }

    /// <summary>Shows the string.</summary>
    public void TieTo(Muscle muscle)
    {
        if (thread is null) return;
        (thread.Start, thread.End, thread.Enabled) = (Owner, muscle.Owner, true);
    }

    /// <summary>The legs that would hold on to the ground give way.</summary>
    protected override void OnUpdate()
    {
        if (!puppet.Exists() || limb is null || Clock.Time >= endsAt || !puppet.ContainStatus(BaseStatus.ssBalloon))
        {
            Owner.Destroy();
            return;
        }
        float balance = 1 - (float)Math.Min((Clock.Time - boundAt) / LoseBalanceTime, 1);
        puppet._interactionSystem.Weaken(balance);
    }

    protected override void OnPhysicsStep()
    {
        if (!puppet.Exists() || limb is null) return;
        float rise = Math.Clamp((highest - puppet.HipsPoint().Y) * Steering, -Rise, Rise);
        var wish = puppet._interactionSystem.inputDirection;
        if (wish != default) Kick(wish);
        var missing = drift + wish * Paddling + Vector3.UnitY * rise - puppet._interactionSystem.hips.ActingBody.Velocity;
        puppet.AddForceOnAllRigidbody(missing * Grip + Vector3.UnitY * (Weight * Clock.Step), ForceMode.VelocityChange, onlyOnce: true);
        if (limb.ActingBody == limb.body) limb.body.AddForce(Vector3.UnitY * LimbLead, ForceMode.VelocityChange); // who is stiff is all one limb
        Wobble(limb.ActingBody.Position + Vector3.UnitY * String);
    }

    void Kick(Vector3 way)
    {
        var body = puppet!._interactionSystem;
        var swing = way * (MathF.Sin(Clock.Beat * Kicks * MathF.Tau) * KickStrength);
        body.leftFoot.ActingBody.AddForce(swing, ForceMode.VelocityChange);
        body.rightFoot.ActingBody.AddForce(-swing, ForceMode.VelocityChange);
    }

    void Wobble(Vector3 rest)
    {
        speed += ((rest - Owner.Position) * Spring - speed * Damping) * Clock.Step;
        Owner.Position += speed * Clock.Step;
    }
}
