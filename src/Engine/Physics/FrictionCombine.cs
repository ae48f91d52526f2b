namespace Knockabout.Engine.Physics;

/// <summary>How the friction of two touching things becomes one. Of two different ways the later one here counts.</summary>
public enum FrictionCombine
{
    /// <summary>Yields to every other way.</summary>
    Average,

    Minimum,
    Multiply,
    Maximum,
}
