using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float SecondsAtTheBall = 0.5f;

    bool _isSpinningHammer;
    Football? ball;

    public bool IsSpinningHammer => _isSpinningHammer;

    internal void SpinHammer(bool isSpinning)
    {
        if (_isSpinningHammer == isSpinning) return;
        _isSpinningHammer = isSpinning;
        GameEvents.onPlayerSpinHammer?.Invoke(GetActorGroupID(), GetActorUID(), isSpinning);
        ChangeBtnState(ssChangeKeyMapButtonMain, isSpinning ? ButtonState.Using : ButtonState.Unusing, 0);
    }

    /// <summary>For a moment after a touch the main button kicks the ball. Nobody plays it from a jet pack.</summary>
    public void ControlBall(Football touched)
    {
        if (JetPackBoosting) return;
        ball = touched;
        AddStatus(new AddStatusObject(GetActorUID(), ssControlBall, SecondsAtTheBall));
    }

    void KickBall()
    {
        var way = _interactionSystem.propDirection == default ? _interactionSystem.Heading : _interactionSystem.propDirection;
        if (ball.Exists()) ball.KickAway(this, way.Flat.Unit);
        RemoveStatus(ssControlBall);
    }

    /// <summary>By the driver, once a tick while the character lives: a drink is over when there is energy enough.</summary>
    public void CheckSpecialStateEndCondition()
    {
        if (!EnergyIsFull() || !ContainStatus(ssDrinkSoda)) return;
        RemoveStatus(ssDrinkSoda);
        ActorEvents.OnDrinkWholeSoda?.Invoke(GetActorUID());
    }

    /// <summary>Blinds the player, not the puppet.</summary>
    public void SetPlayerBlind(float duration) => ShowBlindness(true, duration);

    internal void CancelPlayerBlind() => ShowBlindness(false, null);

    /// <summary>Until the stick is touched, a poisoned character staggers off anywhere.</summary>
    public void PoisonPlayer() => defaultInputDirection = new Vector3(Chance.Between(-1, 1), 0, Chance.Between(-1, 1));

    /// <summary>How much farther away the camera stays.</summary>
    public float GetCameraOffset => StatusNumber(ssCameraOffset, 0);

    /// <summary>The ground below the player's own puppet shows where it is steered.</summary>
    public bool IsWayShown { get; internal set; }

    /// <summary>High up it is hard to see where one is heading.</summary>
    internal void RefreshDirectionIndicatorVisibility() =>
        EffectEvents.onShowPlayerDirectionIndicator?.Invoke(GetActorGroupID(), GetActorUID(), JetPackBoosting || ContainStatus(ssAutoJumpUp));

    void ShowBlindness(bool isBlind, float? duration)
    {
        if (IsLocalPlayer || !ShowLocalEffect) ChangeFx(FxState.Blind, isBlind, duration);
    }
}
