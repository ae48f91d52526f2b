/*
 * Makes a point cloud shape from the scaled points, while the volume is estimated from the box
 * around the unscaled ones.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Knockabout.Engine.Physics;

/// <summary>The tight skin around some points: ramps, wedges, rocks.</summary>
public sealed class HullCollider : Collider
{
    public Vector3[] points = [];

    internal override float Volume
    {
        get
        {
            // Needs at least one point: Aggregate without a seed throws on an empty array.
            var (low, high) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
            var size = high - low;
            return size.X * size.Y * size.Z / 2;
        }
    }

    private protected override RigidBodyShape MakeShape(Vector3 scale) =>
        new PointCloudShape(points.Select(p => (p * scale).ToJitter()));
}
