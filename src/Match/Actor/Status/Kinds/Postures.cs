/*
 * Carries changes of posture to whoever depends on them: the ragdoll's timers, the listeners of
 * GameEvents and the effects about the head. Ducking and standing on the hands send the same event
 * twice, with true from Begin and false from End, so a listener can keep a flag by it. Effects are
 * added without a time limit and stay until End removes them by the same name and place.
 */
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

sealed class RunStatus : HeldStatus
{
    public override void Begin() => Human._interactionSystem.BeginRun();
}

sealed class OffBalanceStatus : HeldStatus
{
    /// <summary>
    /// Starts the count afresh, so that time from an earlier loss of balance doesn't shorten or
    /// lengthen this one.
    /// </summary>
    public override void Begin() => Human._ragdollControl.unbalanceTimer = 0;
}

sealed class GettingUpStatus : HeldStatus
{
    const string Stars = "FxPrefab/KnockedOut", Place = "Head";

    public override void Begin()
    {
        // Getting up is timed from here, not from where an earlier attempt left off.
        Human._ragdollControl.currentRebalanceTimer = 0;
        Human.OnSkillFxAdded(Stars, Place, AddStatusObject.NoLimit);
    }

    public override void End() => Human.OnSkillFxRemoved(Stars, Place);
}

sealed class DuckStatus : HeldStatus
{
    public override void Begin() => GameEvents.onPlayerDuck?.Invoke(Human.GetActorGroupID(), Human.GetActorUID(), true);

    public override void End() => GameEvents.onPlayerDuck?.Invoke(Human.GetActorGroupID(), Human.GetActorUID(), false);
}

sealed class HandStandStatus : HeldStatus
{
    public override void Begin() => GameEvents.onPlayerHandStand?.Invoke(Human.GetActorGroupID(), Human.GetActorUID(), true);

    public override void End() => GameEvents.onPlayerHandStand?.Invoke(Human.GetActorGroupID(), Human.GetActorUID(), false);
}

/// <summary>Asleep, with stars about the head.</summary>
sealed class UnconciousStatus : HeldStatus
{
    const string Stars = "FxPrefab/Fx_State_Stun", Place = "Head";

    public override void Begin()
    {
        Human.OnSetWakeUpWarningVisibility(true);
        Human.OnSkillFxAdded(Stars, Place, AddStatusObject.NoLimit);
    }

    public override void End()
    {
        Human.OnSetWakeUpWarningVisibility(false);
        Human.OnSkillFxRemoved(Stars, Place);
    }
}
