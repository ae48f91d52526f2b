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
    const float HurtsTheFaceFrom = 5, KnocksOutFrom = 20, SecondsOfACrash = 1;

    /// <summary>In a dodge the character neither hurts nor is hurt.</summary>
    bool _isssNoAttack;

    double lastHitByBody = double.NegativeInfinity;
    internal float _extraSkillDanceDamage;

    /// <summary>How hard its last blow was: the share of a knock-out that it was worth.</summary>
    public float ForceOfBlow { get; private set; }

    /// <summary>What dancing to somebody else's tune adds to the next blow.</summary>
    public float ExtraSkillDanceDamage
    {
        set => _extraSkillDanceDamage = value;
    }

    /// <summary>Somebody else's body has hit this one: with a fist, with the head, or flying limply.</summary>
    void DamageCheck(Muscle muscle, Collision collision)
    {
        if (collision.Collider.Get<Muscle>() is not { puppet.humanControl: { } hitter } weapon || hitter == this || hitter._isssNoAttack || IsInvulnerable) return;
        var part = PartOf(muscle, collision.Contacts[0]);
        if (weapon.group is not (MuscleGroup.Head or MuscleGroup.Arm or MuscleGroup.Hand)) return;
        if (hitter.ContainStatus(bsUnconcious) || hitter.ContainStatus(bsDead)) HitByThrownBody(part, collision.Contacts[0].Point, hitter);
        else if (hitter.StrikeWith(weapon) is { } strike) BeStruck(muscle, part, strike, collision, weapon, hitter);
    }

    /// <summary>What the character strikes with, unless that has hit already or means no harm.</summary>
    internal HumanPart? StrikeWith(Muscle weapon)
    {
        var body = _interactionSystem;
        if (weapon == body.head) return ContainStatus(bsHeadButting) && !body.isHeadButtHitting ? HumanPart.HeadFront : null;
        bool strikes = weapon.detailGroup.IsLeft ? _isLeftHandPunching && !body.GetLeftHandHitting() : _isRightHandPunching && !body.GetRightHandHitting();
        return strikes ? HumanPart.Arm : null;
    }

    /// <summary>One punch or head-butt counts once.</summary>
    internal void CountStrike(Muscle weapon)
    {
        if (weapon == _interactionSystem.head) _interactionSystem.SetHeadButtHitting();
        else if (weapon.detailGroup.IsLeft) _interactionSystem.SetLeftHandHitting();
        else _interactionSystem.SetRightHandHitting();
    }

    /// <summary>The body gives way before the mind does: whom this blow sends to sleep isn't yet limp when it lands.</summary>
    void BeStruck(Muscle muscle, HumanPart part, HumanPart strike, Collision collision, Muscle weapon, HumanController hitter)
    {
        var contact = collision.Contacts[0];
        float impact = MathF.Abs(Vector3.Dot(contact.Normal, collision.RelativeVelocity));
        float damage = _humanActor.OnCharacterHit(part, strike, impact, hitter._humanActor, ContainStatus(bsUnconcious));
        if (damage == 0) return;

        hitter.ForceOfBlow = damage / 100;
        hitter.CountStrike(weapon);
        damage = (1 - DamageReductionRate) * damage * hitter.GetPowerUpValue * hitter.GetAttackModifier(strike) * GetCriticalModifier(hitter, out bool isCritical) + _extraSkillDanceDamage;
        _extraSkillDanceDamage = 0;
        if (strike == HumanPart.HeadFront) ActorEvents.OnActorGetHeadbutHit?.Invoke(hitter.GetActorUID());
        _interactionSystem.ApplyBeenHit(muscle.detailGroup, hitter._puppet, weapon, contact, damage / 100, hitter, isCritical);
        int killType = strike == HumanPart.HeadFront ? GameSettings.KILL_TYPE_HEAD : GameSettings.KILL_TYPE_CHARACTER;
        _humanActor.IncreaseKnockOutValue(damage * hitter._humanActor.Earnest, isCritical, hitter.GetActorUID(), false, false, killType, "HIT", popUpDamage: true);
    }

    /// <summary>
    /// A limp body in the face hurts, and whoever threw it gets the credit. Nobody is hurt by their own throw, nor by each of the body's limbs.
    /// </summary>
    void HitByThrownBody(HumanPart part, Vector3 point, HumanController thrown)
    {
        if (part is not (HumanPart.HeadBack or HumanPart.HeadFront) || thrown.ContainStatus(bsBeenGrabbed) || Clock.Time < lastHitByBody + SecondsOfACrash) return;
        float speed = thrown._interactionSystem.spine.ActingBody.Velocity.Length();
        if (speed <= HurtsTheFaceFrom || thrown._humanActor.LastHitter is not { } thrower || thrower.hitterUID == GetActorUID()) return;

        lastHitByBody = Clock.Time;
        _humanActor.SetHitter(thrower.hitterUID, "", GameSettings.KILL_TYPE_CHARACTER, "THROW");
        LoseLife(3 * speed, point, thrown.isWeak ? thrown.earnestOfThrow : 1); // a blast may have driven it, long after a throw
        AddStatus(new AddStatusObject(thrown.GetActorUID(), ssKnockOutDemage, 0));
    }

    /// <summary>A hard hit that costs life, and sends to sleep when it is very hard. Who is about to wake goes on with that.</summary>
    void LoseLife(float damage, Vector3 point, float earnest = 1)
    {
        ShowHit(damage, point);
        damage *= earnest;
        _humanActor.DecreaseHp(damage);
        if (damage > KnocksOutFrom && !_humanActor._isDead && !_humanActor._isKnockedOut) _humanActor.KnockOut();
    }

    void ShowHit(float damage, Vector3 point)
    {
        EffectEvents.onCreateEffectAtPopsition?.Invoke(GetActorGroupID(), GetActorUID(), new SkillParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/PunchHit", size = Math.Clamp(damage / 40, 0.6f, 2.2f), position = point, effectUID = HumanData.EffectUID,
        });
        ForceOfBlow = damage / 100;
        GameEvents.onPlayerPunchHit?.Invoke(GetActorGroupID(), GetActorUID());
    }

    /// <summary>Fists and heads that have been trained, where badges count.</summary>
    float GetAttackModifier(HumanPart strike)
    {
        if (!GameSettings.ENABLE_PLAYER_GROWTH) return 1;
        return strike == HumanPart.HeadFront ? _humanActor.playerPhysicalModifier.HATKModifier : _humanActor.playerPhysicalModifier.PATKModifier;
    }

    /// <summary>Only where badges count.</summary>
    float GetCriticalModifier(HumanController enemy, out bool isCritical)
    {
        var (theirs, own) = (enemy._humanActor.playerPhysicalModifier, _humanActor.playerPhysicalModifier);
        isCritical = GameSettings.ENABLE_PLAYER_GROWTH && Chance.Source.NextSingle() < theirs.CRTModifier - own.ACRTModifier;
        return isCritical ? 1 + Math.Max(theirs.CDMGModifier - own.ACDMGModifier, 0) : 1;
    }
}
