using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Shows how soon the great skill is ready; sleepers see there how far they are from waking.</summary>
partial class UIFight
{
    public SceneObject _energyObject = null!;
    public UISlider _energy = null!;
    public UIText energyName = null!;

    /// <summary>Whoever hammers on while their skill strikes isn't too early. Guests don't hear how long it does.</summary>
    const float SecondsOfCast = 4;

    float lastEnergy = 100;
    double lastCast = double.NegativeInfinity;
    bool isAsleep, isChargingTold;

    /// <summary>Whoever presses too early sees what is missing.</summary>
    void PointToEnergy(FightButton pressed, bool isDown)
    {
        if (pressed != FightButton.Skill) return;
        _energyObject.ScaleTo(isDown ? 1.15f : 1, isDown ? 0.07f : 0.3f);
        if (LocalPlayer.Character is not { } me || me.ContainStatus(BaseStatus.bsDead)) return;
        if (me.EnergyIsFull()) lastCast = Clock.Time;
        else if (isDown && Clock.Time - lastCast > SecondsOfCast) TellWhatFillsIt();
    }

    /// <summary>Once a match.</summary>
    void TellWhatFillsIt()
    {
        if (isChargingTold || isAsleep || noticeObject.Active) return;
        isChargingTold = true;
        Notice("Fight_SkillCharges", SecondsToReadLoss);
        readUntil = Clock.Time; // news of the fight don't wait for advice
    }

    void NameEnergy(bool isWaking)
    {
        isAsleep = isWaking;
        energyName.Text = UITexts.Say(isWaking ? "Fight_Waking" : "Setting_Skill");
    }

    /// <summary>Nobody tells those who come back into a match that they have fallen asleep meanwhile, or woken up.</summary>
    void NameEnergyAnew() => NameEnergy(LocalPlayer.Character?.ContainStatus(BaseStatus.bsUnconcious) == true);

    void OnEnergeChange(float energyValue)
    {
        if (!_energy.Exists()) return; // the screen goes in this very moment
        _energy.SetSilently(UISkillButton.Shown(energyValue));
        _energyObject.Active = energyValue < 100 && !_preResultObject.Active && !returnObject.Active;
        if (energyValue >= 100 && _notice.Text == UITexts.Say("Fight_SkillCharges")) noticeObject.Active = false; // the press may still count
        if (energyValue >= 100 && lastEnergy < 100) ResetInformation(Charged); // a new body tells it once more
        lastEnergy = energyValue;
        if (!isAsleep) charge = energyValue;
    }
}
