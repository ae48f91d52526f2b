/*
 * Moves arms, chest and head through a punch. DoPunching is the coroutine that keeps the punching
 * state, the cooldown and the hit flag of the hand, while the UpdatePhysics methods pose and push
 * the body in wind-up, blow and return. All three phases renew punchTargetNull, and the first two
 * also note where the target is. GetPunchOption chooses the hand and remembers the choice, so that
 * punches can alternate.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>The controller times a punch; here is what the body does in it.</summary>
public partial class CharacterInteraction
{
    const float ShoulderOffset = 0.5f;

    static readonly Pose punchReady = Pose.Named("punchReady"), faceClosely = Pose.Named("faceClosely"), turnChest = Pose.Named("turnChest"), punchGuard = Pose.Named("punchGuard");

    public bool isPunchInCoolDown;

    /// <summary>Punches within so many seconds alternate, wherever the target stands.</summary>
    public float continuousPunchTimeThreshold = 1.5f;

    /// <summary>
    /// Keeps the last position noted even when the target is gone, so it means something only while
    /// punchTargetNull is false.
    /// </summary>
    Vector3 punchTarget;
    bool punchTargetNull = true, _isLeftHandHitting, _isRightHandHitting, _previousPunchLeft;
    float _previousPunchTime = float.NegativeInfinity;

    public float GetPreviousPunchTime() => _previousPunchTime;

    public void SetPreviousPunchTime(float inputTime) => _previousPunchTime = inputTime;

    public bool GetLeftHandHitting() => _isLeftHandHitting;

    public bool GetRightHandHitting() => _isRightHandHitting;

    public void SetLeftHandHitting() => _isLeftHandHitting = ReportHit();

    public void SetRightHandHitting() => _isRightHandHitting = ReportHit();

    /// <summary>-1 for the left hand, 1 for the right one, 0 if both are busy.</summary>
    public int GetPunchOption(int preferredSide)
    {
        bool isLeftBusy = humanControl.IsLeftArmOverride(), isRightBusy = humanControl.isRightArmOverride();
        // With one arm busy the other punches, whatever was preferred, and _previousPunchLeft
        // stays as it was.
        if (isLeftBusy || isRightBusy) return isLeftBusy && isRightBusy ? 0 : isLeftBusy ? 1 : -1;
        // A preference of 0 takes turns: the field starts false, so the first such punch is left
        // (-1) and the next right (1).
        _previousPunchLeft = preferredSide == 0 ? !_previousPunchLeft : preferredSide < 0;
        return _previousPunchLeft ? -1 : 1;
    }

    /// <summary>
    /// The second wait is the rest of the punch, so punchDur should be no shorter than
    /// punchCoolDown. With 0.5 and 0.3 seconds the cooldown ends at 0.3 and the punch at 0.5.
    /// </summary>
    public IEnumerator DoPunching(bool isRightPunch, float punchDur, float punchCoolDown)
    {
        decayTime = 1;
        humanControl.SetPunching(isRightPunch, true);
        GameEvents.onPlayerPunch?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
        isPunchInCoolDown = true;
        yield return Wait.Seconds(punchCoolDown);
        isPunchInCoolDown = false;
        yield return Wait.Seconds(punchDur - punchCoolDown);
        humanControl.SetPunching(isRightPunch, false);
        // The other hand may be in a punch of its own, so its hit flag is left alone.
        if (isRightPunch) _isRightHandHitting = false;
        else _isLeftHandHitting = false;
    }

    public void UpdatePhysicsPunchReady(bool isLeft, Collider? target, Vector3 targetPosition, bool needSlide, bool punchAvail)
    {
        punchReady.HoldSide(this, isLeft);
        NotePunchTarget(target, targetPosition, punchAvail);
        if (punchAvail && target.Exists()) TurnShoulder(targetPosition, isLeft ? ShoulderOffset : -ShoulderOffset);
        FaceClosely(target);
    }

    public void UpdatePhysicsThrowPunch(bool isLeft, float forceModifier, Collider? target, Vector3 targetPosition, bool needSlide, Vector3 punchDir, bool punchAvail)
    {
        if (punchAvail && needSlide) StepTowards(targetPosition);
        Build.PunchPose.HoldSide(this, isLeft);
        var (upper, fore, hand) = Arm(isLeft);
        if (!punchAvail || !target.Exists())
        {
            // Without a target an available punch swings at a point before the chest; an
            // unavailable one just follows punchDir.
            var way = punchAvail ? SwingIntoAir(hand, isLeft) : punchDir;
            Push(upper, way * -4 * forceModifier);
            Push(hand, way * 8 * forceModifier);
        }
        else
        {
            // The offset has the opposite sign to the wind-up, so the chest swings through with
            // the blow.
            TurnShoulder(targetPosition, isLeft ? -ShoulderOffset : ShoulderOffset);
            // Only the upward part is capped; Unit then restores full length, so a steep punch
            // becomes flatter but not weaker.
            var way = (punchDir with { Y = MathF.Min(punchDir.Y, Build.HighestPunch) }).Unit;
            Push(upper, way * -2 * forceModifier);
            // For a blow well behind the body the forearm is driven instead of the hand.
            Push(Vector3.Dot(way, GetBodyFront()) > -0.5f ? hand : fore, way * Build.FistSpeed * forceModifier);
        }
        NotePunchTarget(target, targetPosition, punchAvail);
        if (Build.FacesTarget) FaceClosely(target);
    }

    /// <summary>The fist comes back to where it guards the face.</summary>
    public void UpdatePhysicsResetPunch(bool isLeft, Collider? target)
    {
        punchGuard.HoldSide(this, isLeft);
        punchTargetNull = !target.Exists();
    }

    Vector3 SwingIntoAir(Muscle hand, bool isLeft)
    {
        // Both hands share this goal, and the sideways term in the return then shifts them in
        // opposite directions.
        var goal = spine.Position + spine.Up - spine.Right;
        return (goal - hand.Position + spine.Forward * (isLeft ? -1 : 1) / 1.5f).Unit;
    }

    void TurnShoulder(Vector3 target, float offset)
    {
        if (targetIsEnemy && humanControl.IsGrounded()) turnChest.Hold(this, target - spine.Position + offset * spine.Forward);
    }

    void FaceClosely(Collider? target)
    {
        if (target.Exists()) faceClosely.Hold(this, (target.ClosestPoint(head.Position) - head.Position).Unit);
    }

    void NotePunchTarget(Collider? target, Vector3 position, bool isInReach)
    {
        // A target out of reach still has its position stored, but counts as none.
        punchTargetNull = !target.Exists() || !isInReach;
        if (target.Exists()) punchTarget = position;
    }

    /// <summary>
    /// Raises the event on every call, even if the hand's flag is already set; the result is what
    /// the setters store.
    /// </summary>
    bool ReportHit()
    {
        GameEvents.onPlayerPunchHit?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
        return true;
    }
}
