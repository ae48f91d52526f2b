using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>What is under the ball, and whether the puppet has left the world.</summary>
public partial class CharacterInteraction
{
    const float SecondsBetweenProbes = 0.2f, GapUnderBall = 0.1f, BelowStage = -0.7f;

    /// <summary>Metres a second down from which on somebody falls, and metres below whom nothing catches them any more.</summary>
    const float Falls = 1, DeepestFloor = 12;

    /// <summary>What the ball may roll on; other puppets are none of it.</summary>
    public int groundMask = Layers.Mask("Default", "Dynamic", "Ground", "Wall", "Static", "StaticGrab");

    /// <summary>Right after a jump or a landing the ground doesn't count.</summary>
    public float groundCheckDelay { get; private set; }

    public void DelayGroundCheck(float seconds) => groundCheckDelay = seconds;

    /// <summary>Square to what is under the ball.</summary>
    Vector3 offGround = Vector3.UnitY;

    readonly RayHit[] hits = new RayHit[16];
    float ballCheckInteveral, secondsBelow;

    void CheckBallOnGround()
    {
        if (ballCheckInteveral > 0)
        {
            ballCheckInteveral -= Clock.FrameTime;
            return;
        }
        ballCheckInteveral = SecondsBetweenProbes;
        float length = (MuscleTable.All.Ball.Radius + GapUnderBall) * ball.Owner.Scale.X;
        int count = PhysicsQueries.RayAll(ball.Position, -Vector3.UnitY, length, groundMask, hits);
        offGround = count > 0 ? hits[0].Normal : Vector3.UnitY;
        humanControl.SetBallGrounded(hits.AsSpan(0, count).ContainsOther(selfRagdoll));
        var down = ball.Position - hips.Position;
        int between = selfRagdoll.IsLimp ? 0 : PhysicsQueries.RayAll(hips.Position, down, down.Length(), Layers.Mask("Ground"), hits);
        selfRagdoll.ComeOffFrom(hits.AsSpan(0, between));
    }

    /// <summary>Below the stage one falls, unless one has something in the hands or is held.</summary>
    public bool FallsOut => hips.ActingBody.Position.Y < BelowStage && !humanControl.IsGrabbing() && !Has(BaseStatus.bsBeenGrabbed);

    /// <summary>Off the stage, though not out yet. Whoever hangs on its edge may come back.</summary>
    public bool IsGone => !humanControl.IsGrounded() && hips.ActingBody.Velocity.Y < -Falls
        && !PhysicsQueries.Ray(spine.Position, -Vector3.UnitY, DeepestFloor, Layers.Mask("Ground"), out _);

    /// <summary>Who stays there is caught by a limb, and out.</summary>
    bool IsCaughtBelow()
    {
        const float Patience = 3;
        secondsBelow = FallsOut ? secondsBelow + Clock.FrameTime : 0;
        return secondsBelow > Patience;
    }

    bool CheckPlayerDead()
    {
        var place = spine.ActingBody.Position;
        if (!IsCaughtBelow() && !CheckDeadZoneInInteraction(place) && ActorEvents.OnCheckActorPositionOutOfBound?.Invoke(place) != true) return false;
        humanControl.OnCharacterDead();
        return true;
    }
}

static class RayHits
{
    public static bool ContainsOther(this Span<RayHit> hits, PuppetRig self)
    {
        foreach (var hit in hits)
            if (!self.ContainsHitCollider(hit.Collider)) return true;
        return false;
    }
}
