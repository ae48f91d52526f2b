namespace Knockabout.Engine.Scenes;

/// <summary>What happens in a tick, in this order. A key press so moves a puppet in the same tick's solve.</summary>
public enum Phase
{
    /// <summary>Pointer, key and gamepad events reach the game.</summary>
    Input,

    /// <summary>Queues of the last tick are emptied.</summary>
    BeforeUpdate,

    Update,
    Routines,
    LateUpdate,

    /// <summary>What arrived from the network is handled.</summary>
    Messages,

    /// <summary>What was marked goes, scenes change.</summary>
    Destroy,

    PhysicsStep,
    Solve,
    Contacts,

    /// <summary>The tick is complete; the next thing is a picture.</summary>
    End,
}
