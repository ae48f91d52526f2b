using System.Numerics;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Robots look where they are going, also when they were pushed there.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres a second squared by which a running puppet slows down, and the metres that it keeps from the edge.</summary>
    const float Braking = 5, KeepAway = 0.35f;

    const float Slow = 1, Lunge = 1.7f;

    /// <summary>Metres within which nobody gets anywhere, and seconds.</summary>
    const float Progress = 0.6f, Patience = 3, Detour = 0.8f;

    Vector3 stuckAt, wayOut;
    float stuckFor;

    /// <summary>Runs against its own speed where the ground ends before it can stop.</summary>
    void KeepOffTheEdge()
    {
        if (IsLeapAt(0) || IsLeapAt(1) || !_humanControl.IsGrounded()) return;
        var speed = _humanControl._interactionSystem.hips.body.Velocity.Flat;
        if (speed.Length() < Slow || HasGroundAhead(speed, speed.LengthSquared() / (2 * Braking) + KeepAway)) return;
        isBoosting = false;
        Move(-speed);
    }

    /// <summary>Whoever has run against something for a while jumps off somewhere else.</summary>
    void FreeItself()
    {
        if (Vector3.Distance(Spine, stuckAt) > Progress) (stuckAt, stuckFor) = (Spine, 0);
        if (_humanControl._interactionSystem.inputDirection != default) stuckFor += Elapsed;
        if (stuckFor < Patience) return;
        if (wayOut == default)
        {
            wayOut = Vector3.Transform(Vector3.UnitX, Quaternion.CreateFromAxisAngle(Vector3.UnitY, Chance.Between(0, MathF.Tau)));
            if (!HasGroundAhead(wayOut, 1)) wayOut = -wayOut;
            _calculatedPath.Clear();
            Jump();
        }
        Move(wayOut);
        if (stuckFor > Patience + Detour) (stuckFor, wayOut) = (0, default);
    }

    /// <summary>A blow carries whoever deals it along.</summary>
    bool CanLunge() => TargetCharacter is not { } rival || HasGroundAhead(rival.Position - Feet, Lunge);

    bool HasGroundAhead(Vector3 way, float distance) => _navmeshAgent.Sample(Feet + way.Flat.Unit * distance, 0.1f, Areas.All, out _);
}
