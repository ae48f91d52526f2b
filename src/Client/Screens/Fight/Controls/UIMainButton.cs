using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Punches. Once the puppet holds something that is thrown or shot, it aims: drag, and let go.</summary>
public sealed class UIMainButton : Component
{
    public AimRing _totalMask = null!;
    public UIText _ammunitionText = null!;

    bool isAiming, hasCross;

    /// <summary>As what the button was pressed: by the time it is let go, a bomb may have burst or a gun come along.</summary>
    FightButton pressed;

    protected override void OnEnable()
    {
        UIEvents.OnShowItemAnalogStick += OnShowIndicator;
        UIEvents.OnAmmunitionChanged += ShowAmmunition;
        var button = Owner.GetInChildren<HoldButton>(includeInactive: true)!;
        (button.Pressed, button.Dragged, button.Released, button.Lost) = (OnDown, OnDrag, OnUp, CallOff);
        UIEvents.OnResetButtons += ForgetWeapon;
        ForgetWeapon();
    }

    protected override void OnDisable()
    {
        UIEvents.OnShowItemAnalogStick -= OnShowIndicator;
        UIEvents.OnAmmunitionChanged -= ShowAmmunition;
        UIEvents.OnResetButtons -= ForgetWeapon;
    }

    /// <summary>It is lost with the life, and who watches from below hears no more of it.</summary>
    void ForgetWeapon()
    {
        isAiming = false;
        _totalMask.Close();
        ShowAmmunition(0, 0);
    }

    void ShowAmmunition(int left, int most)
    {
        _ammunitionText.Owner.Active = left > 0;
        _ammunitionText.Text = left.ToString(CultureInfo.InvariantCulture);
    }

    void OnShowIndicator(bool isShow, bool showCancelArea, string indicatorString)
    {
        (isAiming, hasCross) = (isShow, showCancelArea);
        if (isShow) LocalPlayer.Input?.OnSetDirection(0);
        else _totalMask.Close();
    }

    void OnDown(PointerData pointer)
    {
        pressed = isAiming ? FightButton.ItemStick : FightButton.Main;
        if (isAiming)
        {
            _totalMask.Open(isDraggable: true, hasCross);
            LocalPlayer.Input?.OnSetDirection(0);
        }
        LocalPlayer.Press(pressed, ButtonEvent.Down);
    }

    void OnDrag(PointerData pointer)
    {
        if (!isAiming || pressed == FightButton.Main || LocalPlayer.Input is not { } input) return;
        if (_totalMask.Follow(pointer)) input.OnSetDirection(_totalMask.Direction);
        (input.Reach, input.CallsOff) = (_totalMask.Rate, _totalMask.IsOverCross);
    }

    void OnUp(PointerData pointer)
    {
        _totalMask.Close();
        if (pressed == FightButton.Main) LocalPlayer.Press(pressed, ButtonEvent.Up);
        else if (_totalMask.IsOverCross) CallOff();
        else
        {
            LocalPlayer.Input?.OnChangePropThrownDistance(_totalMask.Rate);
            LocalPlayer.Press(pressed, ButtonEvent.Up);
        }
    }

    void CallOff()
    {
        _totalMask.Close();
        LocalPlayer.Input?.CallOff();
    }
}
