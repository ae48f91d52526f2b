using Knockabout.Data.Tables;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    const float STAMINA_OF_A_HAND = 100, ENERGY_IN_BOMB_MATCH = 30;

    public float _hp, _maxHp, _originalMaxHP;

    /// <summary>Strength of the grip, from 0 to 100.</summary>
    public float _leftHandStamina = STAMINA_OF_A_HAND, _rightHandStamina = STAMINA_OF_A_HAND;

    /// <summary>Breath for running and dodging, from 0 to 100.</summary>
    public float _stamina = PlayerConstSettings.STAMINA_FULL_VALUE;

    /// <summary>What the great skill costs, and what is there of it.</summary>
    public float _maxEnergy, _energy;

    /// <summary>Handicaps of a robot: how fast it gains energy, and how hard it hits people.</summary>
    public float AIRatio = 1, AIDamageRatio = 1;

    /// <summary>How much of its blows a robot means. Those that it only plays with are shoved as far, and hardly dazed.</summary>
    public float Earnest = 1;

    /// <summary>The part of its strength with which a robot throws.</summary>
    public float Swing = 1;

    /// <summary>Until the character is spawned again.</summary>
    public bool _isDead;

    /// <summary>Told last. The screen still shows those of the life before, so the first are news.</summary>
    float _previousStamina = -1, _previoursEnergy = -1;

    public float GetMaxHP() => _maxHp;
    public bool GetIsDead() => _isDead;
    public void SetHumanActorToDead() => _isDead = true;
    public void SetHumanActorToAlive() => _isDead = false;
    public bool EnergyIsFull() => _energy >= _maxEnergy;
    public float GetHandStamina(bool isLeftHand) => isLeftHand ? _leftHandStamina : _rightHandStamina;

    public void RecoverHandStamina(bool isLeftHand, float recoverStaminaValue) =>
        HandStamina(isLeftHand) = Math.Min(HandStamina(isLeftHand) + recoverStaminaValue, STAMINA_OF_A_HAND);

    public void DoHandStaminaDamage(bool isLeftHand, float staminaDamage) =>
        HandStamina(isLeftHand) = Math.Max(HandStamina(isLeftHand) - staminaDamage, 0);

    public void RecoverStamina(float recoverValue) =>
        _stamina = Math.Min(_stamina + recoverValue, PlayerConstSettings.STAMINA_FULL_VALUE);

    public void ConsumeStamina(float consumeValue) => _stamina = Math.Max(_stamina - consumeValue / playerPhysicalModifier.MSPDModifer, 0);

    public void IncreaseEnergy(float increaseValue)
    {
        if (EnergyIsFull()) return;
        _energy = Math.Min(_energy + AIRatio * increaseValue * playerPhysicalModifier.SKILLGAUGEModifier, _maxEnergy);
        if (EnergyIsFull()) GameEvents.onPlayerEnergyFull?.Invoke(_groupID, _uniqueID);
    }

    /// <summary>A tenth of a second of recovery, and news of what has changed.</summary>
    public void UpdateVariables()
    {
        if (_isKnockedOut) Sleep();
        ReportKnockOut();
        if (_stamina != _previousStamina) mHumanController?.OnStaminaChanged(_stamina);
        if (_energy != _previoursEnergy && !_isKnockedOut) TellEnergy();
        _previousStamina = _stamina;
    }

    /// <summary>Hurts; at zero the character dies.</summary>
    public void DecreaseHp(float num)
    {
        if (_isDead) return;
        _hp -= num;
        mHumanController?.theUIPlayerHUD?.PopUpDamage(num, false);
        mHumanController?.ShowHp(_hp / _maxHp);
        if (LastHitter is { } last) TellHitter(last.hitterUID);
        if (_hp <= 0) Die();
    }

    void TellHitter(string hitterUID)
    {
        if (HumanData.IsLocalPlayer(_groupID, hitterUID)) FightEvents.OnCauseDamage?.Invoke();
        else ActorEvents.OnHurtRival?.Invoke(hitterUID);
    }

    /// <summary>A present for the rest of the match.</summary>
    public void IncreaseHp(float num)
    {
        _hp += num;
        _maxHp += num;
        _originalMaxHP += num;
        mHumanController?.ShowHp(_hp / _maxHp);
    }

    /// <summary>For a while; <see cref="RecoverMaxHP"/> ends it.</summary>
    public void IncreaseMaxHP(float multiplier)
    {
        _hp = _maxHp *= multiplier;
        Blows = 0;
        mHumanController?.ShowHp(1);
    }

    public void RecoverMaxHP()
    {
        Blows *= _originalMaxHP / _maxHp;
        _maxHp = _originalMaxHP;
        mHumanController?.ShowHp(_hp / _maxHp);
    }

    /// <summary>Tells the match of the death and who gets it.</summary>
    public void OnCharacterDead()
    {
        if (_isDead) return;
        _isDead = true;
        _energy = 0;
        var team = HumanData.GetPlayers(_groupID).Where(a => a._teamID == _teamID).Select(a => a._uniqueID).Append(_uniqueID);
        GameEvents.onPlayerDead.RaiseAll(_groupID, _uniqueID);
        var killers = GetMurderUIDList([.. team]);
        ActorEvents.OnActorDead.RaiseAll(listener => listener(_groupID, _uniqueID, killers, false));
    }

    void InitVitals()
    {
        float hp = GetInBombMatch() ? GameSettings.PLAYERHP_FOR_TEAM_BOMB : 100;
        _hp = _maxHp = _originalMaxHP = playerPhysicalModifier.HPModifier * hp;
        _maxEnergy = GetInBombMatch() ? ENERGY_IN_BOMB_MATCH : SkillStaticData.S_GetSkillData(PlayerConstSettings.GetRole(_characterID).skillID)?.cEnergy ?? 100;
    }

    void TellEnergy()
    {
        mHumanController?.OnEnergyChanged(_energy / _maxEnergy * 100);
        _previoursEnergy = _energy;
    }

    /// <summary>Through the controller where there is one, since the body has to fall too.</summary>
    void Die()
    {
        if (mHumanController is { } body) body.OnCharacterDead();
        else OnCharacterDead();
    }

    ref float HandStamina(bool isLeftHand) => ref isLeftHand ? ref _leftHandStamina : ref _rightHandStamina;
}
