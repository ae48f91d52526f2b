using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Ice and stone: the whole body is one piece.</summary>
abstract class StiffStatus(FxState look) : HeldStatus
{
    public override void Begin()
    {
        Human._interactionSystem.ForceAllGrabberToReleaseGrab();
        Human.LetGoOfEverything();
        Human.RemoveStatus(bsPrepareThrowProp);
        Human.ChangeFx(look, true);
        FrameScheduler.Run(Stiffen());
    }

    public override void End()
    {
        Human.ChangeFx(look, false);
        Human._interactionSystem.ForceAllGrabberToReleaseGrab();
        if (Human.IsStiff) return;
        Human._puppet.CancelFrozenBody();
        Human._interactionSystem.Weaken(0);
        Human.JoinBubble();
    }

    /// <summary>A tick later, if the character hasn't thawed by then.</summary>
    IEnumerator Stiffen()
    {
        yield return null;
        if (!Human.IsStiff) yield break;
        Human._puppet.DoFrozenbody(out var collider);
        if (collider is not null) CollisionManager.AddGroupCollider(Human.GetActorGroupID(), collider);
        Human.JoinBubble(); // that of the limbs holds no longer
    }
}

sealed class FrozenStatus() : StiffStatus(FxState.Frozen)
{
    /// <summary>Ice comes from guns only.</summary>
    public override void Begin()
    {
        base.Begin();
        if (Held.casterID != Human.GetActorUID()) ActorEvents.OnFrozenGun3?.Invoke(Held.casterID);
    }
}

/// <summary>Stone, which creeps up from the feet.</summary>
sealed class SlowActionStatus() : StiffStatus(FxState.Petrified)
{
    /// <summary>How much of the turning to stone is still to be seen, from 100 to 0.</summary>
    float accumulatedPetrified = 100;

    public override void Pass(float seconds)
    {
        if (accumulatedPetrified <= 0) return;
        accumulatedPetrified = Math.Max(accumulatedPetrified - GameSettings.PETRIFIED_DECREASE_VALUE_EVER_SECOND * seconds, 0);
        Human.ChangeFx(FxState.Petrified, true, accumulatedPetrified);
    }
}
