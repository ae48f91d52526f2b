using System.Globalization;
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

/// <summary>
/// Shows on the fight buttons what the character is ready for: at once if its player sits here, else by way of the match
/// network.
/// </summary>
public sealed partial class HumanController
{
    internal const string Punch = "1,ui3_zhandou_icon_big_quanji,-1,-1,-1", Grab = "2,Zhuaqu,-1,-1,-1", Release = "2,Songshou,-1,-1", Hammer = "1,swing-hammer,-1,-1";

    bool _isShowingItemAnalogStick;

    /// <summary>An empty text gives the button its usual look.</summary>
    public void ChangeBtnImage(BaseStatus button, string changeKeyMapString)
    {
        if (IsLocalPlayer) FightEvents.ChangeFightButton?.Invoke(button, changeKeyMapString);
        else GameEvents.onSetBtnImage?.Invoke(GetActorGroupID(), GetActorUID(), (int)button, changeKeyMapString);
    }

    public void ChangeBtnState(BaseStatus button, ButtonState state, float duration)
    {
        if (IsLocalPlayer) FightEvents.ChangeFightButtonState?.Invoke(button, state, duration);
        else GameEvents.onChangeBtnState?.Invoke(GetActorGroupID(), GetActorUID(), string.Create(CultureInfo.InvariantCulture, $"{(int)button}|{(int)state}|{duration}"));
    }

    public void SetIsShowingItemAnalogStick(bool inputValue, bool showCancelArea = true, string indicatorString = "")
    {
        _isShowingItemAnalogStick = inputValue;
        IsUsingItemAnalogStick &= inputValue;
        if (IsLocalPlayer) FightEvents.OnShowItemAnalogStick?.Invoke(inputValue, showCancelArea, indicatorString);
        else GameEvents.onShowItemAnalogStick?.Invoke(GetActorGroupID(), GetActorUID(), new(inputValue, showCancelArea, indicatorString));
    }

    void ShowProgressBar(int button, bool show)
    {
        if (IsLocalPlayer) FightEvents.OnShowProgressBarOnJumpBtn?.Invoke(button, show);
        else GameEvents.onShowProgressBarOnJumpBtn?.Invoke(GetActorGroupID(), GetActorUID(), button, show);
    }

    void UpdateProgressBar(int button, float progress)
    {
        if (IsLocalPlayer) FightEvents.OnUpdateProgressBarOnJumpBtn?.Invoke(button, progress);
        else GameEvents.onUpdateProgressBarOnJumpBtn?.Invoke(GetActorGroupID(), GetActorUID(), button, progress);
    }
}
