/*
 * Gives a collider a capsule that lies along the chosen axis and stays round, since only the
 * scale's largest part counts.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Knockabout.Engine.Physics;

public sealed class CapsuleCollider : Collider
{
    public float radius = 0.25f;

    /// <summary>From tip to tip.</summary>
    public float height = 1;

    public Axis along = Axis.Y;

    /// <summary>
    /// Cylinder and both caps together: πr²(h - 2r) + 4/3πr³ = πr²(h - 2r/3).
    /// </summary>
    internal override float Volume => MathF.PI * radius * radius * MathF.Max(height - radius * 2 / 3, radius);

    private protected override Quaternion ShapeTurn => along.FromY();

    private protected override RigidBodyShape MakeShape(Vector3 scale)
    {
        float size = Vector3.Abs(scale).LargestPart();
        // The length leaves out both caps: height 1 and radius 0.25 give 0.5.
        return new CapsuleShape(radius * size, MathF.Max(height - 2 * radius, 0.001f) * size);
    }
}
