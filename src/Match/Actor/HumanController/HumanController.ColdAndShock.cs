/*
 * Gathers cold on the character and turns it into statuses, while electric damage goes on to the
 * shock status, which keeps its own sum. DoColdDamage raises the cold and UpdateCold lets it sink
 * with time; both compare the sum before and after to see whether it crossed Chilled.
 */
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float Chilled = 50, Frozen = 100, SecondsInIce = 8;

    /// <summary>From 0 to 100: half-way the arms grow stiff, at the end the character is ice.</summary>
    public float accumulatedColdDamage { get; private set; }

    public bool IsCold => accumulatedColdDamage > 0;

    public float AccumulatedElectricDamage => Find<ElectricShockStatus>()?.AccumulatedElectricDamage ?? 0;

    public void DoColdDamage(string casterUID, float coldDamage, int hitType, string hitTypeParam, float statusDurationModifier)
    {
        if (!AllowCastingCommand(ssCold)) return;
        float old = accumulatedColdDamage;
        accumulatedColdDamage = Math.Min(old + coldDamage, Frozen);
        // Only the hit that crosses the mark adds the status: 40 + 20 gives 60 and chills, a
        // further 20 doesn't.
        if (old < Chilled && accumulatedColdDamage >= Chilled)
            AddStatus(new AddStatusObject(casterUID, ssCold, AddStatusObject.NoLimit, false, hitType, hitTypeParam, "", "", ""));
        // Has no such check, so each hit that ends at 100 adds the ice again.
        if (accumulatedColdDamage >= Frozen)
            AddStatus(new AddStatusObject(casterUID, ssFrozen, statusDurationModifier * SecondsInIce, false, hitType, hitTypeParam, "", "", ""));
    }

    void UpdateCold(float deltaTime)
    {
        if (!IsCold) return;
        float old = accumulatedColdDamage;
        accumulatedColdDamage = Math.Max(old - GameSettings.COLD_DAMAGE_DECREASE_VALUE_PER_SECOND * deltaTime, 0);
        if (old >= Chilled && accumulatedColdDamage < Chilled) RemoveStatus(ssCold);
        // In ice the look stays as it is, until the cold reaches 0 and it is switched off.
        if (!ContainStatus(ssFrozen) || !IsCold) ChangeFx(FxState.Cold, IsCold, accumulatedColdDamage);
    }

    /// <summary>What had gathered towards ice or fire is gone, too.</summary>
    void Recover()
    {
        // Must come before the reset, which makes IsCold false.
        if (IsCold) ChangeFx(FxState.Cold, false);
        accumulatedColdDamage = 0;
        ignitionBy.Clear();
    }

    public void DoElectricDamage(string casterUID, float electricDamage, int hitType, string hitTypeParam, bool fromBodyTouch, float inputElectricHPDamageModifier)
    {
        if (!AllowCastingCommand(ssElectricShock)) return;
        if (electricDamage <= 0) return;
        // Comes first, since Take needs the status to be there; if none is found, the damage is
        // dropped.
        AddStatus(new AddStatusObject(casterUID, ssElectricShock, AddStatusObject.NoLimit, false, hitType, hitTypeParam, "", "", ""));
        Find<ElectricShockStatus>()?.Take(electricDamage, fromBodyTouch, inputElectricHPDamageModifier);
    }
}
