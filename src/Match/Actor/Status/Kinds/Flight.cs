using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

/// <summary>A ring on the ground shows where a flier is.</summary>
abstract class FlightStatus : HeldStatus
{
    public override void Begin() => Human.RefreshDirectionIndicatorVisibility();

    public override void End() => Human.RefreshDirectionIndicatorVisibility();
}

sealed class AutoJumpUpStatus : FlightStatus;

class JetPackStatus : FlightStatus
{
    public override void End()
    {
        Human.JetPackBoosting = false;
        base.End();
    }
}

/// <summary>The pack that carries mines.</summary>
sealed class JetPackSStatus : JetPackStatus;

sealed class CameraOffsetStatus : HeldStatus
{
    public override void Begin() => Tell();

    public override void End() => Tell();

    void Tell() => GameEvents.onSendCameraOffset?.Invoke(Human.GetActorGroupID(), Human.GetActorUID(), Human.GetCameraOffset);
}
