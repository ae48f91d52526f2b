/*
 * Turns contacts between puppets into damage. DamageCheck finds the hitter behind a collision, and
 * StrikeWith decides whether the touching muscle may count. The contact then goes to
 * HitByThrownBody, which deals with limp bodies in the face, and otherwise to BeStruck. Thrown
 * bodies cost life, while ordinary blows raise the knock-out value. The marks that make a punch
 * count once are kept in the hitter's _interactionSystem.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Match;
using Knockabout.Game.Puppet;
using static Knockabout.Game.Actor.BaseStatus;

namespace Knockabout.Game.Actor;

public sealed partial class HumanController
{
    /// <summary>
    /// The first is compared with a body's speed, the second with the damage made from it.
    /// </summary>
    const float HurtsTheFaceFrom = 5, KnocksOutFrom = 20;

    /// <summary>In a dodge the character neither hurts nor is hurt.</summary>
    bool _isssNoAttack;

    /// <summary>
    /// Waits for the next contact that reaches BeStruck and is used up there.
    /// </summary>
    float _extraSkillDanceDamage;

    /// <summary>What dancing to somebody else's tune adds to the next blow.</summary>
    public float ExtraSkillDanceDamage
    {
        set => _extraSkillDanceDamage = value;
    }

    /// <summary>Somebody's hand, arm or head has hit this character.</summary>
    void DamageCheck(Muscle muscle, Collision collision)
    {
        if (collision.Collider.Owner.GetInParents<PuppetRig>() is not { humanControl: { } hitter } rival || hitter == this || hitter._isssNoAttack) return;
        if (rival.MuscleOf(collision.Body) is not { group: MuscleGroup.Hand or MuscleGroup.Arm or MuscleGroup.Head } weapon) return;
        // Comes before the check for invulnerability, so a punch that meets an invulnerable
        // character is spent as well.
        if (!hitter.StrikeWith(weapon, out var strike)) return;

        var contact = collision.Contacts[0];
        var part = PartOf(muscle, contact);
        if (IsInvulnerable) return;
        if (!HitByThrownBody(part, contact.Point, hitter)) BeStruck(muscle, part, strike, collision, weapon, hitter);
    }

    /// <summary>One punch or head-butt counts once. Answers what strikes: a head only if it means to.</summary>
    bool StrikeWith(Muscle weapon, out HumanPart strike)
    {
        // A muscle that isn't part of a running punch or head-butt passes as an arm and leaves no
        // mark; BeStruck sorts out harmless touches.
        strike = HumanPart.Arm;
        var body = _interactionSystem;
        if (_isRightHandPunching && (weapon == body.rightHand || weapon == body.rightForeArm || weapon == body.rightUpperArm))
        {
            if (body.GetRightHandHitting()) return false;
            body.SetRightHandHitting();
        }
        else if (_isLeftHandPunching && (weapon == body.leftHand || weapon == body.leftForeArm || weapon == body.leftUpperArm))
        {
            if (body.GetLeftHandHitting()) return false;
            body.SetLeftHandHitting();
        }
        else if (ContainStatus(bsHeadButting) && weapon == body.head)
        {
            if (body.isHeadButtHitting) return false;
            body.SetHeadButtHitting();
            strike = HumanPart.HeadFront;
        }
        return true;
    }

    void BeStruck(Muscle muscle, HumanPart part, HumanPart strike, Collision collision, Muscle weapon, HumanController hitter)
    {
        var contact = collision.Contacts[0];
        // Only the speed along the contact normal counts, so a glancing touch weighs little. The
        // sign of the normal doesn't matter.
        float impact = MathF.Abs(Vector3.Dot(contact.Normal, collision.RelativeVelocity));
        float modifier = GetCriticalModifier(hitter, out bool isCritical);
        float damage = _humanActor.OnCharacterHit(part, strike, impact, hitter._humanActor, ContainStatus(bsUnconcious));
        // With damage 20, a reduction of 0.25, a modifier of 1.5 and 5 from dancing this is 0.75 *
        // 20 * 1.5 + 5 = 27.5. The dance part is neither reduced nor multiplied, and a blow of 0
        // doesn't get it.
        if (damage > 0) damage = (1 - DamageReductionRate) * damage * modifier + _extraSkillDanceDamage;
        _extraSkillDanceDamage = 0;
        // A touch without damage ends here unless the hitter is attacking; an attack still gets
        // its reaction below.
        if (damage == 0 && !hitter.IsAttacking()) return;

        int killType = strike == HumanPart.HeadFront ? GameSettings.KILL_TYPE_HEAD : GameSettings.KILL_TYPE_CHARACTER;
        _humanActor.IncreaseKnockOutValue(damage, isCritical, hitter.GetActorUID(), false, false, killType, "HIT", popUpDamage: true);
        _interactionSystem.ApplyBeenHit(muscle.detailGroup, hitter._puppet, weapon, contact, damage / 100, hitter, isCritical);
    }

    /// <summary>A limp body in the face hurts, and whoever threw it gets the credit. Nobody is hurt by their own throw.</summary>
    bool HitByThrownBody(HumanPart part, Vector3 point, HumanController thrown)
    {
        // False hands the contact on to BeStruck; true means that it is dealt with, even if nobody
        // was hurt.
        if (part is not (HumanPart.HeadBack or HumanPart.HeadFront) || thrown.ContainStatus(bsBeenGrabbed)) return false;
        if (!thrown.ContainStatus(bsDead) && !thrown.ContainStatus(bsUnconcious)) return false;
        float speed = thrown._interactionSystem.spine.body.Velocity.Length();
        // The last entry in the limp body's list of hitters is taken for the thrower. Too slow, no
        // entry, or one's own throw: no harm done.
        if (speed <= HurtsTheFaceFrom || thrown._humanActor.hitterInfoList is not [.., var thrower] || thrower.hitterUID == GetActorUID()) return true;

        // Recorded before life is lost, so that a death from this hit already finds its thrower.
        _humanActor.SetHitter(thrower.hitterUID, "", GameSettings.KILL_TYPE_CHARACTER, "THROW");
        // Speed 6 costs 18 life; speed 8 costs 24, which is above KnocksOutFrom and also knocks
        // out.
        LoseLife(3 * speed, point);
        AddStatus(new AddStatusObject(thrown.GetActorUID(), ssKnockOutDemage, 0));
        return true;
    }

    /// <summary>A hard hit that costs life, and sleep when it is very hard.</summary>
    void LoseLife(float damage, Vector3 point)
    {
        ShowHit(damage, point);
        _humanActor.DecreaseHp(damage);
        // Checked after the loss of life, since the dead aren't knocked out.
        if (damage > KnocksOutFrom && !_humanActor._isDead) _humanActor.KnockOut();
    }

    void ShowHit(float damage, Vector3 point)
    {
        // The effect grows with damage: 60 gives size 1.5, while 24 or less gives 0.6 and 88 or
        // more gives 2.2.
        EffectEvents.onCreateEffectAtPopsition?.Invoke(GetActorGroupID(), GetActorUID(), new SkillParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/PunchHit", size = Math.Clamp(damage / 40, 0.6f, 2.2f), position = point, effectUID = HumanData.EffectUID,
        });
        GameEvents.onPlayerPunchHit?.Invoke(GetActorGroupID(), GetActorUID());
    }

    /// <summary>Only where badges count.</summary>
    float GetCriticalModifier(HumanController enemy, out bool isCritical)
    {
        var (theirs, own) = (enemy._humanActor.playerPhysicalModifier, _humanActor.playerPhysicalModifier);
        // The chance is the difference of both sides: 0.3 against 0.1 gives 0.2. At zero or below
        // it can't happen.
        isCritical = GameSettings.ENABLE_PLAYER_GROWTH && Chance.Source.NextSingle() < theirs.CRTModifier - own.ACRTModifier;
        // Resistance can cancel the bonus but not push the factor below 1: 0.5 against 0.2 gives
        // 1.3.
        return isCritical ? 1 + Math.Max(theirs.CDMGModifier - own.ACDMGModifier, 0) : 1;
    }
}
