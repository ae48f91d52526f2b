using Knockabout.Data.Tables;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    const float ASLEEP = 100, FALLS_DEEPER_AGAIN = 2, WAKES_BY_ITSELF = 3;

    /// <summary>Tenths of a second after which whoever plays in person wakes without hammering, too: nobody comes to sleep through a match.</summary>
    const int LONGEST_SLEEP = 80;

    /// <summary>How dazed the character is. It falls at its maximum of hit points, and wakes at 0.</summary>
    public float _knockOut;
    public bool _isKnockedOut;

    /// <summary>While it lies, blows and wake-up input count only above this.</summary>
    public float _getUpValue = PlayerConstSettings.GETUP_RATE;

    /// <summary>Presses of the punch button since the last half second, weighed.</summary>
    public float _currentHumanInputRate;

    /// <summary>Points a second that sleep loses by itself, where a lesson or the match's end has set it.</summary>
    public float? _knockOutRecoverRate;

    float _previousKnockOutValue, _accumulatedNoInputRecoveryTime;
    int _tenthsAsleep;

    /// <summary>In a bomb match blows add up to the end: whoever is grabbed there sleeps, but neither heals nor is safe. 0 for those who are awake.</summary>
    float wounds;

    ref float Blows => ref _isKnockedOut && GetInBombMatch() ? ref wounds : ref _knockOut;

    public float GetKnockOutValue() => _knockOut;

    /// <summary>A blow. Whoever lies already is kept down a little longer by it.</summary>
    public void IncreaseKnockOutValue(float percentange, bool isACriticalHit, string hitterUID, bool isEnviroment, bool isProp,
        int hitType, string hitTypeParam, bool popUpDamage)
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        float old = Blows;
        bool countsWhole = !_isKnockedOut || GetInBombMatch();
        if (countsWhole) Blows += percentange;
        else if (_knockOut >= _getUpValue) _knockOut += Math.Min(20, PlayerConstSettings.KNOCK_OUT_DAMAGE_MULTI * percentange);
        Blows = Math.Clamp(Blows, 0, 1.1f * _maxHp); // whoever naps fully awake gains nothing
        float added = Blows - old;

        if (!isEnviroment) SetHitter(hitterUID, "", hitType, hitTypeParam);
        if (Blows >= _maxHp && countsWhole) Fall();
        mHumanController?.OnIncreaseKnockOutValue(added, hitterUID, isEnviroment, isProp);
        if (popUpDamage) ActorEvents.OnActorStaminaChanged?.Invoke(_groupID, _uniqueID, new(Consciousness, added, isACriticalHit));
    }

    /// <summary>Whatever the knock-out value says, now the character sleeps. The dead may be picked up, too, but nobody hears them fall asleep.</summary>
    public void KnockOut()
    {
        if (_isDead) return;
        if (GetInBombMatch() && !_isKnockedOut) (wounds, _knockOut) = (_knockOut, 0);
        _knockOut = Math.Max(_knockOut, ASLEEP);
        if (_isKnockedOut) return;
        (_isKnockedOut, _tenthsAsleep) = (true, 0);
        mHumanController?.OnKnockedOut();
    }

    /// <summary>One press of the punch or grab button by somebody who lies there.</summary>
    public void IncreaseRecoverRate()
    {
        if (_knockOut <= _getUpValue) return;
        _currentHumanInputRate = Math.Min(
            _currentHumanInputRate + PlayerConstSettings.HUMAN_INPUT_RECOVER_RATE, PlayerConstSettings.MAX_INPUT_RATE_PER_DELTATIME);
    }

    /// <summary>Every half second the presses turn into waking up.</summary>
    public void DecreaseHumanInputValue(float deltaTime)
    {
        if (_isKnockedOut) WakeByInput(deltaTime);
        else _accumulatedNoInputRecoveryTime = 0;
        _currentHumanInputRate = 0;
        ReportKnockOut();
    }

    public void RecoverLife()
    {
        if (_isKnockedOut && IsPlayedInPerson) mHumanController?.OnEnergyChanged(ASLEEP); // the way to waking is done, and the screen cheers
        (_knockOut, wounds) = (wounds, 0);
        _isKnockedOut = false;
        TellEnergy();
        mHumanController?.AddStatus_only(BaseStatus.bsNormal);
    }

    /// <summary>From 0, fast asleep, to 1. Sleepers want to know how far they are from waking, not how hurt they are.</summary>
    float Consciousness => 1 - Math.Clamp(_isKnockedOut ? _knockOut / ASLEEP : _knockOut / _maxHp, 0, 1);

    /// <summary>In a bomb match nobody falls and gets up again.</summary>
    void Fall()
    {
        if (!GetInBombMatch())
        {
            KnockOut();
            return;
        }
        (wounds, _isKnockedOut) = (_maxHp, true);
        Die();
    }

    /// <summary>Robots and rivals wake by themselves. Whoever plays in person falls back asleep when they have stopped fighting it: nobody hammers on without a breath.</summary>
    void Sleep()
    {
        if (_knockOutRecoverRate is { } rate) _knockOut -= rate / 10;
        else if (!IsPlayedInPerson) _knockOut -= (2 + 2 * Chance.Source.NextSingle()) * Math.Max(_sizeRatio, 0.8f);
        else
        {
            if (++_tenthsAsleep > LONGEST_SLEEP) _knockOut -= WAKES_BY_ITSELF;
            else if (_currentHumanInputRate == 0 && _accumulatedNoInputRecoveryTime > 0 && _knockOut > 0) _knockOut = Math.Min(ASLEEP, _knockOut + FALLS_DEEPER_AGAIN);
            mHumanController?.OnEnergyChanged(ASLEEP - _knockOut); // the energy bar shows the waking up
        }
        WakeWhenDue();
    }

    /// <summary>An input is worth the five tenths of a second that it stands for; with less, nobody gets up by punching.</summary>
    void WakeByInput(float deltaTime)
    {
        const float Tenths = 5;
        float strength = playerPhysicalModifier.RECOVERModifier * playerPhysicalModifier.HPModifier * _maxHp / 100;
        _knockOut -= Tenths * _currentHumanInputRate * strength;
        WarnOfSleep(deltaTime);
        WakeWhenDue();
    }

    void WarnOfSleep(float deltaTime)
    {
        const float Threshold = PlayerConstSettings.ACCUMULATED_NO_INPUT_RECOVERY_TIME_THRESHOLD;
        if (_currentHumanInputRate > 0) _accumulatedNoInputRecoveryTime = 0;
        else if (_accumulatedNoInputRecoveryTime < Threshold)
        {
            _accumulatedNoInputRecoveryTime += deltaTime;
            if (_accumulatedNoInputRecoveryTime >= Threshold) mHumanController?.OnSetWakeUpWarningVisibility(true);
        }
    }

    void WakeWhenDue()
    {
        if (_knockOut <= 0) RecoverLife();
    }

    void ReportKnockOut()
    {
        if (_knockOut == _previousKnockOutValue) return;
        _previousKnockOutValue = _knockOut;
        ActorEvents.OnActorStaminaChanged?.Invoke(_groupID, _uniqueID, new(Consciousness, 0, false));
    }
}
