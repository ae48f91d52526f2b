/*
 * Poses the body for held weapons and for damage from cold and current. OnUpdatePhysics calls
 * HoldSpecialPoses before the frame's main pose is chosen, for the hammer, the shivering and the
 * shock, which can act together; HoldingGun is called afterwards, on top of that pose. SpinHammer
 * carries its step, counter and start flag from frame to frame and clears the last two when the
 * swing stops.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Guns point where the player aims; a hammer swings its holder round and round. Cold and current shake the body.</summary>
public partial class CharacterInteraction
{
    const float CowersFromCold = 50, SwingPerSecond = 90, UsualArmSpin = 80, GunArmSpin = 240;

    static readonly Pose gunArm = Pose.Named("gunArm"), gunHead = Pose.Named("gunHead"), hammerPose = Pose.Named("hammer"), cold = Pose.Named("cold"),
        coldChest = Pose.Named("coldChest"), shockSpine = Pose.Named("shockSpine"), shockHips = Pose.Named("shockHips"), shockHead = Pose.Named("shockHead");

    /// <summary>
    /// Neighbours are 45 degrees apart, so counting up goes round. Whole numbers let
    /// StepTowardsFront find a rounded vector by equality; the diagonals are longer than 1, hence
    /// the Unit when they are used.
    /// </summary>
    static readonly Vector3[] vDir = [new(1, 0, 0), new(1, 0, -1), new(0, 0, -1), new(-1, 0, -1), new(-1, 0, 0), new(-1, 0, 1), new(0, 0, 1), new(1, 0, 1)];

    float spinHammerCounter;
    bool pStart;
    int temp;

    /// <summary>A hammer and the cold open the arms wider than they usually go.</summary>
    public void HoldHammerJointLimitChange(bool changeToHoldHammer)
    {
        // False puts back each arm's own default, so the limits needn't be remembered here.
        foreach (var arm in (ReadOnlySpan<Muscle>)[leftForeArm, rightForeArm]) arm.joint.AngularYLimit = changeToHoldHammer ? 80 : arm.DefaultYLimit;
        foreach (var arm in (ReadOnlySpan<Muscle>)[leftUpperArm, rightUpperArm]) arm.joint.HighAngularXLimit = changeToHoldHammer ? 90 : arm.DefaultHighXLimit;
    }

    public void ChangeRightArmAngularVelocity(bool changeToHoldGun) =>
        rightUpperArm.body.topSpin = rightForeArm.body.topSpin = changeToHoldGun ? GunArmSpin : UsualArmSpin;

    void HoldSpecialPoses()
    {
        if (Has(ssHoldHammer))
        {
            head.body.AngularVelocity = default;
            hammerPose.Hold(this, lookDirection);
            HoldHammerJointLimitChange(true);
            SpinHammer();
        }
        if (humanControl.accumulatedColdDamage >= CowersFromCold && !Has(bsUnconcious)) Shiver();
        if (Has(ssElectricShock)) ShakeWithCurrent();
    }

    internal void HoldingGun()
    {
        // The item stick counts only while it is in use and pushed somewhere; otherwise the gun
        // follows the look.
        var aim = humanControl.IsUsingItemAnalogStick && propDirection != default ? propDirection : lookDirection;
        ChangeRightArmAngularVelocity(true);
        // Spin left from the pose before is removed, so that it doesn't carry the arm and head
        // past the aim.
        foreach (var part in (ReadOnlySpan<Muscle>)[rightUpperArm, rightForeArm, rightHand, head]) part.body.AngularVelocity = default;
        gunArm.Hold(this, aim);
        gunHead.Hold(this, aim);
    }

    /// <summary>An eighth of a turn at a time, a little faster once the hammer flies.</summary>
    void SpinHammer()
    {
        spinHammerCounter += Clock.FrameTime * SwingPerSecond;
        if (!humanControl.IsSpinningHammer || !humanControl.AllowInput)
        {
            (spinHammerCounter, pStart) = (0, false);
            // Clearing pStart makes the next swing begin from where the body faces then.
            return;
        }
        if (humanControl.GetPropControllerBaseNewList() is not [var prop, ..]) return;
        float speed = prop.Get<Body>()?.Velocity.Length() ?? 0;
        if (!pStart) temp = StepTowardsFront();
        pStart = true;
        // At 90 a second a step lasts about 0.17 seconds, or 0.13 once the prop moves at 12 or
        // more; a full round of eight takes about 1.3 or 1.1 seconds. The remainder leads from the
        // last direction back to the first.
        if (spinHammerCounter >= (speed >= 12 ? 11.9f : 14.9f)) (temp, spinHammerCounter) = ((temp + 1) % vDir.Length, 0);
        humanControl.MoveLegs(vDir[temp].Unit);
        RunCycleRotateBall(humanControl.stickDir, humanControl.SpeedRate, false);
    }

    int StepTowardsFront()
    {
        var front = GetBodyFront().Unit;
        // A front of (0.7, 0, 0.7) rounds to (1, 0, 1), step 7. A body lying down may give (0, 1,
        // 0), which isn't in the list, and the former step is kept.
        int step = Array.IndexOf(vDir, new Vector3(MathF.Round(front.X), MathF.Round(front.Y), MathF.Round(front.Z)));
        return step < 0 ? temp : step;
    }

    void Shiver()
    {
        cold.Hold(this);
        // The chest's aim has a new random length below 0.4 in each frame, which makes the
        // trembling; the vigour grows with the cold.
        coldChest.Hold(this, aim: spine.Up * (0.4f * Chance.Source.NextSingle()), vigour: humanControl.accumulatedColdDamage);
    }

    void ShakeWithCurrent()
    {
        // Vigour grows with the square: damage 10 gives 200 and a width of 0.07. Unconscious, it
        // is at most 5, and the width hardly exceeds 0.05.
        float damage = humanControl.AccumulatedElectricDamage, speed = damage * damage * 2;
        if (Has(bsUnconcious)) speed = MathF.Min(speed, 5);
        float width = 0.05f + speed / 10000;
        shockSpine.Hold(this, aim: Jerk(width), vigour: speed);
        shockHips.Hold(this, aim: Jerk(width), vigour: speed);
        shockHead.Hold(this, aim: Jerk(0.05f), vigour: speed);
    }

    /// <summary>
    /// Leans at random forwards or backwards by up to `width`; each call draws anew, so spine, hips
    /// and head jerk independently.
    /// </summary>
    Vector3 Jerk(float width) => GetBodyUp() + GetBodyFront() * (width * (2 * Chance.Source.NextSingle() - 1));
}
