/*
 * Turns contacts with scenery and props into damage. EnvironmentDamageCheck asks ImpactOf for the
 * strength, knocks the character out from 1 and hands anything from CostsLifeFrom to Crash. A
 * thrown prop costs life at once; a thrown body gathers its contacts in maxDamage until
 * DelayPopUpDamage settles them as one hit.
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

public sealed partial class HumanController
{
    const float CostsLifeFrom = 5;

    /// <summary>The worst of the many contacts of one crash; 0 while there is none.</summary>
    float maxDamage;

    /// <summary>The character has hit a wall, or something has hit it.</summary>
    void EnvironmentDamageCheck(Muscle muscle, Collision collision)
    {
        var contact = collision.Contacts[0];
        // An invulnerable character still reports the hit and its contacts, with a damage of 0.
        float damage = IsInvulnerable ? 0 : ImpactOf(collision, PartOf(muscle, contact));
        GameEvents.onPlayerHitEnvironment?.Invoke(GetActorGroupID(), GetActorUID(), damage);
        if (damage >= 1) AddStatus(new AddStatusObject(GetActorUID(), ssKnockOutDemage, 0));
        if (damage >= CostsLifeFrom) Crash(damage, collision);
        foreach (var point in collision.Contacts) _interactionSystem.ApplyBeenHitEnviornment(muscle.detailGroup, point, collision.Body);
    }

    float ImpactOf(Collision collision, HumanPart part)
    {
        if (_isssNoAttack || ContainStatus(ssAutoJumpUp)) return 0;
        float multiplier = _humanActor._humanData[(int)part].hitMultiEnvir;
        float damage = PhysicsCollisionSetting.CalculateRelativeForceEnvironment(multiplier, collision, GetActorUID(), ContainStatus(bsUnconcious));
        damage *= 1 - DamageReductionRate;
        // A thrown body is hurt more the farther it has flown, from half to double: 4 becomes 2
        // after 1 metre, 4 after 5 and 8 after 10 or more.
        return isWeak ? damage * Math.Clamp((_puppet.ball.Position - throwStartPoint).Length(), 2.5f, 10) / 5 : damage;
    }

    void Crash(float damage, Collision collision)
    {
        var point = collision.Contacts[0].Point;
        if (ContainStatus(bsDead)) GameEvents.onPlayerPunchHit?.Invoke(GetActorGroupID(), GetActorUID());
        else if (collision.Body is { Owner.Tag: "Throwable" } prop)
        {
            if (prop.Owner.GetInChildren<CharacterInteractionTrigger>() is { } trigger)
            {
                // The last one to hold the prop is named as hitter before the life is lost, so the
                // loss can be put down to the thrower.
                _humanActor.SetHitter(trigger.LastGrabberUID, "", GameSettings.KILL_TYPE_CHARACTER, "THROW");
                ActorEvents.OnThrowItemHit?.Invoke(trigger.LastGrabberUID);
            }
            LoseLife(damage, point);
        }
        else if (isWeak)
        {
            // Zero means that no routine is waiting. Crashes of 6, 9 and 7 within the delay start
            // one routine and end as a single hit of 9.
            if (maxDamage == 0) FrameScheduler.Run(DelayPopUpDamage(point));
            maxDamage = Math.Max(maxDamage, damage);
        }
    }

    /// <summary>A thrown body touches a wall with many parts; the hardest counts.</summary>
    IEnumerator DelayPopUpDamage(Vector3 point)
    {
        yield return Wait.Seconds(0.1f);
        ShowHit(maxDamage, point);
        _humanActor.DecreaseHp(maxDamage * earnestOfThrow);
        // Back to 0 last, or the next crash would start no routine.
        maxDamage = 0;
    }
}
