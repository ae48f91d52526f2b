/*
 * Turns a blow from another puppet or from moving scenery into soft muscles, pushes, a step back
 * or a flight. ApplyBeenHit first stores the way of the blow in StepBackDir, which KnockBack,
 * TossSleeper and StartSteppingBack read, so it must be set before they run. Sleepers are left to
 * the luck of TossSleeper, while those awake may step back by the coroutine DoStepBackAction; the
 * push on the struck part comes last. stepBackEffect stands while that coroutine runs, and
 * slidesUntil prolongs IsShoved a little after it.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What a blow does to the body that it meets.</summary>
public partial class CharacterInteraction
{
    const float Felt = 0.1f, Thump = 0.3f, KnocksBackFrom = 0.2f, StrongPower = 1.3f, LeastInTutorial = 0.25f, LeastRise = 0.3f;

    /// <summary>Seconds for which the feet slide on after a step back.</summary>
    const float SlidesOn = 0.1f;

    /// <summary>The body steps back by itself; nobody punches meanwhile.</summary>
    public bool stepBackEffect;

    /// <summary>Thrown back, or still sliding: a jump would come to nothing, or be carried off as far as the blow goes.</summary>
    public bool IsShoved => stepBackEffect || Clock.Time < slidesUntil;

    /// <summary>Away from whoever struck last.</summary>
    Vector3 StepBackDir;
    Routine? stepBackHandle;
    /// <summary>
    /// Lies before any clock time, so nobody counts as shoved until a first step back has ended.
    /// </summary>
    double slidesUntil = double.NegativeInfinity;

    /// <param name="knockOutValue">Share of a knock-out that the blow was worth.</param>
    public void ApplyBeenHit(DetailGroup detailGroup, PuppetRig enemyRig, Muscle enemy, Contact contact, float knockOutValue, HumanController enemyController, bool isCritical)
    {
        var attacker = enemyController._interactionSystem;
        StepBackDir = WayOfBlow(enemyRig, enemy, attacker).Flat.Unit;
        GoSoft(detailGroup, knockOutValue);
        if (enemy.group == MuscleGroup.Hand && enemyController.IsGrounded() && !attacker.stepBackEffect) attacker.FollowThrough(enemy, StepBackDir * knockOutValue);
        // A frozen body has gone soft by now and the attacker's arm has followed through, but it
        // is neither moved nor shown as hit.
        if (selfRagdoll.isFrozen) return;

        if (knockOutValue > Thump) GameEvents.onPlayerGetThump?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
        bool isPowered = enemyController.ContainStatus(ssPowerUp);
        // 0.25 lies above Felt, so in a lesson even a touch shows its effect and can start a step
        // back.
        if (!isPowered && UIFightData.Kind == MatchKind.Lesson) knockOutValue = MathF.Max(knockOutValue, LeastInTutorial);
        // KnockBack rolls the dice and pushes by itself, so it must run only for a powered
        // attacker, and once a blow.
        bool isFlung = isPowered && KnockBack(knockOutValue, enemyController);
        if (knockOutValue > Felt) ShowBlow(isFlung ? "PunchHitS" : isCritical ? "PunchHitC" : "PunchHit", attacker, enemy, contact, knockOutValue);
        if (Has(bsUnconcious)) knockOutValue = TossSleeper(knockOutValue);
        else if (!isPowered && knockOutValue > Felt && !stepBackEffect && !attacker.stepBackEffect && !IsDashing) StartSteppingBack(knockOutValue);
        // Goes the way the striking limb moves, not along StepBackDir. A value of 0.5 gives 0.5 *
        // 50 + 30 = 55, or 82.5 from a powered attacker; the -0.5 of a tossed sleeper still leaves
        // 5.
        if (IsMovedByBlow(detailGroup) && selfRagdoll[detailGroup] is { } struck)
            Push(struck, enemy.body.Velocity.Unit * (knockOutValue * 50 + 30) * (isPowered ? 1.5f : 1), onlyOnce: true);
    }

    /// <summary>Trains fling whoever they meet, rolling stones only push.</summary>
    public void ApplyBeenHitEnviornment(DetailGroup detailGroup, Contact contact, Body? item)
    {
        if (item?.Owner.Tag == "Stone") Push(selfRagdoll[detailGroup], contact.Normal * 3, onlyOnce: true);
        // A train at rest does nothing, and below this line its velocity has a direction.
        if (item?.Owner.Tag != "Train" || item.Velocity == default) return;
        var (ahead, away) = (item.Velocity.Unit, (contact.Normal with { Y = MathF.Max(contact.Normal.Y, LeastRise) }).Unit);
        bool isHeadOn = Directions.DegreesBetween(contact.Normal, ahead) < 10;
        var speed = isHeadOn ? away * 50 : (away + ahead).Unit * 10;
        // Replaces the speed instead of adding to it, so whatever way the victim was running, all
        // parts fly off together.
        foreach (var body in selfRagdoll.ActingBodies) body.Velocity = speed;
        if (isHeadOn) Push(selfRagdoll[detailGroup], speed * 0.2f, onlyOnce: true);
    }

    void GoSoft(DetailGroup struck, float knockOutValue)
    {
        // The minimum lets a blow only soften, never stiffen what an earlier one has softened. A
        // value of 0.1 gives 0.7, and from 1/6 on it stays at 0.5; the head goes further, to 0
        // from 0.5 on.
        applyForceBeenHit = MathF.Min(applyForceBeenHit, Math.Clamp(1 - 3 * knockOutValue, 0.5f, 1));
        if (struck == DetailGroup.Head) applyForceBeenHitHead = MathF.Min(applyForceBeenHitHead, Math.Clamp(1 - 2 * knockOutValue, 0, 1));
    }

    /// <summary>
    /// A fist strikes along the line from its upper arm, whichever way it happens to swing; for
    /// other parts the line between the two balls counts.
    /// </summary>
    Vector3 WayOfBlow(PuppetRig enemyRig, Muscle enemy, CharacterInteraction attacker) =>
        enemy.group == MuscleGroup.Hand ? enemy.Position - attacker.Arm(enemy.detailGroup.IsLeft).Upper.Position : ball.Position - enemyRig.ball.Position;

    /// <summary>The arm goes on through the blow and takes the chest along.</summary>
    void FollowThrough(Muscle fist, Vector3 blow)
    {
        var (upper, fore, _) = Arm(fist.detailGroup.IsLeft);
        foreach (var part in (ReadOnlySpan<Muscle>)[fist, fore, upper, spine]) Push(part, blow * 80 / fist.body.Mass, onlyOnce: true);
    }

    /// <summary>Who has eaten well may send others flying.</summary>
    bool KnockBack(float knockOutValue, HumanController enemy)
    {
        bool isLight = enemy.GetPowerUpValue < StrongPower;
        // Next(100) gives 0 to 99, so an attacker below StrongPower fails on the 0 alone, and a
        // stronger one on 0 to 66. The weaker power thus flings far more often, and higher too.
        if (knockOutValue <= KnocksBackFrom || Has(bsOffBalance) || Chance.Source.Next(100) <= (isLight ? 0 : 66)) return false;
        float height = isLight ? 0.4f + 0.1f * Chance.Source.NextSingle() : 0.3f;
        var push = (Vector3.UnitY * 12 + StepBackDir * 8) * height * 2;
        if (isLight)
        {
            humanControl.SetIsOffBalance(2);
            // Without such an equipment modifier the factor is 1.
            push *= (enemy._humanActor.playerPropModifier.Find("EquipmentTypeForce") ?? 1) * 1.3f;
        }
        foreach (var muscle in selfRagdoll.muscles) Push(muscle, push, onlyOnce: true);
        return true;
    }

    /// <summary>A sleeper may be tossed, shoved along, or only jolted. Answers how much of the blow his limbs feel.</summary>
    float TossSleeper(float knockOutValue)
    {
        if (knockOutValue <= Felt) return knockOutValue;
        // Of the 100 values, 34 shove the sleeper along, 33 only jolt and 33 toss him. The answer
        // replaces the value of the blow in the caller's last push.
        int luck = Chance.Source.Next(100);
        if (luck is > 33 and < 67) return 0.8f;
        if (luck <= 33)
        {
            StartSteppingBack(knockOutValue);
            return 1.2f;
        }
        var toss = Vector3.UnitY * (8 + 4 * Chance.Source.NextSingle()) + StepBackDir * (7.5f + 3 * Chance.Source.NextSingle());
        foreach (var muscle in selfRagdoll.muscles) Push(muscle, toss, onlyOnce: true);
        return -0.5f;
    }

    void StartSteppingBack(float knockOutValue)
    {
        // A sleeper can be struck again in mid-step. Two routines would both write the velocity,
        // and the first to end would clear stepBackEffect under the other.
        stepBackHandle?.Stop();
        doStepUp = false;
        stepBackHandle = FrameScheduler.Run(DoStepBackAction(StepBackDir, knockOutValue));
    }

    IEnumerator DoStepBackAction(Vector3 way, float knockOutValue)
    {
        stepBackEffect = true;
        for (int tick = 0; tick < 3; tick++) yield return null;
        // Asked only after the three ticks, so whoever has passed out meanwhile is shoved as a
        // sleeper.
        bool sleeps = Has(bsUnconcious);
        float seconds = sleeps ? 0.2f : Math.Clamp(0.18f + 0.08f * knockOutValue, 0.18f, 0.22f);
        // One shove is all a sleeper gets: the loop below then merely lets the time pass, unless
        // he wakes.
        if (sleeps) ShoveSleeper(way * (hips.body.Velocity.Length() * 0.2f + seconds * 60));
        for (float time = 0; time < seconds; time += Clock.FrameTime)
        {
            if (!Has(bsUnconcious))
            {
                // Full speed for the first half, then evenly down to a fifth. With 0.2 s the hips
                // start at 40 * 0.2 = 8, and at 0.15 s the factor is 0.6, which makes 4.8.
                float slower = time < seconds / 2 ? 1 : 0.2f + 0.8f * (seconds - time) / (seconds / 2);
                hips.body.Velocity = way * 40 * seconds * slower;
                humanControl.SetHipsVelocityOfAllRigidbody();
            }
            yield return null;
        }
        (stepBackEffect, slidesUntil) = (false, Clock.Time + SlidesOn);
    }

    void ShoveSleeper(Vector3 speed)
    {
        // Hips and ball are slowest and the head is fastest, so the body topples the way it is
        // shoved.
        hips.body.Velocity = ball.Velocity = speed;
        (spine.body.Velocity, head.body.Velocity) = (speed * 1.2f, speed * 1.4f);
    }

    void ShowBlow(string effect, CharacterInteraction attacker, Muscle enemy, Contact contact, float knockOutValue)
    {
        // Gives the root of the striking limb, from which the effect is shifted by half the limb's
        // reach. Blows with other parts, such as feet, show none.
        var from = enemy.group == MuscleGroup.Head ? attacker.spine : enemy.group is MuscleGroup.Hand or MuscleGroup.Arm ? attacker.Arm(enemy.detailGroup.IsLeft).Upper : null;
        if (from is null) return;
        EffectEvents.onCreateEffectAtPopsition?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID(), new SkillParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/" + effect, size = Math.Clamp(knockOutValue * 12, 1.3f, 2.2f),
            position = contact.Point + (enemy.Position - from.Position) / 2, effectUID = HumanData.EffectUID,
        });
    }

    /// <summary>
    /// Concerns the direct push only: a blow on one of these parts still softens the body and may
    /// send it back.
    /// </summary>
    static bool IsMovedByBlow(DetailGroup part) =>
        part is not (DetailGroup.Spine2 or DetailGroup.LeftLowerArm or DetailGroup.RightLowerArm or DetailGroup.LeftFoot or DetailGroup.RightFoot);
}
