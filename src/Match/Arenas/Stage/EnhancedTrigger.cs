using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using static Knockabout.Match.Arenas.TriggerManager;

namespace Knockabout.Match.Arenas;

/// <summary>A volume of a level that reports to whoever listens, wherever that sits.</summary>
public sealed class EnhancedTrigger : Component, ITriggerReceiver
{
    /// <summary>By this listeners tell what the volume is for.</summary>
    public string tagID = "";

    public void OnTriggerEnter(Collider other) => Raise(TriggerType.Enter, Owner, other);

    public void OnTriggerExit(Collider other) => Raise(TriggerType.Exit, Owner, other);

    public void OnTriggerStay(Collider other) => Raise(TriggerType.Stay, Owner, other);
}
