/*
 * Passes the puppet behind each muscle that enters or stays in this trigger to the sticky bomb
 * among its parents, telling arrival from staying, because the bomb ignores a holder who merely
 * stays.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Props;

/// <summary>How far a sticky bomb smells puppets.</summary>
public sealed class StickyBombFindTargetTrigger : Component, ITriggerReceiver
{
    public void OnTriggerEnter(Collider other) => Smell(other, comesNear: true);

    public void OnTriggerStay(Collider other) => Smell(other, comesNear: false);

    void Smell(Collider other, bool comesNear)
    {
        if (other.Get<Muscle>()?.puppet.humanControl is { } puppet) Owner.GetInParents<StickyBombPropController>()?.FindAPotentialTarget(puppet, comesNear);
    }
}
