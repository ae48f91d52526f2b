using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>What a floor has swallowed comes out again.</summary>
public sealed partial class PuppetRig
{
    static readonly int floors = Layers.Mask("Ground");

    float secondsAstray, secondsInside;

    /// <summary>A ball that a box or a floor has swallowed comes back to its puppet, which couldn't move without it.</summary>
    public void FetchBall()
    {
        const float Nearest = 0.2f, Farthest = 0.62f, Patience = 0.5f;
        var hips = muscles[0];
        float below = Vector3.Dot(ball.Position - hips.Position, hips.Right) / hips.Owner.Scale.X;
        secondsAstray = isFrozen || below is > Nearest and < Farthest ? 0 : secondsAstray + Clock.FrameTime;
        if (secondsAstray < Patience) return;
        secondsAstray = 0;
        ball.Owner.SetPlace(hips.Position + hips.Right * MuscleTable.All.Ball.Highest * hips.Owner.Scale.X, ball.Owner.Rotation);
        ball.Owner.Snap();
        (ball.Velocity, ball.AngularVelocity) = (hips.body.Velocity, default);
    }

    /// <summary>Whoever was pressed into the floor, as a rolling pin does with somebody of stone, would slide about in there until the end.</summary>
    public void LeaveFloor()
    {
        const float Above = 1.5f, Patience = 0.5f, Clear = 0.4f;
        var hips = muscles[0].body;
        bool isInside = PhysicsQueries.Ray(hips.Position + Vector3.UnitY * Above, -Vector3.UnitY, Above, floors, out var top) && !isFrozen && top.Collider.ClosestPoint(hips.Position) == hips.Position;
        secondsInside = isInside ? secondsInside + Clock.FrameTime : 0;
        if (secondsInside < Patience) return;
        secondsInside = 0;
        var way = Vector3.UnitY * (Above - top.Distance + Clear);
        foreach (var muscle in muscles) Lift(muscle.body, way);
        Lift(ball, way);
    }

    static void Lift(Body part, Vector3 way)
    {
        part.Owner.SetPlace(part.Position + way, part.Owner.Rotation);
        part.Owner.Snap();
        part.Velocity = default;
    }
}
