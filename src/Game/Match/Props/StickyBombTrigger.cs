/*
 * Joins each touching puppet to the sticky prop found among the parents, then asks that prop
 * through OnSticked whether the joint may stay. The prop must also be a PropControllerBaseNew, as
 * the joint goes on its Root.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Puppet;

namespace Knockabout.Game.Match;

/// <summary>The sticky skin of a prop: each puppet that touches it hangs on it, once.</summary>
public sealed class StickyBombTrigger : Component, ITriggerReceiver
{
    readonly HashSet<string> alreadyStickedPlayerUIDList = [];

    public void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    /// <summary>
    /// Asked during the whole contact, since a touch may begin before CanStick turns true.
    /// </summary>
    public void OnTriggerStay(Collider other)
    {
        if (Owner.GetInParents<IStickyProp>() is not { CanStick: true } prop || other.Body?.Get<Muscle>() is not { } muscle) return;
        // The Add stands last, so a puppet that fails an earlier test may still stick later; one
        // that OnSticked refuses is already noted and isn't tried again.
        if (muscle.puppet.humanControl is not { } puppet || puppet.IsCastingSkill() || !alreadyStickedPlayerUIDList.Add(puppet.GetActorUID())) return;
        var joint = ((PropControllerBaseNew)prop).Root.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion) = (muscle.body, JointMotion.Locked));
        if (!prop.OnSticked(puppet, joint)) joint.Destroy();
    }
}
