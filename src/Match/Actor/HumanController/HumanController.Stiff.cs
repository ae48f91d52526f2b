using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Ice and stone: the whole body is one piece.</summary>
public sealed partial class HumanController
{
    /// <summary>How much of the turning to stone is still to be seen, from 100 to 0.</summary>
    float accumulatedPetrified;

    bool IsStiff => ContainStatus(ssFrozen) || ContainStatus(ssSlowAction);

    public void DoPetrified(string casterUID, float duration, int hitType, string hitTypeParam)
    {
        AddStatus(new AddStatusObject(casterUID, ssSlowAction, duration, false, hitType, hitTypeParam, "", "", ""));
        if (ContainStatus(ssSlowAction)) accumulatedPetrified = 100;
    }

    void UpdatePetrified(float deltaTime)
    {
        if (accumulatedPetrified <= 0) return;
        accumulatedPetrified = Math.Max(accumulatedPetrified - GameSettings.PETRIFIED_DECREASE_VALUE_EVER_SECOND * deltaTime, 0);
        if (ContainStatus(ssSlowAction)) ChangeFx(FxState.Petrified, true, accumulatedPetrified);
    }

    void BecomeStiff(FxState look)
    {
        BreakFree(0);
        LetGoOfEverything();
        RemoveStatus(bsPrepareThrowProp);
        ChangeFx(look, true);
        FrameScheduler.Run(FreezeBody());
    }

    void BecomeSoft(FxState look)
    {
        ChangeFx(look, false);
        BreakFree(0);
        if (IsStiff) return;
        _puppet.CancelFrozenBody();
        _interactionSystem.applyForce = 0;
        if (ContainStatus(ssBubble)) JoinBubble();
    }

    /// <summary>A tick later, if the character hasn't thawed by then.</summary>
    IEnumerator FreezeBody()
    {
        yield return null;
        if (!IsStiff) yield break;
        _puppet.DoFrozenbody(out var collider);
        if (collider is not null) CollisionManager.AddGroupCollider(GetActorGroupID(), collider);
    }
}
