using System.Numerics;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    bool _isSpinningHammer;

    public bool IsSpinningHammer
    {
        get => _isSpinningHammer;
        set
        {
            if (_isSpinningHammer == value) return;
            _isSpinningHammer = value;
            GameEvents.onPlayerSpinHammer?.Invoke(GetActorGroupID(), GetActorUID(), value);
            ChangeBtnState(ssChangeKeyMapButtonMain, value ? ButtonState.Using : ButtonState.Unusing, 0);
        }
    }

    /// <summary>By the driver, once a tick while the character lives: a drink is over when there is energy enough.</summary>
    public void CheckSpecialStateEndCondition()
    {
        if (EnergyIsFull()) RemoveStatus(ssDrinkSoda);
    }

    /// <summary>Blinds the player, not the puppet.</summary>
    public void SetPlayerBlind(float duration) => ShowBlindness(true, duration);

    void CancelPlayerBlind() => ShowBlindness(false, null);

    /// <summary>Until the stick is touched, a poisoned character staggers off anywhere.</summary>
    public void PoisonPlayer() => defaultInputDirection = new Vector3(Chance.Between(-1, 1), 0, Chance.Between(-1, 1));

    public void ShowImmunityEffect(float effectDuration) => OnSkillFxAdded("FxPrefab/Fx_State_Birth", "Spine", effectDuration);

    void HideImmunityEffect() => OnSkillFxRemoved("FxPrefab/Fx_State_Birth", "Spine");

    void ShowStunEffect() => OnSkillFxAdded("FxPrefab/Fx_State_Stun", "Head", AddStatusObject.NoLimit);

    void HideStunEffect() => OnSkillFxRemoved("FxPrefab/Fx_State_Stun", "Head");

    /// <summary>How much farther away the camera stays.</summary>
    public float GetCameraOffset => StatusNumber(ssCameraOffset, 0);

    void ShowBlindness(bool isBlind, float? duration)
    {
        if (IsLocalPlayer || !ShowLocalEffect) ChangeFx(FxState.Blind, isBlind, duration);
    }
}
