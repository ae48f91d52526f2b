/*
 * Does damage and gives a push on the first puppet other than the thrower that it hits within the
 * time set by SetParam.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Match;

/// <summary>A light missile: it hurts the first rival that it meets on its way, and nobody else.</summary>
public sealed class ThrowItemDestroy : Component, ICollisionReceiver
{
    const float Damage = 100, Push = 4;

    HumanController? thrower;
    Vector3 way;
    /// <summary>
    /// Starts at 0, so the missile is harmless until SetParam is called; a hit sets it back to 0
    /// and so ends its effect.
    /// </summary>
    double harmlessFrom;

    public void SetParam(Vector3 direction, HumanController from, float seconds) => (way, thrower, harmlessFrom) = (direction, from, Clock.Time + seconds);

    public void OnCollisionEnter(Collision collision)
    {
        if (Clock.Time >= harmlessFrom || thrower is null || collision.Body?.Get<Puppet.Muscle>()?.puppet.humanControl is not { } hit || hit == thrower) return;
        harmlessFrom = 0;
        hit.OnCharacterIncreaseKnockOutValue(Damage, false, thrower.GetActorUID(), GameSettings.KILL_TYPE_SKILL, "");
        // Pushes along the direction given to SetParam, not the present flight; a direction of
        // length 1 makes a change of speed of 4.
        hit.AddForceOnAllRigidbody(way * Push, ForceMode.VelocityChange, onlyOnce: true);
    }
}
