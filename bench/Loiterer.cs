using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Bench;

/// <summary>Notices what makes whoever watches ask "why does he just stand there?": somebody awake does nothing for a while, and gets nowhere.</summary>
sealed class Loiterer
{
    const float Spot = 0.7f, Noticed = 2;

    static readonly BaseStatus[] busy =
    [
        BaseStatus.bsUnconcious, BaseStatus.nsGettingUp, BaseStatus.bsOffBalance, BaseStatus.ssFrozen, BaseStatus.ssSlowAction, BaseStatus.ssBubble, BaseStatus.bsDancing, BaseStatus.bsBeenGrabbed,
        BaseStatus.bsLifting, BaseStatus.bsThrowProp, BaseStatus.bsInstantProp, BaseStatus.bsSmallSkilling, BaseStatus.ssSkillState,
        BaseStatus.ssHoldGunSkill, BaseStatus.ssHoldGunSkillMove, BaseStatus.ssCastSkill1, BaseStatus.ssCastSkill2, BaseStatus.ssCastSkill3,
    ];

    Vector3 place;
    double since;
    bool isNoticed;

    public int Moments { get; private set; }

    public void Watch(HumanController puppet)
    {
        if (IsBusy(puppet) || Vector3.Distance(puppet.Position, place) > Spot) (place, since, isNoticed) = (puppet.Position, Clock.Time, false);
        if (isNoticed || Clock.Time - since < Noticed) return;
        isNoticed = true;
        Moments++;
    }

    static bool IsBusy(HumanController puppet) => puppet._humanActor._isDead || puppet.IsAttacking() || busy.Any(puppet.ContainStatus)
        || puppet._interactionSystem.leftHandGrabbedCIT.Exists() || puppet._interactionSystem.rightHandGrabbedCIT.Exists();
}
