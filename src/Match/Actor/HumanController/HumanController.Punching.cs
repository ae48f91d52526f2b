/*
 * Decides whether a punch may begin, picks the hand and drives the arm frame by frame.
 * ActionMain_PunchCondition is the gate; DoPunching then takes a wish from PreferredHand, lets
 * GetPunchOption settle it, and calls Fist or Elbow once a frame. Target, cooldown and limbs
 * belong to _interactionSystem.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>
    /// Seconds since the punch began. Fist leaves gaps: from 0.22 to 0.24 and from 0.34 to 0.42 it
    /// gives the arms no orders.
    /// </summary>
    const float WindUp = 0.12f, Strike = 0.22f, ArmsRestFrom = 0.24f, ArmsRestTo = 0.34f, GuardFrom = 0.42f, PunchEnd = 0.5f;

    public bool IsPunchingProcess() => _isLeftHandPunching || _isRightHandPunching;

    public bool IsAttacking() => IsPunchingProcess() || ContainStatus(bsHeadButting);

    bool ActionMain_PunchCondition() => !_interactionSystem.isPunchInCoolDown && !_interactionSystem.stepBackEffect && _interactionSystem.throwDelay <= 0
        && !(IsLeftArmOverride() && isRightArmOverride()) && ConditionStateCheck(bsPunching);

    /// <summary>Wind-up, strike, and arms that come to rest; an elbow for whoever stands behind.</summary>
    public IEnumerator DoPunching()
    {
        var body = _interactionSystem;
        if (body.isPunchInCoolDown || body.stepBackEffect) yield break;
        body.DoStaminaDamageToAllGrabber(PlayerConstSettings.HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_PUNCH);
        var target = body.upperInterestCollider.Exists() ? body.upperInterestCollider : null;
        var place = body.upperInterestPosition;
        punchMark.SetTarget(target is null ? "" : body.upperInterestColliderPlayerUID);

        int hand = body.GetPunchOption(PreferredHand(target, place));
        // Here 0 means that no hand can punch, while a 0 from PreferredHand only leaves the choice
        // open.
        if (hand == 0) yield break;
        bool isLeft = hand < 0;
        // Only after PreferredHand has read the old time, or every punch would count as a quick
        // one.
        body.SetPreviousPunchTime((float)Clock.RealTime);
        var build = Build.Of(GetRoleBodyID());
        StartRoutine(body.DoPunching(!isLeft, build.PunchSeconds, build.PunchPause));

        var (fist, shoulder) = isLeft ? (body.leftHand, body.leftUpperArm) : (body.rightHand, body.rightUpperArm);
        float distance = target is null ? 0 : (place - body.head.Position).Length();
        // At 2.5 both hold; at 3.5 a step is needed but the target is out of reach, so no lunge
        // follows. Without a target the distance is 0, which counts as in reach.
        var (needsStep, isInReach) = (distance > 1.8f, distance <= 3);
        if (target is not null && isInReach) body.LungeAt(target, place);
        // Settled once before the loop, so a target that moves can't turn a fist into an elbow
        // halfway.
        bool isBehind = target is not null && Angle(place - shoulder.Position, body.GetBodyFront()) > 120;
        for (float time = 0; time < PunchEnd && ConditionStateCheck(); time += Clock.FrameTime)
        {
            if (isBehind) Elbow(time);
            else Fist(time);
            yield return null;
        }

        void Elbow(float time)
        {
            // Between the strike and GuardFrom, say at 0.3, the elbow goes back to the ready pose.
            if (time is >= WindUp and < Strike) body.ArmActionElbowing(isLeft, 1, target, place, isInReach);
            else if (time >= GuardFrom) body.UpdatePhysicsResetElbowing(isLeft, target);
            else body.UpdatePhysicsElbowingReady(isLeft, target, isInReach);
        }

        void Fist(float time)
        {
            if (time < WindUp) body.UpdatePhysicsPunchReady(isLeft, target, place, needsStep, isInReach);
            else if (time < Strike)
            {
                if (target is not null) DoSomeHarmfulMotionWhenInvisible();
                var direction = target is null ? default : Vector3.Normalize(place - fist.Position);
                body.UpdatePhysicsThrowPunch(isLeft, 1, target, place, needsStep, direction, isInReach);
            }
            else if (time is >= ArmsRestFrom and < ArmsRestTo) RestArms();
            else if (time >= GuardFrom) body.UpdatePhysicsResetPunch(isLeft, target);
        }
    }

    /// <summary>-1 for a target far on the left and for the air, 1 for one far on the right. Quick punches alternate.</summary>
    int PreferredHand(Collider? target, Vector3 place)
    {
        var body = _interactionSystem;
        if (Clock.RealTime - body.GetPreviousPunchTime() < body.continuousPunchTimeThreshold) return 0;
        if (target is null) return -1;
        var right = Vector3.Normalize(body.GetBodyRight());
        // Below -0.9 the target lies within about 26 degrees of straight left, seen from the right
        // hand.
        if (Vector3.Dot(right, Vector3.Normalize(place - body.rightHand.Position)) < -0.9f) return -1;
        return Vector3.Dot(-right, Vector3.Normalize(place - body.leftHand.Position)) < -0.9f ? 1 : 0;
    }

    /// <summary>They stop, or go along with the trunk.</summary>
    void RestArms()
    {
        var body = _interactionSystem;
        var trunk = body.spine.body.Velocity;
        foreach (var arm in (ReadOnlySpan<Muscle>)[body.leftHand, body.leftForeArm, body.leftUpperArm, body.rightHand, body.rightForeArm, body.rightUpperArm])
            arm.body.Velocity = trunk;
    }

    /// <summary>
    /// In degrees. A vector of no length gives 90, so it never counts as behind; the clamp keeps
    /// rounding from making Acos return NaN.
    /// </summary>
    static float Angle(Vector3 a, Vector3 b) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / MathF.Max(a.Length() * b.Length(), 1e-6f), -1, 1)) * 180 / MathF.PI;
}
