using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>Drifts about until it swallows the first puppet that it meets, and then rolls with it. Whoever blew it is safe from it at first.</summary>
public sealed class BubblePropController : PropControllerBaseNew, ITriggerReceiver
{
    const float TimeToSpareOwner = 0.5f, TimeToGrow = 0.5f;

    /// <summary>What happens to whoever sits in it.</summary>
    public int skillID;

    public float countDownTime = 8;

    /// <summary>Solid as soon as it is clear of the scenery.</summary>
    public SphereCollider shell = null!;

    float accumulatedTime, growth;
    bool alreadyTriggered, isInScenery;
    HumanController? passenger;

    public override void SetDuration(float seconds) => countDownTime = seconds;

    public void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    public void OnTriggerStay(Collider other)
    {
        isInScenery |= IsScenery(other);
        if (alreadyTriggered || PuppetOf(other) is not { } puppet || puppet.ContainStatus(BaseStatus.ssBubble)) return;
        if (puppet.GetActorUID() == Identity?.PlayerUID && accumulatedTime < TimeToSpareOwner) return;
        if (puppet.AllowCastingCommand(BaseStatus.ssBubble)) Swallow(puppet);
    }

    /// <summary>From here on the bubble is the puppet's and bursts with its state.</summary>
    void Swallow(HumanController puppet)
    {
        (alreadyTriggered, passenger) = (true, puppet);
        puppet.SetPlayerBubble(Root);
        GoOff(skillID, extraParam: puppet.GetActorUID());
    }

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        alreadyTriggered |= Root.Get<ConfigurableJoint>() is not null; // a skill may have put somebody in it
        if (alreadyTriggered) Carry();
        else if (accumulatedTime >= countDownTime) Root.Destroy();
        else if (!isInScenery) shell.Owner.Active = true;
        isInScenery = false;
    }

    /// <summary>Heavy enough to come down, and twice as big in a moment.</summary>
    void Carry()
    {
        if (growth >= 1) return;
        if (growth == 0) Root.Get<Body>()!.Gravity = shell.Owner.Active = true;
        growth = MathF.Min(growth + Clock.FrameTime / TimeToGrow, 1);
        Root.LocalScale = new Vector3((1 + growth) / 2);
        shell.Refresh();
        if (growth == 1 && passenger.Exists() && !passenger.ContainStatus(BaseStatus.ssBubble)) passenger.CancelPlayerBubble(); // whoever shot it was gone before its skill began
    }
}
