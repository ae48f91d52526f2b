namespace Knockabout.Engine.Drawing;

/// <summary>A picture that screens show: a puppet or a thing on a clear ground, or a whole scene. Whoever can render takes it.</summary>
/// <param name="Compose">Sets the scene. It takes time, so it belongs on a worker.</param>
/// <param name="File">Where the finished picture is kept, without an extension.</param>
public sealed record Portrait(int Width, int Height, Func<Portrait.Scene> Compose, string File)
{
    /// <summary>With the sky behind it; else the ground is clear.</summary>
    public bool HasSky { get; init; }

    public sealed record Scene(DrawList List, View View, Light Light);
}
