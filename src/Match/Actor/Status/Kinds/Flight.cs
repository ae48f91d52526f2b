using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

/// <summary>An arrow on the ground shows where a flier is heading.</summary>
abstract class FlightStatus : HeldStatus
{
    public override void Begin() => Human.RefreshDirectionIndicatorVisibility();

    public override void End() => Human.RefreshDirectionIndicatorVisibility();
}

sealed class AutoJumpUpStatus : FlightStatus;

class JetPackStatus : FlightStatus
{
    /// <summary>As high as the pack carries who starts on the ground.</summary>
    const float Sky = 3;

    bool wasInTheSky;

    public override void Pass(float seconds)
    {
        if (wasInTheSky || !Human.JetPackBoosting || Human.Position.Y < Sky) return;
        wasInTheSky = true;
        ActorEvents.OnJetToSky?.Invoke(Human.GetActorUID());
    }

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
