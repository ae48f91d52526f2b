/*
 * Ties what hands do to the statuses that stand for it: each class overrides only the hooks it
 * needs, and acts on Human or its _interactionSystem. Grips and reaching are cleaned up in End, so
 * they are let go however the status came to its end. Only the strong fists change something in
 * Begin that their own End has to set back.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

sealed class TryGrabStatus : HeldStatus
{
    public override void End() => Human._interactionSystem.SetReaching(false, false);
}

sealed class GrabbingStatus : HeldStatus
{
    public override void End() => Human.LetGoOfEverything();
}

/// <summary>Whoever gets out of somebody's hands can't be caught again at once.</summary>
sealed class BeenGrabbedStatus : HeldStatus
{
    const float SecondsOfFreedom = 2;

    public override void End() => Human.BreakFree(SecondsOfFreedom);
}

sealed class LiftingStatus : HeldStatus
{
    public override void Begin()
    {
        // One hand with a living grip is enough; with both empty the status begins without telling
        // anybody.
        if (Human._interactionSystem.leftHandGrabbedCIT.Exists() || Human._interactionSystem.rightHandGrabbedCIT.Exists())
            GameEvents.onPlayerLift?.Invoke(Human.GetActorGroupID(), Human.GetActorUID());
    }
}

sealed class PrepareThrowPropStatus : HeldStatus
{
    public override void Begin() => Human.SetIsShowingItemAnalogStick(true);

    public override void End() => Human.PutBombAway();
}

/// <summary>Strong fists don't bend at the wrist, and everybody sees who has them.</summary>
sealed class PowerUpStatus : HeldStatus
{
    const string Steam = "FxPrefab/Fx_State_Power", Place = "Head";

    public override void Begin()
    {
        Lock(JointMotion.Locked);
        Human.OnSkillFxAdded(Steam, Place, AddStatusObject.NoLimit);
    }

    public override void End()
    {
        // Nothing remembers the motion from before Begin: without this status both wrists are
        // taken to be Limited.
        Lock(JointMotion.Limited);
        Human.OnSkillFxRemoved(Steam, Place);
    }

    void Lock(JointMotion wrist) =>
        Human._interactionSystem.leftHand.joint.AngularMotion = Human._interactionSystem.rightHand.joint.AngularMotion = wrist;
}
