using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>What floats over the head; whoever shows the match puts it there.</summary>
    public IPlayerHud? theUIPlayerHUD;

    int _lastNum = -1;

    public void ShowHUD(bool isShow) => theUIPlayerHUD?.ShowPlayerHud(isShow);

    /// <summary>The first in rank wears the crown.</summary>
    public void ResetCrown(int RankNum)
    {
        if (theUIPlayerHUD is null || RankNum == _lastNum) return;
        _lastNum = RankNum;
        theUIPlayerHUD.ResetCrown(RankNum);
    }

    /// <param name="share">Of all that the character can take.</param>
    public void ShowHp(float share)
    {
        theUIPlayerHUD?.SetSlider(share * GetMaxHp());
        ActorEvents.OnHpChanged?.Invoke(this, share);
    }

    public void UpdateEnergyValueToUI(float energy)
    {
        if (IsLocalPlayer) FightEvents.OnSkillEnergyChanged?.Invoke(energy);
        ActorEvents.OnCharacterEnergyChanged?.Invoke(GetActorUID(), energy);
    }

    public void UpdateStaminaValueToUI(float stamina)
    {
        if (IsLocalPlayer) FightEvents.OnStaminaChanged?.Invoke(stamina);
        ActorEvents.OnCharacterStaminaChanged?.Invoke(GetActorUID(), stamina);
    }
}
