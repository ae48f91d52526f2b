/*
 * Keeps the listeners to a collider's touches in arrays, which are gathered again only when the
 * number of components on its own object or on its body's object has changed.
 */
namespace Knockabout.Engine.Physics;

/// <summary>Who wants to hear of touches: components beside the collider and beside its body.</summary>
public abstract partial class Collider
{
    ICollisionReceiver[] collisionReceivers = [];
    ITriggerReceiver[] triggerReceivers = [];
    int componentsThen = -1;

    internal ReadOnlySpan<ICollisionReceiver> CollisionReceivers
    {
        get
        {
            FindReceivers();
            return collisionReceivers;
        }
    }

    internal ReadOnlySpan<ITriggerReceiver> TriggerReceivers
    {
        get
        {
            FindReceivers();
            return triggerReceivers;
        }
    }

    void FindReceivers()
    {
        bool hasOtherObject = Body is not null && Body.Owner != Owner;
        // Packs both counts into one number: 3 components here and 2 beside the body give 2003.
        int components = Owner.Components.Count + (hasOtherObject ? Body!.Owner.Components.Count * 1000 : 0);
        if (components == componentsThen) return;
        componentsThen = components;
        var all = hasOtherObject ? Owner.Components.Concat(Body!.Owner.Components) : Owner.Components;
        // New arrays replace the old ones, so a span that is still being walked stays whole.
        collisionReceivers = [.. all.OfType<ICollisionReceiver>()];
        triggerReceivers = [.. all.OfType<ITriggerReceiver>()];
    }
}
