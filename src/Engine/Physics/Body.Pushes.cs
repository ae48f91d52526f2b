using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Pushes add up until the solve; a speed that is read before it is the old one.</summary>
public sealed partial class Body
{
    Vector3 push, twist;

    public void AddForce(Vector3 force, ForceMode mode = ForceMode.Force)
    {
        if (Rigid is null || kinematic || !force.IsAllFinite) return;
        push += force * SpeedPerUnit(mode, 1 / mass);
    }

    public void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode.Force)
    {
        AddForce(force, mode);
        bool goesByMass = mode is ForceMode.Force or ForceMode.Impulse;
        AddTorque(Vector3.Cross(point - CentreOfMass, goesByMass ? force : force * mass), goesByMass ? mode : mode == ForceMode.Acceleration ? ForceMode.Force : ForceMode.Impulse);
    }

    public void AddTorque(Vector3 torque, ForceMode mode = ForceMode.Force)
    {
        if (Rigid is null || kinematic || !torque.IsAllFinite) return;
        bool goesByMass = mode is ForceMode.Force or ForceMode.Impulse;
        twist += (goesByMass ? ByInertia(torque) : torque) * SpeedPerUnit(mode, 1);
    }

    /// <summary>Pushes away from a point, the less the farther off.</summary>
    /// <param name="upwards">Metres by which the blast counts as lower, so that it lifts what stands around.</param>
    public void AddExplosionForce(float force, Vector3 centre, float radius, float upwards = 0, ForceMode mode = ForceMode.Force)
    {
        float distance = Vector3.Distance(CentreOfMass, centre);
        if (radius > 0 && distance > radius) return;
        var away = CentreOfMass - (centre - Vector3.UnitY * upwards);
        AddForce(away.Unit * force * (radius > 0 ? 1 - distance / radius : 1), mode);
    }

    /// <summary>Pushes it towards another speed by a share of the difference.</summary>
    public void AddFromToForce(Vector3 speed, float share, ForceMode mode) => AddForce((speed - Velocity) * share, mode);

    /// <summary>Ends all movement, also what the pushes of this tick would have led to.</summary>
    public void Halt()
    {
        Velocity = AngularVelocity = default;
        push = twist = default;
    }

    /// <summary>Solver seconds and masses that turn a push of the mode into speed.</summary>
    static float SpeedPerUnit(ForceMode mode, float ease) => mode switch
    {
        ForceMode.Force => Clock.Step * ease,
        ForceMode.Impulse => ease,
        ForceMode.Acceleration => Clock.Step,
        _ => 1,
    };
}
