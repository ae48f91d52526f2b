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

    public void OnDrag(PointerData pointer)
    {
        float degrees = -pointer.Delta.X / Math.Max(1, Devices.ScreenSize.X) * Degrees;
        if (UIEvents.OnGet2DPuppetRotation is { } now) Turn(now() * Turns.FromAngles(0, degrees, 0));
    }

    public void Reset() => Turn(Quaternion.Identity);

    static void Turn(Quaternion rotation) => UIEvents.OnChange2DPuppetRotation?.Invoke(rotation);
}
