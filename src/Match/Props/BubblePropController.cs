using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>Drifts about until it swallows the first puppet that it meets. Whoever blew it is safe from it at first.</summary>
public sealed class BubblePropController : PropControllerBaseNew, ITriggerReceiver
{
    const float TimeToSpareOwner = 0.5f;

    /// <summary>What happens to whoever sits in it.</summary>
    public int skillID;

    public float countDownTime = 8;

    float accumulatedTime;
    bool alreadyTriggered;

    public override void SetDuration(float seconds) => countDownTime = seconds;

    public void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    public void OnTriggerStay(Collider other)
    {
        if (alreadyTriggered || PuppetOf(other) is not { } puppet || puppet.ContainStatus(BaseStatus.ssBubble)) return;
        if (puppet.GetActorUID() == Identity?.PlayerUID && accumulatedTime < TimeToSpareOwner) return;
        if (puppet.AllowCastingCommand(BaseStatus.ssBubble)) Swallow(puppet);
    }

    /// <summary>From here on the bubble is the puppet's and bursts with its state.</summary>
    void Swallow(HumanController puppet)
    {
        alreadyTriggered = true;
        Root.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion) = (puppet._interactionSystem.spine.body, JointMotion.Free));
        puppet.SetPlayerBubble(Root);
        GoOff(skillID, extraParam: puppet.GetActorUID());
    }

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        if (!alreadyTriggered && accumulatedTime >= countDownTime) Root.Destroy();
    }
}
