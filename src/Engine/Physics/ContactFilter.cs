using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Decides who touches whom, and how fast overlapping bodies are driven apart.</summary>
sealed class ContactFilter : IBroadPhaseFilter, INarrowPhaseFilter
{
    public bool Filter(IDynamicTreeProxy first, IDynamicTreeProxy second)
    {
        if (first is not RigidBodyShape one || second is not RigidBodyShape two) return true;
        if (one.RigidBody?.Tag is Body a && two.RigidBody?.Tag is Body b && (a.Kin is not null && a.Kin == b.Kin || a.IsJoinedTo(b))) return false;
        return !PhysicsWorld.Shapes.TryGetValue(one.ShapeId, out var mine) || !PhysicsWorld.Shapes.TryGetValue(two.ShapeId, out var other) || mine.Touches(other);
    }

    /// <summary>The solver drives bodies apart by a share of the depth. A limited depth so limits the speed.</summary>
    public bool Filter(RigidBodyShape one, RigidBodyShape two, ref JVector pointOne, ref JVector pointTwo, ref JVector normal, ref float depth)
    {
        float speed = MathF.Min(SeparationSpeed(one), SeparationSpeed(two));
        float deepest = ContactData.Contact.AllowedPenetration + speed * Clock.Step / ContactData.Contact.BiasFactor;
        if (depth <= deepest) return true;
        var half = normal * ((depth - deepest) / 2);
        pointOne -= half;
        pointTwo += half;
        depth = deepest;
        return true;
    }

    static float SeparationSpeed(RigidBodyShape shape) => shape.RigidBody?.Tag is Body body ? body.separationSpeed : float.MaxValue;
}
