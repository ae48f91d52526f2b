using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Turns for as long as it is seen: pinwheels quickly, rays slowly.</summary>
public sealed class UISpin : Component
{
    /// <summary>Degrees a second, clockwise.</summary>
    public float speed;

    protected override void OnEnable() => Owner.Smooth = true;

    protected override void OnUpdate() => Owner.LocalAngles = new(0, 0, Owner.LocalAngles.Z - speed * Clock.Step);
}
