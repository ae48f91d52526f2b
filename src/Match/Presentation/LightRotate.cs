using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Presentation;

/// <summary>Lights that go round, as over the winners' stage.</summary>
public sealed class LightRotate : Component
{
    /// <summary>Degrees a tick.</summary>
    public float speed = 2;

    protected override void OnCreate() => Owner.Smooth = true;

    protected override void OnUpdate() => Owner.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, speed * MathF.PI / 180);
}
