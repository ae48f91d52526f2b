using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Props;

/// <summary>Turns slowly, so that it is seen from all sides.</summary>
public sealed class CircleTween : Component
{
    const float SecondsForATurn = 5;

    protected override void OnUpdate() =>
        Owner.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Tau * Clock.FrameTime / SecondsForATurn) * Owner.LocalRotation;
}
