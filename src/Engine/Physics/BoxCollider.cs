/*
 * Gives a collider the shape of a box whose edges grow with the object's scale, mirrored or not.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Knockabout.Engine.Physics;

public sealed class BoxCollider : Collider
{
    public Vector3 size = Vector3.One;

    internal override float Volume => size.X * size.Y * size.Z;

    private protected override RigidBodyShape MakeShape(Vector3 scale) => new BoxShape((size * Vector3.Abs(scale)).ToJitter());
}
