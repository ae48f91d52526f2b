/*
 * Keeps two charges, one from skills and one from touch, which Take fills up to their caps and
 * Pass drains. Each Pass also adds knock-out value, shocks neighbours and removes the status once
 * both charges are at zero. Take therefore has to come before the first Pass, or the status ends
 * there.
 */
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Shakes until the current has run off, and shares it with whoever touches its victim.</summary>
sealed class ElectricShockStatus : HeldStatus
{
    const float MostFromSkill = 100, MostFromTouch = 2, Touching = 0.316f;

    const string Arcs = "FxPrefab/Fx_State_Shock", Place = "Hips";

    float accumulatedElectricDamageFromSkill, accumulatedElectricDamageFromBodyTouch, electricHPDamageModifier = 1;

    public float AccumulatedElectricDamage => accumulatedElectricDamageFromSkill + accumulatedElectricDamageFromBodyTouch;

    public void Take(float damage, bool fromBodyTouch, float inputElectricHPDamageModifier)
    {
        if (fromBodyTouch) accumulatedElectricDamageFromBodyTouch = Math.Min(accumulatedElectricDamageFromBodyTouch + damage, MostFromTouch);
        else
        {
            accumulatedElectricDamageFromSkill = Math.Min(accumulatedElectricDamageFromSkill + damage, MostFromSkill);
            // The latest skill hit sets this factor; touches leave it alone, so it stays 1 without
            // a skill hit.
            electricHPDamageModifier = inputElectricHPDamageModifier;
        }
    }

    public override void Begin() => Human.OnSkillFxAdded(Arcs, Place, AddStatusObject.NoLimit);

    public override void End() => Human.OnSkillFxRemoved(Arcs, Place);

    public override void Pass(float seconds)
    {
        Human.OnCharacterIncreaseKnockOutValue(GameSettings.KNOCKOUT_DAMAGE_PER_SECOND_WHEN_IN_ELECTRICSHOCK * seconds * electricHPDamageModifier,
            false, "", GameSettings.KILL_TYPE_PROP, "");
        accumulatedElectricDamageFromSkill = Math.Max(accumulatedElectricDamageFromSkill - GameSettings.ELECTRIC_DAMAGE_DECREASE_VALUE_PER_SECOND * seconds, 0);
        // Takes a whole unit per call, whatever the seconds: a full 2 is gone after two passes
        // unless another touch refills it.
        accumulatedElectricDamageFromBodyTouch = Math.Max(accumulatedElectricDamageFromBodyTouch - 1, 0);
        PassOn();
        if (AccumulatedElectricDamage <= 0) Human.RemoveStatus(ssElectricShock);
    }

    /// <summary>Whoever got it by touch keeps it.</summary>
    void PassOn()
    {
        // Only skill charge spreads; otherwise two victims in contact could keep recharging each
        // other.
        if (accumulatedElectricDamageFromSkill <= 0) return;
        foreach (var neighbour in Human.Neighbours(Touching, _ => true))
            neighbour.DoElectricDamage(Human.GetActorUID(), 2, GameSettings.KILL_TYPE_PROP, "", fromBodyTouch: true, 1);
    }
}
