/*
 * Adds knock-out value to its holder and heats neighbours on every Pass, while Begin and End
 * switch the burning look and the flames on and off together.
 */
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Burns, and heats everybody near. Whoever lies there burns out faster.</summary>
sealed class FireStatus : HeldStatus
{
    const float SpreadsWithin = 2, LongestFlames = 15;
    const string Flames = "FxPrefab/Fx_State_Fire", Place = "Spine";

    public override void Begin()
    {
        Human.ChangeFx(FxState.Fire, true);
        Human.OnSkillFxAdded(Flames, Place, LongestFlames);
    }

    public override void End()
    {
        Human.ChangeFx(FxState.Fire, false);
        Human.OnSkillFxRemoved(Flames, Place);
    }

    public override void Pass(float seconds)
    {
        Human.OnCharacterIncreaseKnockOutValue(Human.fireDamagePerSecond * seconds, false, "", GameSettings.KILL_TYPE_PROP, "");
        // Hands on the caster of this fire along with the holder, so the origin stays known as it
        // spreads.
        foreach (var neighbour in Human.Neighbours(SpreadsWithin, CanCatchFire)) neighbour.TryToIgnite(Human, Held.casterID, seconds);
        // With a tick of 0.02 seconds, this takes 0.04 off the duration.
        if (Human.ContainStatus(bsUnconcious)) Human.ManuallyReduceStatusDuration(ssFire, 2 * seconds);
    }

    static bool CanCatchFire(HumanController human) => !human.ContainStatus(ssFire) && !human.ContainStatus(ssFrozen) && !human.ContainStatus(bsUnconcious);
}
