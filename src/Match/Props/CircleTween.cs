using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Props;

/// <summary>Turns on and on, usually slowly, so that it is seen from all sides.</summary>
public sealed class CircleTween : Component
{
    public float secondsForATurn = 5;

    protected override void OnUpdate() =>
        Owner.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Tau * Clock.FrameTime / secondsForATurn) * Owner.LocalRotation;
}
