namespace Knockabout.Engine.Physics;

/// <summary>What a push means for the speed of a body.</summary>
public enum ForceMode
{
    /// <summary>Newtons that act for one tick.</summary>
    Force,

    /// <summary>Newton seconds.</summary>
    Impulse,

    /// <summary>Metres per second squared for one tick, whatever the mass.</summary>
    Acceleration,

    /// <summary>Metres per second, whatever the mass.</summary>
    VelocityChange,
}
