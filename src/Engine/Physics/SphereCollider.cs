/*
 * A ball whose shape takes its size from the radius and the object's scale.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Knockabout.Engine.Physics;

public sealed class SphereCollider : Collider
{
    public float radius = 0.5f;

    /// <summary>Changes its size while it is in use.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            if (radius == value) return;
            radius = value;
            Refresh();
        }
    }

    /// <summary>
    /// About four thirds of pi: radius 0.5 gives 0.52.
    /// </summary>
    internal override float Volume => 4.19f * radius * radius * radius;

    /// <summary>
    /// Scale (1, -3, 2) with radius 0.5 gives 1.5.
    /// </summary>
    private protected override RigidBodyShape MakeShape(Vector3 scale) => new SphereShape(radius * Vector3.Abs(scale).LargestPart());
}
