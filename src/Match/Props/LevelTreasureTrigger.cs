/*
 * Passes the touch of a puppet's muscle on to the treasure controller found through its parents,
 * which decides whether it counts; other colliders do nothing.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Props;

/// <summary>Where a puppet touches the treasure.</summary>
public sealed class LevelTreasureTrigger : Component, ITriggerReceiver
{
    public void OnTriggerEnter(Collider other)
    {
        if (other.Get<Muscle>()?.puppet.humanControl is { } finder) Owner.GetInParents<LevelTreasureController>()?.OnTrigger(finder);
    }
}
