using System.Globalization;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>
/// Shows on the fight buttons what the character is ready for: at once if its player sits here, else by way of the match
/// network.
/// </summary>
public sealed partial class HumanController
{
    internal const string Punch = "1,ui3_zhandou_icon_big_quanji,-1,-1,-1", Grab = "2,Zhuaqu,-1,-1,-1", Release = "2,Songshou,-1,-1", OpenHand = "2,Zhuaqu,-1,-1", KickBallButton = "1,KickBall,-1,-1";

    /// <summary>The one door to whoever plays the character: their screen stands here, or hears of it by way of the match network.</summary>
    internal void TellPlayer(Action here, Action<uint, string>? elsewhere)
    {
        if (IsLocalPlayer) Loop.Guard(here); // what a button can't show keeps nobody from acting
        else elsewhere?.Invoke(GetActorGroupID(), GetActorUID());
    }

    /// <summary>An empty text gives the button its usual look.</summary>
    public void ChangeBtnImage(BaseStatus button, string changeKeyMapString) => TellPlayer(
        () => FightEvents.ChangeFightButton?.Invoke(button, changeKeyMapString),
        (group, player) => GameEvents.onSetBtnImage?.Invoke(group, player, (int)button, changeKeyMapString));

    public void ChangeBtnState(BaseStatus button, ButtonState state, float duration) => TellPlayer(
        () => FightEvents.ChangeFightButtonState?.Invoke(button, state, duration),
        (group, player) => GameEvents.onChangeBtnState?.Invoke(group, player, string.Create(CultureInfo.InvariantCulture, $"{(int)button}|{(int)state}|{duration}")));

    /// <summary>Of what the player hears; or whoever comes back after a lost line would be told again.</summary>
    const float SecondsOfNews = 1;

    /// <summary>A great skill that was begun comes to nothing. Its charge is gone all the same, so the player has to know why.</summary>
    void TellBrokenSkill() => ChangeBtnState(BaseStatus.ssCastSkill1, ButtonState.Disable, SecondsOfNews);

    /// <summary>Its button glows, and yet nothing came of the press: on a tricycle, in somebody's hands, bent down.</summary>
    void TellWaitingSkill() => ChangeBtnState(BaseStatus.ssCastSkill1, ButtonState.Masking, SecondsOfNews);

    /// <summary>The same with a prop, which waits for giants to shrink, too.</summary>
    void TellWaitingProp() => ChangeBtnState(BaseStatus.bsInstantProp, ButtonState.Masking, SecondsOfNews);

    void TellFullPocket() => ChangeBtnState(BaseStatus.bsInstantProp, ButtonState.Disable, SecondsOfNews);

    public void SetIsShowingItemAnalogStick(bool inputValue, bool showCancelArea = true, string indicatorString = "")
    {
        IsUsingItemAnalogStick &= inputValue;
        TellPlayer(
            () => FightEvents.OnShowItemAnalogStick?.Invoke(inputValue, showCancelArea, indicatorString),
            (group, player) => GameEvents.onShowItemAnalogStick?.Invoke(group, player, new(inputValue, showCancelArea, indicatorString)));
    }

    void ShowPocket(int slot, PackagePropData prop) => TellPlayer(
        () => FightEvents.OnChangePropSlot?.Invoke(slot, prop.propID, prop.propUID),
        (group, player) => GameEvents.onSetItemSlotData?.Invoke(group, player, slot, prop));

    void ShowWaitForProp(int slot, float seconds) => TellPlayer(
        () => FightEvents.OnSetItemSlotRefreshCoolDown?.Invoke(slot, seconds > 0, seconds),
        (group, player) => GameEvents.onSetItemSlotRefreshCoolDown?.Invoke(group, player, new(slot, seconds > 0, seconds)));

    public void OnSetWakeUpWarningVisibility(bool inputVisibility) => TellPlayer(
        () => FightEvents.OnSetWakeUpWarningVisibility?.Invoke(inputVisibility),
        (group, player) => GameEvents.onSetWakeUpWarningVisibility?.Invoke(group, player, inputVisibility));
}
