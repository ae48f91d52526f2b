using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Whoever drags here turns the puppet on the stage.</summary>
public sealed class RotateController : Component, IDrag
{
    /// <summary>For a drag across the whole window.</summary>
    const float Degrees = 540;

    float angle;

    public void OnDrag(PointerData pointer) => Turn(angle - pointer.Delta.X / Math.Max(1, Devices.ScreenSize.X) * Degrees);

    public void Reset() => Turn(0);

    void Turn(float degrees)
    {
        angle = degrees;
        UIEvents.OnChange2DPuppetRotation?.Invoke(Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * MathF.PI / 180));
    }
}
