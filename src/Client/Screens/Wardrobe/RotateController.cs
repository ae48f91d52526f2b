using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Whoever drags here turns the puppet on the stage. Q, E and the right stick do so, too.</summary>
public sealed class RotateController : Component, IDrag
{
    /// <summary>For a drag across the whole window.</summary>
    const float Degrees = 540;

    const float DegreesPerSecond = 150, RestingStick = 0.25f;

    public void OnDrag(PointerData pointer) => TurnBy(-pointer.Delta.X / Math.Max(1, Devices.ScreenSize.X) * Degrees);

    public void Reset() => Turn(Quaternion.Identity);

    protected override void OnUpdate()
    {
        float stick = Devices.Axis(PadAxis.RightX);
        float way = (Devices.IsDown(Key.E) ? 1 : 0) - (Devices.IsDown(Key.Q) ? 1 : 0) + (MathF.Abs(stick) > RestingStick ? stick : 0);
        if (way != 0 && !UIViewManager.Instance.HasDialog) TurnBy(-way * DegreesPerSecond * Clock.Step);
    }

    static void TurnBy(float degrees)
    {
        if (UIEvents.OnGet2DPuppetRotation is { } now) Turn(now() * Turns.FromAngles(0, degrees, 0));
    }

    static void Turn(Quaternion rotation) => UIEvents.OnChange2DPuppetRotation?.Invoke(rotation);
}
