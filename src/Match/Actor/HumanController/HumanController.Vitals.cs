/*
 * Gives access to the values that the human actor keeps, and draws the consequences when they
 * change. Skill and prop damage goes in through OnCharacterIncreaseKnockOutValue;
 * OnIncreaseKnockOutValue turns an increase into energy and events. OnKnockedOut and
 * OnCharacterDead put the character into its final statuses and let go of what it was doing.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    Action<float>? _onCharacterEnergyChanged, _onCharacterStaminaChanged;

    public float GetStamina() => _humanActor._stamina;
    public float GetHandStamina(bool isLeft) => _humanActor.GetHandStamina(isLeft);
    public float GetEnergy() => _humanActor._energy;
    public bool EnergyIsFull() => _humanActor.EnergyIsFull();
    public float GetKnockOutValue() => _humanActor._knockOut;
    public float GetMaxHp() => _humanActor._maxHp;
    public void SetKnockOutRecoverRate(float pointsASecond) => _humanActor._knockOutRecoverRate = pointsASecond;

    /// <summary>Blows by skills, props, fire and wire. Whoever has just come back feels none.</summary>
    public void OnCharacterIncreaseKnockOutValue(float knockOutValue, bool isACriticalHit, string hitterUID, int hitType, string hitTypeParam)
    {
        if (IsInvulnerable) return;
        // The reduction is a share, not an amount: at a rate of 0.25 a blow of 40 counts as 30.
        _humanActor.IncreaseKnockOutValue(
            (1 - DamageReductionRate) * knockOutValue, isACriticalHit, hitterUID, isEnviroment: false, isProp: true, hitType, hitTypeParam, popUpDamage: false);
    }

    /// <summary>Both sides of a blow gain energy, and the match hears of it.</summary>
    public void OnIncreaseKnockOutValue(float increasedValue, string hitterUID, bool isEnvirnment, bool isPropOrSkill)
    {
        var author = hitterUID is "" ? null : HumanData.GetPlayerData(hitterUID, GetActorGroupID());
        bool isOwnSide = hitterUID == GetActorUID() || author is not null && _humanActor.IsTeammateOf(author);
        // Skills and props have no hitter for the energy: the author gains none, and the struck
        // character gets the amount for being damaged. With a hitter, both sides use the amount
        // for dealing damage.
        var hitter = isPropOrSkill ? null : author;
        float energy = hitter is null
            ? PlayerConstSettings.CalculateIncreaseEnergyValueWhenBeenDamaged(increasedValue, isEnvirnment)
            : PlayerConstSettings.CalculateIncreaseEnergyValueWhenDealDamage(increasedValue);
        if (_humanActor.GetInTeamFootballMatch()) energy *= 2;
        // Hitting oneself or a teammate earns the hitter nothing, nor does a blow while its own
        // skill runs; the struck character gains in any case.
        if (hitter is { mHumanController.IsUsingSkill: false } && !isOwnSide) hitter.IncreaseEnergy(energy);
        _humanActor.IncreaseEnergy(energy);

        if (increasedValue > 0) HitEvent(isEnvirnment, isPropOrSkill)?.Invoke(GetActorGroupID(), GetActorUID(), increasedValue);
        // Goes by the ID, not by the hitter above, so damage by skills and props is credited to
        // its author too.
        if (hitterUID is not "" && !isOwnSide) ActorEvents.OnActorDealtDamage?.Invoke(hitterUID, increasedValue);
    }

    public void OnStaminaChanged(float staminaValue) => _onCharacterStaminaChanged?.Invoke(staminaValue);

    public void OnEnergyChanged(float energy) => _onCharacterEnergyChanged?.Invoke(energy);

    /// <summary>Falls asleep where it stands, and lets everything go.</summary>
    public void OnKnockedOut()
    {
        LetGoOfEverything();
        // Jet packs are looked for before bsUnconcious is added, because AddStatus can end held
        // statuses that conflict with the new one.
        if (ContainStatus(BaseStatus.ssJetPack)) CastPropSkill(11601, default, 30500);
        if (ContainStatus(BaseStatus.ssJetPackS)) CastPropSkill(111601, default, 130500);
        AddStatus(BaseStatus.bsUnconcious);
        GameEvents.onPlayerKnockedUnconscious?.Invoke(GetActorGroupID(), GetActorUID());
    }

    public void OnCharacterDead()
    {
        // A second death is ignored, so the steps below aren't repeated for one who is already
        // dead.
        if (_humanActor._isDead) return;
        _puppet.IsLimp = true; // no later tick sees to it
        Loop.GuardEach(() => AddStatus(BaseStatus.bsDead), ForgetTargets, () => theUIPlayerHUD?.ShowPlayerHud(false), () => DoPhysicalSkillPose("", 0));
        _humanActor.OnCharacterDead(); // else they would fall for ever
    }

    /// <summary>
    /// Skill or prop comes first: if both flags are set, the blow isn't reported as one by the
    /// environment. Null if the chosen event has no listener.
    /// </summary>
    static Action<uint, string, float>? HitEvent(bool isEnvirnment, bool isPropOrSkill) =>
        isPropOrSkill ? GameEvents.onPlayerBeenHitBySkillOrProp
        : isEnvirnment ? GameEvents.onPlayerBeenHitByEnvironment
        : GameEvents.onPlayerBeenHitByPlayer;
}
