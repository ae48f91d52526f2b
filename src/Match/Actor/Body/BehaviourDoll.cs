using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Reflexes of the body: who has lost balance lies for a while, gets up, and stands again.</summary>
public sealed class BehaviourDoll : Component
{
    public float getUpDelay = 2, rebalanceDelay = 2;
    public float currentRebalanceTimer, unbalanceTimer;

    HumanController? human;

    public void RefreshBehaviourDoll() => (currentRebalanceTimer, unbalanceTimer) = (0, 0);

    /// <summary>Who is struck down lies for the usual time; the delay comes on top for whoever lies already.</summary>
    public void SetRootBehaviourToOffBalanceWithGettingUpDelay(float gettingUpDelay)
    {
        unbalanceTimer = -gettingUpDelay;
        Human?.AddStatus(bsOffBalance); // begins to count anew if it is new
    }

    HumanController? Human => human ??= Owner.GetInParents<PuppetRig>()?.humanControl;

    /// <summary>The character's own object goes where its body is, and with it whatever it senses.</summary>
    protected override void OnLateUpdate()
    {
        if (Human is null) return;
        var hips = Human._interactionSystem.hips;
        Human.Owner.SetPlace(hips.ActingBody.Position, Turns.Look(hips.Up.Flat));
    }

    protected override void OnUpdate()
    {
        if (Human is null) return;
        if (Human.ContainStatus(bsUnconcious)) unbalanceTimer = 0;
        if (Human.ContainStatus(bsOffBalance)) Lie();
        else if (Human.ContainStatus(nsGettingUp)) GetUp();
    }

    void Lie()
    {
        unbalanceTimer += Clock.FrameTime;
        if (unbalanceTimer < getUpDelay) return;
        (unbalanceTimer, currentRebalanceTimer) = (0, 0);
        Human!.AddStatus(nsGettingUp);
        Human.RemoveStatus(bsOffBalance);
    }

    /// <summary>Whoever stands again runs at once, if they want to.</summary>
    void GetUp()
    {
        currentRebalanceTimer += Clock.FrameTime;
        if (currentRebalanceTimer <= rebalanceDelay) return;
        Human!.RemoveStatus(nsGettingUp);
        Human.AddStatus(bsNormal);
        Human._interactionSystem.DelayGroundCheck(0);
    }
}
