using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Off the ground, off a hold, and the flat dash of some skills.</summary>
public partial class CharacterInteraction
{
    const float SecondsForQuickJump = 0.2f, SecondsToTakeOff = 0.5f, SecondsAfterLanding = 0.2f;
    const int TicksOfArmPose = 30, TicksOfDash = 20, BrakesFrom = 18, BrakesUntil = 15, GivesWayFrom = 13;

    static readonly Pose stretch = Pose.Named("stretch"), airAhead = Pose.Named("airAhead"), airCurled = Pose.Named("airCurled"), airArms = Pose.Named("airArms"),
        airLegsCarrying = Pose.Named("airLegsCarrying");

    /// <summary>How far a jump is steered, and how high it goes: 40 is some 0.8 m, and robots count on it (WalkGrid.HighestJump).</summary>
    public float jumpMoveForce = 0.02f, jumpUpForce = 40;

    bool canJump, onceNotGrounded, cushionsLanding;
    int ticksInTheAir, quickJumpCounter;
    Vector3 jumpDir;

    /// <summary>A dash has just begun, and no blow stops it.</summary>
    bool IsDashing => humanControl.IsQuickJumping && quickJumpCounter > GivesWayFrom;

    /// <summary>By the controller, on its scheduler. The push-off itself comes with the first moment in the air.</summary>
    public IEnumerator DoJumpUp(float duration)
    {
        ActorEvents.OnActorJump?.Invoke(humanControl.GetActorUID());
        GameEvents.onPlayerJumpUp?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
        humanControl.GoOnJumping(canQuickJump: true);
        (canJump, onceNotGrounded) = (true, false);
        fallTimer -= duration / 2;
        humanControl.AddStatus(bsJump);
        // Whoever can't take off, as they lie or are held, would stand rooted for the rest of it.
        for (float time = 0; time < duration && humanControl.IsDoingJump && (onceNotGrounded || time < SecondsToTakeOff); time += Clock.FrameTime)
        {
            humanControl.GoOnJumping(canQuickJump: time < SecondsForQuickJump);
            onceNotGrounded |= !humanControl.IsGrounded(ignoreGroundCheckDelay: true);
            yield return null;
        }
        EndJump();
    }

    /// <summary>Arms a second push-off, along the aim of the last small skill.</summary>
    public void DoQuickJump()
    {
        canJump = true;
        humanControl.BeginQuickJump();
    }

    /// <summary>By the controller, once a frame: a jump ends on the ground, or with a hold on something.</summary>
    public void UpdateJumpStates()
    {
        if (!humanControl.IsDoingJump || !onceNotGrounded) return;
        bool hasLanded = humanControl.IsGrounded();
        if (!hasLanded && !(humanControl.IsGrabbing() && humanControl.CanClimb())) return;
        EndJump();
        if (hasLanded) GameEvents.onPlayerJumpLanded?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
    }

    void EndJump()
    {
        humanControl.EndJump();
        humanControl.RemoveStatus(bsGrabJump);
        groundCheckDelay = SecondsAfterLanding;
        canJump = false; // a push-off that never came would come in the next fall
    }

    void Fly()
    {
        if (humanControl.IsQuickJumping) UpdateQuickJumping();
        else UpdateJumping();
    }

    void UpdateJumping()
    {
        float reach = jumpMoveForce * (moveSpeed > 0 ? 2 : 1) * (humanControl.IsBoosting && !Has(ssAutoJumpUp) && !Has(bsGrabJump) ? 2 : 1);
        if (canJump) TakeOff(reach);
        PushTrunk(inputDirection * reach);
        if (!Has(ssWrathJump)) stretch.Hold(this);
        HoldAirPose(inputDirection != default);
        if (Has(bsLifting)) airLegsCarrying.Hold(this);
        else if (Has(ssAutoJumpUp)) ComeDownOnSomebody();
        else Build.AirLegsPose.Hold(this);
        PushTrunk(inputDirection * reach * (Has(ssAutoJumpUp) ? 2.5f : 0.5f));
    }

    void TakeOff(float reach)
    {
        Launch();
        float lift = jumpUpForce / 3;
        if (Has(bsGrabJump) && !Has(bsHandStand))
        {
            PushTrunk(inputDirection * reach / 2);
            lift *= !humanControl.IsGrounded() ? 1.3f : GetBodyUp().Y > 0.996f ? 1 : 0.7f;
        }
        else if (Has(ssAutoJumpUp))
        {
            humanControl.ClearVelocityOfAllRigidbody();
            lift *= humanControl.AutoJumpForceMultiplier;
        }
        else PushTrunk(inputDirection * reach * 2.5f);
        PushTrunk(new(0, lift, 0));
        DoStaminaDamageToAllGrabber(PlayerConstSettings.HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_JUMP);
        canJump = false;
    }

    void UpdateQuickJumping()
    {
        if (canJump) Dash();
        quickJumpCounter--;
        inputDirection = jumpDir;
        if (quickJumpCounter is >= BrakesUntil and <= BrakesFrom) humanControl.AddForceOnAllRigidbody(jumpDir * -3, ForceMode.VelocityChange, onlyOnce: true, immunityStatus: true);
        PushTrunk(jumpDir * jumpMoveForce * 1.5f);
        stretch.Hold(this);
        HoldAirPose(isSteered: true);
        Build.AirLegsPose.Hold(this);
        if (cushionsLanding && quickJumpCounter <= BrakesUntil && (humanControl._isLeftLegGrounded || humanControl._isRightLegGrounded)) Cushion();
    }

    void Dash()
    {
        const float Fling = 800 * 2.3f;
        humanControl.ClearVelocityOfAllRigidbody();
        jumpDir = smallSkillDirection;
        PushTrunk(jumpDir * jumpMoveForce * (2.5f + Fling) + new Vector3(0, jumpUpForce / 3 * 1.3f * 0.7f, 0));
        DoStaminaDamageToAllGrabber(PlayerConstSettings.HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_JUMP);
        (canJump, quickJumpCounter, cushionsLanding) = (false, TicksOfDash, true);
    }

    /// <summary>Takes the worst out of a touchdown.</summary>
    void Cushion()
    {
        const float Most = 6;
        cushionsLanding = false;
        foreach (var body in (ReadOnlySpan<Body>)[spine.body, hips.body, head.body, ball])
        {
            var speed = body.Velocity;
            body.Velocity = speed - new Vector3(jumpDir.X * MathF.Min(MathF.Abs(speed.X), Most), MathF.Min(-Most, speed.Y), jumpDir.Z * MathF.Min(MathF.Abs(speed.Z), Most));
        }
    }

    void HoldAirPose(bool isSteered)
    {
        (isSteered ? airAhead : airCurled).Hold(this, inputDirection);
        if (ticksInTheAir++ < TicksOfArmPose) airArms.Hold(this);
    }

    void PushTrunk(Vector3 speed)
    {
        Push(spine, speed);
        Push(hips, speed);
    }
}
