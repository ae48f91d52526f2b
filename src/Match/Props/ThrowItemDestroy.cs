/*
 * Deals the hit of a thrown item. SetParam arms it with a direction, a thrower and a time limit;
 * until then collisions do nothing. The first collision with another puppet's muscle inside that
 * limit brings damage, a push and an effect.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>A light missile: it hurts the first rival that it meets on its way, and nobody else.</summary>
public sealed class ThrowItemDestroy : Component, ICollisionReceiver
{
    const float Damage = 100, Push = 20;

    HumanController? thrower;
    Vector3 way;
    double harmlessFrom;

    /// <summary>
    /// Armed at 10 for 2 seconds, it hurts only before 12.
    /// </summary>
    public void SetParam(Vector3 direction, HumanController from, float seconds) => (way, thrower, harmlessFrom) = (direction, from, Clock.Time + seconds);

    public void OnCollisionEnter(Collision collision)
    {
        if (Clock.Time >= harmlessFrom || thrower is null || collision.Collider.Get<Puppet.Muscle>()?.puppet.humanControl is not { } hit || hit == thrower) return;
        // Closes the time window before anything else happens, so a further contact, even with
        // another muscle of the same puppet, stops at the check above.
        harmlessFrom = 0;
        ActorEvents.OnThrowItemHit?.Invoke(thrower.GetActorUID());
        hit.OnCharacterIncreaseKnockOutValue(Damage, true, thrower.GetActorUID(), GameSettings.KILL_TYPE_SKILL, "");
        hit.AddGaoJieMagicForce(way, Push, onlyOnce: true);
        EffectEvents.onCreateEffectAtPopsition?.Invoke(hit.GetActorGroupID(), hit.GetActorUID(), new SkillParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/PunchHit", position = collision.Contacts[0].Point, size = 2, effectUID = HumanData.EffectUID,
        });
    }
}
