using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>
/// Pushes and stops the whole body or a part of it. Whoever has just come back can't be pushed; a frozen body is one piece.
/// </summary>
public sealed partial class HumanController
{
    /// <summary>One block of ice weighs on its hips what it weighs as a whole.</summary>
    const float ShareOfFrozenBody = 0.65f;

    bool CanBePushed => !ContainStatus(BaseStatus.ssImmunity);

    public void AddForceOnAllRigidbody(Vector3 force, ForceMode forceMode, bool onlyOnce, bool immunityStatus = false)
    {
        if (!CanBePushed && !immunityStatus) return;
        foreach (var body in _puppet.ActingBodies) body.AddForce2(force, forceMode, onlyOnce);
    }

    /// <summary>On everything but arms, hands and feet.</summary>
    public void AddForceOnHip(Vector3 force, ForceMode forceMode, bool onlyOnce) =>
        PushParts(group => group is not (MuscleGroup.Arm or MuscleGroup.Hand or MuscleGroup.Foot), force, forceMode, onlyOnce);

    public void AddForceOnHead(Vector3 force, ForceMode forceMode, bool onlyOnce) =>
        PushParts(group => group == MuscleGroup.Head, force, forceMode, onlyOnce);

    public void AddSlideForce(Vector3 forceOnSpine, Vector3 forceOnHips, ForceMode forceMode, bool onlyOnce)
    {
        if (!CanBePushed) return;
        foreach (var muscle in _puppet.muscles)
        {
            if (muscle.group == MuscleGroup.Spine) PushPart(muscle, forceOnSpine, forceMode, onlyOnce);
            if (muscle.group == MuscleGroup.Hips) PushPart(muscle, forceOnHips, forceMode, onlyOnce);
        }
    }

    public void AddExplosionForceOnAllRigidbody(float forceValue, Vector3 explosionPosition, float explosionRadius, float upwardModifier, ForceMode forceMode)
    {
        if (!CanBePushed) return;
        foreach (var body in _puppet.ActingBodies) body.AddExplosionForce(forceValue, explosionPosition, explosionRadius, upwardModifier, forceMode);
    }

    /// <summary>Towards a speed, by a share of what the hips lack of it. The whole body comes along, or its weight would hold them.</summary>
    public void AddFromToForceOnHip(Vector3 toV, float forcePercentage, ForceMode forceMode) =>
        AddForceOnAllRigidbody((toV - _puppet.muscles[0].ActingBody.Velocity) * forcePercentage, forceMode, onlyOnce: true);

    /// <summary>Down by the head, or with a negative value up and away as a whole.</summary>
    public void AddGaoJieMagicForce(Vector3 nor, float forceValue, bool onlyOnce)
    {
        if (!CanBePushed) return;
        if (forceValue > 0) PushPart(_interactionSystem.head, new Vector3(nor.X, -1, nor.Z) * forceValue * 2, ForceMode.VelocityChange, onlyOnce);
        else AddForceOnAllRigidbody((nor + Vector3.UnitY) * -forceValue * 0.4f, ForceMode.VelocityChange, onlyOnce);
    }

    public void ClearVelocityOfAllRigidbody() => SetXZVelocityOfAllRigidbody(0, 0);

    public void ClearYVelocityOfAllRigidbody() => SetXZVelocityOfAllRigidbody(1, 0);

    /// <summary>Scales how fast the body moves over the ground, and up or down.</summary>
    public void SetXZVelocityOfAllRigidbody(float ratio, float upwardRatio = 1)
    {
        foreach (var body in _puppet.ActingBodies) body.Velocity *= new Vector3(ratio, upwardRatio, ratio);
    }

    /// <summary>The body moves as one piece.</summary>
    public void SetHipsVelocityOfAllRigidbody()
    {
        var speed = _puppet.muscles[0].body.Velocity;
        foreach (var body in _puppet.ActingBodies) body.Velocity = speed;
    }

    public void ClearAngularVelocityOfAllRigidbody() => SetAngularVelocityOnAllRigidbody(default);

    public void SetAngularVelocityOnAllRigidbody(Vector3 velocity)
    {
        foreach (var body in _puppet.ActingBodies) body.AngularVelocity = velocity;
    }

    public void ClearHipHorizontalVelocity()
    {
        if (CanBePushed) _puppet.muscles[0].ActingBody.Velocity *= Vector3.UnitY;
    }

    /// <summary>One part alone is flung far, and drags the rest along; in ice or stone it has to move all of it.</summary>
    static void PushPart(Muscle part, Vector3 force, ForceMode forceMode, bool onlyOnce) =>
        part.ActingBody.AddForce2(force * (part.body.Mass / part.ActingBody.Mass), forceMode, onlyOnce);

    void PushParts(Func<MuscleGroup, bool> isPushed, Vector3 force, ForceMode forceMode, bool onlyOnce)
    {
        if (!CanBePushed) return;
        if (_puppet.isFrozen) _puppet.muscles[0].ActingBody.AddForce2(force * ShareOfFrozenBody, forceMode, onlyOnce);
        else foreach (var muscle in _puppet.muscles)
            if (isPushed(muscle.group)) muscle.body.AddForce2(force, forceMode, onlyOnce);
    }
}
