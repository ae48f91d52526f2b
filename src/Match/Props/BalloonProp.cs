using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Props;

/// <summary>Carries a puppet up and away by one of its limbs, until its time is over or the puppet is free.</summary>
public sealed class BalloonProp : Component
{
    const float Rise = 1.8f, Drift = 1.5f, Grip = 0.15f, LimbLead = 0.4f, Weight = 9.81f;

    HumanController? puppet;
    Muscle? limb;
    Vector3 way;
    double endsAt;

    public void Bind(HumanController target, Muscle muscle, float seconds)
    {
        (puppet, limb, endsAt) = (target, muscle, Clock.Time + seconds);
        float angle = Chance.Source.NextSingle() * MathF.Tau;
        way = new Vector3(MathF.Sin(angle) * Drift, Rise, MathF.Cos(angle) * Drift);
        Follow();
    }

    protected override void OnPhysicsStep()
    {
        if (!puppet.Exists() || limb is null || Clock.Time >= endsAt || !puppet.ContainStatus(BaseStatus.ssBalloon))
        {
            Owner.Destroy();
            return;
        }
        var missing = way - puppet._interactionSystem.hips.ActingBody.Velocity;
        puppet.AddForceOnAllRigidbody(missing * Grip + Vector3.UnitY * (Weight * Clock.Step), ForceMode.VelocityChange, onlyOnce: true);
        limb.ActingBody.AddForce(Vector3.UnitY * LimbLead, ForceMode.VelocityChange);
        Follow();
    }

    void Follow() => Owner.Position = limb!.ActingBody.Position;
}
