/*
 * Moves the limbs through the run cycle and chooses between the run and stand statuses.
 * UpdateRunPose first sets the length of a phase, then lets RunCycleUpdate advance the timer, and
 * only then has Swing blend the limb poses from that timer. BeginRun sets the spacing between the
 * limbs, which lasts because all four step on together. RunCheck works apart from this, on
 * moveSpeed and ground contact.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Phases of a limb in the run.</summary>
public enum MovementPose { Bent, Forward, Straight, Behind }

/// <summary>The gait: limbs swing through four phases, each leg together with the opposite arm. It looks like running; what moves the puppet is the ball.</summary>
public partial class CharacterInteraction
{
    const float SecondsOfPhase = 0.24f, SecondsOfBoostedPhase = 0.16f, SpeedRateThatShortens = 1.5f;

    /// <summary>
    /// Indexed by the numeric value of MovementPose, with names built from limb and phase, such as
    /// legBent. Renaming or reordering the enum therefore changes which poses are found.
    /// </summary>
    static readonly Pose[] legPhases = Phases("leg"), armPhases = Phases("arm"), duckArmPhases = Phases("duckArm"), fireArmPhases = Phases("fireArm");
    static readonly Pose crazyArm = Pose.Named("crazyArm");

    /// <summary>
    /// cycleSpeed is the length of a phase in seconds, so a larger value means slower limbs.
    /// </summary>
    float cycleTimer, cycleSpeed;

    /// <summary>Whoever stops goes on looking where they ran, struck or aimed last.</summary>
    Vector3 keptFront;

    MovementPose leftLegPose = MovementPose.Straight, rightLegPose = MovementPose.Bent, leftArmPose = MovementPose.Bent, rightArmPose = MovementPose.Straight;

    /// <summary>By the controller, when a run begins: either foot may be the first.</summary>
    public void BeginRun()
    {
        (ticksOfRun, startsAgain) = (0, decayTime < 1);
        bool isLeftFirst = Chance.Source.Next(2) == 1;
        leftLegPose = rightArmPose = isLeftFirst ? MovementPose.Bent : MovementPose.Straight;
        rightLegPose = leftArmPose = isLeftFirst ? MovementPose.Straight : MovementPose.Bent;
    }

    void UpdateRunPose(Vector3 direction, float speedRate, bool isBoosting)
    {
        (decayTime, keptFront) = (0, direction);
        // Cold goes before boosting: 100 of accumulated damage gives 0.3 + 0.1 = 0.4 seconds a
        // phase, boosting or not.
        cycleSpeed = humanControl.IsCold ? 0.3f + 0.001f * humanControl.accumulatedColdDamage : isBoosting ? SecondsOfBoostedPhase : SecondsOfPhase;
        // At a rate of 3, a phase of 0.24 seconds shrinks to 0.24 * 1.5 / 3 = 0.12.
        if (speedRate > SpeedRateThatShortens) cycleSpeed *= SpeedRateThatShortens / speedRate;
        RunCycleUpdate();
        allowRunPose = true;
        RunBodyPoseUpdate(direction);
        if (Has(bsDuck) && isBoosting) return;
        Swing(legPhases, false, rightLegPose);
        Swing(legPhases, true, leftLegPose);
        if (!afterThrow && !humanControl.isRightArmOverride()) SwingArm(false, rightArmPose, direction);
        if (!afterThrow && !humanControl.IsLeftArmOverride()) SwingArm(true, leftArmPose, direction);
    }

    void RunCycleUpdate()
    {
        if (cycleTimer < cycleSpeed)
        {
            cycleTimer += Clock.FrameTime;
            return;
        }
        // Subtracted, not zeroed, so that the overshoot counts towards the next phase.
        cycleTimer -= cycleSpeed;
        (leftLegPose, rightLegPose, leftArmPose, rightArmPose) = (Next(leftLegPose), Next(rightLegPose), Next(leftArmPose), Next(rightArmPose));
        // The legs are two phases apart, so one of them reaches Straight at every second change,
        // twice in a full cycle.
        if (leftLegPose == MovementPose.Straight || rightLegPose == MovementPose.Straight)
            GameEvents.onPlayerWalkOrRun?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
    }

    void SwingArm(bool isLeft, MovementPose phase, Vector3 direction)
    {
        if (Has(ssFire)) fireArmPhases[(int)phase].HoldSide(this, isLeft);
        else if (Has(nsCastSkillPhysicalDriven)) return; // the skill's pose has the arms
        else if (Has(ssCrazy)) crazyArm.HoldSide(this, isLeft);
        else if (grabbingProcess) return;
        else if (Has(bsDuck)) duckArmPhases[(int)phase].HoldSide(this, isLeft, direction);
        else Swing(armPhases, isLeft, phase);
    }

    /// <summary>In the first half of a phase the last one fades out; limbs are loosest then.</summary>
    void Swing(Pose[] phases, bool isLeft, MovementPose phase)
    {
        float half = cycleSpeed / 2;
        bool isFading = cycleTimer < half;
        // With phases of 0.24 seconds, at 0.03 the new pose weighs 0.03 and the last one 0.12 -
        // 0.03 = 0.09; from 0.12 on the new one weighs 1. Adding 3 modulo 4 goes one phase back,
        // from Bent to Behind.
        phases[(int)phase].HoldSide(this, isLeft, weight: isFading ? cycleTimer : 1);
        if (isFading) phases[((int)phase + 3) % 4].HoldSide(this, isLeft, weight: half - cycleTimer);
    }

    void RunCheck()
    {
        bool isGrounded = humanControl.IsGrounded();
        if (humanControl.IsDoingJump || Has(bsJump) && !humanControl.IsGrounded(ignoreGroundCheckDelay: true)) return;
        // A fall ends only on the ground; until then moveSpeed is not looked at.
        if (Has(bsFall))
        {
            if (isGrounded) humanControl.AddStatus(bsNormal);
        }
        else if (moveSpeed > 0.1f && isGrounded) humanControl.AddStatus(bsRun);
        else if (moveSpeed < 0.1f || !(Has(bsOffBalance) || Has(bsUnconcious) || Has(nsEnlarge) || Has(ssAutoJumpUp))) humanControl.AddStatus(bsNormal);
    }

    static MovementPose Next(MovementPose phase) => (MovementPose)(((int)phase + 1) % 4);

    static Pose[] Phases(string limb) => [.. Enum.GetNames<MovementPose>().Select(phase => Pose.Named(limb + phase))];
}
