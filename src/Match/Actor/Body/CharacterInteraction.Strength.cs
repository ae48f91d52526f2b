/*
 * Keeps the factors that scale the puppet's forces, and drains or refills stamina. ApplyForceMod
 * moves the factors according to status, and Strength multiplies them for whoever asks. Weaken and
 * Ramp change the factor of the whole body, the first only downwards, the second by small steps up
 * to a cap. UpdateStamina handles grip and breath, and makes hands let go when their grip is
 * spent.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;
using static Knockabout.Match.Setup.PlayerConstSettings;

namespace Knockabout.Match.Actor;

/// <summary>How much force the body has at the moment, and how long hands and breath last.</summary>
public partial class CharacterInteraction
{
    /// <summary>Of the time for getting up, or one would stand about for the rest of it.</summary>
    const float SecondsToComeRound = 0.8f;

    const float GripLostToBoosters = 24, GripLostToRunners = 16;
    /// <summary>
    /// Points a second, and only on the ground: a free hand recovers eight times as fast as one
    /// that holds.
    /// </summary>
    const float GripGainedWhileFree = 80, GripGainedWhileHolding = 10;

    /// <summary>From 0, limp, to 1: of the whole body, after hits, and of the head after hits.</summary>
    public float applyForce { get; private set; } = 1;
    float applyForceBeenHit = 1, applyForceBeenHitHead = 1;

    /// <summary>Whoever swings up into a handstand has some swing left.</summary>
    float applyForceHandStand = 1.6f;

    /// <summary>
    /// The factors multiply: applyForce 0.5 after a hit at 0.6 leaves 0.3. Other gains get 1 and
    /// ignore weakness, even when frozen.
    /// </summary>
    internal float Strength(PoseGain gain) => gain switch
    {
        PoseGain.Force => applyForce,
        PoseGain.Body => applyForce * applyForceBeenHit,
        PoseGain.Head => applyForce * applyForceBeenHitHead,
        _ => 1,
    };

    /// <summary>
    /// decayTime at 1 tells Settle that the body is already at rest, so it brakes nothing.
    /// </summary>
    public void ResetApplyForce()
    {
        (applyForce, applyForceBeenHit, applyForceBeenHitHead) = (1, 1, 1);
        (boostingForce, decayTime) = (0, 1);
    }

    /// <summary>Force comes back by and by, up to what the status allows.</summary>
    void ApplyForceMod()
    {
        // Leaves early, so recovery from hits and the handstand swing pause as well.
        if (Has(ssFrozen))
        {
            applyForce = 0;
            return;
        }
        if (Has(bsOffBalance) || Has(bsUnconcious) || Has(bsFall)) Ramp(0.1f);
        else if (Has(nsGettingUp)) Ramp(humanControl._ragdollControl.currentRebalanceTimer < SecondsToComeRound ? 0.1f : 1);
        else if (Has(bsDancing) || Has(nsEnlarge) || Has(nsCastSkillAnimationDriven) || Has(nsCastSkillPhysicalDriven)) Ramp(0.5f);
        if (Has(nsGettingUp)) groundCheckDelay = 0.6f;
        else if (Has(bsDancing)) groundCheckDelay = 0.2f;
        // Overrides the steps above. The order matters: with Normal or Run as well, the next line
        // still adds its step to the 0.2.
        if (Has(ssWrathJump)) applyForce = 0.2f;
        if (Has(bsNormal) || Has(bsRun)) Ramp(1);
        if (!stepBackEffect) RecoverFromHits();
        SwingUp();
    }

    public void Weaken(float most) => applyForce = MathF.Min(applyForce, most);

    /// <summary>
    /// Rises by 0.5 a second, so 0 to 1 takes two seconds, but a lower cap applies at once: from 1,
    /// Ramp(0.1) gives 0.1.
    /// </summary>
    public void Ramp(float most) => applyForce = Math.Clamp(applyForce + 0.5f * Clock.FrameTime, 0, most);

    void RecoverFromHits()
    {
        applyForceBeenHit = MathF.Min(applyForceBeenHit + Clock.FrameTime, 1);
        applyForceBeenHitHead = MathF.Min(applyForceBeenHitHead + 0.5f * Clock.FrameTime, 1);
    }

    void SwingUp()
    {
        if (!Has(bsClimbing))
        {
            applyForceHandStand = 1.6f;
            return;
        }
        Ramp(0.5f);
        // Drops from 1.6 to 1.3 in about 0.06 seconds, then to 1 in about 0.3 more.
        applyForceHandStand = applyForceHandStand > 1.3f ? applyForceHandStand - 5 * Clock.FrameTime : MathF.Max(applyForceHandStand - Clock.FrameTime, 1);
    }

    void UpdateStamina()
    {
        var actor = humanControl._humanActor;
        bool isGrounded = humanControl.IsGrounded();
        foreach (bool isLeft in (ReadOnlySpan<bool>)[true, false])
        {
            bool holds = JointOf(isLeft).Exists();
            // Off the ground a hand that holds nothing neither gains nor loses.
            if (isGrounded) actor.RecoverHandStamina(isLeft, Clock.FrameTime * (holds ? GripGainedWhileHolding : GripGainedWhileFree));
            else if (holds) actor.DoHandStaminaDamage(isLeft, Clock.FrameTime * HANDSTAMINA_USAGE_PERSECOND_WHEN_CLIMBING);
        }
        // Checked after the drain, so a hand lets go in the same frame in which its grip runs out.
        bool isLeftSpent = holdsLeft && humanControl.GetHandStamina(true) <= 0, isRightSpent = holdsRight && humanControl.GetHandStamina(false) <= 0;
        if (isLeftSpent || isRightSpent) humanControl.DoReleaseGrabbedStuff(isLeftSpent, isRightSpent, false);

        actor.RecoverStamina(Clock.FrameTime * STAMINA_RECOVERAGE_PERSECOND);
        if (humanControl.IsBoosting && Has(bsRun)) actor.ConsumeStamina(Clock.FrameTime * STAMINA_COST_PERSECOND_WHEN_RUNNING);
        if (humanControl.GetStamina() <= 0) humanControl.RunOutOfBreath();
    }

    /// <summary>A captive who struggles wears out the hands that hold him.</summary>
    public void DoStaminaDamageToAllGrabber(float staminaDamage)
    {
        // The group of the holding hand decides which of the holder's two grips is worn.
        foreach (var hand in humanControl.beenGrabbedMuscles)
            hand.puppet.humanControl?._humanActor.DoHandStaminaDamage(hand.detailGroup == DetailGroup.LeftHand, staminaDamage);
    }

    public void ForceAllGrabberToReleaseGrab()
    {
        // Loops over a copy, because a release may change the list, and changing a list while it
        // is enumerated throws.
        foreach (var hand in humanControl.beenGrabbedMuscles.ToArray()) hand.puppet.humanControl?.DoReleaseGrabbedStuff(true, true, false);
    }
}
