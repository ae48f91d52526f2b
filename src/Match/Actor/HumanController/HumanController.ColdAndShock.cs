using Knockabout.Match.Rules;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float Chilled = 50, Frozen = 100, SecondsInIce = 8;

    /// <summary>From 0 to 100: half-way the arms grow stiff, at the end the character is ice.</summary>
    public float accumulatedColdDamage { get; private set; }

    float accumulatedElectricDamageFromSkill, accumulatedElectricDamageFromBodyTouch, electricHPDamageModifier = 1;

    public bool IsCold => accumulatedColdDamage > 0;

    public float AccumulatedElectricDamage => accumulatedElectricDamageFromSkill + accumulatedElectricDamageFromBodyTouch;

    public void DoColdDamage(string casterUID, float coldDamage, int hitType, string hitTypeParam, float statusDurationModifier)
    {
        if (!AllowCastingCommand(ssCold)) return;
        float old = accumulatedColdDamage;
        accumulatedColdDamage = Math.Min(old + coldDamage, Frozen);
        if (old < Chilled && accumulatedColdDamage >= Chilled)
        {
            AddStatus(new AddStatusObject(casterUID, ssCold, AddStatusObject.NoLimit, false, hitType, hitTypeParam, "", "", ""));
            ColdChangeSoftJointLimit(true);
        }
        if (accumulatedColdDamage >= Frozen)
            AddStatus(new AddStatusObject(casterUID, ssFrozen, statusDurationModifier * SecondsInIce, false, hitType, hitTypeParam, "", "", ""));
    }

    void UpdateCold(float deltaTime)
    {
        if (!IsCold) return;
        float old = accumulatedColdDamage;
        accumulatedColdDamage = Math.Max(old - GameSettings.COLD_DAMAGE_DECREASE_VALUE_PER_SECOND * deltaTime, 0);
        if (old >= Chilled && accumulatedColdDamage < Chilled)
        {
            RemoveStatus(ssCold);
            ColdChangeSoftJointLimit(false);
        }
        if (!ContainStatus(ssFrozen)) ChangeFx(FxState.Cold, IsCold, accumulatedColdDamage);
    }

    /// <summary>Cold arms hang loosely.</summary>
    void ColdChangeSoftJointLimit(bool changeToCold)
    {
        foreach (var muscle in _puppet.muscles)
        {
            if (muscle == _interactionSystem.leftForeArm || muscle == _interactionSystem.rightForeArm) muscle.joint.AngularYLimit = changeToCold ? 80 : muscle.DefaultYLimit;
            if (muscle == _interactionSystem.leftUpperArm || muscle == _interactionSystem.rightUpperArm) muscle.joint.HighAngularXLimit = changeToCold ? 90 : muscle.DefaultHighXLimit;
        }
    }

    public void DoElectricDamage(string casterUID, float electricDamage, int hitType, string hitTypeParam, bool fromBodyTouch, float inputElectricHPDamageModifier)
    {
        if (!AllowCastingCommand(ssElectricShock)) return;
        if (fromBodyTouch) accumulatedElectricDamageFromBodyTouch = Math.Min(accumulatedElectricDamageFromBodyTouch + electricDamage, 2);
        else
        {
            accumulatedElectricDamageFromSkill = Math.Min(accumulatedElectricDamageFromSkill + electricDamage, 100);
            electricHPDamageModifier = inputElectricHPDamageModifier;
        }
        if (AccumulatedElectricDamage > 0)
            AddStatus(new AddStatusObject(casterUID, ssElectricShock, AddStatusObject.NoLimit, false, hitType, hitTypeParam, "", "", ""));
    }

    void UpdateElectricDamage(float deltaTime)
    {
        if (AccumulatedElectricDamage <= 0) return;
        OnCharacterIncreaseKnockOutValue(GameSettings.KNOCKOUT_DAMAGE_PER_SECOND_WHEN_IN_ELECTRICSHOCK * deltaTime * electricHPDamageModifier,
            false, "", GameSettings.KILL_TYPE_PROP, "");
        accumulatedElectricDamageFromSkill = Math.Max(accumulatedElectricDamageFromSkill - GameSettings.ELECTRIC_DAMAGE_DECREASE_VALUE_PER_SECOND * deltaTime, 0);
        accumulatedElectricDamageFromBodyTouch = Math.Max(accumulatedElectricDamageFromBodyTouch - 1, 0);
        PassShockOn();
        if (AccumulatedElectricDamage <= 0) RemoveStatus(ssElectricShock);
    }

    /// <summary>Whoever touches the victim of a skill gets a share, but doesn't pass it on.</summary>
    void PassShockOn()
    {
        const float Touching = 0.316f;
        if (accumulatedElectricDamageFromSkill <= 0) return;
        foreach (var neighbour in Neighbours(Touching)) neighbour.DoElectricDamage(GetActorUID(), 2, GameSettings.KILL_TYPE_PROP, "", fromBodyTouch: true, 1);
    }
}
