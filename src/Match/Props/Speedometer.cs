using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Props;

/// <summary>How fast its object goes, for whatever wants to follow it. Works on likenesses, too.</summary>
public sealed class Speedometer : Component
{
    const float Most = 100, Inertia = 0.2f;

    /// <summary>Metres a second at which it shows the most.</summary>
    public float top = 6;

    /// <summary>From 0 to 100.</summary>
    public float shown;

    Vector3 placeBefore;

    protected override void OnStart() => placeBefore = Position;

    protected override void OnUpdate()
    {
        float speed = Vector3.Distance(Position, placeBefore) / Clock.FrameTime;
        placeBefore = Position;
        shown += (Math.Min(speed / top, 1) * Most - shown) * Inertia;
    }
}
