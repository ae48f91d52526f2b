namespace Knockabout.Engine.Scenes;

/// <summary>The part of a tick in which a routine goes on.</summary>
public enum Segment
{
    /// <summary>The one that the routine was started for.</summary>
    Default,

    /// <summary>After the updates.</summary>
    Frame,

    /// <summary>With the physics steps, before the solver.</summary>
    Physics,

    /// <summary>When the tick is complete.</summary>
    End,
}
