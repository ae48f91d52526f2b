using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>Announces what a puppet may grab, punch, look at, pick up or die in. It sits beside a trigger collider.</summary>
public sealed class CharacterInteractionTrigger : Component, ITriggerReceiver
{
    public bool character, enviornment, isHighPriority, isProp, deadZone;

    /// <summary>The scenery that the trigger stands for: unless said otherwise, what it hangs on, or itself.</summary>
    public Collider? environmentCollider;
    public InteractablePropController? relatedInteractableProp;
    public HumanController? humanController;
    public PuppetRig? ragdollMaster;

    Action<Collider> _onTriggerEnter = _ => { }, _onTriggerExit = _ => { };

    /// <summary>Who had the scenery in hand last; whoever it hits owes it to them.</summary>
    public string LastGrabberUID { get; private set; } = "";

    public Collider Collider => Get<Collider>()!;

    public void RegisterAction(Action<Collider> onTriggerEnter, Action<Collider> onTriggerExit) =>
        (_onTriggerEnter, _onTriggerExit) = (onTriggerEnter, onTriggerExit);

    public void SetEnviornmentGrabber(string grabberUID) => LastGrabberUID = grabberUID;

    public void DisableTrigger() => Collider.Enabled = false;

    public void EnableTrigger() => Collider.Enabled = true;

    public void OnTriggerEnter(Collider other) => _onTriggerEnter(other);

    public void OnTriggerExit(Collider other) => _onTriggerExit(other);

    protected override void OnStart()
    {
        if (character)
        {
            humanController = Owner.GetInParents<HumanController>();
            ragdollMaster = humanController?.Owner.Parent?.GetInChildren<PuppetRig>();
        }
        else if (enviornment) environmentCollider ??= Owner.Parent?.Get<Collider>() ?? Get<Collider>();
    }
}
