using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Knockabout.Engine.Physics;

/// <summary>Lets the connected body slide along a line of this one, between two distances, and turn as it likes.</summary>
public sealed class SliderJoint : Joint
{
    /// <summary>In the object's own frame.</summary>
    public Vector3 axis = -Vector3.UnitY;

    public float from, to = 1;

    PointOnLine? line;

    /// <summary>Sets how far it may slide.</summary>
    public void SetTravel(float from, float to)
    {
        if (this.from == from && this.to == to) return;
        (this.from, this.to) = (from, to);
        Part();
    }

    private protected override float Impulse => line!.Impulse.ToPlain().Length();

    private protected override void Build(RigidBody own, RigidBody other)
    {
        line = Constrain<PointOnLine>(own, other);
        line.Initialize(Owner.DirectionToWorld(axis).ToJitter(), Owner.ToWorld(anchor).ToJitter(), other.Position, LinearLimit.FromMinMax(from, to));
    }
}
