using Knockabout.Data.Tables;
using Knockabout.Match.Events;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const string MinesReady = "1,Item130510,111602,-1,1", MinesLocked = "1,Item130510,111602,-1,0";

    bool _jetPackBoosting;

    /// <summary>In flight. The pack itself stays on until its status ends.</summary>
    public bool JetPackBoosting
    {
        get => _jetPackBoosting;
        set
        {
            if (_jetPackBoosting == value) return;
            _jetPackBoosting = value;
            if (value)
            {
                RemoveStatus(bsJump); // or nobody could steer who took off in the air
                IsDoingJump = false;
                _interactionSystem.BeginFlight();
            }
            if (ContainStatus(ssChangeKeyMapButtonJump)) ShowJetPack(value);
            else if (!value)
            {
                RemoveStatus(ssJetPack);
                TellJetPack(false); // whoever gets a new body loses the button first, and the pack would hum on
            }
        }
    }

    bool Action1JetPackBoostingCondition() => WearsJetPack && ConditionStateCheck() && !IsCastingSkill();

    void Action1JetPackBoostingExecute()
    {
        if (JetPackBoosting) JetPackBoosting = false;
        else if (!ContainStatus(ssOutOfControl) && !ContainStatus(bsFall)) JetPackBoosting = true;
    }

    /// <summary>With free hands it punches, unless the pack on the back has mines for it. A bomb keeps it until it is gone.</summary>
    internal void ShowMainButton()
    {
        if (ContainStatus(bsPrepareThrowProp)) return;
        ChangeBtnImage(ssChangeKeyMapButtonMain, ContainStatus(ssJetPackS) ? JetPackBoosting ? MinesReady : MinesLocked
            : ContainStatus(ssHoldHammer) && PropStaticData.GetProp(holdingPropID) is { } hammer ? ButtonFor(hammer) : Punch);
    }

    void ShowJetPack(bool isOn)
    {
        bool hasMines = ContainStatus(ssJetPackS);
        if (hasMines) ShowMainButton();
        ChangeBtnState(ssChangeKeyMapButtonJump, isOn ? ButtonState.Using : ButtonState.Unusing, 0);
        ChangeEffectPart(hasMines ? "FxPrefab/JetPackSSpine" : "FxPrefab/JetPackSpine", "Particle", isOn);
        TellJetPack(isOn);
        RefreshDirectionIndicatorVisibility();
    }

    void TellJetPack(bool isOn) => GameEvents.onPlayerJetPackBoosting?.Invoke(GetActorGroupID(), GetActorUID(), isOn);
}
