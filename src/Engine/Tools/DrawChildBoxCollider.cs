/*
 * Draws colliders as wire shapes, anew in each end phase of the loop while it is enabled. DrawAll
 * gathers the colliders, Draw picks colour and size and hands each to the method for its shape,
 * and these end in DebugLines.Draw. Hulls need the most work: EdgesOf finds their edges from the
 * points, and a dictionary keeps them until the component is disabled.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tools;

/// <summary>Outlines the shapes that things touch each other with: those of its object and below it, or all there are.</summary>
public sealed class DrawChildBoxCollider : Component
{
    const int RingSteps = 12;

    static readonly Colour solid = Colour.Rgb(0x3DDC97), scenery = Colour.Rgb(0x56C1FF), trigger = Colour.Rgb(0xFFC93C), still = Colour.Rgb(0x8B6CFF);

    public bool everywhere;

    readonly Dictionary<HullCollider, (Vector3[] Points, (int, int)[] Edges)> hulls = [];
    IDisposable? step;

    public static void DrawCuboid(Vector3 position, Vector3 nonuniformScale, Colour colour, float duration, bool depthTest) =>
        DrawCuboid(position, nonuniformScale, Quaternion.Identity, colour, duration, depthTest);

    public static void DrawCuboid(Vector3 position, Vector3 nonuniformScale, Quaternion rotation, Colour colour, float duration, bool depthTest)
    {
        // Corners 0 to 3 go round the upper face and 4 to 7 lie below them in the same order,
        // which the loop over the edges relies on. For size 2 at the origin, unturned, corner 1 is
        // (1, 1, 1) and corner 5 is (1, -1, 1).
        Span<Vector3> corners = stackalloc Vector3[8];
        for (int i = 0; i < 8; i++)
            corners[i] = position + Vector3.Transform(nonuniformScale / 2 * new Vector3(i % 4 is 1 or 2 ? 1 : -1, i < 4 ? 1 : -1, i % 4 < 2 ? 1 : -1), rotation);
        for (int i = 0; i < 4; i++)
        {
            int next = (i + 1) % 4;
            DebugLines.Draw(corners[i], corners[next], colour, duration, depthTest);
            DebugLines.Draw(corners[i + 4], corners[next + 4], colour, duration, depthTest);
            DebugLines.Draw(corners[i], corners[i + 4], colour, duration, depthTest);
        }
    }

    /// <summary>Behind the solve, so that the lines lie where the things are seen.</summary>
    protected override void OnEnable() => step = Loop.Add(Phase.End, DrawAll);

    protected override void OnDisable()
    {
        step?.Dispose();
        hulls.Clear();
    }

    void DrawAll()
    {
        IEnumerable<Collider> colliders = everywhere ? PhysicsWorld.Shapes.Values.Concat(PhysicsWorld.Triggers) : Owner.GetAllInChildren<Collider>();
        foreach (var collider in colliders)
            if (collider.IsOn) Draw(collider);
    }

    void Draw(Collider collider)
    {
        var colour = ColourOf(collider);
        // A mirrored object has a negative scale, which would turn sizes negative. Balls and
        // capsules stay round, so they take the largest part for all directions.
        var scale = Vector3.Abs(collider.Owner.Scale);
        float size = scale.LargestPart();
        switch (collider)
        {
            case BoxCollider box: DrawCuboid(box.CentreInWorld, box.size * scale, box.Rotation, colour, 0, false); break;
            case SphereCollider ball: DrawBall(ball.CentreInWorld, ball.Rotation, ball.radius * size, colour); break;
            case CapsuleCollider capsule: DrawCapsule(capsule, size, colour); break;
            case HullCollider hull: DrawHull(hull, colour); break;
        }
    }

    /// <summary>
    /// The first match wins: a trigger keeps its colour even with a body. Still means kinematic or
    /// slower than 0.01, whose square is 1e-4.
    /// </summary>
    static Colour ColourOf(Collider collider) =>
        collider.trigger ? trigger : collider.Body is not { } body ? scenery : body.Kinematic || body.Velocity.LengthSquared() < 1e-4f ? still : solid;

    static void DrawBall(Vector3 middle, Quaternion turn, float radius, Colour colour)
    {
        var (x, y, z) = (Vector3.Transform(Vector3.UnitX, turn) * radius, Vector3.Transform(Vector3.UnitY, turn) * radius, Vector3.Transform(Vector3.UnitZ, turn) * radius);
        DrawRing(middle, x, y, colour);
        DrawRing(middle, y, z, colour);
        DrawRing(middle, z, x, colour);
    }

    /// <summary>A ring at each end of its straight part, four lines between them, and the two round ends.</summary>
    static void DrawCapsule(CapsuleCollider capsule, float size, Colour colour)
    {
        var turn = capsule.ShapePlace.Turn;
        float radius = capsule.radius * size;
        var (x, y, z) = (Vector3.Transform(Vector3.UnitX, turn) * radius, Vector3.Transform(Vector3.UnitY, turn), Vector3.Transform(Vector3.UnitZ, turn) * radius);
        // Height includes the round ends: height 2 and radius 0.5 leave 0.5 each way. Where the
        // height is less than the diameter, 0 makes it a ball.
        var half = y * MathF.Max(capsule.height * size / 2 - radius, 0);
        var middle = capsule.CentreInWorld;
        foreach (int end in (ReadOnlySpan<int>)[1, -1])
        {
            DrawRing(middle + half * end, x, z, colour);
            DrawRing(middle + half * end, x, y * (radius * end), colour, RingSteps / 2);
            DrawRing(middle + half * end, z, y * (radius * end), colour, RingSteps / 2);
        }
        foreach (var side in (ReadOnlySpan<Vector3>)[x, -x, z, -z]) DebugLines.Draw(middle + half + side, middle - half + side, colour, 0, false);
    }

    static void DrawRing(Vector3 middle, Vector3 x, Vector3 y, Colour colour, int steps = RingSteps)
    {
        var last = middle + x;
        for (int i = 1; i <= steps; i++)
        {
            // Divided by RingSteps, not by steps, so that fewer steps draw part of a ring: 6 of 12
            // make the half circle of a capsule's end.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RingSteps);
            var next = middle + x * cos + y * sin;
            DebugLines.Draw(last, next, colour, 0, false);
            last = next;
        }
    }

    void DrawHull(HullCollider hull, Colour colour)
    {
        // Arrays compare by reference: a hull given another array gets new edges, one whose points
        // are changed in place keeps the old.
        if (!hulls.TryGetValue(hull, out var known) || known.Points != hull.points) hulls[hull] = known = (hull.points, [.. EdgesOf(hull.points)]);
        foreach (var (from, to) in known.Edges)
            DebugLines.Draw(hull.Owner.ToWorld(hull.centre + known.Points[from]), hull.Owner.ToWorld(hull.centre + known.Points[to]), colour, 0, false);
    }

    /// <summary>Two corners share an edge if, seen along the line between them, all others lie to one side.</summary>
    public static IEnumerable<(int From, int To)> EdgesOf(Vector3[] points)
    {
        // Seen along an edge of a cube, the other corners span 90° and leave a gap of 270°. Along
        // the diagonal of a face the gap is just 180°, and the margin of 0.01 keeps it out. Equal
        // points are skipped, as no direction leads from one to the other.
        for (int i = 0; i < points.Length; i++)
            for (int j = i + 1; j < points.Length; j++)
                if (points[i] != points[j] && WidestGap(points, points[i], Vector3.Normalize(points[j] - points[i])) > MathF.PI + 0.01f) yield return (i, j);
    }

    static float WidestGap(Vector3[] points, Vector3 from, Vector3 way)
    {
        // The cross product with a nearly parallel axis comes close to zero and gives no
        // dependable direction, so steep lines use X instead.
        var side = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX));
        var up = Vector3.Cross(way, side);
        // Points on the line itself, both its ends among them, have no angle and are left out.
        float[] angles = [.. points.Select(p => new Vector2(Vector3.Dot(p - from, side), Vector3.Dot(p - from, up))).Where(p => p.LengthSquared() > 1e-8f).Select(p => MathF.Atan2(p.Y, p.X)).Order()];
        if (angles.Length == 0) return 0;
        // The gap across the jump from π to -π. With a single angle it is the full turn, so a
        // triangle gets all three edges.
        float widest = angles[0] + MathF.Tau - angles[^1];
        for (int i = 1; i < angles.Length; i++) widest = MathF.Max(widest, angles[i] - angles[i - 1]);
        return widest;
    }
}
