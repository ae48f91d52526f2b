namespace Knockabout.Engine.Drawing;

/// <summary>Particles that belong together.</summary>
public sealed record Effect(params Emitter[] Emitters)
{
    /// <summary>Starts again and again until the game drops it.</summary>
    public bool Loops { get; init; }

    /// <summary>Seconds until nothing is left of it.</summary>
    public float Length { get; } = Emitters.Max(e => e.End);
}
