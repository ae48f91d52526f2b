using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Asks what is where. Masks hold a bit for each layer, see <see cref="Layers.Mask"/>; triggers are never found.</summary>
public static class PhysicsQueries
{
    public const int AllLayers = -1;

    const float Short = 4;

    static readonly List<IDynamicTreeProxy> near = [];
    static readonly RayHit[] nearest = new RayHit[1];

    /// <summary>The nearest thing on the way. Whoever contains the start isn't hit.</summary>
    public static bool Ray(Vector3 from, Vector3 direction, float length, int mask, out RayHit hit)
    {
        bool isHit = RayAll(from, direction, length, mask, nearest) > 0;
        hit = isHit ? nearest[0] : default;
        return isHit;
    }

    /// <summary>Fills in as many hits as there is room for, the nearest first, and returns their number.</summary>
    public static int RayAll(Vector3 from, Vector3 direction, float length, int mask, Span<RayHit> hits)
    {
        var (start, way) = (from.ToJitter(), direction.Unit.ToJitter());
        int count = 0;
        Near(start, way, length);
        foreach (var proxy in near)
        {
            if (ColliderOf(proxy, mask) is not { } collider) continue;
            if (!((RigidBodyShape)proxy).RayCast(start, way, out var normal, out float distance) || distance > length || normal == JVector.Zero) continue;
            Insert(hits, ref count, new RayHit(collider, from + direction.Unit * distance, normal.ToPlain(), distance));
        }
        return count;
    }

    internal static Vector3 ClosestPoint(Collider collider, Vector3 point)
    {
        PhysicsWorld.Settle();
        if (collider.Shape is not { } shape) return collider.CentreInWorld;
        var (turn, place) = shape.RigidBody is { } rigid ? (rigid.Orientation, rigid.Position) : (collider.ShapePlace.Turn.ToJitter(), collider.ShapePlace.Middle.ToJitter());
        bool isOutside = NarrowPhase.Distance(new SphereShape(0.001f), shape, JQuaternion.Identity, turn, point.ToJitter(), place, out _, out var surface, out _, out _);
        return isOutside ? surface.ToPlain() : point;
    }

    /// <summary>The solver's rays have no end, so short ones ask for the box around them: most only feel for the ground.</summary>
    static void Near(JVector start, JVector way, float length)
    {
        PhysicsWorld.Settle();
        near.Clear();
        var end = start + way * length;
        if (length > Short) PhysicsWorld.Jitter.DynamicTree.Query(near, start, way);
        else PhysicsWorld.Jitter.DynamicTree.Query(near, new JBoundingBox(JVector.Min(start, end), JVector.Max(start, end)));
    }

    static Collider? ColliderOf(IDynamicTreeProxy proxy, int mask) =>
        proxy is RigidBodyShape shape && PhysicsWorld.Shapes.TryGetValue(shape.ShapeId, out var collider) && (mask >> collider.Owner.Layer & 1) != 0 ? collider : null;

    static void Insert(Span<RayHit> hits, ref int count, RayHit hit)
    {
        int place = count;
        while (place > 0 && hits[place - 1].Distance > hit.Distance) place--;
        if (place == hits.Length) return;
        if (count < hits.Length) count++;
        for (int i = count - 1; i > place; i--) hits[i] = hits[i - 1];
        hits[place] = hit;
    }
}
