/*
 * Reports muscles that enter or stay in this trigger to the sticky prop among its parents; staying
 * counts, since Touch may refuse the first contact as too early.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Props;

/// <summary>The sticky skin of a prop.</summary>
public sealed class StickyBombTrigger : Component, ITriggerReceiver
{
    public void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    public void OnTriggerStay(Collider other)
    {
        if (other.Get<Muscle>() is { } part) Owner.GetInParents<StickyPropController>()?.Touch(part);
    }
}
