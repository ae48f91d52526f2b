using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What really moves a runner: a ball that rolls, and a trunk that is lifted off it and leans.</summary>
public partial class CharacterInteraction
{
    /// <summary>Metres from the chest; whoever is farther away has to be walked up to.</summary>
    const float ReachOfArms = 0.7f, ReachDown = 0.5f;

    /// <summary>Metres that somebody needs to come to a halt who is pulled along by reaching hands.</summary>
    const float RoomToStop = 0.85f;

    static readonly Pose run = Pose.Named("run"), runLifting = Pose.Named("runLifting"), duckRun = Pose.Named("duckRun");

    /// <summary>Pushed with full strength at once, a standing puppet hops before it runs.</summary>
    const float FirstPush = 0.4f;
    const int TicksToFullPush = 4;

    /// <summary>
    /// Whoever starts again while still sinking from the last run would tear the ball off the ground: for so many ticks the
    /// hips leave it no faster than that, in metres a second.
    /// </summary>
    const int TicksOfCare = 8;
    const float RisesFast = 0.4f;

    /// <summary>
    /// Metres a second below which the ball turns on the spot, and seconds until that is no chance: whoever begins to run right before a
    /// low step is held by its edge as firmly as by the floor. The last is the speed that takes them up.
    /// </summary>
    const float TurnsOnTheSpot = 0.3f, SurelyHeld = 0.2f, OntoStep = 1.2f;

    /// <summary>Metres above the floor. What is higher is a rail or a wall, and so is what has no ground so far behind its edge.</summary>
    const float LowestStep = 0.035f, HighestStep = 0.25f, BeyondRails = 1.1f;

    float secondsHeld;

    /// <summary>From 0 to 1: how far a fast runner leans into the run.</summary>
    float boostingForce;

    int ticksOfRun;
    bool startsAgain;

    /// <summary>Reaching hands pull the whole puppet towards their target.</summary>
    bool IsApproaching => grabbingProcess && upperInterestColliderForGrab.Exists();

    /// <summary>Arms are shorter than big heads are wide: who reaches from a stand has to lean in as a runner does.</summary>
    bool IsSteppingCloser => IsApproaching && Has(bsNormal) && (tryGrabLeft || tryGrabRight);

    void RunBodyPoseUpdate(Vector3 direction)
    {
        if (Has(bsDuck))
        {
            duckRun.Hold(this, direction);
            return;
        }
        boostingForce = Math.Clamp(boostingForce + (humanControl.IsBoosting ? Clock.FrameTime : -Clock.FrameTime), 0, 1);
        if (Has(ssCrazy) && !Has(nsCastSkillPhysicalDriven)) crazyTrunk.Hold(this);
        var facing = IsApproaching ? Approach() : CarryRunner(direction);
        if (afterThrow) return;
        HoldHead(lookRunning, KeepsLookingOnRunFrom);
        TurnRunner(spine, facing);
        TurnRunner(hips, facing);
    }

    /// <summary>Answers where to face: a target behind is reached backwards.</summary>
    Vector3 Approach()
    {
        var way = (upperInterestColliderForGrab!.Position - spine.Position).Flat;
        run.Hold(this, aim: 3 * way.Unit);
        return Vector3.Dot(way.Unit, GetBodyFront()) < -0.707f ? -way : way;
    }

    Vector3 CarryRunner(Vector3 direction)
    {
        if (afterThrow) return default;
        if (Has(bsLifting) || humanControl.IsLeftHandLifting && humanControl.IsRightHandLifting) runLifting.Hold(this, direction);
        else run.Hold(this, aim: boostingForce * direction, weight: PushOff());
        upright.Hold(this);
        return IsAiming ? propDirection : direction;
    }

    float PushOff()
    {
        float push = MathF.Min(FirstPush + (1 - FirstPush) * ticksOfRun++ / TicksToFullPush, 1);
        float rising = hips.body.Velocity.Y - ball.Velocity.Y;
        return startsAgain && ticksOfRun < TicksOfCare && rising > RisesFast ? push * FirstPush : push;
    }

    void TurnRunner(Muscle part, Vector3 facing)
    {
        float strength = Posture * Strength(PoseGain.Body);
        bool isNear = Vector3.Dot(part.Up, facing) > 0.5f;
        if (isNear) part.body.AngularVelocity *= 0.2f;
        Turn(part, facing, isNear, 3 * strength, 8 * strength);
    }

    /// <summary>By the controller, in the physics step after a frame whose pose runs.</summary>
    public void RunCycleRotateBall(Vector3 direction, float speedRate, bool isBoosting)
    {
        ball.AngularVelocity = default;
        var way = stepBackEffect ? StepBackDir : IsApproaching ? WayToTarget() : direction;
        var axis = Has(bsGrabJump) ? default : new Vector3(way.Z, 0, -way.X);
        if (Has(bsLifting)) speedRate *= 0.65f;
        if (Has(ssControlBall)) speedRate *= 0.7f;
        var (spin, speed) = Gear(isBoosting);
        if (!UIFightData.IsServerOrLocalGame || ball.Velocity.Length() >= speedRate * applyForce * speed) return;
        StepOverEdges(way);
        spin *= EaseWhilePunching() / MathF.Min(ball.Owner.Scale.X, 1); // a smaller ball has to turn the faster
        ball.topSpin = spin;
        ball.AngularVelocity = axis * spin;
    }

    void StepOverEdges(Vector3 way)
    {
        bool isHeld = way != default && MathF.Abs(Vector3.Dot(ball.Velocity, way)) < TurnsOnTheSpot && humanControl.IsGrounded();
        secondsHeld = isHeld ? secondsHeld + Clock.Step : 0;
        if (secondsHeld < SurelyHeld) return;
        secondsHeld = 0;
        float size = ball.Owner.Scale.X, radius = MuscleTable.All.Ball.Radius * size;
        var above = ball.Position + Vector3.UnitY * (HighestStep * size - radius);
        int ground = Layers.Mask("Ground");
        if (PhysicsQueries.Ray(above, way.Unit, 3 * radius, ground, out _) || !HasGroundOn(way.Unit * BeyondRails)) return;
        foreach (float aside in (ReadOnlySpan<float>)[0, -0.8f, 0.8f])
        {
            var ahead = above + (way.Unit + aside * new Vector3(way.Z, 0, -way.X).Unit) * 1.5f * radius;
            if (!PhysicsQueries.Ray(ahead, -Vector3.UnitY, (HighestStep - LowestStep) * size, ground, out var top)) continue;
            selfRagdoll.StepUpTo(top, way.Unit * OntoStep);
            return;
        }
    }

    /// <summary>Who is near enough doesn't push on. Somebody who lies there has to be nearer, since arms also reach down.</summary>
    Vector3 WayToTarget()
    {
        var way = upperInterestColliderForGrab!.ClosestPoint(spine.Position) - spine.Position;
        bool liesThere = !upperInterestColliderForGrabIsAnEnvironment && way.Y < -ReachDown / 2;
        if (way.Length() < (liesThere ? ReachDown : ReachOfArms)) return default;
        return HasWay(way.Flat) ? way.Flat.Unit : inputDirection;
    }

    /// <summary>Nobody follows their hands over an edge. A wall is no abyss, though there may be nothing below it.</summary>
    bool HasWay(Vector3 way)
    {
        float free = MathF.Min(way.Length(), RoomToStop);
        if (PhysicsQueries.Ray(spine.Position, way, free, groundMask, out var wall)) free = wall.Distance;
        return HasGroundOn(way.Unit * free);
    }

    /// <summary>Radians a second, and the metres a second above which it only rolls along.</summary>
    (float Spin, float Speed) Gear(bool isBoosting)
    {
        if (humanControl.IsCold) return (50 - 0.3f * humanControl.accumulatedColdDamage, 2);
        if (Has(bsDuck)) return (isBoosting ? 15 : 7.5f, 2);
        return isBoosting ? (80, 4.7f) : (40, 4); // a sprinter's last push takes him to 5
    }

    /// <summary>Nobody punches well while running sideways.</summary>
    float EaseWhilePunching()
    {
        if (inputDirection == default || !humanControl.IsPunchingProcess()) return 1;
        float angle = Directions.DegreesBetween(GetBodyFront().Flat, inputDirection);
        return angle <= 90 ? 1 - 0.01f * (Math.Clamp(angle, 15, 90) - 15) : 0.5f - 0.003333f * (Math.Clamp(180 - angle, 15, 90) - 15);
    }
}
